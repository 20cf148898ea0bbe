// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { type Character, CharacterSchema } from '#shared/character';
import { testKez } from '../link/testKez';
import { loadCharacters } from '../stores/dataStore';
import { loadDrafts } from '../stores/drafts';
import { useLateError } from '../stores/useReport';
import CharacterPage from './CharacterPage';
import { updateStoredCharacter } from './editing/saveQueue';

vi.mock('../link/kez', () => import('../link/testKez'));

const id = '5b1f3f5e-8c1e-4d2a-9c55-0a3c6c1d2e11';
let stored: Character;
const kez = testKez({
  listCharacters: async () => [stored],
  getCharacter: async () => stored,
  saveCharacter: async (character) => {
    stored = character;
    return character;
  },
  charsSetShared: async ({ shared }) => {
    stored = { ...stored, shared };
  },
  keepDraft: async (key, draft) => void drafts.set(key, JSON.stringify(draft)),
  listDrafts: async () =>
    Object.fromEntries([...drafts].map(([key, text]) => [key, JSON.parse(text)])),
});
/** The file of drafts. */
const drafts = new Map<string, string>();

beforeEach(async () => {
  stored = CharacterSchema.parse({
    id,
    name: 'Mira',
    persona: { source: 'Bakes.', expanded: 'You bake.' },
    created: '2026-12-03',
    shared: false,
  });
  kez.saveCharacter.mockClear();
  await loadCharacters();
});

function openPage() {
  const page = render(<CharacterPage characterId={id} />);
  fireEvent.click(screen.getByRole('tab', { name: 'Personality' }));
  return page;
}
const field = (name: string) => screen.getByRole<HTMLInputElement>('textbox', { name });
const write = (name: string, value: string) => fireEvent.change(field(name), { target: { value } });
const settle = () => act(async () => {});

test('two edits at the same time are both saved', async () => {
  openPage();
  write('Companion name', ' Ada ');
  write('Description', '  ');
  fireEvent.click(screen.getByText('Save'));
  const other = updateStoredCharacter(id, (latest) => ({ ...latest, metadata: { chess: 1 } }));
  await other;
  expect(stored).toMatchObject({ name: 'Ada', description: null, metadata: { chess: 1 } });
});

test('unsaved changes are saved on leaving the page, or kept there if they are invalid', async () => {
  const first = openPage();
  write('Companion name', 'Ada');
  first.unmount();
  await settle();
  expect(stored.name).toBe('Ada');

  const second = openPage();
  write('Companion name', ' ');
  write('Persona source', 'Bakes at night.');
  second.unmount();
  await settle();
  expect(stored).toMatchObject({ name: 'Ada', persona: { source: 'Bakes.' } });

  openPage();
  expect(field('Companion name').value).toBe(' ');
  expect(field('Persona source').value).toBe('Bakes at night.');
  fireEvent.click(screen.getByText('Save'));
  expect(screen.getByRole('alert').textContent).toContain('Name cannot be empty.');
  for (const discard of screen.getAllByText('Discard')) fireEvent.click(discard);
  expect(field('Companion name').value).toBe('Ada');
});

test('unsaved changes are neither kept nor saved in another account', async () => {
  const { unmount } = openPage();
  write('Companion name', 'Ada');
  act(() => kez.push('onScopeEnding'));
  unmount();
  await settle();
  expect(stored.name).toBe('Mira');
  openPage();
  expect(field('Companion name').value).toBe('Mira');
});

test('unsaved changes outlive a restart, but then only the user saves them', async () => {
  const { unmount } = openPage();
  write('Companion name', 'Ada');
  await act(async () => {
    kez.push('onScopeEnding');
    kez.push('onScopeChanged', { scope: 'local', reason: 'sign-out' });
    await Promise.all([loadDrafts(), loadCharacters()]);
  });
  unmount();
  // Another computer may have renamed her since.
  openPage().unmount();
  await settle();
  expect(stored.name).toBe('Mira');
  openPage();
  expect(field('Companion name').value).toBe('Ada');
  fireEvent.click(screen.getByText('Save'));
  await screen.findByText('Saved');
  expect(stored.name).toBe('Ada');
});

test('unsaved changes never replace newer ones by themselves', async () => {
  const { unmount } = openPage();
  write('Companion name', 'Ada');
  stored = { ...stored, name: 'Eva' };
  await act(loadCharacters);
  unmount();
  await settle();
  expect(stored.name).toBe('Eva');
  openPage();
  expect(field('Companion name').value).toBe('Ada');
});

test('saving one field keeps what another computer has changed in others', async () => {
  const { unmount } = openPage();
  write('Description', 'Bakes at sea.');
  stored = { ...stored, name: 'Ada' };
  fireEvent.click(screen.getByText('Save'));
  await screen.findByText('Saved');
  expect(stored).toMatchObject({ name: 'Ada', description: 'Bakes at sea.' });

  write('Description', 'Bakes at night.');
  stored = { ...stored, name: 'Eve' };
  await act(async () => kez.push('onCharsArrived', { characterId: id }));
  expect(field('Companion name').value).toBe('Eve');
  unmount();
  await settle();
  expect(stored).toMatchObject({ name: 'Eve', description: 'Bakes at night.' });
});

test('what the user types while an earlier change is being saved is saved, too', async () => {
  const first = openPage();
  write('Companion name', 'Ada');
  kez.saveCharacter.mockImplementationOnce(async (character) => {
    first.unmount();
    openPage();
    write('Companion name', 'Ada Grey');
    stored = character;
    return character;
  });
  fireEvent.click(screen.getByText('Save'));
  await waitFor(() => expect(stored.name).toBe('Ada'));
  await settle();
  cleanup();
  await settle();
  expect(stored.name).toBe('Ada Grey');
});

test('a persona can be generated while other changes are saved', async () => {
  openPage();
  kez.saveCharacter.mockImplementationOnce(async (character, options) => {
    kez.push('onExpansionProgress', { requestId: 'other', fraction: 0.9, section: 'Core' });
    const requestId = options?.expansionRequestId ?? '';
    kez.push('onExpansionProgress', { requestId, fraction: 0.62, section: 'Voice & samples' });
    await screen.findByText('62%');
    stored = { ...stored, name: 'Ada' };
    return { ...character, persona: { ...character.persona, expanded: 'You bake at night.' } };
  });
  write('Persona source', 'Bakes at night.');
  fireEvent.click(screen.getByText('Regenerate'));
  await waitFor(() => expect(stored.persona.source).toBe('Bakes at night.'));
  expect(stored).toMatchObject({
    name: 'Ada',
    persona: { source: 'Bakes at night.', expanded: 'You bake at night.' },
    metadata: { prompt_mode: 'standard' },
  });
});

test('a persona that can’t be generated is reported even after the user has left', async () => {
  const { unmount } = openPage();
  let fail = (_: Error) => {};
  kez.saveCharacter.mockReturnValueOnce(new Promise((_, reject) => (fail = reject)));
  write('Persona source', 'Bakes at night.');
  fireEvent.click(screen.getByText('Regenerate'));
  await waitFor(() => expect(kez.saveCharacter).toHaveBeenCalledOnce());
  unmount();
  // Until then, the page shows that the text is in use.
  openPage();
  expect(field('Persona source').disabled).toBe(true);
  screen.getByText('Regenerating…');
  fail(new Error('The model is busy.'));
  const shown = 'Failed to regenerate. The model is busy.';
  await waitFor(() => expect(useLateError.getState()).toBe(shown));
  expect(field('Persona source').disabled).toBe(false);
});

test('a companion can become public only with a description', async () => {
  const user = { id: 'a1', email: 'sam@example.com', emailVerified: true };
  act(() => kez.push('onAuthState', { kind: 'signed_in', user } as never));
  render(<CharacterPage characterId={id} />);
  fireEvent.click(screen.getByRole('tab', { name: 'More' }));
  fireEvent.click(screen.getByRole('switch'));
  expect(screen.getByText(/Going public needs a description/)).toBeTruthy();
  await waitFor(() => expect(document.activeElement).toBe(field('Description')));
  write('Description', 'Answers every bottle.');
  fireEvent.click(screen.getByText('Save'));
  fireEvent.click(await screen.findByText('Make public'));
  await screen.findByText('Your companion is now public');
  expect(stored).toMatchObject({ shared: true, description: 'Answers every bottle.' });
});

test('a removed built-in companion can be invited again if the party has room', async () => {
  stored = { ...stored, is_default: true };
  await loadCharacters();
  render(<CharacterPage characterId={id} />);
  expect(screen.queryByRole('tablist')).toBeNull();
  const full = 'You can only have 4 companions. Remove one to make room.';
  kez.charsRestoreDefault.mockRejectedValueOnce(new Error(full)).mockResolvedValueOnce();
  kez.getConfig.mockResolvedValue({ added_world_ids: [], added_default_ids: [id] } as never);
  fireEvent.click(screen.getByText('Invite to party'));
  expect((await screen.findByRole('alert')).textContent).toBe(full);
  fireEvent.click(screen.getByText('Invite to party'));
  expect(await screen.findByText('Chat')).toBeTruthy();
  fireEvent.click(screen.getByRole('button', { name: 'Play' }));
  const ways = kez.track.mock.calls.flatMap(([, props]) => props?.cta ?? []);
  expect(ways).toEqual(['invite', 'invite', 'play']);
});

test('only a chess strength that the user has set is stored as theirs', async () => {
  const derived = { elo: 1234, styleNote: 'Trades everything.', source: 'auto' };
  stored = { ...stored, metadata: { chess: derived, voiceId: 'x' } };
  await loadCharacters();
  render(<CharacterPage characterId={id} />);
  fireEvent.click(screen.getByRole('tab', { name: 'Games' }));
  const mode = (name: string) => screen.getByRole<HTMLInputElement>('radio', { name });
  expect(mode('Auto').checked).toBe(true);

  fireEvent.click(mode('Custom'));
  screen.getByText('Strength: Elo 1234');
  write('Chess play style', ' Loves her knights. ');
  fireEvent.click(screen.getByText('Save'));
  await settle();
  const own = { elo: 1234, styleNote: 'Loves her knights.', source: 'user' };
  expect(stored.metadata).toEqual({ chess: own, voiceId: 'x' });

  fireEvent.click(mode('Auto'));
  fireEvent.click(screen.getByText('Save'));
  await settle();
  expect(stored.metadata).toEqual({ voiceId: 'x' });
});
