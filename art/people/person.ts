import { drawBody, type Legwear, type Pose } from '../body/body';
import { drawClothes, type Worn } from '../head/clothes';
import { EXPRESSIONS, type Expression, type Mood } from '../head/expressions';
import { drawNeck, skinOf } from '../head/face';
import { drawHead, type Head } from '../head/head';
import { WALLS, type Wall } from '../head/wall';
import { chanceOf } from '../kit/chance';
import { group } from '../kit/paint';
import { AS_IT_IS, mirror, type Place, place } from '../kit/place';

/** A person, and the background of their portrait. */
export interface Person {
  head: Head;
  mood: Mood;
  /** How far the head leans to its left, in degrees. */
  lean?: number;
  /** The size of head and body. 1 is that of Juk's. */
  scale?: { head: number; body: number };
  /** Whether the person looks to the right instead of the left. */
  turned?: boolean;
  clothes: Worn;
  legwear: Legwear;
  /** The default pose. */
  pose: Pose;
  wall: { kind: Wall; colour: string };
}

/** Returns the place of a head that looks to the left, mirrored if `turned`. */
export const facing = (turned = false): Place => (turned ? mirror(8) : AS_IT_IS);

/** Draws a portrait, in the coordinates of the head. */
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
      // A small body must still reach the lower edge.
      `translate(12 130) scale(${broad} ${(1 + broad) / 2}) translate(-12 -130)`,
    ) +
    group(front, tilt);
  return (
    WALLS[wall.kind](wall.colour, chanceOf(JSON.stringify(wall))) + place(bust, facing(turned))
  );
}

/** Draws a person from head to boots, in the coordinates of a pose. */
export const drawFigure = (person: Person, pose: Pose, expression: Expression): string =>
  drawBody(person, pose, drawHead(person.head, expression));
