import { LRUCache } from 'lru-cache';
import type { DrawnLayer } from '#shared/rooms/drawing/plan';
import type { Box, PatternQuad } from '#shared/rooms/manifest';
import { warpPatternGrey, warpScale } from '#shared/rooms/patterns/warp';
import { layerTile, type PlanAssets } from './assets';
import { type Canvas, ctx2d, makeCanvas, type Picture, pictureId, readPixels } from './canvas';
import type { Mask } from './pictures';

// Projecting a pattern onto a picture is slow, colouring it is fast. Cache both: one projection
// serves all colours and times of day.
const projections = new LRUCache<string, Canvas>({ max: 8 });
const coloured = new LRUCache<string, Canvas>({ max: 12 });

function cached(cache: LRUCache<string, Canvas>, key: string, make: () => Canvas) {
  const canvas = cache.get(key) ?? make();
  cache.set(key, canvas);
  return canvas;
}

/** The colours by which a patterned piece is multiplied, and the area that they fill. */
interface PatternColour {
  canvas: Canvas;
  box: Box;
}

const wholeOf = ({ width, height }: Picture): PatternQuad => ({
  quad: [
    [0, 0],
    [width, 0],
    [width, height],
    [0, height],
  ],
});

/**
 * Returns the colours of a patterned layer whose picture fills `rect`; `null` for a single colour.
 */
export function patternColour(
  layer: DrawnLayer,
  [x, y, w, h]: Box,
  picture: Picture,
  { picture: mask, bounds }: Mask,
  tiles: PlanAssets['tiles'],
  resolution: number,
): PatternColour | null {
  const { pattern, tint, quads = [wholeOf(picture)] } = layer;
  const tile = layerTile(layer, tiles);
  if (!pattern || !tint || !tile || !bounds) return null;

  // The patterned part, in pixels of the picture.
  const [perX, perY] = [picture.width / mask.width, picture.height / mask.height];
  const rect: Box = [bounds[0] * perX, bounds[1] * perY, bounds[2] * perX, bounds[3] * perY];
  const [cx, cy] = [w / picture.width, h / picture.height];
  const scale = warpScale(rect, cx * resolution);
  const out = [Math.ceil(rect[2] * scale) || 1, Math.ceil(rect[3] * scale) || 1] as const;

  const { def, period, accent } = pattern;
  const key = JSON.stringify([pictureId(mask), rect, def.id, period, out, quads]);
  const grey = cached(projections, key, () => {
    const canvas = makeCanvas(...out);
    const ctx = ctx2d(canvas, { willReadFrequently: true });
    ctx.drawImage(mask, ...bounds, 0, 0, ...out);
    const pixels = readPixels(canvas);
    const keep = new Uint8Array(out[0] * out[1]);
    for (let i = 0; i < keep.length; i++) keep[i] = pixels.data[4 * i + 3] as number;
    const { data } = warpPatternGrey({ tile, period, quads, rect, scale, out, keep });
    pixels.data.fill(255);
    for (let i = 0; i < data.length; i++) pixels.data[4 * i + 3] = data[i] as number;
    ctx.putImageData(pixels, 0, 0);
    return canvas;
  });
  const canvas = cached(coloured, [key, tint, accent].join('|'), () => {
    const result = makeCanvas(...out);
    const ctx = ctx2d(result);
    ctx.drawImage(grey, 0, 0);
    ctx.globalCompositeOperation = 'source-in';
    ctx.fillStyle = tint;
    ctx.fillRect(0, 0, ...out);
    ctx.globalCompositeOperation = 'destination-over';
    ctx.fillStyle = accent;
    ctx.fillRect(0, 0, ...out);
    return result;
  });
  return { canvas, box: [x + rect[0] * cx, y + rect[1] * cy, rect[2] * cx, rect[3] * cy] };
}
