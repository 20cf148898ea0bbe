import { randomUUID } from 'node:crypto';
import type { ChatMessage } from '#shared/chatMessage';
import { IpcChannel } from '#shared/ipc/contract';
import { getCharacter } from '../companions/characters';
import { companionLanguageFor } from '../companions/chatLanguage';
import { loadConfig } from '../config/store';
import { profileOfNow, trackScopedWrite } from '../profile/barrier';
import { logger } from '../service/log';
import { pushTo } from '../windows/push';
import { appendMessage } from './transcript';

type SessionEvent = NonNullable<ChatMessage['event']>;

/**
 * Writes into a companion's chat that a game or a call has ended. `gameName` is what the user calls
 * the game. The row stays in the profile that is active now.
 */
export const recordSession = (
  characterId: string,
  event: SessionEvent,
  gameName = '',
): Promise<void> => trackScopedWrite(record(characterId, event, gameName));

async function record(characterId: string, event: SessionEvent, gameName: string): Promise<void> {
  const isOpen = profileOfNow();
  const [character, config] = await Promise.all([
    getCharacter(characterId).catch(() => null),
    loadConfig().catch(() => null),
  ]);
  // A switch that stopped waiting has gone on, and the next account must not see this row.
  if (!isOpen()) return;
  const chinese = character && config && companionLanguageFor(character, config).language === 'zh';
  const summary = chinese ? summaryInChinese : summaryInEnglish;
  const message: ChatMessage = {
    id: randomUUID(),
    role: 'system',
    text: summary(character?.name ?? 'your companion', event, gameName),
    ts: Date.now(),
    event,
  };
  await appendMessage(characterId, message).catch((error: Error) =>
    logger.warn(`failed to persist pushed chat message: ${error.message}`),
  );
  if (!isOpen()) return;
  pushTo('main', IpcChannel.chat.message, { characterId, message });
  if (event.kind !== 'play') return;
  const { foldIfDue } = await import('./continuity');
  void foldIfDue(characterId, character?.persona.expanded ?? '');
}

function summaryInEnglish(name: string, { kind, durationMs }: SessionEvent, game: string): string {
  const count = (n: number, unit: string) => `${n} ${unit}${n === 1 ? '' : 's'}`;
  const { minutes, hours } = rounded(durationMs);
  const duration = hours ? count(hours, 'hour') : minutes && count(minutes, 'minute');
  return `You and ${name} ${kind === 'play' ? `played ${game}` : 'called'} for ${duration || 'a few seconds'}.`;
}

function summaryInChinese(name: string, { kind, durationMs }: SessionEvent, game: string): string {
  const { minutes, hours } = rounded(durationMs);
  const duration = hours ? `${hours}小时` : minutes ? `${minutes}分钟` : '几秒钟';
  return kind === 'play' ? `你和${name}玩了${duration}${game}。` : `你和${name}通话了${duration}。`;
}

/** Nothing below a minute, minutes below an hour. */
const rounded = (ms: number): { minutes?: number; hours?: number } => {
  if (ms < 60_000) return {};
  return ms < 3_600_000
    ? { minutes: Math.round(ms / 60_000) }
    : { hours: Math.round(ms / 3_600_000) };
};
