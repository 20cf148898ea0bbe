import { constants } from 'node:os';
import type { FromBot } from '#shared/games/botMessages';
import type { GameId } from '#shared/games/names';
import { getGameModule } from '../modules';
import type { PlayEnd } from '../playSession';
import type { Exit } from './botProcess';
import { classifyChildError, meaningfulTail } from './crashClass';
import { BotFailure } from './failure';

/** How much of a bot's output to quote to the user. */
const QUOTED_CHARS = 1024;
const SIGNALS = ['SIGABRT', 'SIGKILL', 'SIGSEGV', 'SIGTERM'] as const;

/** Returns the failure of a bot that started or joined too slowly. */
export function lateFailure(
  game: GameId,
  phase: 'boot_timeout' | 'ready_timeout' | 'connect',
  words: string,
): BotFailure {
  const code = 'BOT_START_TIMEOUT';
  const explained = phase !== 'boot_timeout' && getGameModule(game)?.explainLate?.();
  return explained
    ? new BotFailure(explained.error, explained.message, { phase, reclassifiedFrom: code })
    : new BotFailure(code, words, { phase });
}

/** Returns the failure that a bot reported. */
export function reportedFailure(
  game: GameId,
  { error, message, endReason, kickCode }: Extract<FromBot, { type: 'error' }>,
): BotFailure {
  const words =
    message ?? `Bot reported a ${error} lifecycle error before summon-ready with no message text.`;
  return error === 'BOT_START_TIMEOUT'
    ? lateFailure(game, 'connect', words)
    : new BotFailure(error, words, { phase: 'connect', endReason, kickCode });
}

/** The kick codes of failures that come without one. */
const KICK_CODES: Readonly<Record<string, string>> = {
  MODDED_HOST_REJECTED: 'modded',
  ONLINE_MODE_REJECTED: 'unverified_username',
};

const END_REASONS: Readonly<Record<string, string>> = {
  CHATGPT_USAGE_LIMIT: 'rate_limited',
  RATE_LIMITED: 'rate_limited',
  MODDED_HOST_REJECTED: 'kicked',
  ONLINE_MODE_REJECTED: 'kicked',
  LAN_NOT_OPEN: 'disconnected',
};

/** Returns why a session ended, from its failure. */
export function endOf({ code, facts }: BotFailure): PlayEnd {
  const kick_code = facts.kickCode ?? KICK_CODES[code];
  return {
    reason: facts.endReason ?? END_REASONS[code] ?? 'crash',
    error_class: code,
    ...(kick_code && { kick_code }),
  };
}

const lastOutput = ({ errors, output }: Exit): string =>
  meaningfulTail(errors) || meaningfulTail(output);

/** Returns the failure of a bot that exited before its companion was in the world. */
export function earlyExit(exit: Exit): BotFailure {
  const { code } = exit;
  const end = lastOutput(exit).slice(-QUOTED_CHARS).trim();
  const words = [`Bot exited before summon-ready (code=${code})`, end].filter(Boolean).join('\n');
  return new BotFailure(classifyChildError(words), words, { phase: 'fork', exitCode: code });
}

/** Returns the failure of a bot that crashed during a game. */
export function crash(exit: Exit): BotFailure {
  const { code } = exit;
  const facts = { phase: 'mid_session', exitCode: code, endReason: 'crash' } as const;
  const tail = lastOutput(exit);
  const errorClass = tail ? classifyChildError(tail) : 'BOT_CRASH';
  const end = tail.slice(-QUOTED_CHARS);
  if (errorClass !== 'BOT_CRASH') {
    return new BotFailure(errorClass, `Bot exited mid-session (code ${code}).\n${end}`, facts);
  }
  const signal =
    process.platform !== 'win32' && SIGNALS.find((name) => constants.signals[name] === code);
  const summary = `Bot process exited unexpectedly (code ${code}${signal ? `, likely ${signal}` : ''})`;
  const words = end
    ? `${summary}. Its last output was:\n${end}`
    : `${summary} with no error output at all. This usually means something outside Kez ended the process: antivirus, out of memory, or a manual kill.`;
  return new BotFailure(errorClass, words, facts);
}
