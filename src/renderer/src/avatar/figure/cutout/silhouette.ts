import { coloursOf, STEPS, spread } from './colours';
import { addLooseHair } from './hair';
import { flood, type Pixels, shrink, smoothStep } from './pixels';
import { headAndShoulders, vignetteAlpha } from './vignette';

/** A copy about this high is enough to tell her from what is behind her. */
const COPY_HEIGHT = 200;
/** Each round knows her colours better than the one before. */
const ROUNDS = 4;

/**
 * How much of each pixel is hers, in front of anything. The middle of a portrait surely is, and what
 * lies far outside isn't. All between goes with its neighbours, unless a step in colour parts them,
 * and with the side on which its own colour is more common.
 */
export function silhouetteOf(picture: Pixels): Float32Array {
  const { width, height } = picture;
  const scale = Math.max(1, Math.round(height / COPY_HEIGHT));
  const copy = shrink(picture, scale);
  const size = copy.width * copy.height;
  const places = Array.from({ length: size }, (_, pixel) => placeIn(copy, pixel));
  const open = places.flatMap(([x, y], pixel) => (isSure(x, y) === undefined ? [pixel] : []));

  const hers = Float32Array.from(places, ([x, y]) => isSure(x, y) ?? vignetteAlpha(x, y, 1, 1));
  const colours = coloursOf(copy);
  const outside = places.map(([x, y]) => Math.max(Math.min(...headAndShoulders(x, y)) - 1, 0));
  for (let round = 0; round < ROUNDS; round++) {
    const leaning = leaningOf(colours, hers).map((own, pixel) => own - 2.2 * (outside[pixel] ?? 0));
    settle(copy, hers, open, 90, leaning);
    makeWhole(copy, hers);
  }
  addLooseHair(copy, hers);

  // Only along her edge does the full picture say more.
  const full = Float32Array.from({ length: width * height }, (_, pixel) =>
    between(copy, hers, ((pixel % width) + 0.5) / scale, (Math.floor(pixel / width) + 0.5) / scale),
  );
  const edge = [...full.keys()].filter((pixel) => full[pixel] !== 0 && full[pixel] !== 1);
  settle(picture, full, edge, 40);
  return full.map((share) => smoothStep((share - 0.3) / 0.4));
}

/** 1 for what is hers in every portrait, 0 for what isn't in any. */
function isSure(x: number, y: number): 0 | 1 | undefined {
  const [head, shoulders] = headAndShoulders(x, y);
  // A collar may have the colour of the wall.
  const isNeck = y > 0.5 && Math.abs(x - 0.5) < (y < 0.76 ? 0.07 : 0.16);
  if (head < 0.55 || shoulders < 0.62 || isNeck) return 1;
  return y < 0.02 || (head > 1.45 && shoulders > 1.25) ? 0 : undefined;
}

const placeIn = ({ width, height }: Pixels, pixel: number) =>
  [((pixel % width) + 0.5) / width, (Math.floor(pixel / width) + 0.5) / height] as const;

/** The share at a place between the pixels of the copy. */
function between({ width, height }: Pixels, shares: Float32Array, x: number, y: number): number {
  const [left, top] = [Math.max(x - 0.5, 0), Math.max(y - 0.5, 0)];
  const [column, row] = [Math.floor(left), Math.floor(top)];
  const at = (right: number, down: number) =>
    shares[Math.min(row + down, height - 1) * width + Math.min(column + right, width - 1)] ?? 0;
  const [u, v] = [left - column, top - row];
  return (at(0, 0) * (1 - u) + at(1, 0) * u) * (1 - v) + (at(0, 1) * (1 - u) + at(1, 1) * u) * v;
}

/** Whether each pixel's colour is found more on her, up to 1, or behind her, down to -1. */
function leaningOf(colours: Uint16Array, hers: Float32Array): Float32Array {
  const [on, behind] = [new Float32Array(STEPS ** 3), new Float32Array(STEPS ** 3)];
  for (const [pixel, colour] of colours.entries()) {
    const share = hers[pixel] ?? 0;
    on[colour] = (on[colour] ?? 0) + share;
    behind[colour] = (behind[colour] ?? 0) + 1 - share;
  }
  const common = (counts: Float32Array) => {
    const all = counts.reduce((sum, count) => sum + count, 1);
    return spread(counts).map((count) => count / all + 1e-5);
  };
  const [hersToo, wallToo] = [common(on), common(behind)];
  return Float32Array.from(colours, (colour) => {
    const [a, b] = [hersToo[colour] ?? 0, wallToo[colour] ?? 0];
    return (a - b) / (a + b);
  });
}

/** How quickly a step in colour parts two neighbours, and how much ties them anyway. */
const PARTING = 500;
const LEAST_TIE = 0.003;
/** How much a pixel's own colour counts beside its neighbours. */
const OWN = 0.06;

/** Gives each open pixel the mean of its neighbours, again and again. */
function settle(
  { data, width, height }: Pixels,
  hers: Float32Array,
  open: readonly number[],
  sweeps: number,
  leaning?: Float32Array,
): void {
  const tie = (a: number, b: number) => {
    let step = 0;
    for (let i = 0; i < 3; i++) step += ((data[4 * a + i] ?? 0) - (data[4 * b + i] ?? 0)) ** 2;
    return Math.exp(-step / PARTING) + LEAST_TIE;
  };
  const ties = new Float32Array(4 * open.length);
  const around = new Int32Array(4 * open.length);
  for (const [i, pixel] of open.entries()) {
    const [x, y] = [pixel % width, Math.floor(pixel / width)];
    const near = [
      x > 0 ? pixel - 1 : pixel,
      x < width - 1 ? pixel + 1 : pixel,
      y > 0 ? pixel - width : pixel,
      y < height - 1 ? pixel + width : pixel,
    ];
    for (const [side, other] of near.entries()) {
      around[4 * i + side] = other;
      ties[4 * i + side] = other === pixel ? 0 : tie(pixel, other);
    }
  }
  for (let sweep = 0; sweep < sweeps; sweep++) {
    for (const [i, pixel] of open.entries()) {
      const own = OWN * (leaning?.[pixel] ?? 0);
      let weight = Math.abs(own);
      let sum = Math.max(own, 0);
      for (let side = 4 * i; side < 4 * i + 4; side++) {
        const strength = ties[side] ?? 0;
        weight += strength;
        sum += strength * (hers[around[side] ?? 0] ?? 0);
      }
      const last = hers[pixel] ?? 0;
      hers[pixel] = last + 1.7 * (sum / weight - last);
    }
  }
}

/** She is in one piece, and nothing shows through her. */
function makeWhole(copy: Pixels, hers: Float32Array): void {
  const isHers = (pixel: number) => (hers[pixel] ?? 0) > 0.5;
  const { width, height } = copy;
  const middle = Math.floor(height * 0.5) * width + Math.floor(width / 2);
  const her = new Uint8Array(hers.length);
  flood(copy, her, [middle], isHers);
  const wall = new Uint8Array(hers.length);
  const rim = Array.from({ length: width }, (_, x) => x);
  flood(copy, wall, rim, (pixel) => !her[pixel]);
  for (const pixel of hers.keys()) hers[pixel] = wall[pixel] ? 0 : 1;
}
