import type { PatternQuad, Point } from '../manifest';

// biome-ignore format: row by row
type Matrix3 = readonly [
  number, number, number,
  number, number, number,
  number, number, number,
];
type Quad = PatternQuad['quad'];

const det3 = ([a, b, c, d, e, f, g, h, i]: Matrix3) =>
  a * (e * i - f * h) - b * (d * i - f * g) + c * (d * h - e * g);

function invert3(matrix: Matrix3): Matrix3 | null {
  const [a, b, c, d, e, f, g, h, i] = matrix;
  const det = det3(matrix);
  if (!(Math.abs(det) >= 1e-15)) return null;
  return [
    (e * i - f * h) / det,
    (c * h - b * i) / det,
    (b * f - c * e) / det,
    (f * g - d * i) / det,
    (a * i - c * g) / det,
    (c * d - a * f) / det,
    (d * h - e * g) / det,
    (b * g - a * h) / det,
    (a * e - b * d) / det,
  ];
}

/** Returns the two perspective terms of a plane; `null` if it has no area. */
function perspectiveOf([[x0, y0], [x1, y1], [x2, y2], [x3, y3]]: Quad): Point | null {
  const [sx, sy] = [x0 - x1 + x2 - x3, y0 - y1 + y2 - y3];
  if (Math.abs(sx) <= 1e-9 && Math.abs(sy) <= 1e-9) return [0, 0];
  const [dx1, dx2, dy1, dy2] = [x1 - x2, x3 - x2, y1 - y2, y3 - y2];
  const den = dx1 * dy2 - dx2 * dy1;
  if (Math.abs(den) < 1e-12) return null;
  return [(sx * dy2 - dx2 * sy) / den, (dx1 * sy - sx * dy1) / den];
}

/** Returns the matrix from the unit square to a plane; `null` if there is none. */
export function squareToQuad(quad: Quad): Matrix3 | null {
  const perspective = perspectiveOf(quad);
  if (!perspective) return null;
  const [g, h] = perspective;
  const [[x0, y0], [x1, y1], , [x3, y3]] = quad;
  const matrix: Matrix3 = [
    x1 - x0 + g * x1,
    x3 - x0 + h * x3,
    x0,
    y1 - y0 + g * y1,
    y3 - y0 + h * y3,
    y0,
    g,
    h,
    1,
  ];
  return Math.abs(det3(matrix)) < 1e-12 ? null : matrix;
}

const distance = ([x1, y1]: Point, [x2, y2]: Point) => Math.hypot(x2 - x1, y2 - y1);

/** Estimates the size of a plane. */
const quadSize = ([p0, p1, p2, p3]: Quad): Point => [
  (distance(p0, p1) + distance(p3, p2)) / 2,
  (distance(p0, p3) + distance(p1, p2)) / 2,
];

/** Returns how a pattern is placed on a plane. `inv` maps the picture to the unit square. */
export function quadMap({ quad, size = quadSize(quad), uv = [0, 0] }: PatternQuad) {
  const matrix = squareToQuad(quad);
  const inv = matrix && invert3(matrix);
  return inv && { inv, size, uv, quad };
}
