import type { DrawnLayer, RoomDrawPlan } from '#shared/rooms/drawing/plan';
import type { Box, RoomManifest } from '#shared/rooms/manifest';
import type { PatternDef } from '#shared/rooms/patterns/definitions';
import { codeTile } from '#shared/rooms/patterns/tiles';
import { loadPlanAssets } from '../../room/draw/assets';
import { type Canvas, ctx2d, makeCanvas, readPixels } from '../../room/draw/canvas';
import type { Resolve } from '../../room/draw/files';
import { drawRoomGlows, LIGHT_BLEND } from '../../room/draw/glows';
import { drawRoomLayers } from '../../room/draw/layers';
import { loadPatternTileGrey, pixelBounds } from '../../room/draw/pictures';
import { layerRect } from '../../room/draw/piece';

/** What a thumbnail shows. Sizes are in device pixels. */
export type Sketch =
  | {
      kind: 'part';
      layer: DrawnLayer;
      canvas: RoomManifest['canvas'];
      size: number;
      /** Fills the square and crops the rest. */
      cover: boolean;
    }
  | { kind: 'room'; plan: RoomDrawPlan; width: number }
  /** A mask that is opaque where the pattern has its first colour. */
  | { kind: 'pattern'; def: PatternDef };

type Of<Kind extends Sketch['kind']> = Extract<Sketch, { kind: Kind }>;

/** Returns the pack's files that a thumbnail needs. */
export function filesOf(sketch: Sketch): string[] {
  if (sketch.kind === 'pattern') return sketch.def.tile ? [sketch.def.tile] : [];
  const layers = sketch.kind === 'part' ? [sketch.layer] : sketch.plan.layers;
  const files = layers.flatMap((layer) =>
    layer.kind === 'avatar'
      ? []
      : [
          layer.frame.src,
          layer.frame.mask,
          layer.frame.light,
          layer.frame.glow,
          layer.pattern?.def.tile,
        ],
  );
  return [...new Set(files)].filter((file) => file !== undefined);
}

/** Crop longer pieces, such as a string of lights, to show more detail. */
const MAX_ASPECT = 1.7;
const FAINT = 8;

/** Keeps the middle of a wide piece and the top of a tall one. */
function limitAspect([x, y, w, h]: Box): Box {
  const width = Math.min(w, MAX_ASPECT * h);
  return [x + (w - width) / 2, y, width, Math.min(h, MAX_ASPECT * w)];
}

function middleSquare([x, y, w, h]: Box): Box {
  const side = Math.min(w, h);
  return [x + (w - side) / 2, y + (h - side) / 2, side, side];
}

function fitSquare(source: Canvas, region: Box, size: number, margin: number): Canvas {
  const square = makeCanvas(size, size);
  const ctx = ctx2d(square);
  const [, , w, h] = region;
  const scale = (size - 2 * margin) / Math.max(w, h);
  ctx.imageSmoothingQuality = 'high';
  ctx.drawImage(
    source,
    ...region,
    (size - w * scale) / 2,
    (size - h * scale) / 2,
    w * scale,
    h * scale,
  );
  return square;
}

async function drawPart({ layer, canvas, size, cover }: Of<'part'>, resolve: Resolve) {
  const plan = { layers: [layer], lights: [], glows: [], particles: [] };
  const { assets, errors } = await loadPlanAssets(plan, resolve);
  const rect = layerRect(layer, canvas, assets);
  if (!rect || errors[0]) throw new Error(errors[0]?.message ?? 'no picture');
  const [x, y, w, h] = rect;
  const scale = Math.min(1, (4 * size) / Math.max(w, h));
  const sheet = makeCanvas(w * scale, h * scale);
  const ctx = ctx2d(sheet, { willReadFrequently: true });
  ctx.scale(scale, scale);
  ctx.translate(-x, -y);
  drawRoomLayers(ctx, [layer], canvas, assets, scale);
  const pixels = readPixels(sheet);
  const whole: Box = [0, 0, sheet.width, sheet.height];
  const part = pixelBounds(pixels, (at) => (pixels.data[at + 3] ?? 0) > FAINT) ?? whole;
  return cover
    ? fitSquare(sheet, middleSquare(part), size, 0)
    : fitSquare(sheet, limitAspect(part), size, Math.round(0.04 * size));
}

/** Draws at twice the size, to keep fine lines. */
async function drawRoom({ plan, width }: Of<'room'>, resolve: Resolve) {
  const { assets } = await loadPlanAssets({ ...plan, particles: [] }, resolve);
  const [w, h] = plan.canvas;
  const scale = Math.min(1, (2 * width) / w);
  const sheet = makeCanvas(w * scale, h * scale);
  const ctx = ctx2d(sheet);
  ctx.imageSmoothingQuality = 'high';
  ctx.scale(scale, scale);
  drawRoomLayers(ctx, plan.layers, plan.canvas, assets, scale);
  ctx.globalCompositeOperation = LIGHT_BLEND;
  drawRoomGlows(ctx, plan.lights, plan.canvas, assets);
  ctx.globalCompositeOperation = 'screen';
  drawRoomGlows(ctx, plan.glows, plan.canvas, assets);
  if (sheet.width <= width) return sheet;
  const small = makeCanvas(width, (h * width) / w);
  const paper = ctx2d(small);
  paper.imageSmoothingQuality = 'high';
  paper.drawImage(sheet, 0, 0, small.width, small.height);
  return small;
}

async function drawPattern({ def }: Of<'pattern'>, resolve: Resolve) {
  const tile = def.tile ? await loadPatternTileGrey(resolve(def.tile)) : codeTile(def.id);
  if (!tile) throw new Error(`no pattern is called '${def.id}'`);
  const canvas = makeCanvas(tile.w, tile.h);
  const pixels = new ImageData(tile.w, tile.h);
  tile.data.forEach((grey, at) => {
    pixels.data[4 * at + 3] = grey;
  });
  ctx2d(canvas).putImageData(pixels, 0, 0);
  return canvas;
}

export async function drawSketch(sketch: Sketch, resolve: Resolve): Promise<Blob> {
  const draw = () => {
    switch (sketch.kind) {
      case 'part':
        return drawPart(sketch, resolve);
      case 'room':
        return drawRoom(sketch, resolve);
      case 'pattern':
        return drawPattern(sketch, resolve);
    }
  };
  return (await draw()).convertToBlob();
}
