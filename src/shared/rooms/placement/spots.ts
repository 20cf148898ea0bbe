import { clamp } from '../../numbers';
import type { Box, Component, Polygon } from '../manifest';
import type { Placement } from '../names';
import { inAnyArea, inAnyBlock, inArea, nearestOnSegment } from '../polygon';
import { depthScale, ON_LINE } from './depth';
import type { PlacementRegions } from './regions';
import type { AreaSurface, Surface } from './surfaces';

interface SpriteSize {
  w: number;
  h: number;
  /** How far above the bottom it touches the ground. */
  foot: number;
}
/** Returns the size of an item at this height; `null` if unknown. */
export type SpriteFit = (y: number) => SpriteSize | null;
export type Size = readonly [width: number, height: number];

export interface SpriteOptions {
  scale?: number;
  /** The size of its picture, for an item without a box. */
  natural?: Size | null;
  /** The part of the room that it should be in. */
  within?: Box;
}

export function spriteFit(
  regions: PlacementRegions,
  component: Component,
  scale: number,
  natural: Size | null,
): SpriteFit {
  const { box, foot = 0 } = component;
  const size = box ? [box[2], box[3]] : natural;
  if (!size && foot === 0) return () => null;
  const [w, h] = size ?? [0, 0];
  return (y) => {
    const factor = scale * depthScale(regions, component, y);
    return { w: (w ?? 0) * factor, h: (h ?? 0) * factor, foot: foot * factor };
  };
}

/** The distance that an item keeps from the ends and the back of a surface. */
export interface Margins {
  inset: number;
  back: number;
}
export const NO_MARGINS: Margins = { inset: 0, back: 0 };
/** In widths of the item, from its middle. So its edge may extend slightly beyond the end. */
const END_INSET = 0.45;

export const marginsFor = (size: SpriteSize | null): Margins =>
  size ? { inset: Math.max(0, END_INSET * size.w), back: Math.max(0, size.foot) } : NO_MARGINS;

/** A point that must be in the right area too, relative to the item's position. */
type Offset = readonly [dx: number, dy: number];
const HERE: Offset = [0, 0];

const floorSamples = (size: SpriteSize | null): Offset[] =>
  size && size.foot > 0
    ? [
        [0, -size.foot],
        [0, -1.5 * size.foot],
      ]
    : [HERE];

function wallSamples(size: SpriteSize | null): Offset[] {
  if (!size || size.w <= 0 || size.h <= 0) return [HERE];
  const { w, h } = size;
  const side = w / 2 - 1;
  return [-side, 0, side].flatMap((x) => [-1, (1 - h) / 2, 1 - h].map((y): Offset => [x, y]));
}

export function topSamples(
  { axis: [ax, ay], along, across }: AreaSurface,
  margins: Margins,
): Offset[] {
  const inset = clamp(margins.inset, 0, (along[1] - along[0]) / 2 - 1);
  const back = clamp(margins.back, 0, across[1] - across[0] - 1);
  const ends: Offset[] = [
    [ax * inset, ay * inset],
    [-ax * inset, -ay * inset],
  ];
  return [
    HERE,
    ...(inset > 0 ? ends : []),
    ...(back > 0 ? [[ay * back, -ax * back] as const] : []),
  ];
}

/** Whether an item can be placed at this point of a surface. */
export const fitsSurface = (surface: Surface, x: number, y: number, margins = NO_MARGINS) =>
  surface.kind === 'line'
    ? nearestOnSegment(surface.seg, x, y).d <= ON_LINE
    : topSamples(surface, margins).every(([dx, dy]) => inArea(surface.poly, x + dx, y + dy));

interface Ground {
  areas: readonly Polygon[];
  blocks: readonly Polygon[];
  samples: (size: SpriteSize | null) => Offset[];
}

/** Returns the areas for items that aren't on furniture. */
export const groundOf = (regions: PlacementRegions, placement: Placement): Ground =>
  placement === 'wall'
    ? { areas: regions.wall, blocks: regions.wallBlocks, samples: wallSamples }
    : { areas: regions.floor, blocks: regions.floorBlocks, samples: floorSamples };

export function spotValid(
  regions: PlacementRegions,
  placement: Placement,
  x: number,
  y: number,
  sizeAt: SpriteFit | null,
) {
  const size = sizeAt?.(y) ?? null;
  if (placement === 'surface') {
    const { surfaces, labelled } = regions;
    const contact = y - (size?.foot ?? 0);
    const margins = marginsFor(size);
    if (surfaces.length > 0) {
      return surfaces.some((surface) => fitsSurface(surface, x, contact, margins));
    }
    if (!labelled) return true;
  }
  const { areas, blocks, samples } = groundOf(regions, placement);
  return samples(size).every(
    ([dx, dy]) => inAnyArea(areas, x + dx, y + dy) && !inAnyBlock(blocks, x + dx, y + dy),
  );
}
