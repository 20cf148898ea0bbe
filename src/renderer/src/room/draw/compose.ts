import type { PlanAssets } from './assets';
import { ctx2d } from './canvas';
import { drawRoomGlows, LIGHT_BLEND } from './glows';
import type { ParticleField } from './particles';
import type { TimePicture } from './timePicture';
import { drawWeather } from './weather';

/** They lie on one another in this order, with her between `fx` and `front`. */
export interface RoomCanvases {
  back: HTMLCanvasElement;
  /** What moves in the air; without it, nothing does. */
  fx?: HTMLCanvasElement | null;
  front: HTMLCanvasElement;
  /** Blended by "screen" with what lies below. */
  glow: HTMLCanvasElement;
}

/** Finished pictures, the lower one first, and how much each of them counts. */
export type Shown = readonly { picture: TimePicture; weight: number }[];

/** The canvas with nothing on it, as large as the pictures. */
function emptied(canvas: HTMLCanvasElement, shown: Shown) {
  const { width = 1, height = 1 } = shown[0]?.picture.back.picture ?? {};
  if (canvas.width !== width) canvas.width = width;
  if (canvas.height !== height) canvas.height = height;
  const ctx = ctx2d(canvas);
  ctx.reset();
  return ctx;
}

export function composeRoom(
  { back, front }: RoomCanvases,
  shown: Shown,
  assets: PlanAssets,
  scale: number,
) {
  const below = emptied(back, shown);
  for (const [index, { picture, weight }] of shown.entries()) {
    // The lower picture shows through the upper one, never what lies behind the room.
    below.globalAlpha = index === 0 ? 1 : weight;
    below.drawImage(picture.back.picture, 0, 0);
  }
  below.scale(scale, scale);
  below.globalCompositeOperation = LIGHT_BLEND;
  for (const { picture, weight } of shown) {
    const { lights, canvas } = picture.plan;
    drawRoomGlows(below, lights, canvas, assets, weight);
  }
  const above = emptied(front, shown);
  for (const { picture, weight } of shown) {
    above.globalAlpha = weight;
    if (picture.front) above.drawImage(picture.front.picture, 0, 0);
  }
}

/** Lights as they are at a moment; null is one at which all stand still. */
export function composeGlows(
  { glow }: RoomCanvases,
  shown: Shown,
  assets: PlanAssets,
  scale: number,
  ms: number | null,
) {
  const ctx = emptied(glow, shown);
  ctx.globalCompositeOperation = 'screen';
  for (const { picture, weight } of shown) {
    ctx.globalAlpha = weight;
    if (picture.stillGlow) ctx.drawImage(picture.stillGlow, 0, 0);
    ctx.save();
    ctx.scale(scale, scale);
    drawRoomGlows(ctx, picture.movingGlows, picture.plan.canvas, assets, weight, ms);
    ctx.restore();
  }
}

export function composeWeather(
  { fx }: RoomCanvases,
  shown: Shown,
  fields: ReadonlyMap<string, ParticleField>,
  scale: number,
) {
  if (!fx) return;
  const ctx = emptied(fx, shown);
  ctx.scale(scale, scale);
  for (const { picture, weight } of shown)
    drawWeather(ctx, picture.plan.particles, fields, picture.glass, weight, scale);
}
