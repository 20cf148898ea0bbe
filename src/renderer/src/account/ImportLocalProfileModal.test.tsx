// @vitest-environment happy-dom
import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { testKez } from '../link/testKez';
import { refreshTosStatus, setPendingShareIntent, useAuthStore } from '../stores/authStore';
import { useDataStore } from '../stores/dataStore';
import { useLateError } from '../stores/useReport';
import ImportLocalProfileModal from './ImportLocalProfileModal';

vi.mock('../link/kez', () => import('../link/testKez'));
const kez = testKez({
  tosStatus: async () => ({ accepted: true, tosVersion: '1', privacyVersion: '1' }),
  charsSetShared: async () => Promise.reject(new Error('Character not found.')),
});

test('a companion who stays behind isn’t published later, and nothing speaks of it', async () => {
  vi.useFakeTimers();
  setPendingShareIntent({ characterId: 'mira', createdAt: Date.now() });
  const user = { id: 'a', email: 'a@example.com', emailVerified: true, createdAt: '2026-01-01' };
  kez.push('onAuthState', { kind: 'signed_in', user });
  useDataStore.setState({ scope: 'a' });
  await vi.waitFor(() => expect(kez.charsSetShared).toHaveBeenCalledOnce());
  await vi.waitFor(() => expect(useAuthStore.getState().pendingShareIntent).not.toBeNull());
  const peek = {
    migratableCharacterIds: ['mira'],
    memoryOnlyCharacterIds: [],
    untouchedSeedIds: [],
    mcUsername: null,
    preferredName: null,
    hasCompanionData: true,
    hasData: true,
  };
  const onDone = vi.fn();
  render(
    <ImportLocalProfileModal peek={peek} existingAccount={false} entry="sign_in" onDone={onDone} />,
  );
  fireEvent.click(screen.getByRole('button', { name: 'Start fresh' }));
  expect(onDone).toHaveBeenCalled();
  vi.advanceTimersByTime(10 * 60_000);
  await refreshTosStatus();
  expect(useLateError.getState()).toBeNull();
});
