import { expect, test, vi } from 'vitest';
import { testKez } from '../link/testKez';
import { keepDraft } from './drafts';
import { useSaveFailure } from './preferences';

vi.mock('../link/kez', () => import('../link/testKez'));

test('the window says once that unsent texts can’t be stored, until they can', async () => {
  const kez = testKez({ keepDraft: async () => {} });
  const type = async (text: string) => {
    keepDraft('mira', text);
    await new Promise((resolve) => setTimeout(resolve));
    return useSaveFailure.getState();
  };
  const full = 'ENOSPC: no space left on device, write';
  kez.keepDraft.mockRejectedValueOnce(new Error('ACCOUNT_SWITCHING'));
  expect(await type('d')).toBeNull();
  kez.keepDraft.mockRejectedValueOnce(new Error(full)).mockRejectedValueOnce(new Error(full));
  expect(await type('de')).toBe(full);
  // The user closes the message and types on.
  useSaveFailure.setState(null);
  expect(await type('dea')).toBeNull();
  expect(await type('dear')).toBeNull();
  kez.keepDraft.mockRejectedValueOnce(new Error(full));
  expect(await type('dear M')).toBe(full);
  expect(await type('dear Mi')).toBeNull();
});
