import { CodedError, codeOf } from '#shared/codedError';
import type { BotStatus } from '#shared/ipc/games/bots';
import { errorMessageOf } from '#shared/ipc/rejection';
import type { SummonFailure } from '../../telemetry/summonDiagnostic';
import { classifyChildError } from './crashClass';

interface Facts extends Pick<BotStatus, 'endReason' | 'kickCode'> {
  /** How far the companion got. */
  phase?: SummonFailure['phase'];
  exitCode?: number | null;
  /** The less exact code that was replaced. */
  reclassifiedFrom?: string;
}

/** Why a companion can't join a game, or had to leave it. `words` are for the user. */
export class BotFailure extends CodedError {
  constructor(
    code: string,
    readonly words: string,
    readonly facts: Facts = {},
  ) {
    super(code as Uppercase<string>, words);
  }
}

export function asFailure(error: unknown): BotFailure {
  if (error instanceof BotFailure) return error;
  const message = errorMessageOf(error);
  const code = codeOf(error);
  const words = code && message.startsWith(code) ? message.slice(code.length + 2) : message;
  return new BotFailure(code ?? classifyChildError(message), words);
}
