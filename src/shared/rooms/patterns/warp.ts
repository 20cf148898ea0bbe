import type { Box, PatternQuad } from '../manifest';
import { polygonBounds } from '../polygon';
import { quadMap } from './projection';
import { type GreyTile, type MipTile, sampleMip } from './tiles';

/** The maximum number of pixels for a pattern on the screen. */
const WARP_MAX_PX = 1_200_000;

interface WarpRequest {
  tile: MipTile;
  /** In pixels of the picture, at the scale of the piece. */
  period: readonly [width: number, height: number];
  quads: readonly PatternQuad[];
  /** The requested part of the picture. */
  rect: Box;
  /** The output pixels for each pixel of the picture. */
  scale: number;
  out?: readonly [width: number, height: number];
  /** Skips the pixels where it is 0. */
  keep?: Uint8Array;
}

/**
 * Returns where a row crosses the outline of a plane, from left to right. Each pair encloses a part
 * of its inside.
 */
function rowSpans(quad: PatternQuad['quad'], y: number): number[] {
  const crossings: number[] = [];
  let [x1, y1] = quad[3];
  for (const [x2, y2] of quad) {
    if (y1 > y !== y2 > y) crossings.push(x1 + ((y - y1) / (y2 - y1)) * (x2 - x1));
    x1 = x2;
    y1 = y2;
  }
  return crossings.sort((a, b) => a - b);
}

/** Draws the pattern onto the planes of a picture. Later planes cover earlier ones. */
export function warpPatternGrey(request: WarpRequest): GreyTile {
  const { tile, period, quads, rect, scale, keep } = request;
  const [left, top, width, height] = rect;
  const sized = (length: number) => Math.max(1, Math.ceil(length * scale));
  const [w, h] = request.out ?? [sized(width), sized(height)];
  const data = new Uint8Array(w * h).fill(255);
  const mask = keep && keep.length >= w * h ? keep : null;
  const [stepX, stepY] = [width / w, height / h];
  const [texelsX, texelsY] = [tile.w / period[0], tile.h / period[1]];

  for (const plane of quads) {
    const map = quadMap(plane);
    if (!map) continue;
    const [m0, m1, m2, m3, m4, m5, m6, m7, m8] = map.inv;
    const [across, down] = [map.size[0] * texelsX, map.size[1] * texelsY];
    const [fromX, fromY] = [map.uv[0] * texelsX, map.uv[1] * texelsY];
    const [, quadTop, , quadHeight] = polygonBounds(map.quad);
    const firstRow = Math.max(0, Math.floor((quadTop - top) / stepY));
    const lastRow = Math.min(h - 1, Math.ceil((quadTop + quadHeight - top) / stepY));

    for (let row = firstRow; row <= lastRow; row++) {
      const y = top + (row + 0.5) * stepY;
      const spans = rowSpans(map.quad, y);
      for (let span = 0; span + 1 < spans.length; span += 2) {
        const columnAt = (x = 0) => Math.ceil((x - left) / stepX - 0.5);
        const first = Math.max(0, columnAt(spans[span]));
        const end = Math.min(w, columnAt(spans[span + 1]));
        const x = left + (first + 0.5) * stepX;
        let nu = m0 * x + m1 * y + m2;
        let nv = m3 * x + m4 * y + m5;
        let depth = m6 * x + m7 * y + m8;
        for (let pixel = row * w + first; pixel < row * w + end; pixel++) {
          if (mask?.[pixel] !== 0) {
            const u = nu / depth;
            const v = nv / depth;
            const perX = stepX / depth;
            const perY = stepY / depth;
            const footprint = Math.max(
              (Math.abs((m0 - u * m6) * perX) + Math.abs((m1 - u * m7) * perY)) * across,
              (Math.abs((m3 - v * m6) * perX) + Math.abs((m4 - v * m7) * perY)) * down,
            );
            const grey = sampleMip(tile, fromX + u * across, fromY + v * down, footprint);
            data[pixel] = Math.floor(255 * Math.min(Math.max(grey, 0), 1) + 0.5);
          }
          nu += m0 * stepX;
          nv += m3 * stepX;
          depth += m6 * stepX;
        }
      }
    }
  }
  return { w, h, data };
}

/** Returns the resolution, reduced if the pattern would have too many pixels. */
export function warpScale([, , width, height]: Box, resolution: number, max = WARP_MAX_PX) {
  const pixels = width * height * resolution ** 2;
  return pixels <= max ? resolution : resolution * Math.sqrt(max / pixels);
}
