import { beforeEach, expect, test, vi } from 'vitest';
import type { AuthState } from '#shared/account';
import { testKez } from '../link/testKez';
import {
  consumeShareIntent,
  refreshTosStatus,
  setPendingShareIntent,
  useAuthStore,
} from './authStore';
import { useDataStore } from './dataStore';
import { showLateError, useLateError } from './useReport';

vi.mock('../link/kez', () => import('../link/testKez'));

const signedIn = (id: string): AuthState => ({
  kind: 'signed_in',
  user: { id, email: `${id}@example.com`, emailVerified: true, createdAt: '2026-01-01' },
});
const terms = (accepted: boolean | null) => ({ accepted, tosVersion: '1', privacyVersion: '1' });
const kez = testKez({ tosStatus: async () => terms(true), charsSetShared: async () => {} });

const openProfileOf = (scope: string) => useDataStore.setState({ scope });

beforeEach(() => {
  kez.push('onAuthState', { kind: 'local' });
  openProfileOf('local');
  useLateError.setState(null);
  vi.clearAllMocks();
});

test('the terms are checked once, and a failed check doesn’t count as a refusal', async () => {
  kez.tosStatus.mockRejectedValueOnce(new Error('OUT_OF_REACH: fetch failed'));
  kez.push('onAuthState', signedIn('a'));
  kez.push('onAuthState', signedIn('a'));
  await vi.waitFor(() => expect(useAuthStore.getState().tosCheckFailed).toBe(true));
  expect(kez.tosStatus).toHaveBeenCalledOnce();
  expect(useAuthStore.getState().tosAccepted).toBeNull();
});

/** Delays the next answer about the terms. Returns a function that sends it. */
function holdTerms() {
  let answer = (_: ReturnType<typeof terms>) => {};
  kez.tosStatus.mockReturnValueOnce(
    new Promise((resolve) => {
      answer = resolve;
    }),
  );
  return (accepted: boolean) => answer(terms(accepted));
}

test('a user who has accepted the terms isn’t asked again because of a late answer', async () => {
  const answer = holdTerms();
  kez.push('onAuthState', signedIn('a'));
  await refreshTosStatus();
  answer(false);
  await new Promise((resolve) => setTimeout(resolve));
  expect(useAuthStore.getState().tosAccepted).toBe(true);
});

test('a late answer about one account’s terms doesn’t affect the next account', async () => {
  const answer = holdTerms();
  kez.push('onAuthState', signedIn('a'));
  kez.tosStatus.mockResolvedValueOnce(terms(false));
  kez.push('onAuthState', signedIn('b'));
  await vi.waitFor(() => expect(useAuthStore.getState().tosAccepted).toBe(false));
  answer(true);
  await new Promise((resolve) => setTimeout(resolve));
  expect(useAuthStore.getState().tosAccepted).toBe(false);
});

test.each([
  { minutes: 4, shares: 1, error: null },
  { minutes: 6, shares: 0, error: "Couldn't publish: That took too long. Please try again." },
])('a companion is shared $shares times if signing in took $minutes minutes', async (row) => {
  setPendingShareIntent({ characterId: 'mira', createdAt: Date.now() - row.minutes * 60_000 });
  kez.tosStatus.mockResolvedValueOnce(terms(false));
  kez.push('onAuthState', signedIn('a'));
  await vi.waitFor(() => expect(useAuthStore.getState().tosAccepted).toBe(false));
  await refreshTosStatus();
  // The open profile is still the local one, so nothing can be shared yet.
  expect(kez.charsSetShared).not.toHaveBeenCalled();
  openProfileOf('a');
  expect(kez.charsSetShared).toHaveBeenCalledTimes(row.shares);
  expect(useLateError.getState()).toBe(row.error);
  expect(useAuthStore.getState().pendingShareIntent).toBeNull();
});

test('a companion who reaches the account after its user is shared then', async () => {
  setPendingShareIntent({ characterId: 'mira', createdAt: Date.now() });
  kez.charsSetShared.mockRejectedValueOnce(new Error('Character not found.'));
  kez.push('onAuthState', signedIn('a'));
  openProfileOf('a');
  await vi.waitFor(() => expect(kez.charsSetShared).toHaveBeenCalledOnce());
  await consumeShareIntent();
  await consumeShareIntent();
  expect(kez.charsSetShared).toHaveBeenCalledTimes(2);
});

test('the window says if a companion couldn’t become public after signing in', async () => {
  setPendingShareIntent({ characterId: 'mira', createdAt: Date.now() });
  const why = "Kez couldn't publish this companion just now.";
  showLateError('Failed to save.');
  kez.charsSetShared.mockRejectedValueOnce(new Error(why));
  kez.push('onAuthState', signedIn('a'));
  openProfileOf('a');
  await vi.waitFor(() =>
    expect(useLateError.getState()).toBe(`Failed to save. Couldn't publish: ${why}`),
  );
});

test('another account isn’t told about a companion who couldn’t become public', async () => {
  let fail = (_: Error) => {};
  kez.charsSetShared.mockReturnValueOnce(new Promise((_, reject) => (fail = reject)));
  setPendingShareIntent({ characterId: 'mira', createdAt: Date.now() });
  kez.push('onAuthState', signedIn('a'));
  openProfileOf('a');
  await vi.waitFor(() => expect(kez.charsSetShared).toHaveBeenCalledOnce());
  kez.push('onAuthState', signedIn('b'));
  fail(new Error('Character not found.'));
  await new Promise((resolve) => setTimeout(resolve));
  expect(useLateError.getState()).toBeNull();
});
