import { TIME_WORDS } from '#shared/rooms/changes';
import { describeRoom } from '#shared/rooms/description';
import { plain } from '#shared/rooms/plain';
import { isPlainRoom } from '#shared/rooms/state';
import { roomTimeAt } from '#shared/rooms/time';
import type { RoomSnapshot } from '../together/snapshot';

// Describes the companion's room for her prompts.

const NOTHING = 'nothing much yet';
/** How many things a note about the room names at most. */
const THINGS_MAX = 16;

const placeOf = ({ manifest }: RoomSnapshot) => plain(manifest.place, 60) || 'your room';

/** Returns one line for the prompt. On a call, another part of the prompt has the time. */
export function roomPromptLine(
  room: RoomSnapshot,
  { includeTime }: { includeTime: boolean },
): string {
  if (isPlainRoom(room.state)) {
    return "You're on the player's desktop on a plain background. Your room there is not set up yet.";
  }
  const place = placeOf(room);
  const where = `You're ${/^an? /i.test(place) ? 'at' : 'in'} ${place}.`;
  const now = new Date();
  const time = roomTimeAt(now);
  const pinned = room.state.time;
  // A room that always shows the night says nothing about the time.
  if (pinned === 'auto' ? !includeTime : pinned !== time) return where;
  const dusk = now.getHours() < 12 ? 'dawn' : 'dusk';
  return `${where} It's ${{ ...TIME_WORDS, dusk }[time]}.`;
}

/** Describes the room when the companion looks around. */
export function roomInWords(room: RoomSnapshot): string {
  const { things, time } = describeRoom(room.manifest, room.state);
  const list = things.map((thing) => plain(thing)).filter(Boolean);
  return `Your room: ${placeOf(room)}, lit for ${TIME_WORDS[time]}. In it: ${list.join(', ') || NOTHING}.`;
}

/** Lists what is in the companion's room, in a few words. */
export function roomNow({ manifest, state }: RoomSnapshot): string {
  if (isPlainRoom(state)) return 'no room yet, only a plain background around you';
  const { things } = describeRoom(manifest, state);
  return things.slice(0, THINGS_MAX).join(', ') || NOTHING;
}
