// @vitest-environment happy-dom
import { act, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { testKez } from '../link/testKez';
import { clearPlay, openPlay } from '../stores/playing';
import { useUiStore } from '../stores/uiStore';
import TutorialOverlay from './TutorialOverlay';
import { startTutorial } from './tutorialStore';

vi.mock('../link/kez', () => import('../link/testKez'));
testKez({ saveConfig: async () => {} });

test('the guide asks at home first, and leaves a game alone that is found again', async () => {
  vi.useFakeTimers();
  // She says one letter after the other.
  const wait = async () => {
    for (let i = 0; i < 80; i++) await act(() => vi.advanceTimersByTimeAsync(50));
  };
  const { navigate } = useUiStore.getState();
  navigate({ kind: 'home' });
  startTutorial(null);
  render(<TutorialOverlay>{null}</TutorialOverlay>);
  const invitation = () => screen.queryByRole('button', { name: 'Sure' });
  const tour = () => screen.queryByRole('dialog', { name: 'Tutorial' });
  await wait();
  expect(tour()).toBeNull();
  act(() => navigate({ kind: 'world' }));
  expect(invitation()).toBeNull();
  act(() => navigate({ kind: 'home' }));
  await wait();
  act(() => invitation()?.click());
  expect(tour()).not.toBeNull();

  act(() => openPlay('juk', 'chess', 'on'));
  await wait();
  expect([tour(), invitation()]).toEqual([null, null]);
  act(() => clearPlay({ characterId: 'juk', game: 'chess' }));
  await wait();
  expect(invitation()).not.toBeNull();
  vi.useRealTimers();
});
