import type { ChatMessage } from '#shared/chatMessage';
import { CodedError, codeOf } from '#shared/codedError';
import { runForCompanion } from '../companions/liveWork';
import { appendMessage } from '../history/transcript';
import { scopedTurnCurrent, trackScopedWrite, withScopedTurn } from '../profile/barrier';
import { Listeners } from '../service/listeners';
import { loggerFor } from '../service/log';

export const chatLog = loggerFor('kez/chat');

/** The error code of a turn that a newer one or a change of accounts has ended. */
const CHAT_ABORTED = 'CHAT_ABORTED';

export const isChatAborted = (error: unknown): boolean => codeOf(error) === CHAT_ABORTED;

interface Turn {
  run: AbortController;
  ended: Promise<void>;
  /** The user has typed the line, and reads the answer in the chat even after a call. */
  isRead: boolean;
}

/** The running turn of each companion. */
const running = new Map<string, Turn>();

export const isTurnRunning = (characterId: string): boolean => running.has(characterId);

/** Resolves when the companion's running turn is over, or at once if there is none. */
export const endOfTurn = async (characterId: string): Promise<void> =>
  running.get(characterId)?.ended;

/** Ends the companion's running turn, because nobody would hear the rest. */
export function endTurn(characterId: string): void {
  const turn = running.get(characterId);
  if (!turn?.isRead) turn?.run.abort();
}

/**
 * Runs a companion's turn, after aborting one that is still running. Once the signal aborts, the
 * turn must store and show nothing more.
 */
export function runTurn<T>(
  characterId: string,
  work: (signal: AbortSignal) => Promise<T>,
  isRead = false,
): Promise<T> {
  const runAsTurn = async (run: AbortController) => {
    running.get(characterId)?.run.abort();
    let end = () => {};
    const ended = new Promise<void>((resolve) => {
      end = resolve;
    });
    const turn = { run, ended, isRead };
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
  return withScopedTurn(() => runForCompanion(characterId, 'chat turn', runAsTurn));
}

/** Like `runTurn`, but waits for a running turn, because the user's answer comes first. */
export const runNextTurn: typeof runTurn = (characterId, work, isRead) =>
  withScopedTurn(async () => {
    while (running.has(characterId)) await endOfTurn(characterId);
    return runTurn(characterId, work, isRead);
  });

const chats = new Listeners<{ characterId: string; isUnderWay: boolean }>('chats');
/** Notifies listeners when a companion begins to answer the user, and when she has finished. */
export const onChatTurn = chats.add.bind(chats);

/** Runs the turn in which a companion answers the user. */
export async function runChatTurn<T>(
  characterId: string,
  work: (signal: AbortSignal) => Promise<T>,
  isRead?: boolean,
): Promise<T> {
  chats.notify({ characterId, isUnderWay: true });
  try {
    return await runTurn(characterId, work, isRead);
  } finally {
    chats.notify({ characterId, isUnderWay: false });
  }
}

/** Stores a row of the running turn. */
export const storeRow = (characterId: string, row: ChatMessage): Promise<unknown> =>
  writeForTurn(characterId, 'line', () => appendMessage(characterId, row));

/** Writes for the running turn. Resolves to `null` if the account has changed since it began. */
export async function writeForTurn<T>(
  characterId: string,
  what: string,
  write: () => Promise<T>,
): Promise<T | null> {
  if (scopedTurnCurrent()) return trackScopedWrite(write());
  chatLog.info(`${what} for ${shortId(characterId)} dropped: the account changed during the turn`);
  return null;
}

/** Shortens an id for the log. */
export const shortId = (characterId: string): string => characterId.slice(0, 8);
