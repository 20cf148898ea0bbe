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
import { reportRoomError } from './troubles';

const logger = loggerFor('kezlink');

type Stored = Record<string, unknown>;

/** A room file holds no more than that. */
const ROOM_FILE_MAX = 256 * 1024;

const changed = new Listeners<string>('saved rooms');
/** Tells of each companion whose room was saved. */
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

/** Beside a room lies what it last held: somebody may have spent an evening on it. */
const copyOf = (path: string) => `${path}.bak`;

const roomIn = (text: string | undefined): Stored | undefined =>
  text === undefined || text.length > ROOM_FILE_MAX ? undefined : parseObjectText(text);

/**
 * Undefined for a companion without a room; rejects while her room can't be read. A damaged one gets
 * back what its copy holds.
 */
const readRoom = (path: string): Promise<Stored | undefined> =>
  withFileLock(path, async () => {
    let text: string | undefined;
    try {
      text = await readIfThere(path);
    } catch (error) {
      // Taken for a new room, it would be saved over.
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
    const kept = roomIn(copy);
    if (copy !== undefined && kept) await writeFileDurable(path, copy);
    logger.warn(
      `a room was damaged and is put aside; ${kept ? 'its copy is back' : 'it has no copy'}`,
    );
    return kept;
  });

/** A room without its pack: only what stands on the desktop whatever the room is. */
function coarseState({ preset, time, widgets, lighting }: Stored): RoomState {
  const stands = { widgets: sanitizeWidgets(widgets), lighting: storedLighting(lighting) };
  return {
    ...defaultRoomState(isRoomPresetId(preset) ? preset : undefined),
    ...(isOneOf(ROOM_TIMES, time) && { time }),
    ...(stands.widgets && { widgets: stands.widgets }),
    ...(stands.lighting && { lighting: stands.lighting }),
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

/** Stores what the room's pack allows of the state, and answers with it. */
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
  // Anything else would be stored as an empty room in place of hers.
  if (!isRecord(raw) || !isRoomPresetId(raw.preset)) {
    throw new CodedError('KEZLINK_BAD_STATE', 'no room');
  }
  const pack = await loadPack(raw.preset);
  if (!pack) throw new CodedError('KEZLINK_PACK_MISSING', `no pack for preset ${raw.preset}`);
  return sanitizeRoomState(pack.manifest, raw);
}

/** A room with the files of its pack, as her own tools look at it. */
export interface RoomContext {
  manifest: RoomManifest;
  state: RoomState;
  files: ReadonlyMap<string, string>;
}

/** A room as its pack allows it, wherever it comes from; null while there is no such pack. */
export async function roomContextOf(raw: Stored): Promise<RoomContext | null> {
  const pack = await loadPack(coarseState(raw).preset);
  if (!pack) return null;
  const { manifest, files } = pack;
  return { manifest, state: sanitizeRoomState(manifest, raw), files };
}

const devRoomFile = devPath('KEZ_KEZLINK_ROOM');
if (devRoomFile) logger.info(`dev room source: ${devRoomFile}`);

/** The room of the companion who lives on the desktop; null for everybody else. */
export const roomSource = {
  async getRoom(characterId: string): Promise<RoomContext | null> {
    if (devRoomFile) return roomFromFile(devRoomFile, characterId);
    if (characterId !== resident || !kezlinkEnabled()) return null;
    return roomContextOf((await readRoom(roomPathOf(characterId))) ?? { ...defaultRoomState() });
  },
};
