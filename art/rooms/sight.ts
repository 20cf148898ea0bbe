import sharp from 'sharp';
import { type DrawnLayer, itemRect, roomDrawPlan } from '#shared/rooms/drawing/plan';
import type { Box, RoomManifest } from '#shared/rooms/manifest';
import { pointInPolygon } from '#shared/rooms/polygon';
import type { RoomState } from '#shared/rooms/state';
import { PACKS } from './pack';
import { HER_OUTLINE } from './stage';

// Finds out from the pictures of a room which things are visible.

/** The width of the squares into which the canvas is divided. */
const SQUARE = 8;
/** Less opaque pixels are shadows or light. */
const SOLID = 200;

export interface Shape {
  /** The numbers of the squares that it fills. */
  squares: ReadonlySet<number>;
  /** The height of its lower edge. */
  feet: number;
}

export interface VisibleThing {
  /** `null` is the companion. */
  layer: DrawnLayer | null;
  shape: Shape;
}

const squareOf = (column: number, row: number) => 1000 * row + column;
/** Returns the middle of a square. */
export const placeOf = (square: number) => ({
  x: SQUARE * ((square % 1000) + 0.5),
  y: SQUARE * (Math.floor(square / 1000) + 0.5),
});

const shapeFrom = (squares: number[]): Shape => ({
  squares: new Set(squares),
  feet: placeOf(Math.max(...squares)).y,
});

async function read(path: string, box: Box): Promise<Shape> {
  const [left = 0, top = 0, width = 0, height = 0] = box.map((at) => Math.round(at / SQUARE));
  const { data } = await sharp(path)
    .ensureAlpha()
    .extractChannel('alpha')
    .resize(width, height, { fit: 'fill' })
    .raw()
    .toBuffer({ resolveWithObject: true });
  const solid = [...data.keys()].filter((at) => (data[at] as number) >= SOLID);
  return shapeFrom(solid.map((at) => squareOf(left + (at % width), top + Math.floor(at / width))));
}

const known = new Map<string, Promise<Shape>>();

function shapeOf({ id, canvas }: RoomManifest, layer: DrawnLayer): Promise<Shape> {
  const box = layer.kind === 'item' ? itemRect(layer, [1, 1]) : (layer.box ?? [0, 0, ...canvas]);
  const path = `${PACKS}/${id}/${layer.frame.src}`;
  const shape = known.get(`${path} ${box}`) ?? read(path, box);
  known.set(`${path} ${box}`, shape);
  return shape;
}

const companionShape = shapeFrom(
  Array.from({ length: 320 * 180 }, (_, at) => squareOf(at % 320, Math.floor(at / 320))).filter(
    (square) => {
      const { x, y } = placeOf(square);
      return pointInPolygon(HER_OUTLINE, x, y);
    },
  ),
);

/** Returns the shapes of everything in a room, from back to front. */
export const visibleThings = (manifest: RoomManifest, state: RoomState): Promise<VisibleThing[]> =>
  Promise.all(
    roomDrawPlan(manifest, state, 'day')
      .layers.filter((layer) => layer.kind !== 'slot' || !layer.clip)
      .map(async (layer) =>
        layer.kind === 'avatar'
          ? { layer: null, shape: companionShape }
          : { layer, shape: await shapeOf(manifest, layer) },
      ),
  );

/** Returns the share of a shape that others hide. */
export function hiddenBy(shape: Shape, others: readonly Shape[]): number {
  let hidden = 0;
  for (const square of shape.squares) {
    if (others.some(({ squares }) => squares.has(square))) hidden++;
  }
  return hidden / shape.squares.size;
}
