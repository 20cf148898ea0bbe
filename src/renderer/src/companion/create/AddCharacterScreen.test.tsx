// @vitest-environment happy-dom
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import type { Character } from '#shared/character';
import { testKez } from '../../link/testKez';
import { loadCharacters, refreshCharacter, useDataStore } from '../../stores/dataStore';
import { draftOf } from '../../stores/drafts';
import { useUiStore } from '../../stores/uiStore';
import { useLateError } from '../../stores/useReport';
import AddCharacterScreen from './AddCharacterScreen';

vi.mock('../../link/kez', () => import('../../link/testKez'));

let stored: Character | null;
const kez = testKez({
  listCharacters: async () => [],
  getCharacter: async () => stored,
  voiceListVoices: async () => [],
  getSkinServerUrl: async () => ({ baseUrl: 'http://127.0.0.1:1' }),
  saveCharacter: async (character) => {
    stored = character;
    return character;
  },
  charsSetShared: async ({ shared }) => {
    if (stored) stored = { ...stored, shared };
  },
  knowledgeExtract: async ({ name }) => ({ title: name, content: 'We met at the harbour.' }),
});

const user = { id: 'a1', email: 'sam@example.com', emailVerified: true };
const signIn = () => act(async () => kez.push('onAuthState', { kind: 'signed_in', user } as never));

beforeEach(async () => {
  stored = null;
  vi.clearAllMocks();
  useUiStore.setState({ view: { kind: 'add-character' } });
  kez.push('onAuthState', { kind: 'local' });
  await loadCharacters();
});

const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }));
const write = (name: string, value: string) =>
  fireEvent.change(screen.getByRole('textbox', { name }), { target: { value } });

/** Answers the first two questions. */
async function describe(): Promise<void> {
  write('Companion name', ' Tamsin ');
  press('Continue');
  write('Persona source', ' Keeps a lighthouse. ');
}

/** Skips the card image and the skin. */
async function skipPictures(): Promise<void> {
  await screen.findByText('Add a card image?');
  press('Skip');
  await screen.findByText('Select a Minecraft skin');
  press('Skip');
}

test('the answers about a new companion are kept when the user leaves, until she is created', async () => {
  const { unmount } = render(<AddCharacterScreen />);
  await describe();
  unmount();
  const again = render(<AddCharacterScreen />);
  press('Continue');
  expect(screen.getByRole<HTMLTextAreaElement>('textbox').value).toBe(' Keeps a lighthouse. ');
  press('Create');
  again.unmount();
  await waitFor(() => expect(stored?.name).toBe('Tamsin'));
  render(<AddCharacterScreen />);
  expect(screen.getByRole<HTMLInputElement>('textbox').value).toBe('');
});

test('if a companion can’t be created, her answers return though another was begun since', async () => {
  const name = () => screen.getByRole<HTMLInputElement>('textbox').value;
  const first = render(<AddCharacterScreen />);
  await describe();
  let fail = (_: Error) => {};
  kez.saveCharacter.mockImplementationOnce(() => new Promise((_, reject) => (fail = reject)));
  press('Create');
  first.unmount();
  const second = render(<AddCharacterScreen />);
  expect(name()).toBe('');
  write('Companion name', 'Nova');
  second.unmount();
  await act(async () => fail(new Error('The model is busy.')));
  expect(useLateError.getState()).toBe('Failed to save. The model is busy.');

  const third = render(<AddCharacterScreen />);
  expect(name()).toBe(' Tamsin ');
  press('Continue');
  press('Create');
  await screen.findByText('Add a card image?');
  third.unmount();
  render(<AddCharacterScreen />).unmount();
  const last = render(<AddCharacterScreen />);
  expect(name()).toBe('Nova');
  write('Companion name', '');
  last.unmount();
});

test('shows the progress while a companion is created, and keeps the answers after a failure', async () => {
  render(<AddCharacterScreen />);
  await describe();
  kez.saveCharacter.mockImplementationOnce(async (_, options) => {
    const requestId = options?.expansionRequestId ?? '';
    kez.push('onExpansionProgress', { requestId, fraction: 0.62, section: 'Core' });
    await screen.findByText('Summoning persona: Core');
    throw new Error('You can only have 4 companions. Remove one to make room.');
  });
  press('Create');
  expect((await screen.findByRole('alert')).textContent).toContain('Remove one to make room.');
  expect(stored).toBeNull();

  press('Create');
  await skipPictures();
  press('Finish');
  await waitFor(() => expect(useUiStore.getState().view.kind).toBe('character'));
  expect(stored).toMatchObject({
    name: 'Tamsin',
    persona: { source: 'Keeps a lighthouse.', expanded: '' },
    metadata: { prompt_mode: 'standard' },
    shared: false,
    description: null,
  });
  const [first, second] = kez.saveCharacter.mock.calls;
  expect(first?.[0].id).not.toBe(second?.[0].id);
});

test('a new companion’s first skin follows her card image until the user chooses another', async () => {
  const wear = (png_sha256: string | null) => {
    if (stored) stored = { ...stored, skin: { ...stored.skin, png_sha256 } };
  };
  const paints = ['a', 'b'];
  kez.ensureSkin.mockImplementation(async () => {
    if (!stored?.skin.png_sha256) wear(paints.shift() ?? null);
    return { outcome: 'skipped', skin: stored?.skin ?? null };
  });
  kez.removeSkin.mockImplementation(async () => {
    wear(null);
    return { skin: stored?.skin as Character['skin'] };
  });
  const worn = () => useDataStore.getState().characters[0]?.skin.png_sha256;
  render(<AddCharacterScreen />);
  await describe();
  press('Create');
  await skipPictures();
  await screen.findByText('Pick their voice?');
  await waitFor(() => expect(worn()).toBe('a'));
  press('Back');
  await waitFor(() => expect(worn()).toBe('b'));

  wear('chosen');
  await act(() => refreshCharacter(stored?.id ?? ''));
  press('Back');
  press('Next');
  await screen.findByText('Select a Minecraft skin');
  expect(kez.ensureSkin).toHaveBeenCalledTimes(2);
  expect(stored?.skin.png_sha256).toBe('chosen');
});

test('the voice of a new companion waits on her page if the user leaves before the last question', async () => {
  kez.voiceListVoices.mockResolvedValueOnce([
    { id: 'luna', label: 'Luna', gender: 'female', age: 'young', vibe: 'calm', tags: [] },
  ]);
  render(<AddCharacterScreen />);
  await describe();
  press('Create');
  await skipPictures();
  fireEvent.click(await screen.findByRole('button', { name: /^Luna/ }));
  const unsaved = () => draftOf(`${stored?.id}:voice`);
  expect(unsaved()).toMatchObject({ draft: { voiceId: 'luna' } });
  press('Finish');
  await waitFor(() => expect(unsaved()).toBeNull());
  expect(stored?.metadata.voiceId).toBe('luna');
});

test('reaching the daily limit keeps what the user has typed', async () => {
  render(<AddCharacterScreen />);
  await describe();
  kez.saveCharacter.mockRejectedValueOnce(
    new Error('persona expansion failed: daily_limit_reached'),
  );
  press('Create');
  await waitFor(() => expect(useUiStore.getState().modal?.kind).toBe('creation-limit'));
  act(() => useUiStore.getState().closeModal());
  expect(screen.getByDisplayValue('Keeps a lighthouse.')).toBeTruthy();
});

test('if the model can’t write a persona, the user learns how to go on without it', async () => {
  render(<AddCharacterScreen />);
  await describe();
  kez.saveCharacter.mockRejectedValueOnce(
    new Error('persona expansion failed: missing sections (CORE)'),
  );
  press('Create');
  expect((await screen.findByRole('alert')).textContent).toContain('turn off “Expand my prompt”');
});

test('a new companion stays private until the last answer, and if publishing fails', async () => {
  await signIn();
  render(<AddCharacterScreen />);
  await describe();
  press('Create');
  await skipPictures();
  press('Next');
  fireEvent.click(await screen.findByRole('radio', { name: 'Yes, share with other players' }));
  screen.getByText(/^Others will see its persona/);
  expect(stored?.shared).toBe(false);
  press('Next');
  write('Public description', 'Answers every bottle.');
  kez.charsSetShared.mockRejectedValueOnce(new Error('Please sign in before publishing.'));
  press('Done');
  expect((await screen.findByRole('alert')).textContent).toBe('Please sign in before publishing.');
  press('Done');
  await waitFor(() => expect(useUiStore.getState().view.kind).toBe('character'));
  expect(stored).toMatchObject({ shared: true, description: 'Answers every bottle.' });
});

test('knowledge that can’t be added is reported, and the creation goes on', async () => {
  const { container } = render(<AddCharacterScreen importFirst />);
  const files = [new File(['a'], 'a.md'), new File([new Uint8Array(600_000)], 'film.txt')];
  kez.knowledgeExtract
    .mockResolvedValueOnce({ title: 'a', content: 'We met at the harbour.' })
    .mockRejectedValueOnce(new Error('"film.txt" is empty.'));
  const chooser = container.querySelector('input[type=file]') as HTMLInputElement;
  fireEvent.change(chooser, { target: { files } });
  expect((await screen.findByRole('alert')).textContent).toBe('"film.txt" is empty.');
  press('Next');
  await describe();
  kez.knowledgeAdd.mockRejectedValueOnce(new Error('Knowledge is limited to 20 entries.'));
  press('Create');
  expect((await screen.findByRole('alert')).textContent).toBe(
    'Some knowledge could not be saved: Knowledge is limited to 20 entries. Delete some first. You can add it later from the companion page.',
  );
  expect(screen.getByText('Add a card image?')).toBeTruthy();
  await skipPictures();
  press('Finish');
  await waitFor(() => expect(useUiStore.getState().view.kind).toBe('character'));
});

test('a companion finished after the user has left doesn’t open her page', async () => {
  const { unmount } = render(<AddCharacterScreen />);
  await describe();
  press('Create');
  await skipPictures();
  press('Finish');
  useUiStore.setState({ view: { kind: 'home' } });
  unmount();
  await waitFor(() => expect(kez.saveCharacter).toHaveBeenCalledTimes(2));
  await act(async () => {});
  expect(useUiStore.getState().view.kind).toBe('home');
});
