import { z } from 'zod';
import { codeOf } from '#shared/codedError';
import { clamp } from '#shared/numbers';
import { capture } from './analytics';

export const REPLY_LATENCY_EVENT = 'reply_latency';
const REPLY_MS_MAX = 600_000;
const FULL_SAMPLE_TURNS = 5;
const LATE_SAMPLE_EVERY = 10;

const MeasuredSchema = z.object({
  /** The turn's number in its conversation, from 1. */
  turn: z.int().min(1).max(100_000),
  /** The time from the user's line to the first word of the answer. */
  ms: z.number().min(0),
  outcome: z.enum(['replied', 'silent', 'error', 'aborted']),
});

/** A measurement by the call's page. */
export const CallLatencySchema = MeasuredSchema.extend({
  surface: z.literal('voice'),
  path: z.enum(['app', 'in_game']),
});

/** A measurement by a game's bot, for lines from the game's chat and from the program's. */
export const BotLatencySchema = MeasuredSchema.extend({
  type: z.literal('reply-latency'),
  origin: z.enum(['game', 'app']),
  via: z.enum(['say', 'action']).optional(),
}).transform(({ origin, via, type: _, ...measured }) =>
  origin === 'app'
    ? { ...measured, surface: 'chat' as const, path: 'in_game' as const }
    : { ...measured, surface: 'minecraft' as const, path: 'in_game' as const, via },
);

interface Latency extends z.infer<typeof MeasuredSchema> {
  surface: 'chat' | 'voice' | 'minecraft';
  path: 'app' | 'in_game';
  via?: 'say' | 'action';
}

/**
 * Returns how many turns an event represents. The first turns are all sent, later ones once in ten.
 */
function sampleRate(turn: number): number {
  if (turn < 1) return 0;
  if (turn <= FULL_SAMPLE_TURNS) return 1;
  return turn % LATE_SAMPLE_EVERY === 0 ? LATE_SAMPLE_EVERY : 0;
}

export function recordReplyLatency({ turn, ms, ...sample }: Latency): void {
  const sample_rate = sampleRate(turn);
  if (sample_rate === 0) return;
  capture(REPLY_LATENCY_EVENT, {
    ...sample,
    ms: clamp(Math.round(ms), 0, REPLY_MS_MAX),
    turn_index_bucket: turn === 1 ? 'first' : turn <= FULL_SAMPLE_TURNS ? '2-5' : '6+',
    sample_rate,
  });
}

/** Measures the time until the companion's first line in the written chat. */
export function startChatReplyClock(turn: number) {
  const start = Date.now();
  let running = true;
  const finish = (outcome: Latency['outcome']) => {
    if (running) {
      recordReplyLatency({ surface: 'chat', path: 'app', turn, ms: Date.now() - start, outcome });
    }
    running = false;
  };
  return {
    replied: () => finish('replied'),
    /** The turn has ended. Counts as silent if no line came. */
    ended: () => finish('silent'),
    /** The turn was aborted or has failed. */
    failed: (error: unknown) => finish(codeOf(error) === 'CHAT_ABORTED' ? 'aborted' : 'error'),
  };
}
