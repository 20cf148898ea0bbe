import { makeRng } from '#shared/draw/random';
import { CANVAS_H, CANVAS_W, type DrawStroke, type Point } from '#shared/draw/state';

// Makes a model's strokes look drawn by hand.

const SPACING = 4;
const WOBBLE = 2.2;
const WOBBLE_MIN_SCALE = 18;
const WOBBLE_MAX_SCALE = 55;
/** Over this length, the wobble fades towards both ends of a stroke, down to `TAPER_FLOOR`. */
const TAPER = 24;
const TAPER_MAX_SHARE = 0.35;
const TAPER_FLOOR = 0.35;
const PEN_SPEED = 620;

const distance = (a: Point, b: Point) => Math.hypot(b.x - a.x, b.y - a.y);
const clamp = (value: number, max: number) => Math.min(max, Math.max(0, value));
export const onCanvas = ({ x, y }: Point): Point => ({
  x: clamp(x, CANVAS_W),
  y: clamp(y, CANVAS_H),
});

/** Returns the point at `t` on the curve from `p1` to `p2`. `p0` and `p3` are the neighbours. */
function catmullRom(p0: Point, p1: Point, p2: Point, p3: Point, t: number): Point {
  const interpolate = (a: number, b: number, c: number, d: number) =>
    0.5 *
    (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t ** 2 + (3 * b - a - 3 * c + d) * t ** 3);
  return { x: interpolate(p0.x, p1.x, p2.x, p3.x), y: interpolate(p0.y, p1.y, p2.y, p3.y) };
}

/** Returns the path with evenly spaced points, either smoothed or with straight lines. */
export function resample(points: readonly Point[], smooth: boolean): Point[] {
  const dense: Point[] = [];
  points.forEach((b, i) => {
    const a = points[i - 1];
    if (!a) return;
    const before = points[i - 2] ?? a;
    const after = points[i + 1] ?? b;
    const steps = Math.max(1, Math.round(distance(a, b) / SPACING));
    for (let step = 0; step < steps; step++) {
      const t = step / steps;
      dense.push(
        smooth
          ? catmullRom(before, a, b, after, t)
          : { x: a.x + (b.x - a.x) * t, y: a.y + (b.y - a.y) * t },
      );
    }
  });
  const last = points.at(-1);
  return last ? [...dense, last] : dense;
}

export interface DrawnStroke {
  stroke: DrawStroke;
  delayBeforeMs: number;
  durationMs: number;
}

/**
 * Turns a path into a stroke with the irregularity and speed of a hand. Returns `null` if there is
 * no path.
 */
export function humanizeStroke(
  id: string,
  path: readonly Point[],
  { smooth, closed }: { smooth: boolean; closed: boolean },
): DrawnStroke | null {
  const random = makeRng(id);
  const points: Point[] = [];
  for (const point of path) {
    const last = points.at(-1);
    const isUsable = Number.isFinite(point.x) && Number.isFinite(point.y);
    if (isUsable && (!last || distance(last, point) > 0.01)) points.push(point);
  }
  const [first] = points;
  if (!first || points.length < 2) return null;
  // By hand, nobody closes an outline exactly.
  if (closed) points.push({ x: first.x + (random() - 0.5) * 6, y: first.y + (random() - 0.5) * 6 });

  const dense = resample(points, smooth);
  const phaseA = random() * 2 * Math.PI;
  const phaseB = random() * 2 * Math.PI;
  const amplitude = WOBBLE * (0.7 + random() * 0.6);
  const tilt = (random() - 0.5) * 0.017;
  const shift = { x: (random() - 0.5) * 4, y: (random() - 0.5) * 4 };
  const mean = (coordinateOf: (point: Point) => number) =>
    dense.reduce((sum, point) => sum + coordinateOf(point), 0) / dense.length;
  const centre = { x: mean(({ x }) => x), y: mean(({ y }) => y) };

  let travelled = 0;
  const arcs = dense.map((point, i) => {
    travelled += distance(dense[i - 1] ?? point, point);
    return travelled;
  });
  const scale = Math.min(WOBBLE_MAX_SCALE, Math.max(WOBBLE_MIN_SCALE, 0.7 * travelled));
  const taperLength = Math.min(TAPER, TAPER_MAX_SHARE * travelled);
  const drawn = dense.map((point, i) => {
    const before = dense[i - 1] ?? point;
    const after = dense[i + 1] ?? point;
    const length = distance(before, after) || 1;
    const arc = arcs[i] ?? 0;
    const u = arc / scale;
    const fade = taperLength > 0 ? Math.min(1, Math.min(arc, travelled - arc) / taperLength) : 1;
    const offset =
      (0.65 * Math.sin(2.7 * u + phaseA) + 0.35 * Math.sin(6.1 * u + phaseB)) *
      amplitude *
      (TAPER_FLOOR + (1 - TAPER_FLOOR) * fade);
    const x = point.x - ((after.y - before.y) / length) * offset - centre.x;
    const y = point.y + ((after.x - before.x) / length) * offset - centre.y;
    return onCanvas({
      x: centre.x + x * Math.cos(tilt) - y * Math.sin(tilt) + shift.x,
      y: centre.y + x * Math.sin(tilt) + y * Math.cos(tilt) + shift.y,
    });
  });

  // The pen overshoots a little.
  const end = drawn.at(-1) ?? first;
  const beforeEnd = drawn.at(-2) ?? end;
  const overshoot = (1.5 + random() * 3.5) / (distance(beforeEnd, end) || 1);
  drawn.push(
    onCanvas({
      x: end.x + (end.x - beforeEnd.x) * overshoot,
      y: end.y + (end.y - beforeEnd.y) * overshoot,
    }),
  );
  const pathLength = drawn.reduce(
    (sum, point, i) => sum + distance(drawn[i - 1] ?? point, point),
    0,
  );
  const speed = PEN_SPEED * (0.8 + random() * 0.45);
  const durationMs = Math.round(Math.min(2800, Math.max(160, (pathLength / speed) * 1000)));
  // Add a longer pause now and then, as if she were thinking.
  const delayBeforeMs = Math.round(random() < 0.16 ? 600 + random() * 900 : 130 + random() * 300);
  return { stroke: { id, points: drawn }, delayBeforeMs, durationMs };
}
