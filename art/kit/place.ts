import { group } from './paint';

/** The position of a drawing in another, as an SVG matrix. */
export type Place = readonly [a: number, b: number, c: number, d: number, e: number, f: number];

export const AS_IT_IS: Place = [1, 0, 0, 1, 0, 0];

/** Moves, turns and scales a drawing. */
export function placeAt(x: number, y: number, degrees = 0, scale = 1): Place {
  const turn = (degrees * Math.PI) / 180;
  const [cos, sin] = [scale * Math.cos(turn), scale * Math.sin(turn)];
  return [cos, sin, -sin, cos, x, y];
}

/** Mirrors a drawing at this x. */
export const mirror = (x: number): Place => [-1, 0, 0, 1, 2 * x, 0];

/** Scales a drawing around a fixed point. */
export const scaledAround = (x: number, y: number, scale: number): Place =>
  placeAt(x * (1 - scale), y * (1 - scale), 0, scale);

/** Returns where a point of the drawing ends up. */
export const pointIn = ([a, b, c, d, e, f]: Place, x: number, y: number) =>
  [a * x + c * y + e, b * x + d * y + f] as const;

/** Combines two places: the inner drawing is part of the outer one. */
export function placeIn(outer: Place, [a, b, c, d, e, f]: Place): Place {
  const [x, y] = pointIn(outer, 0, 0);
  const along = (dx: number, dy: number) => {
    const [toX, toY] = pointIn(outer, dx, dy);
    return [toX - x, toY - y] as const;
  };
  return [...along(a, b), ...along(c, d), ...pointIn(outer, e, f)];
}

export const place = (drawing: string, at: Place) => group(drawing, `matrix(${at.join(' ')})`);
