import type { ChatMessage } from '#shared/chatMessage';
import { CodedError, codeOf } from '#shared/codedError';
import { runForCompanion } from '../companions/liveWork';
import { appendMessage } from '../history/transcript';
import { scopedTurnCurrent, trackScopedWrite, withScopedTurn } from '../profile/barrier';
import { Listeners } from '../service/listeners';
import { loggerFor } from '../service/log';

export const chatLog = loggerFor('kez/chat');

/** How a turn ends that a newer one, or a switch of accounts, cut short. */
const CHAT_ABORTED = 'CHAT_ABORTED';

export const isChatAborted = (error: unknown): boolean => codeOf(error) === CHAT_ABORTED;

interface Turn {
  run: AbortController;
  over: Promise<void>;
}

/** The turn under way for each companion. */
const running = new Map<string, Turn>();

export const isTurnRunning = (characterId: string): boolean => running.has(characterId);

/** Settles once the turn that is under way is over, if any. */
export const endOfTurn = async (characterId: string): Promise<void> =>
  running.get(characterId)?.over;

/** Nobody hears any more what she would say. */
export const endTurn = (characterId: string): void => running.get(characterId)?.run.abort();

/**
 * Runs a companion's turn; one that is still under way is cut short. The signal tells when this one
 * is: from then on it must store and show nothing.
 */
export function runTurn<T>(
  characterId: string,
  work: (signal: AbortSignal) => Promise<T>,
): Promise<T> {
  const take = async (run: AbortController) => {
    running.get(characterId)?.run.abort();
    let end = () => {};
    const over = new Promise<void>((resolve) => {
      end = resolve;
    });
    const turn = { run, over };
    running.set(characterId, turn);
    try {
      return await work(run.signal);
    } catch (error) {
      if (!run.signal.aborted) throw error;
      throw new CodedError(CHAT_ABORTED);
    } finally {
      if (running.get(characterId) === turn) running.delete(characterId);
      end();
    }
  };
  return withScopedTurn(() => runForCompanion(characterId, 'chat turn', take));
}

/** The same for what may wait: the user's answer comes first. */
export const runNextTurn: typeof runTurn = (characterId, work) =>
  withScopedTurn(async () => {
    while (running.has(characterId)) await endOfTurn(characterId);
    return runTurn(characterId, work);
  });

const chats = new Listeners<{ characterId: string; isUnderWay: boolean }>('chats');
/** Tells when a companion begins to answer the user, and when that is done. */
export const onChatTurn = chats.add.bind(chats);

/** Runs the turn in which a companion answers the user. */
export async function runChatTurn<T>(
  characterId: string,
  work: (signal: AbortSignal) => Promise<T>,
): Promise<T> {
  chats.notify({ characterId, isUnderWay: true });
  try {
    return await runTurn(characterId, work);
  } finally {
    chats.notify({ characterId, isUnderWay: false });
  }
}

/** Stores a row of the running turn. */
export const storeRow = (characterId: string, row: ChatMessage): Promise<unknown> =>
  writeInTurn(characterId, 'line', () => appendMessage(characterId, row));

/** Writes for the running turn; null when the account has changed since it began. */
export async function writeInTurn<T>(
  characterId: string,
  what: string,
  write: () => Promise<T>,
): Promise<T | null> {
  if (scopedTurnCurrent()) return trackScopedWrite(write());
  chatLog.info(`${what} for ${shortId(characterId)} dropped: the account changed during the turn`);
  return null;
}

/** As much of an id as a log needs. */
export const shortId = (characterId: string): string => characterId.slice(0, 8);
