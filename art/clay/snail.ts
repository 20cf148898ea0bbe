/*
 * Builds a drawing of a snail as a string of SVG elements, without the outer `svg` tag. Later
 * elements cover earlier ones, so the white ground and yellow shell come before the ink lines.
 */
import { closed, type Point, ribbon } from '../kit/curve';
import { fill } from '../kit/paint';

const INK = '#1D1A1C';

/** Draws a line like a felt-tip pen, with a width that varies. */
const ink = (line: string | readonly Point[]) => fill(ribbon(line), INK);

const TURNS = 2.78;
const shell: Point[] = Array.from({ length: 34 }, (_, i) => {
  const share = i / 33;
  const angle = 2.45 + share * TURNS * 2 * Math.PI;
  // The radius grows from 5 to 78. An exponent below 1 makes it grow fastest at the start, so the
  // windings get slightly closer towards the outside.
  const far = 5 + 73 * share ** 0.86;
  return {
    x: 226 + far * Math.cos(angle) * 1.06,
    y: 158 + far * Math.sin(angle),
    width: 4.6 + Math.sin(i * 0.9),
    corner: false,
  };
});

/** A drawing to guess, 480 by 340. */
export const snail = [
  '<rect width="480" height="340" fill="#FFFFFF"/>',
  fill(closed('168,120 226,78 288,104 308,162 290,222 232,244 176,228 150,178'), '#FFE21F'),
  ink(
    '92,248,2 128,232,5 172,238,5 232,240,5 300,238,5 336,214,5 342,172,5 350,146,5 374,138,5 388,152,5 386,182,5 372,222,5 344,250,5 280,258,5 190,257,5 92,248,2',
  ),
  ink(shell),
  ink('360,142,4 354,118,5 348,98,4'),
  ink('378,140,4 386,118,5 396,102,4'),
  ink('346,96,11 347,95,11'),
  ink('397,99,11 398,98,11'),
  ink('366,164,4 374,169,5 383,164,3'),
  ink('366,152,6 367,153,6'),
].join('');
