import { expect, test } from 'vitest';
import { msg } from '../i18n/message';
import { GAME_CATALOG, looksLikeLink, renderGamesDirective } from './catalogue';

test('companions are told of all games, and which they can start', () => {
  const all = GAME_CATALOG.map((game) => ({ ...game, available: game.id !== 'focus' }));
  expect(renderGamesDirective(all).split('\n')).toEqual([
    '# GAMES',
    "Games you and the player can play in this app: Minecraft, Chess, Draw! (taking turns at drawing and guessing), Stardew Valley, Don't Starve Together, Roblox (by screen share).",
    'The player starts any of them with "Play together", the controller at the top right of your chat. Minecraft you can also start yourself; the others you cannot, so suggest rather than offering to open one.',
    'Not out yet, mention only if asked: Focus.',
    'Never invent a game beyond these.',
  ]);
  expect(renderGamesDirective([{ id: 'chess', name: msg('Chess'), available: true }])).toContain(
    'You cannot open Chess yourself, so suggest rather than offering to.',
  );
});

test.each([
  ['www.roblox', true],
  ['my game.GG', true],
  ['x.com/games/1', true],
  ['Adopt Me!', false],
  ['dot.company tycoon', false],
])('"%s" is a link: %s', (text, isLink) => expect(looksLikeLink(text)).toBe(isLink));
