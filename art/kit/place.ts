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

/** Seen in a mirror that stands at this x. */
export const mirror = (x: number): Place => [-1, 0, 0, 1, 2 * x, 0];

/** Larger or smaller around a point that stays. */
export const scaledAround = (x: number, y: number, scale: number): Place =>
  placeAt(x * (1 - scale), y * (1 - scale), 0, scale);

/** Where a point of the drawing comes to lie. */
export const pointIn = ([a, b, c, d, e, f]: Place, x: number, y: number) =>
  [a * x + c * y + e, b * x + d * y + f] as const;

/** Where it comes to lie if the drawing itself has a place in a third one. */
export function placeIn(outer: Place, [a, b, c, d, e, f]: Place): Place {
  const [x, y] = pointIn(outer, 0, 0);
  const along = (dx: number, dy: number) => {
    const [toX, toY] = pointIn(outer, dx, dy);
    return [toX - x, toY - y] as const;
  };
  return [...along(a, b), ...along(c, d), ...pointIn(outer, e, f)];
}

export const place = (drawing: string, at: Place) => group(drawing, `matrix(${at.join(' ')})`);
