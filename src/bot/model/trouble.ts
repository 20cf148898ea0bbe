import { codeOf } from '#shared/codedError';
import { ChatgptError } from '../../main/models/chatgpt/errors';
import { ProviderRefusal } from '../../main/models/refusal';
import { isLate, isOutOfReach } from '../../main/service/reach';

/** The statuses that reports count by themselves. */
const COUNTED = [401, 402, 429];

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
  const code = isOutOfReach(error) ? 'NETWORK_OFFLINE' : codeOf(error);
  return { error: code ?? 'LLM_REFUSED', message, transient: true };
}

/** The kind of a failure, as the report of a session counts it. */
export function errorClassOf(error: unknown): string {
  const status = (error instanceof ProviderRefusal && error.status) || 0;
  if (status >= 500) return '5xx';
  if (isLate(error)) return 'timeout';
  return COUNTED.includes(status) ? `${status}` : 'other';
}
