import { randomUUID } from 'node:crypto';
import type { ChatMessage } from '#shared/chatMessage';
import { GAME_NAMES, isGameId } from '#shared/games/names';
import { IpcChannel } from '#shared/ipc/contract';
import { getCharacter } from '../companions/characters';
import { companionLanguageFor } from '../companions/chatLanguage';
import { loadConfig } from '../config/store';
import { profileCheck, trackScopedWrite } from '../profile/barrier';
import { logger } from '../service/log';
import { pushTo } from '../windows/push';
import { appendMessage } from './transcript';

type SessionEvent = NonNullable<ChatMessage['event']>;

/**
 * Writes into a companion's chat that a game or a call has ended; whether it stands there. The row
 * stays in the profile that is active now. One of an earlier run brings its id and time along.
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
  // A switch that stopped waiting has gone on, and the next account must not see this row.
  if (!isOpen()) return false;
  const chinese = character && config && companionLanguageFor(character, config).language === 'zh';
  const summary = chinese ? summaryInChinese : summaryInEnglish;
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

const gameIn = (event: SessionEvent): string | null =>
  event.kind !== 'play' ? null : isGameId(event.game) ? GAME_NAMES[event.game] : event.game;

/** What the games are called in Chinese, as in the interface. */
const CHINESE_NAMES: Readonly<Record<string, string>> = {
  Chess: '国际象棋',
  'Draw!': '你画我猜',
  [GAME_NAMES.stardew]: '星露谷物语',
  [GAME_NAMES.dontstarve]: '饥荒联机版',
};

const isUnfinished = (event: SessionEvent): boolean =>
  event.kind === 'play' && event.chess?.result.reason === 'abandoned';

function summaryInEnglish(name: string, event: SessionEvent): string {
  const count = (n: number, unit: string) => `${n} ${unit}${n === 1 ? '' : 's'}`;
  const { minutes, hours } = rounded(event.durationMs);
  const game = gameIn(event);
  if (isUnfinished(event)) return `You and ${name} left a chess game unfinished.`;
  const duration = hours ? count(hours, 'hour') : minutes && count(minutes, 'minute');
  return `You and ${name} ${game ? `played ${game}` : 'called'} for ${duration || 'a few seconds'}.`;
}

function summaryInChinese(name: string, event: SessionEvent): string {
  const { minutes, hours } = rounded(event.durationMs);
  const english = gameIn(event);
  const game = english && (CHINESE_NAMES[english] ?? english);
  if (isUnfinished(event)) return `你和${name}有一局国际象棋没有下完。`;
  const duration = hours ? `${hours}小时` : minutes ? `${minutes}分钟` : '几秒钟';
  return game ? `你和${name}玩了${duration}${game}。` : `你和${name}通话了${duration}。`;
}

/** Nothing below a minute, minutes below an hour. */
const rounded = (ms: number): { minutes?: number; hours?: number } => {
  if (ms < 60_000) return {};
  return ms < 3_600_000
    ? { minutes: Math.round(ms / 60_000) }
    : { hours: Math.round(ms / 3_600_000) };
};
