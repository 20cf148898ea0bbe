import { group } from './paint';

/** Where a drawing goes in another, as SVG writes it. */
export type Place = readonly [a: number, b: number, c: number, d: number, e: number, f: number];

export const AS_IT_IS: Place = [1, 0, 0, 1, 0, 0];

/** Turned by so many degrees. */
export function placeAt(x: number, y: number, degrees = 0, scale = 1): Place {
  const turn = (degrees * Math.PI) / 180;
  const [cos, sin] = [scale * Math.cos(turn), scale * Math.sin(turn)];
  return [cos, sin, -sin, cos, x, y];
}

/** The same place in a drawing that is seen in a mirror, around this x. */
export const mirrored = ([a, b, c, d, e, f]: Place, axis: number): Place => [
  -a,
  b,
  -c,
  d,
  2 * axis - e,
  f,
];

export const place = (drawing: string, at: Place) => group(drawing, `matrix(${at.join(' ')})`);

/** Where a point of the drawing comes to lie. */
export const pointIn = ([a, b, c, d, e, f]: Place, x: number, y: number) =>
  [a * x + c * y + e, b * x + d * y + f] as const;
