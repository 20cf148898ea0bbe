import { apart, type Colour } from './colour';

export interface Share {
  colour: Colour;
  /** Its share of all colours, from 0 to 1. */
  share: number;
}

/** Colours in the same cell of this size count as nearly the same. */
const CELL = 0.06;

/** Returns the most common colours, each merged with those close to it. */
export function paletteOf(colours: readonly Colour[], max = 4, near = 0.1): Share[] {
  let left = colours;
  const found: Share[] = [];
  while (left.length > 0 && found.length < max) {
    const colour = commonest(left);
    const isNear = (other: Colour) => apart(colour, other) < near;
    const taken = left.filter(isNear);
    found.push({ colour: meanOf(taken), share: taken.length / colours.length });
    left = left.filter((other) => !isNear(other));
  }
  return found.sort((a, b) => b.share - a.share);
}

function commonest(colours: readonly Colour[]): Colour {
  const cells = new Map<string, Colour[]>();
  for (const colour of colours) {
    const key = colour.map((value) => Math.round(value / CELL)).join();
    const cell = cells.get(key) ?? [];
    cells.set(key, cell);
    cell.push(colour);
  }
  return meanOf([...cells.values()].reduce((a, b) => (b.length > a.length ? b : a)));
}

export function meanOf(colours: readonly Colour[]): Colour {
  const sum = [0, 0, 0];
  for (const colour of colours)
    for (const i of [0, 1, 2]) sum[i] = (sum[i] ?? 0) + (colour[i] ?? 0);
  const [light = 0, red = 0, yellow = 0] = sum.map((value) => value / Math.max(colours.length, 1));
  return [light, red, yellow];
}
