import type { RoomManifest } from './manifest';
import type { RoomPresetId } from './names';
import type { RoomState } from './state';

/** The address of a pack's file: `kez-room://cozy/view/lake.webp?v=REVISION`. */
export const KEZLINK_ROOM_SCHEME = 'kez-room';

/** The folder beside the packs with the pictures that they share. */
export const SHARED_PACK_DIR = '_shared';

/** The rest of a pack's path that leads into the shared folder. */
export const sharedRel = (path: string): string | undefined =>
  path.startsWith(`${SHARED_PACK_DIR}/`) ? path.slice(SHARED_PACK_DIR.length + 1) : undefined;

/** A pack of furniture, as pages know it. */
export interface RoomPack {
  id: RoomPresetId;
  manifest: RoomManifest;
  /** Changes with the manifest, and stands in the addresses of its pictures. */
  rev: number;
  source: 'dev' | 'installed' | 'bundled';
}

export interface RoomPayload {
  characterId: string;
  state: RoomState;
  /** Null while the room's pack can't be loaded. */
  pack: RoomPack | null;
  /** She has a room of her own already. */
  saved: boolean;
}

/** What the room's page on the desktop is told of her room. */
export interface HostRoom extends RoomPayload {
  portrait: string | null;
  name: string;
  uiLanguage: string | null;
}
