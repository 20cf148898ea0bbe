import type { Vector } from '../kit/vector';

// x points to the right, y up, and z towards the viewer.

/** A colour, or a function that returns the colour of a point. */
export type Paint = string | ((x: number, y: number, z: number) => string);

/** A thing, described by the distance of any point from its surface. */
export interface Solid {
  /** The centre of a ball that contains the whole thing. */
  centre: Vector;
  radius: number;
  distance(x: number, y: number, z: number): number;
  paint: Paint;
  /** It shines, and casts no shadow. */
  glows?: true;
  /** How glossy it is, from 0 to 1. */
  gloss?: number;
}

type Look = Pick<Solid, 'paint' | 'glows' | 'gloss'>;

const look = (paint: Paint | Look): Look => (typeof paint === 'object' ? paint : { paint });

/** A ball, or an egg with three radii. */
export function ball(at: Vector, size: number | Vector, paint: Paint | Look): Solid {
  const [a, b, c] = typeof size === 'number' ? [size, size, size] : size;
  return {
    ...look(paint),
    centre: at,
    radius: Math.max(a, b, c),
    distance(x, y, z) {
      const [u, v, w] = [x - at[0], y - at[1], z - at[2]];
      if (a === b && b === c) return Math.hypot(u, v, w) - a;
      const scaled = Math.hypot(u / a, v / b, w / c);
      const slope = Math.hypot(u / a ** 2, v / b ** 2, w / c ** 2);
      return slope ? (scaled * (scaled - 1)) / slope : -Math.min(a, b, c);
    },
  };
}

interface BoxShape {
  /** How round its edges are. */
  round?: number;
  /** Angles in degrees around its centre: to the right, then backwards. */
  turn?: number;
  tilt?: number;
}

/** A box. `half` is half of its width, height and depth. */
export function box(
  at: Vector,
  half: Vector,
  paint: Paint | Look,
  { round = 0.04, turn = 0, tilt = 0 }: BoxShape = {},
): Solid {
  const [sin, cos] = [Math.sin((turn * Math.PI) / 180), Math.cos((turn * Math.PI) / 180)];
  const [rise, run] = [Math.sin((tilt * Math.PI) / 180), Math.cos((tilt * Math.PI) / 180)];
  return {
    ...look(paint),
    centre: at,
    radius: Math.hypot(...half),
    distance(x, y, z) {
      const [u, v, w] = [x - at[0], y - at[1], z - at[2]];
      const [across, deep] = [u * cos - w * sin, u * sin + w * cos];
      const dx = Math.abs(across) - half[0] + round;
      const dy = Math.abs(v * run - deep * rise) - half[1] + round;
      const dz = Math.abs(v * rise + deep * run) - half[2] + round;
      const outside = Math.hypot(Math.max(dx, 0), Math.max(dy, 0), Math.max(dz, 0));
      return outside + Math.min(Math.max(dx, dy, dz), 0) - round;
    },
  };
}

/** A rod with round ends, which can have different widths. */
export function rod(
  from: Vector,
  to: Vector,
  width: number | readonly [number, number],
  paint: Paint | Look,
): Solid {
  const [start, end] = typeof width === 'number' ? [width, width] : width;
  const [a, b, c] = [to[0] - from[0], to[1] - from[1], to[2] - from[2]];
  const length = a * a + b * b + c * c;
  return {
    ...look(paint),
    centre: [from[0] + a / 2, from[1] + b / 2, from[2] + c / 2],
    radius: Math.sqrt(length) / 2 + Math.max(start, end),
    distance(x, y, z) {
      const [u, v, w] = [x - from[0], y - from[1], z - from[2]];
      const along = Math.min(Math.max((u * a + v * b + w * c) / length, 0), 1);
      const far = Math.hypot(u - a * along, v - b * along, w - c * along);
      return 0.9 * (far - start - (end - start) * along);
    },
  };
}

/** A solid of revolution. The outline runs from the foot to the tip, as radius and height. */
export function turned(
  at: Vector,
  outline: readonly (readonly [radius: number, height: number])[],
  paint: Paint | Look,
  round = 0.02,
): Solid {
  const top = outline.at(-1)?.[1] ?? 0;
  const corners = [[0, outline[0]?.[1] ?? 0] as const, ...outline, [0, top] as const];
  const edges = corners.map((corner, i) => {
    const next = corners[(i + 1) % corners.length] ?? corner;
    return { x: corner[0], y: corner[1], dx: next[0] - corner[0], dy: next[1] - corner[1] };
  });
  const widest = Math.max(...outline.map(([radius]) => radius));
  return {
    ...look(paint),
    centre: [at[0], at[1] + top / 2, at[2]],
    radius: Math.hypot(widest, top / 2) + round,
    distance(x, y, z) {
      const [r, h] = [Math.hypot(x - at[0], z - at[2]), y - at[1]];
      let nearest = Number.POSITIVE_INFINITY;
      let inside = false;
      for (const { x: ex, y: ey, dx, dy } of edges) {
        const [u, v] = [r - ex, h - ey];
        const along = Math.min(Math.max((u * dx + v * dy) / (dx * dx + dy * dy || 1), 0), 1);
        nearest = Math.min(nearest, (u - dx * along) ** 2 + (v - dy * along) ** 2);
        if (v >= 0 !== v - dy >= 0 && u < (v / dy) * dx) inside = !inside;
      }
      return (inside ? -1 : 1) * Math.sqrt(nearest) - round;
    },
  };
}

/** Merges things smoothly where they touch, as if made of one piece of clay. */
export function merged(by: number, first: Solid, ...others: readonly Solid[]): Solid {
  const all = [first, ...others];
  const centre = [0, 1, 2].map(
    (axis) => all.reduce((sum, each) => sum + (each.centre[axis] ?? 0), 0) / all.length,
  ) as unknown as Vector;
  const reach = ({ centre: [x, y, z], radius }: Solid) =>
    Math.hypot(x - centre[0], y - centre[1], z - centre[2]) + radius;
  return {
    ...first,
    centre,
    radius: Math.max(...all.map(reach)) + by / 4,
    distance: (x, y, z) =>
      all.reduce((sum, each) => {
        const next = each.distance(x, y, z);
        const mix = Math.max(by - Math.abs(sum - next), 0) / by;
        return Math.min(sum, next) - (mix * mix * by) / 4;
      }, 1e9),
  };
}

/** Moves things from the origin to a place, turned by `turn` degrees. */
export function placed(at: Vector, turn: number, solids: readonly Solid[], size = 1): Solid[] {
  const [sin, cos] = [Math.sin((turn * Math.PI) / 180), Math.cos((turn * Math.PI) / 180)];
  return solids.map((solid) => {
    const { centre, radius, distance, paint } = solid;
    const home = (x: number, y: number, z: number): Vector => {
      const [u, v, w] = [(x - at[0]) / size, (y - at[1]) / size, (z - at[2]) / size];
      return [u * cos - w * sin, v, u * sin + w * cos];
    };
    return {
      ...solid,
      centre: [
        at[0] + size * (centre[0] * cos + centre[2] * sin),
        at[1] + size * centre[1],
        at[2] + size * (centre[2] * cos - centre[0] * sin),
      ],
      radius: size * radius,
      distance: (x, y, z) => size * distance(...home(x, y, z)),
      paint: typeof paint === 'string' ? paint : (x, y, z) => paint(...home(x, y, z)),
    };
  });
}
