import { constants } from 'node:os';
import type { FromBot } from '#shared/games/botMessages';
import type { GameId } from '#shared/games/names';
import { getGameModule } from '../modules';
import type { PlayEnd } from '../playSession';
import type { Exit } from './botProcess';
import { classifyChildError, meaningfulTail } from './crashClass';
import { BotFailure } from './failure';

/** So much of what a bot wrote goes into the words for the user. */
const QUOTED = 1024;
const SIGNALS = ['SIGABRT', 'SIGKILL', 'SIGSEGV', 'SIGTERM'] as const;

/** A bot took too long to come up, or into the world. */
export function lateFailure(
  game: GameId,
  phase: 'boot_timeout' | 'ready_timeout' | 'connect',
  words: string,
): BotFailure {
  const late = 'BOT_START_TIMEOUT';
  const known = phase !== 'boot_timeout' && getGameModule(game)?.explainLate?.();
  return known
    ? new BotFailure(known.error, known.message, { phase, reclassifiedFrom: late })
    : new BotFailure(late, words, { phase });
}

/** What a bot says went wrong. */
export function toldFailure(
  game: GameId,
  { error, message, endReason, kickCode }: Extract<FromBot, { type: 'error' }>,
): BotFailure {
  const words =
    message ?? `Bot reported a ${error} lifecycle error before summon-ready with no message text.`;
  return error === 'BOT_START_TIMEOUT'
    ? lateFailure(game, 'connect', words)
    : new BotFailure(error, words, { phase: 'connect', endReason, kickCode });
}

/** What a world says of whom it turns away, where its game has no word for it. */
const KICKS: Readonly<Record<string, string>> = {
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

/** Why a failure ended a session in the middle of it. */
export function endOf({ code, facts }: BotFailure): PlayEnd {
  const kick_code = facts.kickCode ?? KICKS[code];
  return {
    reason: facts.endReason ?? END_REASONS[code] ?? 'crash',
    error_class: code,
    ...(kick_code && { kick_code }),
  };
}

const lastWords = ({ errors, output }: Exit): string =>
  meaningfulTail(errors) || meaningfulTail(output);

/** A bot ended before its companion was in the world. */
export function earlyExit(exit: Exit): BotFailure {
  const { code } = exit;
  const end = lastWords(exit).slice(-QUOTED).trim();
  const words = [`Bot exited before summon-ready (code=${code})`, end].filter(Boolean).join('\n');
  return new BotFailure(classifyChildError(words), words, { phase: 'fork', exitCode: code });
}

/** A bot ended in the middle of a game, and not by itself. */
export function crash(exit: Exit): BotFailure {
  const { code } = exit;
  const facts = { phase: 'mid_session', exitCode: code, endReason: 'crash' } as const;
  const tail = lastWords(exit);
  const cls = tail ? classifyChildError(tail) : 'BOT_CRASH';
  const end = tail.slice(-QUOTED);
  if (cls !== 'BOT_CRASH') {
    return new BotFailure(cls, `Bot exited mid-session (code ${code}).\n${end}`, facts);
  }
  const signal =
    process.platform !== 'win32' && SIGNALS.find((name) => constants.signals[name] === code);
  const news = `Bot process exited unexpectedly (code ${code}${signal ? `, likely ${signal}` : ''})`;
  const words = end
    ? `${news}. Its last output was:\n${end}`
    : `${news} with no error output at all. This usually means something outside Kez ended the process: antivirus, out of memory, or a manual kill.`;
  return new BotFailure(cls, words, facts);
}
