// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { type Character, CharacterSchema } from '#shared/character';
import { UserConfigSchema } from '#shared/config';
import MigrateLocalCharsModal from '../account/MigrateLocalCharsModal';
import '../link/beforeClose';
import { testKez } from '../link/testKez';
import { useDataStore } from '../stores/dataStore';
import { usePreferences } from '../stores/preferences';
import { BackgroundRows } from './background/BackgroundRows';
import DeleteAccountModal from './DeleteAccountModal';
import { SearchSettingsSection } from './games/SearchSettingsSection';
import { OpenAtLoginRow } from './OpenAtLoginRow';
import { ProfileGroup } from './ProfileGroup';
import { ResetMemoriesRow } from './ResetMemoriesRow';

vi.mock('../link/kez', () => import('../link/testKez'));
const kez = testKez();

afterEach(cleanup);

const companion = (name: string): Character =>
  CharacterSchema.parse({
    id: crypto.randomUUID(),
    name,
    persona: { source: 'Anybody.' },
    created: '2026-01-01',
  });
const click = (name: string) =>
  act(async () => fireEvent.click(screen.getByRole('button', { name })));

test('deleting an account needs its own address, and a failure shows a message', async () => {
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

test('a key for web searches can be changed, is never shown, and belongs to one provider', async () => {
  const config = { ...UserConfigSchema.parse({}), read_in: 'local' };
  kez.getConfig.mockResolvedValue(config);
  kez.saveConfig.mockResolvedValue();
  const saved = () => kez.saveConfig.mock.lastCall?.[0].web_search_api_key;
  render(<SearchSettingsSection />);
  const choose = (name: string) =>
    act(async () => fireEvent.click(screen.getByRole('radio', { name })));
  await choose('Brave');
  await click('Set');
  const type = (value: string) =>
    fireEvent.change(screen.getByLabelText('Search API key'), { target: { value } });
  type('  ');
  await click('Save');
  expect(saved()).toBe('');
  type(' a long secret ');
  kez.saveConfig.mockRejectedValueOnce(new Error('ENOSPC'));
  await click('Save');
  // The key is still in the field.
  await click('Save');
  expect(saved()).toBe('a long secret');
  screen.getByText('•'.repeat(24));
  await click('Clear');
  expect(saved()).toBe('');
  screen.getByText('Not set');

  await click('Set');
  type('for Brave');
  await click('Save');
  await choose('Tavily');
  expect(kez.saveConfig.mock.lastCall?.[0]).toMatchObject({
    web_search_provider: 'tavily',
    web_search_api_key: '',
  });
  screen.getByText('Not set');
});

test('a name that the user is typing is saved before the window closes', async () => {
  kez.saveConfig.mockResolvedValue();
  render(<ProfileGroup />);
  const field = screen.getByRole('textbox', { name: 'Name' });
  field.focus();
  fireEvent.change(field, { target: { value: 'Ada' } });
  await act(async () => window.beforeClose?.());
  expect(kez.saveConfig.mock.lastCall?.[0].preferred_name).toBe('Ada');
});

test('the visibility of the background is saved once the slider is released', async () => {
  usePreferences.setState({ background_image: '_bg.png' });
  kez.getConfig.mockResolvedValue({ ...UserConfigSchema.parse({}), read_in: 'local' });
  kez.saveConfig.mockReset().mockResolvedValue();
  render(<BackgroundRows />);
  const slider = screen.getByRole('slider', { name: 'Background visibility' });
  for (const value of [60, 70]) fireEvent.change(slider, { target: { value } });
  expect(usePreferences.getState().background_opacity).toBe(0.7);
  expect(kez.saveConfig).not.toHaveBeenCalled();
  await act(async () => fireEvent.pointerUp(slider));
  await act(async () => fireEvent.blur(slider));
  expect(kez.saveConfig).toHaveBeenCalledOnce();
  expect(kez.saveConfig.mock.lastCall?.[0]).toMatchObject({ background_opacity: 0.7 });
});

test.each([
  ['BACKGROUND_TOO_LARGE: 4300000 > 4194304', 'File too large (max 4MB after resize).'],
  ['BACKGROUND_TOO_LARGE_DIM: 5000x9 > 4096', 'Picture is too big (max 4096x4096).'],
])('if a picture is refused with %j, the user learns why', async (message, words) => {
  vi.stubGlobal('createImageBitmap', async () => ({ width: 1, height: 1 }));
  vi.stubGlobal(
    'OffscreenCanvas',
    class {
      getContext = () => null;
      convertToBlob = async () => new Blob(['x'], { type: 'image/webp' });
    },
  );
  kez.userApplyBackground.mockRejectedValueOnce(new Error(message));
  const { container } = render(<BackgroundRows />);
  const files = [new File(['x'], 'x.png', { type: 'image/png' })];
  fireEvent.change(container.querySelector('input[type=file]') as Element, { target: { files } });
  await vi.waitFor(() => expect(screen.getByRole('alert').textContent).toBe(words));
});

test('if the system refuses to open Kez at login, the user can contact support', async () => {
  const state = { supported: true, enabled: false, needsApproval: false, decided: true };
  kez.kezlinkLoginItemGet.mockResolvedValue(state);
  kez.kezlinkLoginItemSet.mockResolvedValue(state);
  await act(async () => render(<OpenAtLoginRow />));
  const toggle = screen.getByRole('switch', { name: 'Open on login' });
  await act(async () => fireEvent.click(toggle));
  expect(toggle.getAttribute('aria-checked')).toBe('false');
  screen.getByText(/Could not change this setting/);
  await click('Contact support');
  screen.getByRole('dialog', { name: 'Submit feedback' });
});

test('if one companion’s memory can’t be reset, the others are still reset', async () => {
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
  expect(kez.charsForgetDeparted).toHaveBeenCalled();
});

test('lists each companion with the result of the upload', async () => {
  const found = [companion('Ana'), companion('Ben')];
  kez.migrationListLocal.mockResolvedValue({
    characters: found.map(({ id, name, created }) => ({
      id,
      name,
      created,
      slug: null,
      isDeletedElsewhere: false,
    })),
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
