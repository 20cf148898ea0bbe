import { isRecord } from '#shared/json';
import { backendUrl } from './hosted';
import { postJson } from './postJson';

/** Calls a function that runs at the hosted backend. Never rejects; a failure has a message. */
export async function callServerFunction(name: string, options: Parameters<typeof postJson>[1]) {
  const answer = await postJson(`${backendUrl()}/functions/v1/${name}`, options);
  const { ok, status, statusText, headers } = answer;
  const json = isRecord(answer.json) ? answer.json : undefined;
  const told = typeof json?.error === 'string' ? json.error : '';
  const message = ok ? '' : told || statusText || `HTTP ${status}`;
  return { ok, status, message, json, headers };
}
