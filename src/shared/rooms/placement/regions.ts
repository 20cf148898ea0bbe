import type { Box, Component, Polygon, RoomManifest } from '../manifest';
import type { Placement } from '../names';
import { boxPolygon, polygonBounds } from '../polygon';
import { resolveSlots } from '../resolve';
import type { RoomState } from '../state';
import { type Surface, surfacesOf, withBands } from './surfaces';

/** The areas where items can be placed, depending on the furniture. */
export interface PlacementRegions {
  canvas: RoomManifest['canvas'];
  /** Whether the pack defines these areas. Otherwise items can be placed anywhere. */
  labelled: boolean;
  /** Whether floor items become smaller towards the back. */
  perspective: boolean;
  floor: Polygon[];
  floorBlocks: Polygon[];
  wall: Polygon[];
  wallBlocks: Polygon[];
  surfaces: Surface[];
  floorTop: number;
  floorFront: number;
  horizon: number;
}

/** Where the floor begins by default, as a share of the room's height. */
const DEFAULT_FLOOR_TOP = 0.78;
/** The default height of the horizon above the floor, in depths of the floor. */
const HORIZON_GUESS = 1.4;

export const placementOf = (component: Component): Placement => component.placement ?? 'floor';

const hasSurfaces = (component: Component) =>
  component.surfaceTops || component.surfaceLines || component.surfaceAreas || component.surfaces;

function floorOf({ canvas: [w, h], floor, floorAreas }: RoomManifest): Polygon[] {
  if (floorAreas) return floorAreas;
  const top = Math.round(h * DEFAULT_FLOOR_TOP);
  return [boxPolygon(floor ?? [0, top, w, h - top])];
}

export function placementRegions(manifest: RoomManifest, state: RoomState): PlacementRegions {
  const { canvas, floorAreas, wallAreas, horizon, components } = manifest;
  const floor = floorOf(manifest);
  const bounds = floor.map(polygonBounds);
  const floorTop = Math.min(...bounds.map(([, top]) => top));
  const floorFront = Math.max(...bounds.map(([, top, , height]) => top + height));
  const wholeWall: Box = [0, 0, canvas[0], Math.max(1, floorTop)];
  const shown = resolveSlots(manifest, state);
  const guess = floorTop - HORIZON_GUESS * (floorFront - floorTop);
  return {
    canvas,
    labelled: Boolean(floorAreas || wallAreas || components.some(hasSurfaces)),
    perspective: Boolean(floorAreas),
    floor,
    floorBlocks: shown.flatMap(({ component }) => component.blocks?.floor ?? []),
    wall: wallAreas ?? [boxPolygon(wholeWall)],
    wallBlocks: shown.flatMap(({ component }) => component.blocks?.wall ?? []),
    surfaces: withBands(
      shown.flatMap(({ slot, component }) =>
        surfacesOf(component, slot, manifest.slots[slot]?.z ?? 0),
      ),
    ),
    floorTop,
    floorFront,
    horizon: horizon !== undefined && horizon < floorTop ? horizon : guess,
  };
}
