import { polygon } from '../../kit/curve';
import { type Card, paper } from '../card';

type Corner = readonly [x: number, y: number];

/** Returns a shape that is larger by `by` on every side. */
function grown(corners: readonly Corner[], by: number): string {
  const corner = (i: number) => corners[(i + corners.length) % corners.length] as Corner;
  const area = corners.reduce((sum, [x, y], i) => {
    const [nx, ny] = corner(i + 1);
    return sum + x * ny - nx * y;
  }, 0);
  const out = Math.sign(area) * by;
  /** Returns the outward direction of the side that starts at a corner. */
  const away = (i: number): Corner => {
    const [[x, y], [nx, ny]] = [corner(i), corner(i + 1)];
    const long = Math.hypot(nx - x, ny - y);
    return [(ny - y) / long, (x - nx) / long];
  };
  return polygon(
    ...corners.map(([x, y], i): Corner => {
      const [[ax, ay], [bx, by2]] = [away(i - 1), away(i)];
      const reach = out / (1 + ax * bx + ay * by2);
      return [x + (ax + bx) * reach, y + (ay + by2) * reach];
    }),
  );
}

/** Draws a neon tube along a shape. The user can choose its colour. */
export function tube(corners: readonly Corner[], width: number): Card[] {
  const band = (by: number) => grown(corners, by / 2) + grown(corners, -by / 2);
  return [
    paper(band(width), { tint: true, form: 0.6, height: 4, shines: 1 }),
    paper(band(width * 0.34), { colour: '#ffffff', form: 0.8, height: 0, shines: 1 }),
  ];
}

export const star = (x: number, y: number, outer: number, inner: number): Corner[] =>
  Array.from({ length: 10 }, (_, i) => {
    const [turn, r] = [(i * Math.PI) / 5, i % 2 ? inner : outer];
    return [x + r * Math.sin(turn), y - r * Math.cos(turn)];
  });

export const hexagon = (x: number, y: number, r: number): Corner[] =>
  Array.from({ length: 6 }, (_, i) => {
    const turn = (i * Math.PI) / 3;
    return [x + r * Math.sin(turn), y - r * Math.cos(turn)];
  });

/** Colours for tubes and screens. */
export const NEONS = ['#ff9ccb', '#8fe6ea', '#c3a2ff', '#ffd48a', '#a8f0b4', '#ff9d8a'];
