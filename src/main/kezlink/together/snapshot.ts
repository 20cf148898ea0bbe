import { roomChanges } from '#shared/rooms/changes';
import type { RoomContext } from '../rooms/rooms';

/** A room at a certain time. */
export type RoomSnapshot = Pick<RoomContext, 'manifest' | 'state'>;

export const changesSince = (before: RoomSnapshot, now: RoomSnapshot) =>
  roomChanges(before.manifest, before.state, now.manifest, now.state);
