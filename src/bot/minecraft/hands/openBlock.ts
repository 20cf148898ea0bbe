import type { Bot } from 'mineflayer';
import type { Block } from 'prismarine-block';
import { pause } from '../../../main/service/pause';
import { unlessAborted } from '../../../main/service/unlessAborted';
import { Failure } from '../../body';
import type { Vec3 } from '../libraries';

const OPENS_MS = 5000;
/** How long after opening the block the game may take for its answer. */
const ANSWERS_MS = 1000;

/** The latest attempt of each bot to open something. */
const attempts = new WeakMap<Bot, Promise<unknown>>();

/**
 * Opens a chest or furnace, however slow the world is. Rejects if it stays shut, for example because
 * a block is on top of it.
 */
export async function openBlock<Opened extends { close(): void }>(
  bot: Bot,
  block: Block,
  open: () => Promise<Opened>,
  signal: AbortSignal,
): Promise<Opened> {
  // The game doesn't tell which block has opened, so try one at a time.
  await unlessAborted(attempts.get(bot) ?? Promise.resolve(), signal);
  const answer = answerFor(bot, block.position);
  const staysShut = Promise.all([answer.promise, pause(OPENS_MS)]).then(() => undefined);
  const attempt = Promise.race([open(), staysShut]).catch(() => undefined);
  // A late answer would count for the next attempt.
  const answered = attempt.then(() => Promise.race([answer.promise, pause(ANSWERS_MS)]));
  attempts.set(bot, answered.finally(answer.end));
  const opened = await unlessAborted(attempt, signal).catch(() => undefined);
  if (opened) return opened;
  // It may still open after she was called away.
  void attempt.then((late) => late?.close());
  signal.throwIfAborted();
  throw new Failure('refused', "it doesn't open: maybe something is on top of it");
}

/** Returns a promise for the game's answer to a click on a block. It opens the block before that. */
function answerFor(bot: Bot, at: Vec3): { promise: Promise<void>; end: () => void } {
  let end = () => {};
  const promise = new Promise<void>((resolve) => {
    const watch = (_before: Block | null, after: Block | null) => {
      if (after?.position.equals(at)) resolve();
    };
    bot.on('blockUpdate', watch);
    end = () => bot.off('blockUpdate', watch);
  });
  return { promise, end };
}
