import { drawBody, headOf } from '../body/body';
import { CLOTHES } from '../head/clothes';
import { drawNeck, skinOf } from '../head/face';
import { ellipse } from '../kit/curve';
import { fill } from '../kit/paint';
import type { Frame } from '../kit/picture';
import { AS_IT_IS, mirrored, type Place, place } from '../kit/place';
import { facing, type Person, type WholePerson } from './person';

/** Where somebody is in the pictures of their pack. */
export interface Setting {
  canvas: Frame;
  head: Place;
  /** What lies below the face, and behind it. */
  body: (behind: string) => string;
}

/** Wide enough for the broadest shoulders; the lower edge cuts through the chest. */
const BUST: Frame = { width: 800, height: 910, view: { x: -227, y: -228, width: 480 } };

function headAndShoulders({ head, clothes, turned }: Person): Setting {
  const at = facing(turned);
  const neck = drawNeck(skinOf(head.skin), 0.6 + 0.4 * clothes.broad);
  const bust = neck + CLOTHES[clothes.kind](clothes);
  return { canvas: BUST, head: at, body: (behind) => place(behind + bust, at) };
}

/** Rooms show a pack from a little below their floor on, so that nobody's lower edge is seen. */
const FIGURE: Frame = { width: 630, height: 1440, view: { x: 434, y: -36, width: 420 } };
const SHADOW =
  '<radialGradient id="floor"><stop offset="0.3" stop-color="#46303F" stop-opacity="0.5"/><stop offset="1" stop-color="#46303F" stop-opacity="0"/></radialGradient>' +
  fill(ellipse(642, 802, 156, 19), 'url(#floor)');

function fromHeadToBoots(person: WholePerson): Setting {
  const middle = FIGURE.view.x + FIGURE.view.width / 2;
  const seen = (at: Place) => (person.turned ? mirrored(at, middle) : at);
  return {
    canvas: FIGURE,
    head: seen(headOf(person.pose.head)),
    body: (behind) =>
      place(SHADOW + drawBody(person, person.pose, { behind, front: '' }), seen(AS_IT_IS)),
  };
}

const isWhole = (person: Person): person is WholePerson => 'pose' in person;

export const settingOf = (person: Person): Setting =>
  isWhole(person) ? fromHeadToBoots(person) : headAndShoulders(person);
