import { expect, test, vi } from 'vitest';
import type { HomeNextStep } from '#shared/nextStep';
import { actionForStep } from './stepAction';

vi.mock('../link/kez', () => import('../link/testKez'));

const labelOf = (surface: HomeNextStep['surface'], game: string | null = null) =>
  actionForStep({ characterId: 'juk', source: 'plan', at: 0, text: '', surface, game }, 'Juk')
    .label;

test('the button of a next step names the game, call or chat that it opens', () => {
  expect(labelOf('game', 'focus')).toBe('Play');
  expect(labelOf('game', 'stardew')).toBe('Play Stardew Valley');
  expect(labelOf('backseat', 'roblox')).toBe('Play Roblox (Backseat)');
  expect(labelOf('backseat')).toBe('Call Juk');
  expect(labelOf('call')).toBe('Call Juk');
  expect(labelOf('chat')).toBe('Message Juk');
});
