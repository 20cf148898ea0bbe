// @vitest-environment happy-dom
import { act, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { testKez } from '../link/testKez';
import { useUiStore } from '../stores/uiStore';
import { startTutorial } from '../tour/tutorialStore';
import { StartupPopup } from './StartupPopup';

vi.mock('../link/kez', () => import('../link/testKez'));
vi.mock('./PopupCard', () => ({ default: () => 'Announcement' }));
testKez({ saveConfig: async () => {}, getStartupPopup: async () => ({ id: 'plan', url: '' }) });
const { navigate } = useUiStore.getState();

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test.each([
  ['loads while the tour waits', 'home', 1],
  ['never loads in the run in which the user sets up Kez', 'onboard', 0],
] as const)('an announcement %s', async (_, start, loaded) => {
  navigate({ kind: start });
  render(<StartupPopup />);
  act(() => navigate({ kind: 'home' }));
  act(() => startTutorial(null));
  // Effects run after each `act`: the popup arrives, is due, and loads.
  for (let i = 0; i < 3; i++) {
    await act(() => vi.advanceTimersByTimeAsync(5000));
    await vi.dynamicImportSettled();
  }
  expect(screen.queryAllByText('Announcement')).toHaveLength(loaded);
});
