import { coloursOf, STEPS, smoothCounts } from './colours';
import { addLooseHair } from './hair';
import { enlarge, flood, type Pixels, shrink, smoothStep } from './pixels';
import { headAndShoulders, vignetteAlpha } from './vignette';

/** A copy of about this height is enough to find the companion. */
const COPY_HEIGHT = 200;
/** Each round uses better estimates of the companion's colours. */
const ROUNDS = 4;

/**
 * Returns the companion's share of each pixel, in front of any background. The middle of a portrait
 * certainly belongs to her, and the far outside doesn't. Other pixels follow their neighbours,
 * unless the colour changes sharply. They also follow the side on which their colour is more
 * common.
 */
export function silhouetteOf(picture: Pixels): Float32Array {
  const scale = Math.max(1, Math.round(picture.height / COPY_HEIGHT));
  const copy = shrink(picture, scale);
  const size = copy.width * copy.height;
  const places = Array.from({ length: size }, (_, pixel) => placeIn(copy, pixel));
  const undecided = places.flatMap(([x, y], pixel) =>
    certainShare(x, y) === undefined ? [pixel] : [],
  );

  const figure = Float32Array.from(
    places,
    ([x, y]) => certainShare(x, y) ?? vignetteAlpha(x, y, 1, 1),
  );
  const colours = coloursOf(copy);
  const outside = places.map(([x, y]) => Math.max(Math.min(...headAndShoulders(x, y)) - 1, 0));
  for (let round = 0; round < ROUNDS; round++) {
    const leaning = leaningOf(colours, figure).map(
      (own, pixel) => own - 2.2 * (outside[pixel] ?? 0),
    );
    settle(copy, figure, undecided, 90, leaning);
    fillHoles(copy, figure);
  }
  addLooseHair(copy, figure);

  // The full picture adds details only along the companion's edge.
  const full = enlarge(copy, figure, picture, scale);
  const edge = [...full.keys()].filter((pixel) => full[pixel] !== 0 && full[pixel] !== 1);
  settle(picture, full, edge, 40);
  return full.map((share) => smoothStep((share - 0.3) / 0.4));
}

/** Returns 1 where every portrait shows the companion, and 0 where none does. */
function certainShare(x: number, y: number): 0 | 1 | undefined {
  const [head, shoulders] = headAndShoulders(x, y);
  // Always include the neck: a collar may have the colour of the wall.
  const isNeck = y > 0.5 && Math.abs(x - 0.5) < (y < 0.76 ? 0.07 : 0.16);
  if (head < 0.55 || shoulders < 0.62 || isNeck) return 1;
  return y < 0.02 || (head > 1.45 && shoulders > 1.25) ? 0 : undefined;
}

const placeIn = ({ width, height }: Pixels, pixel: number) =>
  [((pixel % width) + 0.5) / width, (Math.floor(pixel / width) + 0.5) / height] as const;

/**
 * Returns whether each colour is more common on the companion (up to 1) or behind her (down to -1).
 */
function leaningOf(colours: Uint16Array, figure: Float32Array): Float32Array {
  const [on, behind] = [new Float32Array(STEPS ** 3), new Float32Array(STEPS ** 3)];
  for (const [pixel, colour] of colours.entries()) {
    const share = figure[pixel] ?? 0;
    on[colour] = (on[colour] ?? 0) + share;
    behind[colour] = (behind[colour] ?? 0) + 1 - share;
  }
  const common = (counts: Float32Array) => {
    const all = counts.reduce((sum, count) => sum + count, 1);
    return smoothCounts(counts).map((count) => count / all + 1e-5);
  };
  const [onFigure, onWall] = [common(on), common(behind)];
  return Float32Array.from(colours, (colour) => {
    const [a, b] = [onFigure[colour] ?? 0, onWall[colour] ?? 0];
    return (a - b) / (a + b);
  });
}

/** How strongly a colour difference separates neighbours, and the minimum connection. */
const COLOUR_STEP = 500;
const MIN_TIE = 0.003;
/** The weight of a pixel's own colour compared with its neighbours. */
const OWN_WEIGHT = 0.06;

/** Moves each undecided pixel towards the mean of its neighbours, many times. */
function settle(
  { data, width, height }: Pixels,
  figure: Float32Array,
  undecided: readonly number[],
  sweeps: number,
  leaning?: Float32Array,
): void {
  const tie = (a: number, b: number) => {
    let step = 0;
    for (let i = 0; i < 3; i++) step += ((data[4 * a + i] ?? 0) - (data[4 * b + i] ?? 0)) ** 2;
    return Math.exp(-step / COLOUR_STEP) + MIN_TIE;
  };
  const ties = new Float32Array(4 * undecided.length);
  const around = new Int32Array(4 * undecided.length);
  for (const [i, pixel] of undecided.entries()) {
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
    for (const [i, pixel] of undecided.entries()) {
      const own = OWN_WEIGHT * (leaning?.[pixel] ?? 0);
      let weight = Math.abs(own);
      let sum = Math.max(own, 0);
      for (let side = 4 * i; side < 4 * i + 4; side++) {
        const strength = ties[side] ?? 0;
        weight += strength;
        sum += strength * (figure[around[side] ?? 0] ?? 0);
      }
      const last = figure[pixel] ?? 0;
      figure[pixel] = last + 1.7 * (sum / weight - last);
    }
  }
}

/** Keeps only one connected figure, and fills its holes. */
function fillHoles(copy: Pixels, figure: Float32Array): void {
  const isFigure = (pixel: number) => (figure[pixel] ?? 0) > 0.5;
  const { width, height } = copy;
  const middle = Math.floor(height * 0.5) * width + Math.floor(width / 2);
  const body = new Uint8Array(figure.length);
  flood(copy, body, [middle], isFigure);
  const wall = new Uint8Array(figure.length);
  const rim = Array.from({ length: width }, (_, x) => x);
  flood(copy, wall, rim, (pixel) => !body[pixel]);
  for (const pixel of figure.keys()) figure[pixel] = wall[pixel] ? 0 : 1;
}
