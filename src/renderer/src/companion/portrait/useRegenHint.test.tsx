// @vitest-environment happy-dom
import { act, renderHook } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Character } from '#shared/character';
import { testKez } from '../../link/testKez';
import { useAuthStore } from '../../stores/authStore';
import { armFirstMoment, greetingResult } from '../../tour/firstMomentStore';
import { useRegenHint } from './useRegenHint';

vi.mock('../../link/kez', () => import('../../link/testKez'));

const kez = testKez();
const companion = { kind: 'unique', created: '2026-01-01' } as Character;
const current = document.createElement('button');
const page = document.createElement('main');
page.append(current);
document.body.append(page);

/** Reports every element as visible at once. */
class Observer {
  constructor(private readonly callback: (seen: { isIntersecting: boolean }[]) => void) {}
  observe = () => this.callback([{ isIntersecting: true }]);
  disconnect() {}
}

const visit = (regensLeft = 2, met = companion) =>
  renderHook(() => useRegenHint({ companion: met, regensLeft, button: { current } })).result;
const wait = (ms = 700) => act(() => vi.advanceTimersByTimeAsync(ms));

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('IntersectionObserver', Observer);
  const user = { id: 'sam', email: 'sam@example.com' };
  useAuthStore.setState({ state: { kind: 'signed_in', user } } as never);
});
afterEach(() => vi.useRealTimers());

test('the hint waits until dialogs have closed, and shows once for each account', async () => {
  const first = visit();
  await wait(600);
  page.inert = true;
  await wait();
  expect(first.current.shown).toBe(false);
  page.inert = false;
  await wait(600);
  expect(first.current.shown).toBe(false);
  await wait(100);
  expect(first.current.shown).toBe(true);
  act(() => first.current.end('close'));
  expect(first.current.shown).toBe(false);
  expect(kez.track.mock.calls.map(([event]) => event)).toEqual([
    'regen_hint_shown',
    'regen_hint_dismissed',
  ]);

  const again = visit();
  await wait();
  expect(again.current.shown).toBe(false);
});

test('the hint waits while a new user chooses what to do with the companion', async () => {
  localStorage.clear();
  armFirstMoment('mira');
  const hint = visit();
  await wait();
  expect(hint.current.shown).toBe(false);
  act(() => greetingResult('mira', false));
  await wait();
  expect(hint.current.shown).toBe(true);
});

test('the hint doesn’t show without attempts left, or for a new companion', async () => {
  localStorage.clear();
  const hints = [visit(0), visit(2, { ...companion, created: new Date().toISOString() })];
  await wait();
  expect(hints.map(({ current }) => current.shown)).toEqual([false, false]);
});
