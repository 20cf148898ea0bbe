import { KEZLINK_ROOM_SCHEME } from '#shared/rooms/pack';

/** Where a file of a pack is loaded from. */
export type Resolve = (path: string) => string;

export interface RoomFileError {
  /** Its path in the pack. */
  file: string;
  message: string;
}

/** A changed pack has another `rev`, so that no old picture is shown. */
const kezlinkFileUrl = ({ id, rev }: { id: string; rev: number }, path: string) =>
  `${KEZLINK_ROOM_SCHEME}://${id}/${path.split('/').map(encodeURIComponent).join('/')}?v=${rev}`;

export const kezlinkResolver =
  (pack: { id: string; rev: number }): Resolve =>
  (path) =>
    kezlinkFileUrl(pack, path);
