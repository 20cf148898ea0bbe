import { createInterface } from 'node:readline';
import { finished } from 'node:stream/promises';
import { app } from 'electron';
import { IpcChannel } from '#shared/ipc/contract';
import type { LogBatch } from '#shared/ipc/games/bots';
import { loggerFor } from '../../service/log';
import { settlesWithin } from '../../service/settlesWithin';
import { pushTo } from '../../windows/push';
import { createLogRouter } from '../logRouter';

/** Output may still arrive after the process has ended. */
const FLUSH_MS = 500;

/**
 * Writes a bot's output to its log. Returns a function for the bot's end, which waits for the rest.
 */
export function keepLog(
  characterId: string,
  outputs: Record<string, NodeJS.ReadableStream | null>,
): () => Promise<void> {
  const sendBatch = (batch: LogBatch) => pushTo('main', IpcChannel.bot.logBatch, batch);
  const opening = createLogRouter({ characterId, sendBatch });
  // The game also works without a log.
  opening.catch((error: Error) => loggerFor('kez/sup').warn(`no log of a bot: ${error.message}`));

  const reading = Object.entries(outputs).map(async ([name, input]) => {
    if (!input) return;
    createInterface({ input }).on('line', (line) => {
      if (!app.isPackaged) console.log(`[bot-${name}] ${line}`);
      opening.then((log) => log.append(line)).catch(() => {});
    });
    await finished(input, { writable: false });
  });
  return async () => {
    await settlesWithin(Promise.allSettled(reading), FLUSH_MS);
    opening.then((log) => log.close()).catch(() => {});
  };
}
