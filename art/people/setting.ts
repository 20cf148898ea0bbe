import { drawBody, headOf } from '../body/body';
import { ellipse } from '../kit/curve';
import { fill } from '../kit/paint';
import type { Frame } from '../kit/picture';
import { AS_IT_IS, mirror, type Place, place, placeIn, pointIn, scaledAround } from '../kit/place';
import type { Person } from './person';

/** The position of a person in the pictures of a face pack. */
export interface Setting {
  canvas: Frame;
  head: Place;
  /** Draws everything below and behind the face. */
  body: (behind: string) => string;
}

/**
 * The feet are above the lower edge of the canvas: rooms hide a strip there, because other face
 * packs end at the chest.
 */
const CANVAS: Frame = { width: 630, height: 1440, view: { x: 434, y: -36, width: 420 } };
const MIDDLE = CANVAS.view.x + CANVAS.view.width / 2;
const SHADOW =
  '<radialGradient id="floor"><stop offset="0.45" stop-color="#46303F" stop-opacity="0.7"/><stop offset="1" stop-color="#46303F" stop-opacity="0"/></radialGradient>' +
  fill(ellipse(642, 802, 156, 24), 'url(#floor)');

/** The heights of the feet, and of the highest hair. */
const [FEET, TOP] = [809, 2];

export function settingOf({ scale = { head: 1, body: 1 }, ...person }: Person): Setting {
  const large = Math.sqrt(scale.head / scale.body);
  const pose = { ...person.pose, head: { ...person.pose.head, large } };
  const head = headOf(pose.head);
  // Shrink people with a large head or high hair, so that they fit.
  const [, hair] = pointIn(head, 0, -205);
  const fitting = scaledAround(MIDDLE, FEET, Math.min(1, (FEET - TOP) / (FEET - hair)));
  const at = placeIn(person.turned ? mirror(MIDDLE) : AS_IT_IS, fitting);
  return {
    canvas: CANVAS,
    head: placeIn(at, head),
    body: (behind) => place(SHADOW + drawBody(person, pose, { behind, front: '' }), at),
  };
}
