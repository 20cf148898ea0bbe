import { hexToRgb, isHexColor } from './colour';
import type { Component } from './manifest';

const PALETTE_SIZE = 8;
/** Two colours closer than this look like the same one. */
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
/** For the second colour of patterns. */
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

/** The colours that somebody can tell apart. */
export function paletteOf(colours: readonly unknown[]) {
  const palette: string[] = [];
  for (const colour of colours.filter(isHexColor)) {
    if (palette.every((taken) => colourDistance(taken, colour) >= PALETTE_DISTANCE)) {
      palette.push(colour.toLowerCase());
    }
  }
  return palette;
}

/** What is offered for a piece; one that can go through all colours leaves a place for that. */
export const swatchesFor = ({ defaultTint, swatches = DEFAULT_SWATCHES, cycle }: Component) =>
  paletteOf([defaultTint, ...swatches]).slice(0, cycle ? PALETTE_SIZE - 1 : PALETTE_SIZE);

/** One fewer, since a pattern can also find its second colour by itself. */
export const accentSwatchesFor = ({ accentSwatches = DEFAULT_ACCENT_SWATCHES }: Component) =>
  paletteOf(accentSwatches).slice(0, PALETTE_SIZE - 1);

export const isPresetColour = (swatches: readonly string[], colour?: string | null) =>
  !!colour && swatches.includes(colour.toLowerCase());
