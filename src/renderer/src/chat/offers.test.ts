import { expect, test, vi } from 'vitest';
import type { DetectedInstalls } from '#shared/minecraft/installs';
import type { LanState } from '#shared/minecraft/world';
import { testKez } from '../link/testKez';
import { playOf } from '../stores/playing';
import { currentOffers, runFirstMomentAction } from './offers';

vi.mock('../link/kez', () => import('../link/testKez'));

const kez = testKez();
const never = () => new Promise<never>(() => {});
const fails = () => Promise.reject(new Error('gone'));
const installs =
  (...installs: object[]) =>
  async () =>
    ({ installs }) as DetectedInstalls;
const lan = (kind: string) => async () => ({ kind }) as LanState;

test.each([
  ['an open world', lan('open'), never, true],
  ['the game installed', never, installs({}), true],
  ['no game', lan('closed'), installs(), false],
  ['a search that fails', fails, never, false],
])('with %s, Minecraft is offered: %s', async (_case, world, found, isOffered) => {
  vi.useFakeTimers();
  kez.getLanState.mockImplementation(world);
  kez.detectMcInstalls.mockImplementation(found);
  const offers = currentOffers();
  await vi.advanceTimersByTimeAsync(1500);
  expect((await offers).includes('minecraft')).toBe(isOffered);
  vi.useRealTimers();
});

test('choosing the offered game opens it in the chat', async () => {
  runFirstMomentAction('mira', 'minecraft');
  await expect.poll(() => playOf('mira')).toMatchObject({ game: 'minecraft', stage: 'open' });
});
