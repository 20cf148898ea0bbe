import { msg } from '../i18n/message';

/** The games that companions can join. */
export const GAME_NAMES = {
  minecraft: msg('Minecraft'),
  stardew: msg('Stardew Valley'),
  dontstarve: msg("Don't Starve Together"),
} as const;

export type GameId = keyof typeof GAME_NAMES;

export const GAME_IDS = Object.keys(GAME_NAMES) as [GameId, ...GameId[]];

export const isGameId = (value: unknown): value is GameId =>
  typeof value === 'string' && Object.hasOwn(GAME_NAMES, value);
