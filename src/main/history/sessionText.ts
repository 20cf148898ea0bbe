import type { ChatMessage } from '#shared/chatMessage';
import { GAME_NAMES, isGameId } from '#shared/games/names';

export type SessionEvent = NonNullable<ChatMessage['event']>;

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

/** "You and Mira called for 4 minutes." */
export function summaryInEnglish(name: string, event: SessionEvent): string {
  const game = gameIn(event);
  if (isUnfinished(event)) return `You and ${name} left a chess game unfinished.`;
  return `You and ${name} ${game ? `played ${game}` : 'called'} for ${durationInEnglish(event)}.`;
}

export function durationInEnglish({ durationMs }: SessionEvent): string {
  const count = (n: number, unit: string) => `${n} ${unit}${n === 1 ? '' : 's'}`;
  const { minutes, hours } = rounded(durationMs);
  if (hours) return count(hours, 'hour');
  return minutes ? count(minutes, 'minute') : 'a few seconds';
}

export function summaryInChinese(name: string, event: SessionEvent): string {
  const { minutes, hours } = rounded(event.durationMs);
  const english = gameIn(event);
  const game = english && (CHINESE_NAMES[english] ?? english);
  if (isUnfinished(event)) return `你和${name}有一局国际象棋没有下完。`;
  const duration = hours ? `${hours}小时` : minutes ? `${minutes}分钟` : '几秒钟';
  return game ? `你和${name}玩了${duration}${game}。` : `你和${name}通话了${duration}。`;
}

/** Rounds to minutes, and from one hour on to hours. Below a minute, both are missing. */
const rounded = (ms: number): { minutes?: number; hours?: number } => {
  if (ms < 60_000) return {};
  return ms < 3_600_000
    ? { minutes: Math.round(ms / 60_000) }
    : { hours: Math.round(ms / 3_600_000) };
};
