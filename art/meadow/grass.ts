import { chanceOf } from '../kit/chance';
import { mix } from '../kit/colour';
import { ellipse } from '../kit/curve';
import { fill, group, shape } from '../kit/paint';
import type { Light } from './colours';

/** How far the wind bends the tips, frame by frame. */
export const WIND = [0, 1, 0.35] as const;

const ROWS = [
  { base: 1000, high: [96, 184], wide: 11, count: 400 },
  { base: 1010, high: [80, 150], wide: 12, count: 300 },
  { base: 1018, high: [54, 112], wide: 13, count: 220 },
  { base: 1026, high: [30, 74], wide: 13, count: 140 },
] as const;

/** The same blades in every frame; only their tips move. */
export function drawGrass(light: Light, wind: number): string {
  const chance = chanceOf('grass');
  const rows = ROWS.map(({ base, high: [least, most], wide, count }, row) => {
    const blades = Array.from({ length: count }, (_, i) => {
      const x = (i / count) * 1560 - 30 + chance.from(-8, 8);
      const high = chance.from(least, most) * (0.86 + 0.2 * Math.sin(x / 90 + row));
      const lean = chance.from(-20, 20) + wind * chance.from(5, 15);
      const [left, right] = [x - wide / 2, x + wide / 2];
      const mid = base - high * 0.55;
      return `M${left.toFixed(1)} ${base}Q${(left + lean * 0.1).toFixed(1)} ${mid.toFixed(1)} ${(x + lean).toFixed(1)} ${(base - high).toFixed(1)}Q${(right + lean * 0.3).toFixed(1)} ${mid.toFixed(1)} ${right.toFixed(1)} ${base}Z`;
    });
    return fill(blades.join(''), light.grass[row] ?? light.turf);
  });
  // Solid behind her soles, or they show between the blades.
  const turf = fill('M-60 906Q200 894 500 904T1000 890T1560 896V1100H-60Z', light.turf);
  return turf + rows.join('') + flowers(light, wind);
}

function flowers(light: Light, wind: number): string {
  const chance = chanceOf('flowers');
  return Array.from({ length: 58 }, (_, i) => {
    const x = (i / 58) * 1500 + chance.from(-14, 26);
    const y = chance.from(862, 982);
    const size = 5.6 + (y - 860) / 36;
    const sway = wind * chance.from(2, 5);
    const colour = chance.pick(light.petals);
    const turn = chance.from(0, 70);
    const petals = [0, 72, 144, 216, 288]
      .map((angle) => {
        const [dx, dy] = [Math.cos((angle * Math.PI) / 180), Math.sin((angle * Math.PI) / 180)];
        return ellipse(dx * size, dy * size, Math.round(size * 7.4) / 10);
      })
      .join('');
    const heart =
      colour === light.petals[2] ? mix(light.petals[2], '#5A2F1E', 0.6) : (light.petals[2] ?? '');
    return (
      `<path d="M${x.toFixed(1)} 1010Q${x.toFixed(1)} ${(y + 40).toFixed(1)} ${(x + sway).toFixed(1)} ${y.toFixed(1)}" stroke="${light.grass[0]}" stroke-width="2.6" fill="none"/>` +
      group(
        shape(petals, colour, { line: 1.8, round: 0 }) + fill(ellipse(0, 0, size * 0.58), heart),
        `translate(${(x + sway).toFixed(1)} ${y.toFixed(1)}) rotate(${turn.toFixed(0)})`,
      )
    );
  }).join('');
}
