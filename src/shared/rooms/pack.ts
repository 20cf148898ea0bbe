import type { RoomManifest } from './manifest';
import type { RoomPresetId } from './names';
import type { RoomState } from './state';

/** The scheme of a pack file's address: `kez-room://cozy/view/lake.webp?v=REVISION`. */
export const KEZLINK_ROOM_SCHEME = 'kez-room';

/** The folder with the pictures that all packs share. */
export const SHARED_PACK_DIR = '_shared';

/** Returns a path within the shared folder; `undefined` if it isn't there. */
export const sharedRel = (path: string): string | undefined =>
  path.startsWith(`${SHARED_PACK_DIR}/`) ? path.slice(SHARED_PACK_DIR.length + 1) : undefined;

/** A pack of furniture. */
export interface RoomPack {
  id: RoomPresetId;
  manifest: RoomManifest;
  /** Changes with the manifest. It is part of the pictures' addresses. */
  rev: number;
  source: 'dev' | 'installed' | 'bundled';
}

export interface RoomPayload {
  characterId: string;
  state: RoomState;
  /** `null` if the room's pack can't be loaded. */
  pack: RoomPack | null;
  /** Whether the companion already has a saved room. */
  saved: boolean;
}

/** The room for the room's page on the desktop. */
export interface HostRoom extends RoomPayload {
  portrait: string | null;
  name: string;
  uiLanguage: string | null;
}
