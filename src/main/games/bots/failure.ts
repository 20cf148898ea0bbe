import { CodedError, codeOf } from '#shared/codedError';
import type { BotStatus } from '#shared/ipc/games/bots';
import { errorMessageOf } from '#shared/ipc/rejection';
import type { SummonFailure } from '../../telemetry/summonDiagnostic';
import { classifyChildError } from './crashClass';

interface Facts extends Pick<BotStatus, 'endReason' | 'kickCode'> {
  /** How far she had come. */
  phase?: SummonFailure['phase'];
  exitCode?: number | null;
  /** The class before it was told more exactly. */
  reclassifiedFrom?: string;
}

/** Why a companion isn't in the game, or not any more: a code, and words for the user. */
export class BotFailure extends CodedError {
  constructor(
    code: string,
    readonly words: string,
    readonly facts: Facts = {},
  ) {
    super(code as Uppercase<string>, words);
  }
}

/** Anything that went wrong, as a failure with a code. */
export function asFailure(error: unknown): BotFailure {
  if (error instanceof BotFailure) return error;
  const message = errorMessageOf(error);
  const code = codeOf(error);
  const words = code && message.startsWith(code) ? message.slice(code.length + 2) : message;
  return new BotFailure(code ?? classifyChildError(message), words);
}
