import { expect, test, vi } from 'vitest';
import type { BotStatus } from '#shared/ipc/games/bots';
import { dialogFor } from './failures';

vi.mock('../link/kez', () => import('../link/testKez'));

const failure = { characterId: 'juk', game: 'stardew', kind: 'error', message: '' } as const;

test.each<[string, Partial<BotStatus>, string | undefined]>([
  ['GAME_NOT_INSTALLED', {}, 'game-error'],
  ['BOT_CRASH', { midSession: true }, 'bot-crash'],
  ['LAN_NOT_OPEN', { midSession: true, endReason: 'kicked' }, 'game-error'],
  ['LAN_NOT_OPEN', { game: 'minecraft', endReason: 'kicked' }, 'game-error'],
  ['LAN_NOT_OPEN', { game: 'minecraft' }, 'lan-not-open'],
  // The game's panel shows this error, beside the button that the user has pressed.
  ['BOT_START_TIMEOUT', {}, undefined],
  // She stays in the game.
  ['RATE_LIMITED', { transient: true, midSession: true }, undefined],
])('%s %j opens the dialog %s', (error, how, kind) =>
  expect(dialogFor({ ...failure, error, ...how })?.kind).toBe(kind),
);
