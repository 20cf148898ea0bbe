import { randomUUID } from 'node:crypto';
import type { ChatMessage } from '#shared/chatMessage';
import { IpcChannel } from '#shared/ipc/contract';
import { getCharacter } from '../companions/characters';
import { companionLanguageFor } from '../companions/chatLanguage';
import { loadConfig } from '../config/store';
import { profileCheck, trackScopedWrite } from '../profile/barrier';
import { logger } from '../service/log';
import { pushTo } from '../windows/push';
import { type SessionEvent, summaryInChinese, summaryInEnglish } from './sessionText';
import { appendMessage } from './transcript';

/**
 * Adds a row to a companion's chat that says that a game or a call has ended. Resolves to whether
 * it was stored. Sessions of an earlier run pass their own id and time.
 */
export const recordSession = (
  characterId: string,
  event: SessionEvent,
  row: Partial<Pick<ChatMessage, 'id' | 'ts'>> = {},
): Promise<boolean> => trackScopedWrite(record(characterId, event, row));

async function record(
  characterId: string,
  event: SessionEvent,
  { id = randomUUID(), ts = Date.now() }: Partial<ChatMessage>,
): Promise<boolean> {
  const isOpen = profileCheck();
  const [character, config] = await Promise.all([
    getCharacter(characterId).catch(() => null),
    loadConfig().catch(() => null),
  ]);
  // If another account has opened while this loaded, it must not get this row.
  if (!isOpen()) return false;
  const isChinese =
    character && config && companionLanguageFor(character, config).language === 'zh';
  const summary = isChinese ? summaryInChinese : summaryInEnglish;
  const message: ChatMessage = {
    id,
    role: 'system',
    text: summary(character?.name ?? 'your companion', event),
    ts,
    event,
  };
  const isStored = await appendMessage(characterId, message).then(
    () => true,
    (error: Error) => {
      logger.warn(`failed to persist pushed chat message: ${error.message}`);
      return false;
    },
  );
  if (!isOpen()) return isStored;
  pushTo('main', IpcChannel.chat.message, { characterId, message });
  if (event.kind === 'play') {
    const { foldIfDue } = await import('./continuity');
    void foldIfDue(characterId, character?.persona.expanded ?? '');
  }
  return isStored;
}
