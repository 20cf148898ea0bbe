import { LRUCache } from 'lru-cache';
import { cycleColour } from '#shared/rooms/drawing/cycleColour';
import type { PlanGlow } from '#shared/rooms/drawing/plan';
import type { RoomManifest } from '#shared/rooms/manifest';
import type { PlanAssets } from './assets';
import { type Canvas, type Context, ctx2d, makeCanvas, mirror, pictureId } from './canvas';
import type { GlowPicture } from './pictures';
import { isFlipped, layerRect } from './piece';

const CYCLE_STEP_MS = 125;

/** Returns a light's own phase, so that two lights don't flicker in unison. */
const seedOf = ({ z }: PlanGlow) => (z * 2.399) % 6.283;

/** Returns a light's brightness at a moment. With `null`, it doesn't move. */
function glowStrength(glow: PlanGlow, ms: number | null) {
  if (ms === null || !glow.effect) return 1;
  const [seconds, seed] = [ms / 1000, seedOf(glow)];
  if (glow.effect === 'pulse') return 0.86 + 0.14 * Math.sin(seconds * 1.6 + seed);
  const s = seconds + seed * 7.13;
  const flicker =
    0.5 * Math.sin(9.1 * s) + 0.3 * Math.sin(14.7 * s + 1.3) + 0.2 * Math.sin(23.3 * s + 2.1);
  return 0.8 + 0.2 * flicker;
}

/** Returns a light's colour at a moment; `null` for the colour of its picture. */
function glowColour(glow: PlanGlow, ms: number | null) {
  if (!glow.cycle) return glow.tint ?? null;
  const step = Math.floor((ms ?? 0) / CYCLE_STEP_MS) * CYCLE_STEP_MS;
  return cycleColour(step, (seedOf(glow) / 6.283) * 0.15);
}

const colouredLights = new LRUCache<string, { canvas: Canvas; colour: string }>({ max: 16 });

/** Returns a light in another colour. Cycling lights reuse one canvas. */
function coloured({ picture }: GlowPicture, colour: string, cycle?: true) {
  const key = `${pictureId(picture)}|${cycle ? 'cycle' : colour}`;
  const known = colouredLights.get(key);
  if (known?.colour === colour) return known.canvas;
  const { width, height } = picture;
  const canvas = known?.canvas ?? makeCanvas(width, height);
  const ctx = ctx2d(canvas);
  ctx.globalCompositeOperation = 'copy';
  ctx.drawImage(picture, 0, 0);
  ctx.globalCompositeOperation = 'multiply';
  ctx.fillStyle = colour;
  ctx.fillRect(0, 0, width, height);
  ctx.globalCompositeOperation = 'destination-in';
  ctx.drawImage(picture, 0, 0);
  colouredLights.set(key, { canvas, colour });
  return canvas;
}

/** Lamps brighten light areas and keep black ones black. Glows cover everything like mist. */
export const LIGHT_BLEND = 'color-dodge';

/** Draws lights at a moment, or without movement. The blend mode of `ctx` must be "screen". */
export function drawRoomGlows(
  ctx: Context,
  glows: readonly PlanGlow[],
  canvas: RoomManifest['canvas'],
  assets: PlanAssets,
  alpha = 1,
  ms: number | null = null,
) {
  for (const glow of glows) {
    const picture = assets.glows.get(glow.src);
    const rect = layerRect(glow.owner, canvas, assets);
    const strength = alpha * glowStrength(glow, ms);
    if (!picture || !rect || strength <= 0.003) continue;
    const [x, y, w, h] = rect;
    const { lit: part, size } = picture;
    const [sx, sy] = [w / size[0], h / size[1]];
    const colour = glowColour(glow, ms);
    const grey = colour && assets.glowsGrey.get(glow.src);
    const source = grey ? coloured(grey, colour, glow.cycle) : picture.picture;
    ctx.save();
    if (isFlipped(glow.owner)) mirror(ctx, rect);
    ctx.globalAlpha = Math.min(1, strength);
    ctx.drawImage(source, x + part[0] * sx, y + part[1] * sy, part[2] * sx, part[3] * sy);
    ctx.restore();
  }
}
