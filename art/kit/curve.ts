/** A point of a drawing. */
export interface Point {
  x: number;
  y: number;
  /** The width of a ribbon at this point. */
  width: number;
  corner: boolean;
}

/** Reads points written as "x,y", "x,y,width" or, for a corner, "x,y!". */
export const points = (text: string): Point[] =>
  text
    .trim()
    .split(/\s+/)
    .map((word) => {
      const [x = 0, y = 0, width = 0] = word.replace('!', '').split(',').map(Number);
      return { x, y, width, corner: word.endsWith('!') };
    });

/** The length of a curve's handles, as a share of the distance to the next point. */
const REACH = 0.36;

type Segment = [from: Point, handle1: Vector, handle2: Vector, to: Point];
interface Vector {
  x: number;
  y: number;
}

const number = (value: number) => Math.round(value * 10) / 10;
const at = ({ x, y }: Vector) => `${number(x)} ${number(y)}`;

function segments(line: readonly Point[], closed: boolean): Segment[] {
  const point = (i: number) => {
    const wrapped = closed
      ? (i + line.length) % line.length
      : Math.min(Math.max(i, 0), line.length - 1);
    return line[wrapped] as Point;
  };
  /** Returns the handle of a point towards one of its neighbours. */
  const handle = (i: number, step: 1 | -1): Vector => {
    const [here, next, last] = [point(i), point(i + step), point(i - step)];
    const reach = REACH * Math.hypot(next.x - here.x, next.y - here.y);
    const from = here.corner ? here : last;
    const length = Math.hypot(next.x - from.x, next.y - from.y) || 1;
    return {
      x: here.x + ((next.x - from.x) / length) * reach,
      y: here.y + ((next.y - from.y) / length) * reach,
    };
  };
  const count = closed ? line.length : line.length - 1;
  return Array.from({ length: count }, (_, i) => [
    point(i),
    handle(i, 1),
    handle(i + 1, -1),
    point(i + 1),
  ]);
}

const path = (line: readonly Point[], closed: boolean) =>
  segments(line, closed)
    .map(([from, a, b, to], i) => `${i ? '' : `M${at(from)}`}C${at(a)} ${at(b)} ${at(to)}`)
    .join('') + (closed ? 'Z' : '');

/** Returns the path of a smooth closed shape. */
export const closed = (text: string | readonly Point[]) =>
  path(typeof text === 'string' ? points(text) : text, true);

/** Returns the path of a smooth line. */
export const open = (text: string | readonly Point[]) =>
  path(typeof text === 'string' ? points(text) : text, false);

const STEPS = 10;

/** Returns the path of a band with round ends. Each point gives its width there. */
export function ribbon(text: string | readonly Point[]): string {
  const line = typeof text === 'string' ? points(text) : text;
  const left: Vector[] = [];
  const right: Vector[] = [];
  const last = line.length - 2;
  for (const [i, [from, a, b, to]] of segments(line, false).entries()) {
    for (let step = 0; step <= (i === last ? STEPS : STEPS - 1); step++) {
      const t = step / STEPS;
      const s = 1 - t;
      const x = s ** 3 * from.x + 3 * s * s * t * a.x + 3 * s * t * t * b.x + t ** 3 * to.x;
      const y = s ** 3 * from.y + 3 * s * s * t * a.y + 3 * s * t * t * b.y + t ** 3 * to.y;
      const dx = s * s * (a.x - from.x) + 2 * s * t * (b.x - a.x) + t * t * (to.x - b.x);
      const dy = s * s * (a.y - from.y) + 2 * s * t * (b.y - a.y) + t * t * (to.y - b.y);
      const ease = t * t * (3 - 2 * t);
      const half = (from.width + (to.width - from.width) * ease) / 2;
      const length = Math.hypot(dx, dy) || 1;
      left.push({ x: x + (dy / length) * half, y: y - (dx / length) * half });
      right.push({ x: x - (dy / length) * half, y: y + (dx / length) * half });
    }
  }
  const cap = (width: number, to: Vector) =>
    `A${number(width / 2)} ${number(width / 2)} 0 0 1 ${at(to)}`;
  const [start, end] = [line[0] as Point, line.at(-1) as Point];
  const side = (from: readonly Vector[]) => from.map((each) => `L${at(each)}`).join('');
  return (
    `M${side(left).slice(1)}${cap(end.width, right.at(-1) as Vector)}` +
    `${side(right.toReversed())}${cap(start.width, left[0] as Vector)}Z`
  );
}

export const ellipse = (x: number, y: number, rx: number, ry = rx) =>
  `M${number(x - rx)} ${number(y)}a${rx} ${ry} 0 1 1 ${2 * rx} 0a${rx} ${ry} 0 1 1 ${-2 * rx} 0Z`;

type Corner = readonly [x: number, y: number];

/** Returns the path of a shape with straight sides. */
export const polygon = (...corners: readonly Corner[]) =>
  `M${corners.map(([x, y]) => `${number(x)} ${number(y)}`).join('L')}Z`;

/** Returns the path of a box with corners of radius `r`. */
export const box = (x: number, y: number, w: number, h: number, r = 0) =>
  r
    ? `M${x + r} ${y}h${w - 2 * r}a${r} ${r} 0 0 1 ${r} ${r}v${h - 2 * r}a${r} ${r} 0 0 1 ${-r} ${r}h${2 * r - w}a${r} ${r} 0 0 1 ${-r} ${-r}v${2 * r - h}a${r} ${r} 0 0 1 ${r} ${-r}Z`
    : polygon([x, y], [x + w, y], [x + w, y + h], [x, y + h]);
