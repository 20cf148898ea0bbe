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

test('the guide leaves a game alone that is found again, and comes back at home', async () => {
  vi.useFakeTimers();
  useUiStore.getState().navigate({ kind: 'home' });
  startTutorial(null);
  render(<TutorialOverlay>{null}</TutorialOverlay>);
  const guide = () => screen.queryByRole('dialog', { name: 'Tutorial' });
  expect(guide()).not.toBeNull();
  act(() => openPlay('juk', 'chess', 'on'));
  expect(guide()).toBeNull();
  await act(() => vi.advanceTimersByTimeAsync(5000));
  expect(guide()).toBeNull();
  act(() => clearPlay({ characterId: 'juk', game: 'chess' }));
  await act(() => vi.advanceTimersByTimeAsync(1300));
  expect(guide()).not.toBeNull();
  vi.useRealTimers();
});
