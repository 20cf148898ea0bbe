import { drawBody, type Legwear, type Pose } from '../body/body';
import { drawClothes, type Worn } from '../head/clothes';
import { EXPRESSIONS, type Expression, type Mood } from '../head/expressions';
import { drawNeck, skinOf } from '../head/face';
import { drawHead, type Head } from '../head/head';
import { WALLS, type Wall } from '../head/wall';
import { chanceOf } from '../kit/chance';
import { group } from '../kit/paint';
import { AS_IT_IS, mirror, type Place, place } from '../kit/place';

/** Somebody, and what is behind them in their portrait. */
export interface Person {
  head: Head;
  mood: Mood;
  /** How far the head leans to its left, in degrees. */
  lean?: number;
  /** How large head and body are; 1 is Juk's. */
  scale?: { head: number; body: number };
  /** Looks to the right instead of the left. */
  turned?: boolean;
  clothes: Worn;
  legwear: Legwear;
  /** How they stand when nothing is the matter. */
  pose: Pose;
  wall: { kind: Wall; colour: string };
}

/** Where the drawing of a head goes that looks to the left, or the other way round. */
export const facing = (turned = false): Place => (turned ? mirror(8) : AS_IT_IS);

/** Head and shoulders in the head's own units, before a wall of their own. */
export function drawPerson(
  person: Person,
  expression: Expression = EXPRESSIONS[person.mood],
): string {
  const { head, clothes, wall, lean = 0, scale, turned } = person;
  const { behind, front } = drawHead(head, expression);
  const { head: large, body: broad } = scale ?? { head: 1, body: 1 };
  const tilt = `rotate(${-lean} 12 120) translate(0 ${24 * (large - 1)}) scale(${large})`;
  const bust =
    group(behind, tilt) +
    group(
      drawNeck(skinOf(head.skin), 0.6 + 0.4 * clothes.broad) + drawClothes(clothes),
      // A small body still reaches down to the edge.
      `translate(12 130) scale(${broad} ${(1 + broad) / 2}) translate(-12 -130)`,
    ) +
    group(front, tilt);
  return (
    WALLS[wall.kind](wall.colour, chanceOf(JSON.stringify(wall))) + place(bust, facing(turned))
  );
}

/** Somebody from head to boots, in the units of a pose. */
export const drawFigure = (person: Person, pose: Pose, expression: Expression): string =>
  drawBody(person, pose, drawHead(person.head, expression));
