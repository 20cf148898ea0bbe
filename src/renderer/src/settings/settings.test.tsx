// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { type Character, CharacterSchema } from '#shared/character';
import MigrateLocalCharsModal from '../account/MigrateLocalCharsModal';
import { testKez } from '../link/testKez';
import { useDataStore } from '../stores/dataStore';
import DeleteAccountModal from './DeleteAccountModal';
import { ResetMemoriesRow } from './ResetMemoriesRow';

vi.mock('../link/kez', () => import('../link/testKez'));
const kez = testKez();

afterEach(cleanup);

const companion = (name: string): Character =>
  CharacterSchema.parse({
    ...{ id: crypto.randomUUID(), name, persona: { source: 'Anybody.' }, created: '2026-01-01' },
  });
const click = (name: string) =>
  act(async () => fireEvent.click(screen.getByRole('button', { name })));

test('an account is deleted for its address alone, and a failure is said in words', async () => {
  const signIn = (email: string) =>
    act(async () => {
      const user = { id: email, email, emailVerified: true, createdAt: '' };
      kez.push('onAuthState', { kind: 'signed_in', user });
    });
  await signIn('sam@example.com');
  render(<DeleteAccountModal accountEmail="sam@example.com" onClose={() => {}} />);
  const field = screen.getByLabelText('Type sam@example.com to confirm account deletion');
  const button = () => screen.getByRole<HTMLButtonElement>('button', { name: 'Delete account' });
  fireEvent.change(field, { target: { value: 'sam@example.org' } });
  expect(button().disabled).toBe(true);
  fireEvent.change(field, { target: { value: ' Sam@Example.com ' } });
  kez.deleteAccount.mockRejectedValueOnce(new Error('TypeError: x is undefined'));
  await click('Delete account');
  expect(screen.getByRole('alert').textContent).toBe("Couldn't delete the account. Try again.");
  await signIn('ana@example.com');
  expect(button().disabled).toBe(true);
});

test('a companion whose memory can’t be reset doesn’t keep the others from it', async () => {
  const characters = ['Ana', 'Ben', 'Cleo'].map(companion);
  useDataStore.setState({ characters, loading: false });
  kez.getCharacter.mockImplementation(async (id) => characters.find((c) => c.id === id) ?? null);
  kez.resetMemory.mockImplementation(async (id) => {
    if (id === characters[0]?.id) throw new Error('Stop first.');
  });
  render(<ResetMemoriesRow />);
  await click('Reset all memories…');
  screen.getByText(/for all 3 companions on this device/);
  await click('Reset all memories');
  await vi.waitFor(() => expect(screen.getByRole('alert').textContent).toBe('Stop first.'));
  expect(kez.resetMemory).toHaveBeenCalledTimes(3);
});

test('each companion that is uploaded, or isn’t, is named', async () => {
  const found = [companion('Ana'), companion('Ben')];
  kez.migrationListLocal.mockResolvedValue({
    characters: found.map(({ id, name, created }) => ({ id, name, created, slug: null })),
    cloudListOk: true,
  });
  kez.migrationUpload.mockImplementation(async (ids) => ({
    results: ids.map((id, i) => (i ? { id, ok: false, message: 'Too large.' } : { id, ok: true })),
  }));
  await act(async () => render(<MigrateLocalCharsModal onClose={() => {}} />));
  await click('Upload selected');
  screen.getByText('✓ Ana');
  screen.getByText('✗ Ben: Too large.');
});
