import type { RoomTime } from './names';
import type { RoomState } from './state';

/** When each time of day begins, in hours of the local clock. */
const BOUNDARIES: readonly { at: number; to: RoomTime; from: RoomTime }[] = [
  { at: 5, to: 'dusk', from: 'night' },
  { at: 7, to: 'day', from: 'dusk' },
  { at: 17, to: 'dusk', from: 'day' },
  { at: 19.5, to: 'night', from: 'dusk' },
];

/** How long the change from one time of day to the next takes, in minutes. */
const ROOM_TIME_FADE_MIN = 30;

const hourOf = (date: Date) => date.getHours() + date.getMinutes() / 60;

export const roomTimeAt = (date: Date): RoomTime =>
  BOUNDARIES.findLast(({ at }) => at <= hourOf(date))?.to ?? 'night';

export const resolveRoomTime = ({ time }: Pick<RoomState, 'time'>, now = new Date()): RoomTime =>
  time === 'auto' ? roomTimeAt(now) : time;

/** A mix of two times of day. `t` is the share of the later one. */
export interface RoomTimeMix {
  from: RoomTime;
  to: RoomTime;
  t: number;
}

const settled = (time: RoomTime): RoomTimeMix => ({ from: time, to: time, t: 1 });

export function roomTimeMixAt(date: Date, fadeMin = ROOM_TIME_FADE_MIN): RoomTimeMix {
  const hour = hourOf(date) + date.getSeconds() / 3600;
  const begun = BOUNDARIES.findLast(({ at }) => at <= hour);
  if (!begun) return settled('night');
  const since = (hour - begun.at) * 60;
  return since < fadeMin
    ? { from: begun.from, to: begun.to, t: since / fadeMin }
    : settled(begun.to);
}

export const roomTimeMix = ({ time }: Pick<RoomState, 'time'>, now = new Date()): RoomTimeMix =>
  time === 'auto' ? roomTimeMixAt(now) : settled(time);

/** Returns the progress of the animation between two times of day. */
export const ease = (t: number) => (t < 0.5 ? 2 * t ** 2 : 1 - (2 - 2 * t) ** 2 / 2);
