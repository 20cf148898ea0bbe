import { mkdir } from 'node:fs/promises';
import { dirname } from 'node:path';
import { CodedError } from '#shared/codedError';
import { isRecord, parseObjectText } from '#shared/json';
import { sanitizeRoomState } from '#shared/rooms/clean';
import { storedLighting } from '#shared/rooms/lighting';
import type { RoomManifest } from '#shared/rooms/manifest';
import { isOneOf, isRoomPresetId, ROOM_TIMES } from '#shared/rooms/names';
import type { RoomPayload } from '#shared/rooms/pack';
import { defaultRoomState, type RoomState } from '#shared/rooms/state';
import { sanitizeWidgets } from '#shared/rooms/widgets/widget';
import { assertCompanionExists } from '../../companions/liveWork';
import { trackScopedWrite } from '../../profile/barrier';
import { paths } from '../../profile/paths';
import { SCOPE_UUID_RE } from '../../profile/scope';
import { Listeners } from '../../service/listeners';
import { loggerFor } from '../../service/log';
import { atomicWrite, writeFileDurable } from '../../storage/durable';
import { withFileLock } from '../../storage/fileLock';
import { readIfThere, setAside } from '../../storage/files';
import { noteTrouble, noteUsable } from '../../storage/troubles';
import { kezlinkEnabled } from '../availability';
import { roomFromFile } from './devRoom';
import { devPath, loadPack, publicPack } from './packs';
import { reportRoomError } from './reportRoomError';

const logger = loggerFor('kezlink');

type Stored = Record<string, unknown>;

/** Largest size of a room's file, in characters. */
const ROOM_FILE_MAX = 256 * 1024;

const changed = new Listeners<string>('saved rooms');
/** Calls a listener with a companion's id when her room was saved. */
export const onRoomChange = changed.add.bind(changed);

let resident: string | null = null;
/** The companion who lives on the desktop. */
export const kezlinkResident = (): string | null => resident;
export function setKezlinkResident(characterId: string | null): void {
  resident = characterId;
}

export const isRoomCharacterId = (value: unknown): value is string =>
  typeof value === 'string' && SCOPE_UUID_RE.test(value);

function roomPathOf(characterId: string): string {
  if (!isRoomCharacterId(characterId)) throw new CodedError('KEZLINK_BAD_ID');
  return paths.kezlinkRoomPath(characterId);
}

/** Each room has a copy, because the user may have spent an evening on it. */
const copyOf = (path: string) => `${path}.bak`;

const roomIn = (text: string | undefined): Stored | undefined =>
  text === undefined || text.length > ROOM_FILE_MAX ? undefined : parseObjectText(text);

/**
 * Reads a room. Restores a damaged one from its copy. Returns `undefined` if the companion has
 * none, and rejects if it can't be read.
 */
const readRoom = (path: string): Promise<Stored | undefined> =>
  withFileLock(path, async () => {
    let text: string | undefined;
    try {
      text = await readIfThere(path);
    } catch (error) {
      // Don't treat it as missing: a new room would then overwrite it.
      noteTrouble(path, error);
      reportRoomError('read', error);
      throw error;
    }
    noteUsable(path);
    if (text === undefined) return undefined;
    const room = roomIn(text);
    if (room) return room;
    await setAside(path);
    const copy = await readIfThere(copyOf(path)).catch(() => undefined);
    const restored = roomIn(copy);
    if (copy !== undefined && restored) await writeFileDurable(path, copy);
    logger.warn(
      `a room was damaged and is put aside; ${restored ? 'its copy is back' : 'it has no copy'}`,
    );
    return restored;
  });

/** Returns what can be read of a room without its pack. */
function coarseState({ preset, time, widgets, lighting }: Stored): RoomState {
  const desktopParts = { widgets: sanitizeWidgets(widgets), lighting: storedLighting(lighting) };
  return {
    ...defaultRoomState(isRoomPresetId(preset) ? preset : undefined),
    ...(isOneOf(ROOM_TIMES, time) && { time }),
    ...(desktopParts.widgets && { widgets: desktopParts.widgets }),
    ...(desktopParts.lighting && { lighting: desktopParts.lighting }),
  };
}

export async function getRoomPayload(characterId: string): Promise<RoomPayload> {
  const stored = await readRoom(roomPathOf(characterId));
  const coarse = coarseState(stored ?? {});
  const pack = await loadPack(coarse.preset);
  if (!pack) reportRoomError('read', new CodedError('KEZLINK_PACK_MISSING'));
  return {
    characterId,
    state: pack ? stateIn(pack.manifest, stored) : coarse,
    pack: pack && publicPack(pack),
    saved: stored !== undefined,
  };
}

const stateIn = (manifest: RoomManifest, stored?: Stored) =>
  sanitizeRoomState(manifest, stored ?? defaultRoomState(manifest.id));

/** Saves the state as far as the room's pack allows it. Returns what was saved. */
export async function setRoomState(characterId: string, raw: unknown): Promise<RoomState> {
  try {
    const path = roomPathOf(characterId);
    const memoryDir = paths.memoryDir(characterId);
    const state = await trackScopedWrite(
      withFileLock(path, async () => {
        const state = await storableState(raw);
        assertCompanionExists(memoryDir);
        await mkdir(dirname(path), { recursive: true });
        const text = JSON.stringify(state);
        await writeFileDurable(path, text);
        await atomicWrite(copyOf(path), text).catch((error) =>
          logger.warn(`no copy of a room: ${error.message}`),
        );
        return state;
      }),
    );
    noteUsable(path);
    changed.notify(characterId);
    return state;
  } catch (error) {
    reportRoomError('write', error);
    throw error;
  }
}

async function storableState(raw: unknown): Promise<RoomState> {
  // Refuse anything else, which would replace the companion's room with an empty one.
  if (!isRecord(raw) || !isRoomPresetId(raw.preset)) {
    throw new CodedError('KEZLINK_BAD_STATE', 'no room');
  }
  const pack = await loadPack(raw.preset);
  if (!pack) throw new CodedError('KEZLINK_PACK_MISSING', `no pack for preset ${raw.preset}`);
  return sanitizeRoomState(pack.manifest, raw);
}

/** A room with the files of its pack, for the companion's tools. */
export interface RoomContext {
  manifest: RoomManifest;
  state: RoomState;
  files: ReadonlyMap<string, string>;
}

/** Returns a room as far as its pack allows it, or `null` if the pack is missing. */
export async function roomContextOf(raw: Stored): Promise<RoomContext | null> {
  const pack = await loadPack(coarseState(raw).preset);
  if (!pack) return null;
  const { manifest, files } = pack;
  return { manifest, state: sanitizeRoomState(manifest, raw), files };
}

const devRoomFile = devPath('KEZ_KEZLINK_ROOM');
if (devRoomFile) logger.info(`dev room source: ${devRoomFile}`);

/** Returns the room of the companion on the desktop, or `null` for all others. */
export const roomSource = {
  async getRoom(characterId: string): Promise<RoomContext | null> {
    if (devRoomFile) return roomFromFile(devRoomFile, characterId);
    if (characterId !== resident || !kezlinkEnabled()) return null;
    return roomContextOf((await readRoom(roomPathOf(characterId))) ?? { ...defaultRoomState() });
  },
};
