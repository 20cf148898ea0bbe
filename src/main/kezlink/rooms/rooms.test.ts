/*
 * Tests how rooms are saved, read back and repaired, using the files of a companion who is saved
 * before each test. The user data folder doubles as the folder of development packs, so `cozy` is
 * the small test pack. Tests save through `setRoomState` and read through `getRoomPayload`, but
 * write to `file` directly when they need a damaged room or one that couldn't be saved. The
 * resident is state of the `rooms` module and outlives a test, unlike the environment and the
 * mocks, which are reset after each one.
 */
import { mkdir, readdir, readFile, rm, writeFile } from 'node:fs/promises';
import { dirname } from 'node:path';
import { app } from 'electron';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { defaultRoomState, type RoomState } from '#shared/rooms/state';
import { testState } from '#shared/rooms/testRoom';
import { saveCharacter } from '../../companions/characters';
import { deleteCharacter } from '../../companions/removal';
import { testCompanion } from '../../companions/testCompanion';
import { freshUserData } from '../../profile/freshUserData';
import { paths } from '../../profile/paths';
import { userDataRoot } from '../../profile/scope';
import { fileTroubles } from '../../storage/troubles';
import {
  getRoomPayload,
  onRoomChange,
  roomSource,
  setKezlinkResident,
  setRoomState,
} from './rooms';
import { writeTestPack } from './testPacks';

// Without the packs of a development run, no room can be shown, on any system.
vi.mock('../host/addon', () => ({
  addonAvailability: () => 'unsupported_platform',
  isFakeDesktop: () => false,
}));

freshUserData();
let id = '';
let file = '';
beforeEach(async () => {
  vi.stubEnv('KEZ_KEZLINK_PACKS', userDataRoot());
  await writeTestPack(userDataRoot());
  const companion = testCompanion();
  id = companion.id;
  await saveCharacter(companion);
  file = paths.kezlinkRoomPath(id);
});
afterEach(() => {
  vi.unstubAllEnvs();
  vi.restoreAllMocks();
});

/**
 * Writes the room's file without the checks, the backup copy and the notification of
 * `setRoomState`. The folder may not exist yet, because only a save creates it.
 */
async function writeRoom(text: string): Promise<void> {
  await mkdir(dirname(file), { recursive: true });
  await writeFile(file, text);
}
const clock = { id: 'clock', x: 200, y: 200 };

test('saves only what the pack allows, and notifies listeners', async () => {
  const heard: string[] = [];
  const stop = onRoomChange((changed) => heard.push(changed));
  expect(await getRoomPayload(id)).toMatchObject({ state: defaultRoomState(), saved: false });
  // The clock fits the pack, but `sofa` isn't allowed in the slot `bed`. The save drops that slot
  // and keeps the rest instead of failing.
  const raw = { ...testState({ items: [clock] }), slots: { bed: { id: 'sofa' } } };
  const stored = await setRoomState(id, raw);
  stop();
  expect(stored).toMatchObject({ slots: {}, items: [clock] });
  expect(await readFile(file, 'utf8')).toBe(JSON.stringify(stored));
  expect(await getRoomPayload(id)).toMatchObject({ state: stored, saved: true });
  // The single entry also shows that reading the default room notified nobody.
  expect(heard).toEqual([id]);
});

// `{}` has no preset, and `attic` isn't a known one. The error comes before anything is written,
// so the earlier save survives.
test.each([undefined, null, 'cozy', [], {}, { preset: 'attic' }])(
  'refuses the invalid room %j, and keeps the saved one',
  async (raw) => {
    const stored = await setRoomState(id, testState({ items: [clock] }));
    await expect(setRoomState(id, raw)).rejects.toThrow('KEZLINK_BAD_STATE');
    expect((await getRoomPayload(id)).state).toEqual(stored);
  },
);

test('a damaged room is kept as a backup file', async () => {
  // The first text is cut off, and the second is valid JSON but no object. The third is a valid
  // object of 262,155 characters, 11 above the limit of 262,144.
  for (const text of ['{"preset":', 'null', `{"fill":"${'x'.repeat(2 ** 18)}"}`]) {
    await writeRoom(text);
    expect((await getRoomPayload(id)).saved).toBe(false);
  }
  const left = await readdir(dirname(file));
  expect(left.filter((name) => name.endsWith('.bak'))).toHaveLength(3);
  // Three files in all means that each damaged room got a backup name of its own, and that no new
  // room was written in their place.
  expect(left).toHaveLength(3);
});

test('a damaged room is restored from its last save', async () => {
  const saves = [testState({ items: [clock] }), testState({ time: 'night' })];
  // Both saves start at once. The file lock runs them one after the other, so the file and its
  // copy both end up with the second room, the one at night.
  await Promise.all(saves.map((room) => setRoomState(id, room)));
  await writeRoom('{"preset":');
  expect(await getRoomPayload(id)).toMatchObject({ state: { time: 'night' }, saved: true });
  await deleteCharacter(id);
  // Nothing may remain of a deleted companion: neither the restored room, nor its copy, nor the
  // damaged file that was put aside.
  expect(await readdir(dirname(file))).toEqual([]);
});

test('a temporarily unreadable room isn’t taken for a new one', async () => {
  // A folder in place of the file makes reading fail with `EISDIR`, which differs from a missing
  // file.
  await mkdir(file, { recursive: true });
  await expect(getRoomPayload(id)).rejects.toThrow('EISDIR');
  expect(fileTroubles()).toContain(file);
  await rm(file, { recursive: true });
  // Now the file is merely missing. That counts as a successful read, which also clears the noted
  // trouble.
  expect((await getRoomPayload(id)).saved).toBe(false);
  expect(fileTroubles()).not.toContain(file);
});

test('a room without its pack still has its light and widgets, but can’t be saved', async () => {
  const lighting = { brightness: 10, dim: 0, warmth: 0, character: false };
  const room: RoomState = { ...testState({ time: 'night', lighting }), preset: 'gamer' };
  // The clock is in the file but not in the expected state, because items can't be checked without
  // the pack's manifest.
  await writeRoom(JSON.stringify({ ...room, items: [clock] }));
  // The development folder holds only `cozy`. Moving the app's path keeps a bundled `gamer` from
  // being found instead.
  vi.spyOn(app, 'getAppPath').mockReturnValue(userDataRoot());
  expect(await getRoomPayload(id)).toEqual({
    characterId: id,
    state: room,
    pack: null,
    saved: true,
  });
  await expect(setRoomState(id, room)).rejects.toThrow('KEZLINK_PACK_MISSING');
});

test('no room is saved for a deleted companion or an invalid id', async () => {
  await deleteCharacter(id);
  await expect(setRoomState(id, testState())).rejects.toThrow('Character not found');
  // The id is checked before a path is made from it, so `../me` never reaches the disk.
  await expect(setRoomState('../me', testState())).rejects.toThrow('KEZLINK_BAD_ID');
  await expect(getRoomPayload('../me')).rejects.toThrow('KEZLINK_BAD_ID');
});

test('only the companion on the desktop can see her room with her tools', async () => {
  expect(await roomSource.getRoom(id)).toBeNull();
  setKezlinkResident(id);
  expect(await roomSource.getRoom(id)).toMatchObject({ state: defaultRoomState() });
  // Being the resident isn't enough: without development packs, the mocked platform can't show a
  // room.
  vi.stubEnv('KEZ_KEZLINK_PACKS', '');
  expect(await roomSource.getRoom(id)).toBeNull();
  setKezlinkResident(null);
});
