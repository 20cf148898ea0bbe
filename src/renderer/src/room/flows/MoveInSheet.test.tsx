// @vitest-environment happy-dom
import { cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Character } from '#shared/character';
import { KEZLINK_HOST_OFF } from '#shared/entrance/hostStatus';
import { defaultRoomState } from '#shared/rooms/state';
import { testManifest } from '#shared/rooms/testRoom';
import { testKez } from '../../link/testKez';
import { useDataStore } from '../../stores/dataStore';
import MoveInSheet from './MoveInSheet';
import { introSeen } from './profileFlags';

vi.mock('../../link/kez', () => import('../../link/testKez'));

const kez = testKez({
  kezlinkPacks: async () => [{ id: 'cozy', manifest: testManifest(), rev: 1, source: 'bundled' }],
  kezlinkHostStart: async (characterId) => ({
    ...KEZLINK_HOST_OFF,
    state: 'starting',
    characterId,
  }),
});
beforeEach(() => {
  vi.clearAllMocks();
  introSeen.set();
  useDataStore.setState({ characters: [{ id: 'mira', name: 'Mira' } as Character] });
});
afterEach(cleanup);

const payload = { characterId: 'mira', state: defaultRoomState(), pack: null };
const show = () => {
  const onClose = vi.fn();
  render(<MoveInSheet characterId="mira" reason="first_room" entry="gear" onClose={onClose} />);
  return onClose;
};
const button = () => screen.getByRole<HTMLButtonElement>('button', { name: 'Move in' });

test('a companion without a room starts with a plain one', async () => {
  testKez({
    kezlinkRoomGet: async () => ({ ...payload, saved: false }),
    kezlinkRoomSet: async () => ({ ...payload, saved: true }),
  });
  const onClose = show();
  await waitFor(() => expect(button().disabled).toBe(false));
  fireEvent.click(button());
  await waitFor(() => expect(onClose).toHaveBeenCalledOnce());
  expect(kez.kezlinkRoomSet).toHaveBeenCalledWith(
    'mira',
    expect.objectContaining({ preset: 'cozy', plain: true }),
  );
  expect(kez.kezlinkHostStart).toHaveBeenCalledWith('mira', { firstRoom: true });
});

test('a room that can’t be read isn’t replaced with a new one', async () => {
  testKez({
    kezlinkRoomGet: async () => {
      throw new Error('EACCES');
    },
  });
  show();
  await screen.findByText('Could not open the room.');
  expect(button().disabled).toBe(true);
  fireEvent.click(button());
  expect(kez.kezlinkRoomSet).not.toHaveBeenCalled();
});
