/*
 * Paints the sky of the intro on small canvases, from the numbers in each frame. The back layer
 * sums its aurora rays in a pixel buffer kept between frames, writes them over the whole canvas,
 * adds haze and blurs the result. The stars and the front light each wipe the canvas they get
 * before adding soft round glows, so layers that share one canvas would erase each other. Noise
 * for hiding gradient steps is made separately, as an image URL.
 */
import { clamp } from '#shared/numbers';
import { random } from '../draw/random';
import type { IntroFrame } from './introFrame';

type Rgb = readonly [number, number, number];
type Ctx = CanvasRenderingContext2D;

const LIGHTS: readonly Rgb[] = [
  [255, 188, 104],
  [124, 172, 255],
  [186, 110, 255],
  [64, 220, 226],
];
const AMBER = LIGHTS[0] as Rgb;
const HAZE: readonly [Rgb, Rgb] = [
  [84, 40, 130],
  [20, 64, 92],
];
const STAR: Rgb = [222, 230, 255];
const HALO: Rgb = [214, 200, 255];
const WHITE: Rgb = [255, 255, 255];

/** The height of each wave of light, from the top of the sky. */
const WAVE_ROWS = [0.57, 0.37, 0.76, 0.28, 0.67, 0.47, 0.86, 0.18, 0.96];

/** Weaker light is invisible. */
const MIN_STRENGTH = 0.002;

const rgba = ([r, g, b]: Rgb, a: number) => `rgba(${r}, ${g}, ${b}, ${clamp(a, 0, 1).toFixed(4)})`;

function glow(ctx: Ctx, x: number, y: number, r: number, colour: Rgb, a: number): void {
  // A radial gradient throws on a negative radius, so such calls must end here.
  if (a <= MIN_STRENGTH || r <= 0) return;
  const light = ctx.createRadialGradient(x, y, 0, x, y, r);
  for (const [i, share] of [1, 0.72, 0.36, 0.11, 0].entries()) {
    light.addColorStop(i / 4, rgba(colour, share * a));
  }
  ctx.fillStyle = light;
  ctx.fillRect(x - r, y - r, 2 * r, 2 * r);
}

/** Blurs the small drawing, to hide its pixels. */
function smooth(ctx: Ctx): void {
  // With `copy`, the blurred picture replaces the sharp one instead of being added to it. The
  // context ends in `source-over`, so whoever wants light to add up must set `lighter` again.
  ctx.globalCompositeOperation = 'copy';
  ctx.filter = 'blur(1.2px)';
  ctx.drawImage(ctx.canvas, 0, 0);
  ctx.filter = 'none';
  ctx.globalCompositeOperation = 'source-over';
}

const series = { seed: 385_308 };
const next = () => random(series);
/**
 * The fixed seed gives the same stars on each start, as long as the order of the `next()` calls
 * stays the same. Cubing makes most stars small: a draw of 0.5 gives `near` 0.125 and a radius of
 * about 0.69. Since `near` also sets the drift, bigger stars move faster and seem closer.
 */
const STARS = Array.from({ length: 260 }, () => {
  const near = next() ** 3;
  return {
    x: next(),
    y: next(),
    brightness: 0.25 + 0.75 * next() ** 2,
    phase: next() * 2 * Math.PI,
    pace: 0.6 + 0.8 * next(),
    radius: 0.55 + 1.1 * near,
    drift: 0.4 + 1.6 * near,
  };
});

function clear(ctx: Ctx): { width: number; height: number } {
  const { width, height } = ctx.canvas;
  ctx.globalCompositeOperation = 'source-over';
  ctx.clearRect(0, 0, width, height);
  // Leaves the context adding light, which the glows that follow rely on.
  ctx.globalCompositeOperation = 'lighter';
  return ctx.canvas;
}

export function drawStars(ctx: Ctx, { field, space }: IntroFrame): void {
  const { width, height } = clear(ctx);
  const all = space * (1 + 0.4 * field.peak) * (0.85 + 0.35 * field.energy);
  const { clock } = field;
  for (const star of STARS) {
    // The remainder of a negative number is negative in JavaScript, so 1 is added before the
    // second remainder. A star at 0.1 that has drifted by 0.3 gets -0.2, then 0.8, and comes back
    // in from the right.
    const x = (((star.x - clock * 0.0000045 * star.drift) % 1) + 1) % 1;
    const twinkle = 0.72 + 0.28 * Math.sin(clock * 0.0011 * star.pace + star.phase);
    const radius = (star.radius * 2.2 * height) / 540;
    const a = 0.7 * star.brightness * twinkle * all;
    glow(ctx, x * width, star.y * height, radius, STAR, a);
  }
}

/**
 * Expects `lighter` to be set by the caller; otherwise the glows would cover the aurora instead of
 * brightening it.
 */
function drawHaze(ctx: Ctx, { field, space }: IntroFrame): void {
  const { width: w, height: h } = ctx.canvas;
  const { clock: k, peak, energy } = field;
  const a = space * (1 + 0.9 * peak) * (0.45 + 0.95 * energy);
  const left = [
    w * (0.27 + 0.05 * Math.sin(k * 0.00011)),
    h * (0.34 + 0.04 * Math.cos(k * 0.00013)),
  ];
  const right = [
    w * (0.76 + 0.04 * Math.cos(k * 0.0001)),
    h * (0.66 + 0.04 * Math.sin(k * 0.00012)),
  ];
  glow(ctx, ...(left as [number, number]), 0.62 * w, HAZE[0], 0.42 * a);
  glow(ctx, ...(right as [number, number]), 0.56 * w, HAZE[1], 0.36 * a);
  glow(ctx, 0.5 * w, 0.92 * h, 0.7 * w, AMBER, 0.16 * a * field.opacity);
}

const PROFILE_STEPS = 256;
/** The brightness of a ray along its way down, highest at 0.82. */
const PROFILE = Float32Array.from({ length: PROFILE_STEPS }, (_, i) => {
  const points = [
    [0, 0],
    [0.451, 0.35],
    [0.82, 1],
    [0.928, 0.2],
    [1, 0],
  ] as const;
  const at = i / (PROFILE_STEPS - 1);
  // For the first entry `findIndex` returns 0, which has no point before it, and the division
  // below would be 0 / 0. Starting at 1 prevents that. Entry 128 lies at about 0.502, between the
  // second and third points, and gets about 0.44.
  const end = Math.max(
    1,
    points.findIndex(([place]) => place >= at),
  );
  const [[from, low], [to, high]] = [points[end - 1] ?? points[0], points[end] ?? points[4]];
  return low + ((at - from) / (to - from)) * (high - low);
});

/** The summed light of all rays by pixel: red, green, blue and opacity. */
let light = new Float32Array();

/**
 * Draws curtains of rays, brightest just above a swinging line. Thousands of rays overlap, so they
 * are summed instead of drawn one by one.
 */
function drawAurora(ctx: Ctx, { field, waves, view }: IntroFrame): void {
  const { width: w, height: h } = ctx.canvas;
  // The buffer is reused while the canvas keeps its size. It must be zeroed, or the rays of the
  // last frame would add to this one.
  if (light.length === w * h * 4) light.fill(0);
  else light = new Float32Array(w * h * 4);
  const { clock: k, peak, energy } = field;
  const isLight = view.tone === 'light';
  // Reduced motion removes the extra sway, length and reach that come from the energy, but the
  // waves still move with the clock.
  const stir = view.isReduced ? 0 : energy;
  const all = 0.3 * field.opacity * (1 + (isLight ? 0.35 * peak : 0)) * (0.3 + 0.9 * energy);
  const sway = 1 + 0.6 * peak + 0.45 * stir;
  const stretch = (1 + (isLight ? 0.5 : 0.15) * peak) * (1 + 0.2 * stir);
  const reach = 4 * (1 + 3 * peak + 1.2 * stir);
  for (const [i, row] of WAVE_ROWS.entries()) {
    const on = waves[i] ?? 0;
    if (on <= MIN_STRENGTH) continue;
    const colour = LIGHTS[i % LIGHTS.length] as Rgb;
    const speed = 1 + 0.17 * (i % 5);
    for (let x = 0; x < w; x++) {
      const u = (x + 0.5) / w;
      const swing = 0.06 * sway * Math.sin(u * Math.PI * 2.1 + k * 0.00042 * speed + 1.3 * i);
      const ripple = 0.03 * Math.sin(u * Math.PI * 5.3 - k * 0.00071 * speed + 2.1 * i);
      const length = h * (0.5 + 0.14 * Math.sin(7.1 * u + 0.0009 * k + i)) * stretch;
      const shimmer = 0.6 + 0.4 * Math.sin(9 * u + 0.0012 * k * speed + 4 * i) ** 2;
      // Dims the rays near both sides. With a reach of 4, the left border gets 0.1 * 4 = 0.4 and
      // full strength begins at 0.15. A peak of 1 raises the reach to at least 16, so the curtain
      // is at full strength up to the borders.
      const edge = clamp(Math.min(u + 0.1, 1.1 - u) * reach, 0, 1);
      // The swinging line crosses the ray at 0.9 of its length. With a line at 57 and a length of
      // 50, the ray starts at 12, is brightest near 53 and ends at 62.
      const top = h * (row + swing + ripple) - 0.9 * length;
      addRay(x, top, length, colour, all * on * shimmer * edge, ctx.canvas);
    }
  }
  const picture = ctx.createImageData(w, h);
  for (let i = 0; i < light.length; i += 4) {
    const hiding = Math.min(1, light[i + 3] as number);
    if (hiding === 0) continue;
    for (let channel = 0; channel < 3; channel++) {
      // Image data wants colours that aren't multiplied by their opacity, so the sum is divided by
      // it. One ray with red 255 at 0.2 sums to 51 and gives 255 again. Once the opacity is capped
      // at 1, further rays only add colour, and the pixel array clamps at 255.
      picture.data[i + channel] = (light[i + channel] as number) / hiding;
    }
    picture.data[i + 3] = 255 * hiding;
  }
  // Replaces all pixels whatever the blend mode is, so the last frame needs no clearing, but the
  // haze has to come afterwards.
  ctx.putImageData(picture, 0, 0);
}

function addRay(
  x: number,
  top: number,
  length: number,
  [r, g, b]: Rgb,
  strength: number,
  { width, height }: { width: number; height: number },
): void {
  const end = Math.min(height, top + length);
  // Only rows inside both the ray and the canvas are visited, so a ray may start above the sky or
  // end below it.
  for (let y = Math.max(0, Math.ceil(top)); y < end; y++) {
    const step = Math.floor(((y - top) / length) * PROFILE_STEPS);
    const a = strength * (PROFILE[step] as number);
    const i = (y * width + x) * 4;
    (light[i] as number) += r * a;
    (light[i + 1] as number) += g * a;
    (light[i + 2] as number) += b * a;
    (light[i + 3] as number) += a;
  }
}

/** Draws the sky behind the room. */
export function drawBack(ctx: Ctx, frame: IntroFrame): void {
  drawAurora(ctx, frame);
  ctx.globalCompositeOperation = 'lighter';
  drawHaze(ctx, frame);
  smooth(ctx);
}

/** Draws the light that fills the sky at the end, in front of everything. */
export function drawFront(ctx: Ctx, { field, view }: IntroFrame): void {
  const { width: w, height: h } = clear(ctx);
  const peak = field.peak * field.opacity;
  // The canvas is already cleared here, so a faded light leaves nothing behind.
  if (peak <= MIN_STRENGTH) return;
  const { fill } = field;
  const d = Math.hypot(w, h);
  const grow = 1 + 1.1 * fill;
  const [k, white] = view.tone === 'light' ? [1, 0.7] : [0.3, 0.04];
  glow(ctx, 0.5 * w, 0.48 * h, 0.62 * d * grow, HALO, 0.3 * k * peak * (1 + 0.4 * fill));
  glow(ctx, 0.5 * w, 0.46 * h, 0.34 * d * grow, AMBER, 0.2 * k * peak);
  glow(ctx, 0.5 * w, 0.46 * h, 0.2 * d * (1 + 2.4 * fill), WHITE, (0.16 * k + white * fill) * peak);
  smooth(ctx);
}

const GRAIN_SIZE = 160;

/** Returns a noise picture that hides steps in dark gradients. */
export function grainUrl(): string {
  const canvas = document.createElement('canvas');
  canvas.width = canvas.height = GRAIN_SIZE;
  const ctx = canvas.getContext('2d');
  if (!ctx) return '';
  const series = { seed: 39_454 };
  const grain = ctx.createImageData(GRAIN_SIZE, GRAIN_SIZE);
  for (let i = 0; i < grain.data.length; i += 4) {
    const value = random(series);
    grain.data.fill(value >= 0.5 ? 255 : 0, i, i + 3);
    // The distance from 0.5 sets the opacity, at most 5 of 255 for values from 0 to 1. A value of
    // 0.9 gives white at 4, and 0.5 gives a transparent pixel.
    grain.data[i + 3] = Math.round(Math.abs(value - 0.5) * 10);
  }
  ctx.putImageData(grain, 0, 0);
  return canvas.toDataURL();
}
