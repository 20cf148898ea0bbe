// @vitest-environment happy-dom
import { fireEvent, render, screen, waitFor } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { CharacterSchema } from '#shared/character';
import type { AvatarList, LibraryAvatar, LibraryView } from '#shared/faces/avatarLibrary';
import type { AvatarManifest } from '#shared/faces/storedAvatar';
import { testKez } from '../../link/testKez';
import { AvatarLibraryPicker } from './AvatarLibraryPicker';
import { AvatarLibraryTiles } from './AvatarLibraryTiles';
import { OwnModel } from './OwnModel';

vi.mock('../../link/kez', () => import('../../link/testKez'));

const avatar = (id: string, more: Partial<LibraryAvatar> = {}) =>
  ({
    id,
    name: id,
    kind: 'portrait',
    source: 'upload',
    is_public: true,
    moderation: 'clean',
    ...more,
  }) as LibraryAvatar;

let view: LibraryView;
const show = (avatars: LibraryAvatar[], more: Partial<AvatarList> = {}) => {
  const list = { character_id: 'mira', is_owner: true, character_public: true, avatars, ...more };
  view = {
    state: 'ready',
    pick_id: null,
    effective_id: avatars[0]?.id ?? null,
    list: { default_id: avatars[0]?.id ?? null, ...list },
  };
};
const kez = testKez({
  avatarLibraryList: async () => view,
  avatarLibraryPick: async () => ({ ok: true, view }),
  avatarLibrarySetFlags: async () => ({ ok: false, error: 'quota' }),
  avatarLibraryAddImage: async () => ({ ok: true, view }),
});
beforeEach(() => vi.clearAllMocks());

const LAST_PUBLIC = 'A public companion needs at least one public avatar.';
const names = (tile: HTMLElement) =>
  [...tile.querySelectorAll('button')].map((button) => button.getAttribute('aria-label'));

test('the last public avatar can’t be hidden, nor deleted while there are others', async () => {
  show([
    avatar('sea'),
    avatar('rude', { moderation: 'flagged' }),
    avatar('own', { is_public: false }),
  ]);
  const { unmount } = render(<AvatarLibraryTiles characterId="mira" />);
  const [sea, , own] = await screen.findAllByRole('listitem');
  expect(names(sea as HTMLElement)).toEqual(['Default avatar', LAST_PUBLIC, LAST_PUBLIC]);
  expect(names(own as HTMLElement)).toEqual([
    'Make default',
    'Private. Click to make public.',
    'Delete avatar',
  ]);
  unmount();

  show([avatar('sea')]);
  render(<AvatarLibraryTiles characterId="mira" />);
  const [only] = await screen.findAllByRole('listitem');
  expect(names(only as HTMLElement)).toEqual(['Default avatar', LAST_PUBLIC, 'Delete avatar']);
});

vi.mock('./redraw', () => ({ redraw: async () => new Uint8Array(1) }));

const choose = (name: string) => {
  const input = document.querySelector('input') as HTMLInputElement;
  fireEvent.change(input, { target: { files: [new File(['x'], name)] } });
};

test('an upload is still shown when its dialog opens again', async () => {
  show([avatar('sea')]);
  let finish = () => {};
  const upload = new Promise<void>((resolve) => (finish = resolve));
  kez.avatarLibraryAddImage.mockImplementationOnce(async () => {
    await upload;
    return { ok: true, view };
  });
  const { unmount } = render(<AvatarLibraryTiles characterId="mira" />);
  await screen.findByText('Add image');
  choose('photo.png');
  await screen.findByText('Uploading…');
  unmount();
  render(<AvatarLibraryTiles characterId="mira" />);
  await screen.findByText('Uploading…');
  finish();
  await waitFor(() => expect(screen.queryByText('Uploading…')).toBeNull());
});

test('an owner adds avatars named after their files, until the library is full', async () => {
  show(Array.from({ length: 7 }, (_, i) => avatar(`${i}`)));
  render(<AvatarLibraryTiles characterId="mira" />);
  await screen.findByText('Add image');
  choose('photo.final.png');
  await waitFor(() => expect(kez.avatarLibraryAddImage.mock.lastCall?.[2]).toBe('photo.final'));
  fireEvent.click(screen.getAllByLabelText('Make default')[0] as HTMLElement);
  await screen.findByText('Your avatar storage is full. Delete an avatar first.');
  choose('.png');
  await waitFor(() => expect(kez.avatarLibraryAddImage.mock.lastCall?.[2]).toBeNull());

  show(Array.from({ length: 8 }, (_, i) => avatar(`${i}`)));
  kez.push('onAvatarLibrary', { characterId: 'mira', view });
  await waitFor(() => expect(screen.queryByText('Add image')).toBeNull());
});

test('other users choose an avatar for themselves, or use the owner’s default', async () => {
  show([avatar('sea'), avatar('hill')], { is_owner: false });
  view.effective_id = 'hill';
  render(<AvatarLibraryPicker characterId="mira" />);
  fireEvent.click(await screen.findByRole('radio', { name: 'Default avatar' }));
  await waitFor(() => expect(kez.avatarLibraryPick).toHaveBeenCalledWith('mira', null));
});

test('if the avatar library can’t be loaded, the user can try again', async () => {
  view = { state: 'failed', pick_id: null, effective_id: null };
  render(<AvatarLibraryTiles characterId="mira" />);
  expect((await screen.findByRole('alert')).textContent).toBe("Couldn't load the avatars.");
  show([avatar('sea')]);
  fireEvent.click(screen.getByText('Try again'));
  expect(await screen.findByText('Default')).toBeTruthy();
});

vi.mock('../../avatar/model/AvatarView', () => ({ AvatarView: () => null }));

test.each(['Hat', 'Remove'])('the user learns why "%s" didn’t change a model', async (label) => {
  const fail = async () => {
    throw new Error('ENOSPC: no space left on device, write');
  };
  const manifest: AvatarManifest = {
    version: 2,
    name: 'Mira',
    entry: 'mira.model3.json',
    importedAt: '2026-01-01',
    bytes: 1,
    expressions: [{ name: 'Hat', file: 'hat.exp3.json' }],
    emotions: {},
  };
  testKez({ avatarGet: async () => manifest, avatarRemove: fail, avatarSetAccessory: fail });
  const persona = { source: 'A sailor.' };
  const mira = { id: crypto.randomUUID(), name: 'Mira', persona, created: '2026-01-01' };
  render(<OwnModel companion={CharacterSchema.parse(mira)} />);
  const role = label === 'Hat' ? 'switch' : 'button';
  fireEvent.click(await screen.findByRole(role, { name: label }));
  expect((await screen.findByRole('alert')).textContent).toContain('disk is full');
});
