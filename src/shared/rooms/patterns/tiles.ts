import { clamp } from '../../numbers';
import { codePattern } from './definitions';
import { patternValue } from './formulas';

/** One repeat of a pattern, row by row: 255 is the base colour, 0 the accent. */
export interface GreyTile {
  w: number;
  h: number;
  data: Uint8Array;
}

interface MipLevel {
  w: number;
  h: number;
  /** From 0 to 1. */
  data: Float32Array;
}
/** A tile in its full size and each half size, down to one pixel. */
export interface MipTile {
  w: number;
  h: number;
  levels: MipLevel[];
  mean: number;
}

/** Each pixel is the average of this many samples in each direction. */
const TILE_SS = 4;

const tileSizeFor = (period: number) => clamp(Math.round(period), 16, 256);

function patternTile(id: string, w: number, h: number): GreyTile {
  const data = new Uint8Array(w * h);
  const steps = Array.from({ length: TILE_SS }, (_, step) => (step + 0.5) / TILE_SS);
  for (let y = 0; y < h; y++) {
    for (let x = 0; x < w; x++) {
      let sum = 0;
      for (const dy of steps) {
        for (const dx of steps) sum += patternValue(id, (x + dx) / w, (y + dy) / h);
      }
      data[y * w + x] = Math.round((255 * sum) / TILE_SS ** 2);
    }
  }
  return { w, h, data };
}

const codeTiles = new Map<string, GreyTile>();

export function codeTile(id: string): GreyTile | null {
  const pattern = codePattern(id);
  if (!pattern) return null;
  const [w, h] = pattern.period;
  const tile = codeTiles.get(id) ?? patternTile(id, tileSizeFor(w), tileSizeFor(h));
  codeTiles.set(id, tile);
  return tile;
}

/** Converts a pack's picture into a tile. Transparent pixels have the base colour. */
export function greyTileFromRgba(
  rgba: Uint8Array | Uint8ClampedArray,
  w: number,
  h: number,
): GreyTile {
  const data = new Uint8Array(w * h);
  for (let pixel = 0; pixel < data.length; pixel++) {
    const [r = 0, g = 0, b = 0, a = 0] = rgba.subarray(pixel * 4, pixel * 4 + 4);
    const light = 0.299 * r + 0.587 * g + 0.114 * b;
    data[pixel] = Math.round((light * a) / 255 + 255 - a);
  }
  return { w, h, data };
}

function halved({ w, h, data }: MipLevel): MipLevel {
  const [halfW, halfH] = [Math.ceil(w / 2), Math.ceil(h / 2)];
  const half = new Float32Array(halfW * halfH);
  for (let y = 0; y < halfH; y++) {
    for (let x = 0; x < halfW; x++) {
      let sum = 0;
      // If the size is odd, continue on the other side, as the pattern does.
      for (const row of [2 * y, (2 * y + 1) % h]) {
        for (const column of [2 * x, (2 * x + 1) % w]) sum += data[row * w + column] ?? 0;
      }
      half[y * halfW + x] = sum / 4;
    }
  }
  return { w: halfW, h: halfH, data: half };
}

export function mipTile({ w, h, data }: GreyTile): MipTile {
  let level: MipLevel = { w, h, data: Float32Array.from(data, (grey) => grey / 255) };
  const mean = level.data.reduce((sum, grey) => sum + grey, 0) / level.data.length;
  const levels = [level];
  while (level.w > 1 || level.h > 1) {
    level = halved(level);
    levels.push(level);
  }
  return { w, h, levels, mean };
}

// Avoids the remainder operator, which is much slower.
const wrap = (index: number, length: number) => index - Math.floor(index / length) * length;

function bilinear({ w, h, data }: MipLevel, x: number, y: number) {
  const left = Math.floor(x - 0.5);
  const top = Math.floor(y - 0.5);
  const fx = x - 0.5 - left;
  const fy = y - 0.5 - top;
  const x0 = wrap(left, w);
  const x1 = x0 + 1 === w ? 0 : x0 + 1;
  const row0 = wrap(top, h) * w;
  const row1 = row0 + w === w * h ? 0 : row0 + w;
  const upperLeft = data[row0 + x0] as number;
  const lowerLeft = data[row1 + x0] as number;
  const upper = upperLeft + ((data[row0 + x1] as number) - upperLeft) * fx;
  const lower = lowerLeft + ((data[row1 + x1] as number) - lowerLeft) * fx;
  return upper + (lower - upper) * fy;
}

/**
 * Returns the pattern's value at a point of the tile. `footprint` is how many of its pixels cover
 * one pixel.
 */
export function sampleMip({ levels, mean }: MipTile, x: number, y: number, footprint: number) {
  if (!(footprint > 1.25)) return bilinear(levels[0] as MipLevel, x, y);
  const lod = Math.log2(footprint);
  const fine = levels[Math.floor(lod)];
  const coarse = levels[Math.floor(lod) + 1];
  if (!fine || !coarse) return mean;
  const scale = 2 ** Math.floor(lod);
  const value = bilinear(fine, x / scale, y / scale);
  const share = lod % 1;
  if (share < 0.01) return value;
  return value + (bilinear(coarse, x / (2 * scale), y / (2 * scale)) - value) * share;
}
