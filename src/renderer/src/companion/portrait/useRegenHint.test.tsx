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
const companion = { kind: 'unique' } as Character;
const current = document.createElement('button');
const page = document.createElement('main');
page.append(current);

/** Everything is in sight at once. */
class Observer {
  constructor(private readonly tell: (seen: { isIntersecting: boolean }[]) => void) {}
  observe = () => this.tell([{ isIntersecting: true }]);
  disconnect() {}
}

const visit = (left = 2) =>
  renderHook(() => useRegenHint({ companion, left, button: { current } })).result;
const wait = () => act(async () => vi.advanceTimersByTime(700));

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('IntersectionObserver', Observer);
  const user = { id: 'sam', email: 'sam@example.com' };
  useAuthStore.setState({ state: { kind: 'signed_in', user } } as never);
});
afterEach(() => vi.useRealTimers());

test('the hint waits for a dialog to close, and comes once for each account', async () => {
  page.inert = true;
  const first = visit();
  await wait();
  expect(first.current.shown).toBe(false);
  page.inert = false;
  await wait();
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

test('somebody new chooses first what to do with her', async () => {
  localStorage.clear();
  armFirstMoment('mira');
  const hint = visit();
  await wait();
  expect(hint.current.shown).toBe(false);
  act(() => greetingResult('mira', false));
  await wait();
  expect(hint.current.shown).toBe(true);
});

test('nobody hears of what they have used up', async () => {
  localStorage.clear();
  const hint = visit(0);
  await wait();
  expect(hint.current.shown).toBe(false);
});
