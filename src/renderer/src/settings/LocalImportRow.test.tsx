// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import type { LocalPeek } from '#shared/localImport';
import { testKez } from '../link/testKez';
import { useDataStore } from '../stores/dataStore';
import { LocalImportRow } from './LocalImportRow';

vi.mock('../link/kez', () => import('../link/testKez'));
const peek = (ids: string[]): LocalPeek => ({
  migratableCharacterIds: ['juk', ...ids],
  memoryOnlyCharacterIds: [],
  mcUsername: null,
  preferredName: null,
  hasCompanionData: true,
  hasData: true,
  untouchedSeedIds: ['juk'],
});
const kez = testKez({ profilePeekLocal: async () => peek([]) });
afterEach(cleanup);

const click = (name: string) =>
  act(async () => fireEvent.click(screen.getByRole('button', { name })));

test('an imported companion appears at once, and isn’t offered again', async () => {
  kez.profilePeekLocal.mockResolvedValueOnce(peek(['nova']));
  kez.profileImportFromLocal.mockResolvedValueOnce({
    imported: ['nova'],
    failed: [],
    copiedOnboarding: false,
  });
  const nova = { id: 'nova', name: 'Nova' };
  kez.listCharacters.mockResolvedValueOnce([nova] as never);
  await act(async () => render(<LocalImportRow />));
  await click('Bring over');
  // The guide doesn't count until the user has talked to her.
  screen.getByText(/^You have 1 companion on this computer/);
  await click('Bring it over');
  await vi.waitFor(() => expect(useDataStore.getState().characters).toEqual([nova]));
  await vi.waitFor(() => expect(screen.queryByRole('button')).toBeNull());
});
