import { apart, blend, type Colour, colourAt, flood, isClear, mean, type Pixels } from './pixels';
import { DRIFT, RUN, STRONG, TOLERANCE, topDepth } from './topEdge';
import { HEAD, vignetteAlpha } from './vignette';

/** Rays around the middle of the head; the first points up, and they go on to the right. */
export const RAYS = 1440;
const PER_DEGREE = RAYS / 360;

/** In parts of the head's usual size. */
const INNER = 0.9;
const REACH = 1.5;
/** No ray goes further down, in degrees from the upright. */
const MAX_ANGLE = 118;
/** An outline is only carried sideways above this angle, and so far. */
const UPPER_ANGLE = 70;
const CARRY_RAYS = 20 * PER_DEGREE;
/** So many samples of backdrop behind an edge show that it was but a strand. */
const BACKDROP_AGAIN = 4;

/** Where she begins on each ray, in pixels from the middle of the head. */
export interface Outline {
  stop: Float32Array;
  /** 0 where no outline was found. */
  found: Uint8Array;
}

/** Turns either way from the upright. */
const angleOf = (ray: number) => Math.min(ray, RAYS - ray) / PER_DEGREE;
const wrap = (ray: number) => (ray + RAYS) % RAYS;

/** What surely is backdrop above the middle of the head. */
function knownBackdrop(picture: Pixels): Uint8Array {
  const { width, height } = picture;
  const depth = topDepth(picture, 1);
  const lowest = Math.round(HEAD.cy * height);
  const colours = new Float32Array(3 * width * height);
  const running = (pixel: number): Colour => [
    colours[3 * pixel] ?? 0,
    colours[3 * pixel + 1] ?? 0,
    colours[3 * pixel + 2] ?? 0,
  ];
  const seeds: number[] = [];
  for (let x = 0; x < width; x++) {
    for (let y = 0; y <= (depth[x] ?? 0) - 2; y++) seeds.push(y * width + x);
  }
  const known = new Uint8Array(width * height);
  flood(picture, known, seeds, (pixel, from) => {
    const colour = colourAt(picture, pixel);
    if (pixel !== from) {
      const [x, y] = [pixel % width, Math.floor(pixel / width)];
      if (y >= lowest || isClear(picture, pixel)) return false;
      if (apart(colour, colourAt(picture, from)) >= TOLERANCE / 2) return false;
      if (apart(colour, running(from)) >= TOLERANCE) return false;
      if (vignetteAlpha(x, y, width, height) >= 0.9) return false;
    }
    colours.set(pixel === from ? colour : blend(running(from), colour, 0.01), 3 * pixel);
    return true;
  });
  return known;
}

/** Walks in from the backdrop towards the head, to find where she begins. */
export function radialTrace(picture: Pixels): Outline {
  const { width, height } = picture;
  const known = knownBackdrop(picture);
  const sides = Array.from({ length: height }, (_, y) => {
    const near = (x: number) => colourAt(picture, y * width + x);
    return [
      mean([near(0), near(1), near(2)]),
      mean([near(width - 3), near(width - 2), near(width - 1)]),
    ] as const;
  });
  const [cx, cy] = [HEAD.cx * width, HEAD.cy * height];
  const side = Math.max(width, height);
  const skip = Math.max(4, Math.round(side * 0.012));
  const near = Math.max(4, Math.round(side * 0.03));

  const stop = new Float32Array(RAYS).fill(Number.NaN);
  const inner = new Float32Array(RAYS).fill(Number.NaN);
  const found = new Uint8Array(RAYS);
  const pixelAt = (ray: number, radius: number) => {
    const angle = (ray * 2 * Math.PI) / RAYS;
    const x = Math.round(cx + Math.sin(angle) * radius);
    const y = Math.round(cy - Math.cos(angle) * radius);
    return y * width + x;
  };
  const isInside = (ray: number, radius: number) => {
    const angle = (ray * 2 * Math.PI) / RAYS;
    const x = Math.round(cx + Math.sin(angle) * radius);
    const y = Math.round(cy - Math.cos(angle) * radius);
    return x >= 0 && y >= 0 && x < width && y < height;
  };

  /** How far out a ray stays within the picture. */
  const edgeOf = (ray: number) => {
    const angle = (ray * 2 * Math.PI) / RAYS;
    const [dx, dy] = [Math.sin(angle), -Math.cos(angle)];
    const across = dx < 0 ? (cx - 0.5) / -dx : dx > 0 ? (width - 1.5 - cx) / dx : Infinity;
    const down = dy < 0 ? (cy - 0.5) / -dy : dy > 0 ? (height - 1.5 - cy) / dy : Infinity;
    return Math.min(across, down);
  };

  function walk(ray: number): void {
    const angle = (ray * 2 * Math.PI) / RAYS;
    const unit =
      1 / Math.hypot(Math.sin(angle) / (HEAD.rx * width), Math.cos(angle) / (HEAD.ry * height));
    const least = INNER * unit;
    inner[ray] = least;
    stop[ray] = least;
    let outer = Math.min(REACH * unit, edgeOf(ray));
    while (outer > least + 2 && !known[pixelAt(ray, outer)]) outer--;
    if (outer <= least + 2) return;

    found[ray] = 1;
    const sample = (radius: number) => colourAt(picture, pixelAt(ray, radius));
    let backdrop = mean([sample(outer), sample(outer - 1), sample(outer - 2)]);
    const away = (radius: number) =>
      isClear(picture, pixelAt(ray, radius)) ? 0 : apart(sample(radius), backdrop);
    /** Where the backdrop goes on behind a strand. */
    const behind = (edge: number) => {
      let again = 0;
      for (let r = edge - 1; r > Math.max(least, edge - skip); r--) {
        again = away(r) < 0.75 * TOLERANCE ? again + 1 : 0;
        if (again === BACKDROP_AGAIN) return r;
      }
      return undefined;
    };

    let run = 0;
    for (let r = outer; r > least; r--) {
      const distance = away(r);
      if (distance < TOLERANCE) {
        run = 0;
        backdrop = blend(backdrop, sample(r), DRIFT);
        continue;
      }
      run++;
      if (distance < STRONG && run < RUN) continue;
      const edge = distance >= STRONG ? r : r + RUN - 1;
      const resumed = behind(edge);
      if (resumed === undefined) {
        stop[ray] = edge;
        break;
      }
      run = 0;
      r = resumed;
    }
    if (isOnBackdrop(ray, least)) {
      found[ray] = 0;
      stop[ray] = least;
    }
  }

  /** Whether what was taken for her looks like the picture's sides. */
  function isOnBackdrop(ray: number, least: number): boolean {
    const from = stop[ray] ?? 0;
    let alike = 0;
    for (let r = from - 1; r > Math.max(least, from - near); r--) {
      const pixel = pixelAt(ray, r);
      const row = Math.floor(pixel / width);
      if (row >= cy) return false;
      const isAlike = sides[row]?.every(
        (colour) => apart(colour, colourAt(picture, pixel)) < TOLERANCE,
      );
      alike = isAlike ? alike + 1 : 0;
      if (alike === 3) return true;
    }
    return false;
  }

  /** Follows the outline into rays where the walk found none. */
  function traceOutline(from: number, way: 1 | -1): void {
    let radius = stop[from] ?? 0;
    if (radius <= (inner[from] ?? 0) + 2) return;
    for (let n = 1; n <= CARRY_RAYS; n++) {
      const ray = wrap(from + way * n);
      if (found[ray] || Number.isNaN(inner[ray]) || angleOf(ray) >= UPPER_ANGLE) return;
      let best = { radius: 0, step: -1 };
      for (let q = Math.round(radius) - 3; q <= Math.round(radius) + 3; q++) {
        if (q <= (inner[ray] ?? 0) + 2 || !isInside(ray, q - 2) || !isInside(ray, q + 1)) continue;
        const step = apart(
          colourAt(picture, pixelAt(ray, q - 2)),
          colourAt(picture, pixelAt(ray, q + 1)),
        );
        if (step > best.step) best = { radius: q, step };
      }
      if (best.step < STRONG) return;
      radius = best.radius;
      stop[ray] = radius + 2;
      found[ray] = 2;
    }
  }

  for (let ray = 0; ray < RAYS; ray++) if (angleOf(ray) <= MAX_ANGLE) walk(ray);
  const isOpen = (ray: number) =>
    found[ray] === 0 && !Number.isNaN(inner[ray]) && angleOf(ray) < UPPER_ANGLE;
  const seeds = [...found.keys()]
    .filter((ray) => found[ray] === 1)
    .flatMap((ray) =>
      ([-1, 1] as const).flatMap((way) => (isOpen(wrap(ray + way)) ? [{ ray, way }] : [])),
    );
  for (const { ray, way } of seeds) traceOutline(ray, way);
  return { stop, found };
}

/** How far to trust each ray: less beside a gap, except at the top of the head. */
export function rayWeights({ found }: Outline, taper = 8): Float32Array {
  const isOn = (ray: number) => (found[wrap(ray)] ?? 0) > 0;
  const filled = Array.from(
    { length: RAYS },
    (_, ray) => isOn(ray) || ((isOn(ray - 1) || isOn(ray - 2)) && (isOn(ray + 1) || isOn(ray + 2))),
  );
  return Float32Array.from(filled, (isFilled, ray) => {
    if (!isFilled) return 0;
    if (angleOf(ray) < UPPER_ANGLE) return 1;
    for (let j = 1; j <= taper; j++) {
      if (filled[wrap(ray - j)] && filled[wrap(ray + j)]) continue;
      const share = j / (taper + 1);
      return share * share * (3 - 2 * share);
    }
    return 1;
  });
}
