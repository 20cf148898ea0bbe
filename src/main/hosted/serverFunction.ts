import { isRecord } from '#shared/json';
import { type RequestOptions, request } from '../service/request';
import { backendUrl } from './hosted';

interface Outcome {
  ok: boolean;
  /** Zero when nobody answered. */
  status: number;
  /** What went wrong, if anything did. */
  message: string;
  json?: Record<string, unknown>;
  headers?: Headers;
}

/** Calls a function that runs at the hosted backend. Never rejects. */
export async function callServerFunction(name: string, options: RequestOptions): Promise<Outcome> {
  try {
    const url = `${backendUrl()}/functions/v1/${name}`;
    const { ok, status, headers, ...answer } = await request(url, { method: 'POST', ...options });
    const json = isRecord(answer.json) ? answer.json : undefined;
    const told = typeof json?.error === 'string' ? json.error : '';
    return { ok, status, message: ok ? '' : told || `HTTP ${status}`, json, headers };
  } catch (error) {
    return { ok: false, status: 0, message: (error as Error).message };
  }
}
