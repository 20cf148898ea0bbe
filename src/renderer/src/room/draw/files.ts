import { KEZLINK_ROOM_SCHEME } from '#shared/rooms/pack';

/** Returns the URL of a file in a pack. */
export type Resolve = (path: string) => string;

export interface RoomFileError {
  /** The file's path in the pack. */
  file: string;
  message: string;
}

/** Returns a file's URL. It contains `rev`, so that a changed pack isn't read from the cache. */
const kezlinkFileUrl = ({ id, rev }: { id: string; rev: number }, path: string) =>
  `${KEZLINK_ROOM_SCHEME}://${id}/${path.split('/').map(encodeURIComponent).join('/')}?v=${rev}`;

export const kezlinkResolver =
  (pack: { id: string; rev: number }): Resolve =>
  (path) =>
    kezlinkFileUrl(pack, path);
