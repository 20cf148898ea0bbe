/*
 * Computes points and SVG path strings for wobbly lines, boxes, circles and filled areas, without
 * drawing them. Straight shapes are built from `squiggleLinePoints`, which shifts evenly spaced
 * points sideways, while round ones vary their radius with `ripple`. `toPath` turns the points
 * into text. The random values depend on the order of the calls, so an added or moved `random()`
 * call changes the shapes that existing seeds give.
 */
import { makeRng } from '#shared/draw/random';
import type { Point } from '#shared/draw/state';

// Lines that look hand-drawn. The same seed and size always give the same line, so that nothing
// jumps when a screen is rendered again.

/** The distance between points. Shorter distances make a line look jittery. */
const STEP = 5;

/** Returns the points of one line from end to end. */
export function squiggleLinePoints(
  x1: number,
  y1: number,
  x2: number,
  y2: number,
  seed: string,
  amp = 1.6,
): Point[] {
  const random = makeRng(seed);
  const length = Math.hypot(x2 - x1, y2 - y1);
  // A length of 103 gives 21 steps and 22 points. The minimum of one step gives even a line
  // without length two points.
  const steps = Math.max(1, Math.round(length / STEP));
  // A long wave makes the line drift and a shorter one adds unrest. The shares add up to 1, so the
  // line strays by at most `amp`.
  const waves = [
    { length: 110 + random() * 70, phase: random() * 2 * Math.PI, share: 0.65 },
    { length: 34 + random() * 18, phase: random() * 2 * Math.PI, share: 0.35 },
  ];
  // A short line has less space to deviate.
  const room = amp * Math.min(1, length / 120);
  // The direction at right angles to the line, with length 1. A line without length gets 0, not a
  // division by zero.
  const normal = { x: -(y2 - y1) / (length || 1), y: (x2 - x1) / (length || 1) };
  return Array.from({ length: steps + 1 }, (_, i) => {
    const t = i / steps;
    const distance = t * length;
    // The shift grows from 0 at each end to its full size 20 units away, so the ends stay exact
    // and the sides of a box meet. A line of 30 reaches at most 0.75 of it.
    const fade = Math.min(1, distance / 20, (length - distance) / 20);
    const off = waves.reduce(
      (sum, wave) =>
        sum + wave.share * Math.sin((distance / wave.length) * 2 * Math.PI + wave.phase),
      0,
    );
    const stray = off * room * Math.max(0, fade);
    return { x: x1 + (x2 - x1) * t + normal.x * stray, y: y1 + (y2 - y1) * t + normal.y * stray };
  });
}

const toPath = (points: readonly Point[], digits = 2): string =>
  points
    .map(({ x, y }, i) => `${i ? ' L ' : 'M '}${x.toFixed(digits)},${y.toFixed(digits)}`)
    .join('');

type Corners = [x0: number, y0: number, x1: number, y1: number];

/** Returns the four sides of a box as separate lines. */
const sides = ([x0, y0, x1, y1]: Corners, seed: string, amp: number): Point[][] => [
  squiggleLinePoints(x0, y0, x1, y0, `${seed}-t`, amp),
  squiggleLinePoints(x1, y0, x1, y1, `${seed}-r`, amp),
  squiggleLinePoints(x1, y1, x0, y1, `${seed}-b`, amp),
  squiggleLinePoints(x0, y1, x0, y0, `${seed}-l`, amp),
];

export function squiggleRectPolylines(
  w: number,
  h: number,
  seed: string,
  amp = 1.8,
  inset = 2,
): Point[][] {
  const random = makeRng(seed);
  // Moves a coordinate by up to 1.5 either way. With the default inset of 2, a corner lies 0.5 to
  // 3.5 inside the box.
  const jitter = () => (random() - 0.5) * 3;
  const corners: Corners = [
    inset + jitter(),
    inset + jitter(),
    w - inset + jitter(),
    h - inset + jitter(),
  ];
  return sides(corners, seed, amp);
}

export const squiggleRect = (w: number, h: number, seed: string): string =>
  squiggleRectPolylines(w, h, seed)
    .map((side) => toPath(side))
    .join(' ');

export const squiggleLine = (width: number, y: number, seed: string): string =>
  toPath(squiggleLinePoints(1, y, width - 1, y, seed));

/** Returns a highlighter's stroke over a box, slightly larger than the box. */
export function squiggleBlob(w: number, h: number, seed: string, amp = 3.5): string {
  const random = makeRng(seed);
  // The jitter is at most as large as the margin, so the corners don't move into the box: with
  // 3.5, the left ones lie between -7 and 0.
  const jitter = () => (random() - 0.5) * amp * 2;
  const corners: Corners = [
    -amp + jitter(),
    -amp + jitter(),
    w + amp + jitter(),
    h + amp + jitter(),
  ];
  // Each side ends where the next begins, so the joined points form one outline. Separate paths
  // for the sides would not fill as one area.
  return `${toPath(sides(corners, seed, amp).flat())} Z`;
}

/**
 * The result stays between -1 and 1. The factors 3 and 7 are whole numbers, so it repeats after a
 * full turn and a closed shape has no jump.
 */
const ripple = (angle: number, phase: number) =>
  Math.sin(3 * angle + phase) * 0.6 + Math.sin(7 * angle + 2 * phase) * 0.4;

/** Returns a circle whose end overlaps its start. */
export function squiggleEllipse(w: number, h: number, seed: string, amp = 1.6): string {
  const random = makeRng(seed);
  const phase = random() * 2 * Math.PI;
  const start = random() * 2 * Math.PI;
  return toPath(
    Array.from({ length: 47 }, (_, i) => {
      // A turn has 44 steps, so the last index, 46, lies two steps or about 16 degrees beyond the
      // start.
      const angle = start + (i / 44) * 2 * Math.PI;
      const stray = ripple(angle, phase) * amp;
      return {
        x: w / 2 + Math.cos(angle) * (w / 2 - amp - 1 + stray),
        y: h / 2 + Math.sin(angle) * (h / 2 - amp - 1 + stray),
      };
    }),
  );
}

export function squiggleBlobEllipse(w: number, h: number, seed: string, amp = 3): string {
  const phase = makeRng(seed)() * 2 * Math.PI;
  const points = Array.from({ length: 41 }, (_, i) => {
    const angle = (i / 40) * 2 * Math.PI;
    // Ranges from -0.4 to 1.6 times `amp`, so the edge lies mostly outside the ellipse that fits
    // the box.
    const more = 0.6 * amp + ripple(angle, phase) * amp;
    return {
      x: w / 2 + Math.cos(angle) * (w / 2 + more),
      y: h / 2 + Math.sin(angle) * (h / 2 + more),
    };
  });
  return `${toPath(points)} Z`;
}

export type Line = readonly (readonly [number, number])[];

/** A drawing as lines through points, with the size of its box. */
export interface Doodle {
  width: number;
  height: number;
  paths: readonly Line[];
}

export const doodlePath = ({ paths }: Doodle): string =>
  paths
    .map((points) =>
      toPath(
        points.map(([x, y]) => ({ x, y })),
        1,
      ),
    )
    .join(' ');

/**
 * The number of directions around the centre, 10 degrees each.
 */
const BINS = 36;

/** Returns a roughly filled area behind a drawing. */
export function roughWash({ width, height, paths }: Doodle, seed: string): string {
  // Long segments are divided into short pieces. Otherwise they would count too little in the
  // centre and leave directions without points.
  const step = Math.max(width, height) / 200;
  const points = paths.flatMap((line) =>
    line.flatMap(([x, y], i) => {
      // The first point has no predecessor and is paired with itself, which yields just that
      // point.
      const [px, py] = line[i - 1] ?? [x, y];
      const n = Math.max(1, Math.floor(Math.hypot(x - px, y - py) / step));
      return Array.from({ length: n }, (_, k) => ({
        x: px + ((x - px) * (k + 1)) / n,
        y: py + ((y - py) * (k + 1)) / n,
      }));
    }),
  );
  if (points.length < 3) return '';
  const mean = (coordinate: (point: Point) => number) =>
    points.reduce((sum, point) => sum + coordinate(point), 0) / points.length;
  const centre = { x: mean(({ x }) => x), y: mean(({ y }) => y) };
  const reach = new Array<number>(BINS).fill(0);
  for (const { x, y } of points) {
    const angle = Math.atan2(y - centre.y, x - centre.x) + Math.PI;
    // An angle of exactly a full turn would give 36, and the remainder brings it back to 0.
    const bin = Math.floor((angle / (2 * Math.PI)) * BINS) % BINS;
    reach[bin] = Math.max(reach[bin] ?? 0, Math.hypot(x - centre.x, y - centre.y));
  }
  const at = (list: readonly number[], i: number) => list[(i + BINS) % BINS] ?? 0;
  // Fills directions without points from their neighbours. It works in place, so a gap is filled
  // step by step: 10, 0, 0, 20 becomes 10, 5, 12.5, 20.
  for (let i = 0; i < BINS; i++) reach[i] ||= (at(reach, i - 1) + at(reach, i + 1)) / 2;
  // Raises dents but never lowers a value, so the drawing isn't cut off: 10 between two 20s
  // becomes 13.3, while a peak stays.
  const smooth = reach.map((own, i) =>
    Math.max(own, (at(reach, i - 1) + 4 * own + at(reach, i + 1)) / 6),
  );
  const phase = makeRng(seed)() * 2 * Math.PI;
  const pad = Math.min(width, height) * 0.05;
  const edge = Array.from({ length: BINS + 1 }, (_, i) => {
    // Takes back the half turn added when sorting the points. The last index repeats the first
    // direction and closes the edge.
    const angle = ((i % BINS) / BINS) * 2 * Math.PI - Math.PI;
    // Adds between 0.3 and 1.5 times `pad`, so the edge stays outside the measured reach.
    const radius = at(smooth, i) + pad * (0.9 + 0.6 * ripple(angle, phase));
    return {
      x: centre.x + Math.cos(angle) * radius,
      y: centre.y + Math.sin(angle) * radius,
    };
  });
  return `${toPath(edge, 1)} Z`;
}
