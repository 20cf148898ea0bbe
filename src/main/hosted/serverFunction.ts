import { isRecord } from '#shared/json';
import { type RequestOptions, request } from '../service/request';
import { backendUrl } from './hosted';

interface Outcome {
  ok: boolean;
  /** 0 if no answer came. */
  status: number;
  /** The error message, or '' after a success. */
  message: string;
  json?: Record<string, unknown>;
  headers?: Headers;
}

/** Calls a server function of the hosted backend. Never rejects. */
export async function callServerFunction(name: string, options: RequestOptions): Promise<Outcome> {
  try {
    const url = `${backendUrl()}/functions/v1/${name}`;
    const { ok, status, headers, ...answer } = await request(url, { method: 'POST', ...options });
    const json = isRecord(answer.json) ? answer.json : undefined;
    const reason = typeof json?.error === 'string' ? json.error : '';
    return { ok, status, message: ok ? '' : reason || `HTTP ${status}`, json, headers };
  } catch (error) {
    return { ok: false, status: 0, message: (error as Error).message };
  }
}
