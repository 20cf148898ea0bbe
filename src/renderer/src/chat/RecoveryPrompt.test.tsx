// @vitest-environment happy-dom

import { act, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { testKez } from '../link/testKez';
import RecoveryPrompt from './RecoveryPrompt';

vi.mock('../link/kez', () => import('../link/testKez'));

const call = (characterId: string, startTs: number) => ({
  characterId,
  characterName: characterId,
  startTs,
  endTs: startTs + 1_200_000,
  userRows: 60,
  totalRows: 120,
  medianGapS: 10,
});

test('the user chooses which calls to clean up, or ignores the offer', async () => {
  const kez = testKez({
    recoveryScan: async () => [call('Mira', 1000), call('Oru', 2000), call('Mira', 3000)],
    recoveryDismiss: async () => {},
    recoveryRepair: async () => ({ rowsQuarantined: 1, memoryLinesRemoved: 0 }),
    chatPreviews: async () => ({}),
  });
  vi.useFakeTimers();
  const show = async () => {
    const { unmount } = render(<RecoveryPrompt />);
    await act(() => vi.advanceTimersByTimeAsync(5000));
    return unmount;
  };
  const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }));

  const leave = await show();
  press('Ignore');
  expect(kez.recoveryDismiss).toHaveBeenCalledWith(['Mira:1000', 'Oru:2000', 'Mira:3000']);
  expect(screen.queryByRole('dialog')).toBeNull();
  leave();

  await show();
  vi.useRealTimers();
  press('Begin recovery');
  fireEvent.click(screen.getByRole('checkbox', { name: /^Oru, .*, 20 minutes, 120 messages$/ }));
  kez.recoveryRepair.mockRejectedValueOnce(new Error('disk full'));
  press('Clean up');
  await waitFor(() => expect(screen.getByRole('alert').textContent).toMatch(/nothing is lost/));
  press('Clean up');
  await screen.findByText(/Recovery complete/);
  expect(kez.recoveryRepair).toHaveBeenLastCalledWith('Mira', [
    { start: 1000, end: 1_201_000 },
    { start: 3000, end: 1_203_000 },
  ]);
});
