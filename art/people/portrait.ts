import type { Sharp } from 'sharp';
import { type Frame, render } from '../kit/picture';
import { type Description, lookOf } from './lookOf';
import { drawPerson } from './person';
import { type ArtStyle, styleOf } from './styles';

const FRAME: Frame = {
  width: 600,
  height: 800,
  view: { x: -190, y: -238, width: 396 },
};

/** Somebody who fits the description: always the same for the same seed, and nobody else's double. */
export function drawPortrait(
  description: Description,
  seed: string,
  { style, frame = FRAME }: { style?: ArtStyle; frame?: Frame } = {},
): Promise<Sharp> {
  const { medium, seen = (person) => person } = styleOf(style);
  return render(drawPerson(seen(lookOf(description, seed))), frame, medium);
}
