import { hexToRgb, isHexColor } from './colour';
import type { Component } from './manifest';

const PALETTE_SIZE = 8;
/** Colours closer than this look the same. */
const PALETTE_DISTANCE = 22;
const DEFAULT_SWATCHES = [
  '#f2ece2',
  '#dccdb4',
  '#dfb0a6',
  '#a7b591',
  '#d3a64d',
  '#bd6b4e',
  '#6b82a0',
  '#38425e',
];
/** Default colours for the accent of patterns. */
const DEFAULT_ACCENT_SWATCHES = [
  '#f6f1e7',
  '#a39b90',
  '#d3a64d',
  '#bd6b4e',
  '#8fa27e',
  '#6b82a0',
  '#33343b',
];

function colourDistance(a: string, b: string) {
  const [from, to] = [hexToRgb(a) ?? [], hexToRgb(b) ?? []];
  return Math.hypot(...from.map((channel, index) => channel - (to[index] ?? 0)));
}

/** Returns the colours without those that look alike. */
export function paletteOf(colours: readonly unknown[]) {
  const palette: string[] = [];
  for (const colour of colours.filter(isHexColor)) {
    if (palette.every((taken) => colourDistance(taken, colour) >= PALETTE_DISTANCE)) {
      palette.push(colour.toLowerCase());
    }
  }
  return palette;
}

/**
 * Returns the colours to offer for a piece. If it can cycle through colours, one place stays free
 * for that.
 */
export const swatchesFor = ({ defaultTint, swatches = DEFAULT_SWATCHES, cycle }: Component) =>
  paletteOf([defaultTint, ...swatches]).slice(0, cycle ? PALETTE_SIZE - 1 : PALETTE_SIZE);

/** Returns the accents to offer. One place stays free for the automatic accent. */
export const accentSwatchesFor = ({ accentSwatches = DEFAULT_ACCENT_SWATCHES }: Component) =>
  paletteOf(accentSwatches).slice(0, PALETTE_SIZE - 1);

export const isPresetColour = (swatches: readonly string[], colour?: string | null) =>
  !!colour && swatches.includes(colour.toLowerCase());
