import type { Card } from './card';
import type { Piece } from './piece';

// Items can be anywhere in a room. Each kind is drawn at one place, in its true size.

type Size = readonly [width: number, height: number];
type Draw = (
  id: string,
  name: string,
  size: Size,
  cards: readonly Card[],
  more?: Partial<Piece>,
) => Piece;

/** The middle of a floor item's lower edge while it is drawn. */
export const ON_FLOOR = { x: 1280, y: 1314 };
const FLOOR_FOOT = 16;

export const floorItem: Draw = (id, name, [width, height], cards, more) => ({
  id,
  name,
  slot: 'item',
  placement: 'floor',
  box: [ON_FLOOR.x - width / 2, ON_FLOOR.y + FLOOR_FOOT - height, width, height],
  foot: FLOOR_FOOT,
  shadow: 7,
  feet: [[ON_FLOOR.x, ON_FLOOR.y - 2, width * 0.4, 13]],
  cards,
  ...more,
});

/** The middle of a surface item's lower edge while it is drawn. */
export const ON_SURFACE = { x: 1700, y: 700 };
const SURFACE_FOOT = 8;

export const surfaceItem: Draw = (id, name, [width, height], cards, more) => ({
  id,
  name,
  slot: 'item',
  placement: 'surface',
  box: [ON_SURFACE.x - width / 2, ON_SURFACE.y + SURFACE_FOOT - height, width, height],
  foot: SURFACE_FOOT,
  wobble: 0.8,
  shadow: 5,
  feet: [[ON_SURFACE.x, ON_SURFACE.y, width * 0.38, 6]],
  cards,
  ...more,
});

/** The middle of a wall item while it is drawn. */
export const ON_WALL = { x: 1700, y: 420 };

export const wallItem: Draw = (id, name, [width, height], cards, more) => ({
  id,
  name,
  slot: 'item',
  placement: 'wall',
  box: [ON_WALL.x - width / 2, ON_WALL.y - height / 2, width, height],
  wobble: 0.8,
  shadow: 9,
  cards,
  ...more,
});
