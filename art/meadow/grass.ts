/*
 * Builds one frame of the meadow's foreground as SVG text: solid turf, then rows of blades from
 * back to front, then flowers on top. The wind comes in as a number and shifts only the tips of
 * blades and the heads of flowers. Neither the count nor the order of the random draws depends on
 * it.
 */
import { chanceOf } from '../kit/chance';
import { mix } from '../kit/colour';
import { ellipse, open } from '../kit/curve';
import { fill, group, shape, stroke } from '../kit/paint';
import type { Light } from './colours';

/** How far the wind bends the tips in each frame. */
export const WIND = [0, 1, 0.35] as const;

const ROWS = [
  // A row in front of the boots.
  { base: 930, high: [44, 86], wide: 9, count: 520 },
  { base: 1000, high: [96, 184], wide: 11, count: 400 },
  { base: 1010, high: [80, 150], wide: 12, count: 300 },
  { base: 1018, high: [54, 112], wide: 13, count: 220 },
  { base: 1026, high: [30, 74], wide: 13, count: 140 },
] as const;

/** Draws the grass. Only the tips move between frames. */
export function drawGrass(light: Light, wind: number): string {
  const chance = chanceOf('grass');
  const rows = ROWS.map(({ base, high: [min, max], wide, count }, row) => {
    const blades = Array.from({ length: count }, (_, i) => {
      // Roots spread from -30 to about 1530, plus or minus 8, and don't depend on the wind.
      const x = (i / count) * 1560 - 30 + chance.from(-8, 8);
      // The sine scales heights by 0.66 to 1.06 in slow waves, so blades can exceed `max`: 86 may
      // become 91. Adding `row` shifts the wave from row to row.
      const high = chance.from(min, max) * (0.86 + 0.2 * Math.sin(x / 90 + row));
      // The second number is drawn even when the wind is 0. Skipping it would shift all later
      // draws and move the roots between frames.
      const lean = chance.from(-20, 20) + wind * chance.from(5, 15);
      const [left, right] = [x - wide / 2, x + wide / 2];
      const mid = base - high * 0.55;
      return `M${left.toFixed(1)} ${base}Q${(left + lean * 0.1).toFixed(1)} ${mid.toFixed(1)} ${(x + lean).toFixed(1)} ${(base - high).toFixed(1)}Q${(right + lean * 0.3).toFixed(1)} ${mid.toFixed(1)} ${right.toFixed(1)} ${base}Z`;
    });
    // Rows 0 and 1 share the first grass colour, and row 2 takes the second.
    return fill(blades.join(''), light.grass[Math.max(row - 1, 0)] ?? light.turf);
  });
  // Solid ground behind Juk's soles, which would otherwise show between the blades.
  const turf = fill('M-60 906Q200 894 500 904T1000 890T1560 896V1100H-60Z', light.turf);
  return turf + rows.join('') + flowers(light, wind);
}

function flowers(light: Light, wind: number): string {
  const chance = chanceOf('flowers');
  const yellow = light.petals[2] ?? '';
  const grown = Array.from({ length: 58 }, (_, i) => {
    const root = (i / 58) * 1500 + chance.from(-14, 26);
    const y = chance.from(862, 982);
    const x = root + wind * chance.from(2, 5);
    // Lower flowers look nearer: the size grows from about 5.7 at y 862 to 9 at y 982.
    const size = 5.6 + (y - 860) / 36;
    const colour = chance.pick(light.petals);
    const petals = [0, 72, 144, 216, 288].map((angle) => {
      const turn = (angle * Math.PI) / 180;
      return ellipse(Math.cos(turn) * size, Math.sin(turn) * size, Math.round(size * 7.4) / 10);
    });
    // A yellow flower gets a browner heart, which would otherwise vanish among its petals.
    const heart = colour === yellow ? mix(yellow, '#5A2F1E', 0.6) : yellow;
    const head = shape(petals.join(''), colour, { line: 1.8, round: 0 });
    return {
      stem: open(`${root},1010 ${root},${y + 40} ${x},${y}`),
      head: group(
        head + fill(ellipse(0, 0, size * 0.58), heart),
        `translate(${x.toFixed(1)} ${y.toFixed(1)}) rotate(${chance.from(0, 70).toFixed(0)})`,
      ),
    };
  });
  // Draw all stems first, so that none crosses a flower.
  const stems = grown.map(({ stem }) => stem).join('');
  return stroke(stems, light.grass[0] ?? light.turf, 2.6) + grown.map(({ head }) => head).join('');
}
