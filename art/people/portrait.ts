import type { Sharp } from 'sharp';
import { type Frame, render } from '../kit/picture';
import { drawPerson } from './person';
import { type Description, personFor } from './personFor';
import { type ArtStyle, styleOf } from './styles';

const FRAME: Frame = {
  width: 600,
  height: 800,
  view: { x: -190, y: -238, width: 396 },
};

/** Draws a person who fits the description. The same seed always gives the same, unique person. */
export function drawPortrait(
  description: Description,
  seed: string,
  { style, frame = FRAME }: { style?: ArtStyle; frame?: Frame } = {},
): Promise<Sharp> {
  const { medium, seen = (person) => person } = styleOf(style);
  return render(drawPerson(seen(personFor(description, seed))), frame, medium);
}
