import type { ParticleLayer, PlanLayer } from '#shared/rooms/drawing/plan';
import type { Box, ParticleSpec, RoomManifest } from '#shared/rooms/manifest';
import type { PlanAssets } from './assets';
import {
  type Canvas,
  type Context,
  copyOf,
  ctx2d,
  makeCanvas,
  readPixels,
  sheetDrawer,
} from './canvas';
import { drawRoomLayers } from './layers';
import { drawField } from './particleDrawing';
import { createField, fitCounts, type ParticleField, particleCount, settle } from './particles';
import { pixelBounds } from './pictures';

/** The visible part of the view outside, through the panes and past the curtains. */
export interface GlassClip {
  box: Box;
  /** Opaque where the view is visible. */
  mask: Canvas;
}

/** Returns the part of the view that no layer behind the companion covers; `null` if none is. */
export function windowGlass(
  { owner, area }: ParticleLayer,
  back: readonly PlanLayer[],
  canvas: RoomManifest['canvas'],
  assets: PlanAssets,
  scale: number,
): GlassClip | null {
  const box = owner.box ?? area;
  const [x, y, w, h] = box;
  const mask = makeCanvas(w * scale, h * scale);
  const ctx = ctx2d(mask, { willReadFrequently: true });
  ctx.fillRect(0, 0, mask.width, mask.height);
  ctx.scale(mask.width / w, mask.height / h);
  ctx.translate(-x, -y);

  const inFront = back.slice(back.indexOf(owner) + 1);
  // Only the outlines count here. Without masks, nothing is tinted, which is faster.
  const outlines = { ...assets, masks: new Map() };
  ctx.globalCompositeOperation = 'destination-out';
  drawRoomLayers(ctx, inFront, canvas, outlines, scale, box);

  const shell = inFront.find((layer) => layer.kind === 'slot' && layer.slot === 'shell');
  const panes = shell?.kind === 'slot' && assets.masks.get(shell.frame.glass ?? '');
  if (panes) {
    ctx.globalCompositeOperation = 'destination-in';
    ctx.drawImage(panes.picture, ...(shell.box ?? ([0, 0, ...canvas] as const)));
  }

  const pixels = readPixels(mask);
  const bounds = pixelBounds(pixels, (at) => (pixels.data[at + 3] as number) > 0);
  if (!bounds) return null;
  const [u, v, across, down] = bounds;
  const [sx, sy] = [w / mask.width, h / mask.height];
  return { box: [x + u * sx, y + v * sy, across * sx, down * sy], mask: copyOf(mask, bounds) };
}

const keyOf = (...field: [spec: ParticleSpec, area: Box, count: number]) => JSON.stringify(field);

/**
 * Returns the particles of the layers, and keeps those that are already moving. A still picture has
 * no rain.
 */
export function fieldsOf(
  layers: readonly ParticleLayer[],
  known: ReadonlyMap<string, ParticleField>,
  isStill: boolean,
): ReadonlyMap<string, ParticleField> {
  const unique = [...new Map(layers.map((layer) => [layer.key, layer])).values()];
  const wanted = unique.filter(({ spec }) => !isStill || spec.kind !== 'rain');
  const counts = fitCounts(wanted.map(({ spec, area }) => particleCount(spec, area)));
  return new Map(
    wanted.map(({ key, spec, area }, index) => {
      const count = counts[index] as number;
      const old = known.get(key);
      if (old && keyOf(old.spec, old.area, old.particles.length) === keyOf(spec, area, count))
        return [key, old];
      const field = createField(spec, area, key, count);
      return [key, isStill ? settle(field) : field];
    }),
  );
}

const onOutsideSheet = sheetDrawer();

/** Draws the weather outside the window and the particles in the room. */
export function drawWeather(
  ctx: Context,
  layers: readonly ParticleLayer[],
  fields: ReadonlyMap<string, ParticleField>,
  glass: GlassClip | null,
  alpha: number,
  scale: number,
) {
  const fieldsOf = (place: ParticleLayer['where']) =>
    layers.flatMap(({ where, key }) => (where === place && fields.get(key)) || []);
  const outside = fieldsOf('outside');
  if (glass && outside.length > 0) {
    onOutsideSheet(ctx, glass.box, scale, (sheet) => {
      for (const field of outside) drawField(sheet, field, alpha);
      sheet.globalCompositeOperation = 'destination-in';
      sheet.drawImage(glass.mask, ...glass.box);
    });
  }
  for (const field of fieldsOf('scene')) drawField(ctx, field, alpha);
}
