import { drawBody, headOf } from '../body/body';
import { ellipse } from '../kit/curve';
import { fill } from '../kit/paint';
import type { Frame } from '../kit/picture';
import { AS_IT_IS, mirror, type Place, place, placeIn, pointIn, scaledAround } from '../kit/place';
import type { Person } from './person';

/** Where somebody is in the pictures of their pack. */
export interface Setting {
  canvas: Frame;
  head: Place;
  /** What lies below the face, and behind it. */
  body: (behind: string) => string;
}

/**
 * Rooms show a pack from a little below their floor on, since others may end at the chest: who stands
 * has the floor somewhat higher.
 */
const CANVAS: Frame = { width: 630, height: 1440, view: { x: 434, y: -36, width: 420 } };
const MIDDLE = CANVAS.view.x + CANVAS.view.width / 2;
const SHADOW =
  '<radialGradient id="floor"><stop offset="0.45" stop-color="#46303F" stop-opacity="0.7"/><stop offset="1" stop-color="#46303F" stop-opacity="0"/></radialGradient>' +
  fill(ellipse(642, 802, 156, 24), 'url(#floor)');

/** Where the feet are, and how high up there is room for hair. */
const [FEET, TOP] = [809, 2];

export function settingOf({ scale = { head: 1, body: 1 }, ...person }: Person): Setting {
  const large = Math.sqrt(scale.head / scale.body);
  const pose = { ...person.pose, head: { ...person.pose.head, large } };
  const head = headOf(pose.head);
  // Whoever has a large head is no taller for it.
  const [, hair] = pointIn(head, 0, -205);
  const fitting = scaledAround(MIDDLE, FEET, Math.min(1, (FEET - TOP) / (FEET - hair)));
  const at = placeIn(person.turned ? mirror(MIDDLE) : AS_IT_IS, fitting);
  return {
    canvas: CANVAS,
    head: placeIn(at, head),
    body: (behind) => place(SHADOW + drawBody(person, pose, { behind, front: '' }), at),
  };
}
