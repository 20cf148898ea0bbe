import { makeRng } from '#shared/draw/random';
import { CANVAS_H, CANVAS_W, type DrawStroke, type Point } from '#shared/draw/state';

// What a model draws is too straight for a hand.

const SPACING = 4;
const WOBBLE = 2.2;
const WOBBLE_MIN_SCALE = 18;
const WOBBLE_MAX_SCALE = 55;
/** Over so long a way the wobble fades towards an end, to so much of it. */
const TAPER = 24;
const TAPER_MAX_SHARE = 0.35;
const TAPER_FLOOR = 0.35;
const PEN_SPEED = 620;

const distance = (a: Point, b: Point) => Math.hypot(b.x - a.x, b.y - a.y);
const within = (value: number, max: number) => Math.min(max, Math.max(0, value));
export const onCanvas = ({ x, y }: Point): Point => ({
  x: within(x, CANVAS_W),
  y: within(y, CANVAS_H),
});

/** A point of the curve from `p1` to `p2` that comes from `p0` and goes on to `p3`. */
function catmullRom(p0: Point, p1: Point, p2: Point, p3: Point, t: number): Point {
  const along = (a: number, b: number, c: number, d: number) =>
    0.5 *
    (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t ** 2 + (3 * b - a - 3 * c + d) * t ** 3);
  return { x: along(p0.x, p1.x, p2.x, p3.x), y: along(p0.y, p1.y, p2.y, p3.y) };
}

/** The path with a point every few units, curved through its points or with its corners. */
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

/** Draws a path as a hand does, at the pace of a hand; null where there is no path. */
export function humanizeStroke(
  id: string,
  path: readonly Point[],
  { smooth, closed }: { smooth: boolean; closed: boolean },
): DrawnStroke | null {
  const draw = makeRng(id);
  const points: Point[] = [];
  for (const point of path) {
    const last = points.at(-1);
    const isUsable = Number.isFinite(point.x) && Number.isFinite(point.y);
    if (isUsable && (!last || distance(last, point) > 0.01)) points.push(point);
  }
  const [first] = points;
  if (!first || points.length < 2) return null;
  // Nobody meets the very beginning of an outline again.
  if (closed) points.push({ x: first.x + (draw() - 0.5) * 6, y: first.y + (draw() - 0.5) * 6 });

  const dense = resample(points, smooth);
  const phaseA = draw() * 2 * Math.PI;
  const phaseB = draw() * 2 * Math.PI;
  const amplitude = WOBBLE * (0.7 + draw() * 0.6);
  const tilt = (draw() - 0.5) * 0.017;
  const shift = { x: (draw() - 0.5) * 4, y: (draw() - 0.5) * 4 };
  const mean = (of: (point: Point) => number) =>
    dense.reduce((sum, point) => sum + of(point), 0) / dense.length;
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

  // The pen runs on a little.
  const end = drawn.at(-1) ?? first;
  const toEnd = drawn.at(-2) ?? end;
  const runOn = (1.5 + draw() * 3.5) / (distance(toEnd, end) || 1);
  drawn.push(
    onCanvas({ x: end.x + (end.x - toEnd.x) * runOn, y: end.y + (end.y - toEnd.y) * runOn }),
  );
  const way = drawn.reduce((sum, point, i) => sum + distance(drawn[i - 1] ?? point, point), 0);
  const speed = PEN_SPEED * (0.8 + draw() * 0.45);
  const durationMs = Math.round(Math.min(2800, Math.max(160, (way / speed) * 1000)));
  // Now and then she has to think.
  const delayBeforeMs = Math.round(draw() < 0.16 ? 600 + draw() * 900 : 130 + draw() * 300);
  return { stroke: { id, points: drawn }, delayBeforeMs, durationMs };
}
