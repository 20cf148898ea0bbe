import { codeOf } from '#shared/codedError';
import { ChatgptError } from '../../main/models/chatgpt/errors';
import { ProviderRefusal } from '../../main/models/refusal';
import { isLate, isOutOfReach } from '../../main/service/reach';

const CODES: Readonly<Record<number, string>> = {
  401: 'INVALID_API_KEY',
  402: 'INVALID_API_KEY',
  403: 'INVALID_API_KEY',
  429: 'RATE_LIMITED',
};

/** What the user is told of a model that doesn't answer. */
export interface Trouble {
  error: string;
  message: string;
  /** She plays on, and the model may answer again. */
  transient?: true;
}

export function troubleOf(error: unknown): Trouble {
  const { message } = error as Error;
  if (error instanceof ChatgptError && error.terminal) return { error: error.code, message };
  const status = error instanceof ProviderRefusal ? error.status : undefined;
  const code = codeOf(error);
  const known = code === 'PROVIDER_REGION_UNSUPPORTED' || code?.startsWith('OLLAMA_');
  const offline = isOutOfReach(error) ? 'NETWORK_OFFLINE' : 'OUT_OF_REACH';
  return {
    error: (known && code) || CODES[status ?? 0] || offline,
    message,
    transient: true,
  };
}

/** The kind of a failure, as the report of a session counts it. */
export function errorClassOf(error: unknown): string {
  const status = (error instanceof ProviderRefusal && error.status) || 0;
  if (status >= 500) return '5xx';
  if (isLate(error)) return 'timeout';
  return status in CODES && status !== 403 ? `${status}` : 'other';
}
