// @vitest-environment happy-dom
import { act, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { testKez } from '../link/testKez';
import { clearPlay, openPlay } from '../stores/playing';
import { useUiStore } from '../stores/uiStore';
import TutorialOverlay from './TutorialOverlay';
import { startTutorial } from './tutorialStore';

vi.mock('../link/kez', () => import('../link/testKez'));
const kez = testKez({ saveConfig: async () => {} });

// Long enough for the guide to type her whole line.
const wait = async () => {
  for (let i = 0; i < 80; i++) await act(() => vi.advanceTimersByTimeAsync(50));
};
const invitation = () => screen.queryByRole('button', { name: 'Sure' });
const tour = () => screen.queryByRole('dialog', { name: 'Tutorial' });
const { navigate } = useUiStore.getState();

beforeEach(() => {
  vi.useFakeTimers();
  navigate({ kind: 'home' });
  startTutorial(null);
  render(<TutorialOverlay>{null}</TutorialOverlay>);
});
afterEach(() => void vi.useRealTimers());

test('the guide offers the tour at home, and pauses it during a game', async () => {
  await wait();
  expect(tour()).toBeNull();
  act(() => invitation()?.click());
  expect(tour()).not.toBeNull();

  act(() => openPlay('juk', 'chess', 'on'));
  await wait();
  expect([tour(), invitation()]).toEqual([null, null]);
  act(() => clearPlay({ characterId: 'juk', game: 'chess' }));
  await wait();
  expect(invitation()).not.toBeNull();
});

test('if the user leaves home without answering, the tour isn’t offered again in this run', async () => {
  await wait();
  expect(invitation()).not.toBeNull();
  act(() => navigate({ kind: 'world' }));
  act(() => navigate({ kind: 'home' }));
  await wait();
  expect(invitation()).toBeNull();
  expect(kez.saveConfig.mock.lastCall).toMatchObject([{ tutorial_state: { step: 'terminal' } }]);
});
