import type { Box, Frame, PatternQuad, RoomManifest } from '#shared/rooms/manifest';
import type { Placement, RoomTime, SlotId } from '#shared/rooms/names';
import type { Card } from './card';

type Component = RoomManifest['components'][number];

/** A light that lies over the room, as wide and high as it reaches. */
export interface Glow {
  x: number;
  y: number;
  rx: number;
  ry: number;
  /** At its middle, from 0 to 1. */
  peak: number;
  /** Warm unless it says another. */
  colour?: string;
}

/** What a lamp adds by night to all that is around it, in shares of what shines there without it. */
export interface Lamplight extends Pick<Glow, 'x' | 'y' | 'rx' | 'ry'> {
  adds: readonly [red: number, green: number, blue: number];
}

/** The corners of an upright box, from the upper left one. */
export const corners = ([x, y, width, height]: Box): PatternQuad['quad'] => [
  [x, y],
  [x + width, y],
  [x + width, y + height],
  [x, y + height],
];

/** A plane of fabric that is seen from the front, its pattern moved by so much. */
export const facing = (box: Box, uv: [x: number, y: number] = [0, 0]): PatternQuad => ({
  quad: corners(box),
  uv,
});

/** What a piece of a room is drawn and described by. All lengths are pixels of the canvas. */
export interface Piece
  extends Partial<
    Omit<Component, 'id' | 'slot' | 'name' | 'frames' | 'box' | 'placement' | 'patternQuads'>
  > {
  id: string;
  name: string;
  slot: SlotId | 'item';
  placement?: Placement;
  /** What its picture shows of the canvas. */
  box: Box;
  /** Skies have cards of their own for each time. */
  cards: readonly Card[] | ((time: RoomTime) => readonly Card[]);
  /** The planes of its fabric. */
  planes?: readonly PatternQuad[];
  /** How far its edges are cut by hand; less for thin slats. */
  wobble?: number;
  /** The sun falls on it, since it lies on the wall or floor. */
  sunlit?: boolean;
  /** Its own colours are the light, as a sky's are. */
  outdoors?: boolean;
  /** How far its shadow falls on the wall behind it. */
  shadow?: number;
  /** Where it stands: flat shadows on the ground. */
  feet?: readonly (readonly [x: number, y: number, rx: number, ry: number])[];
  glows?: readonly Glow[];
  lamplight?: Lamplight;
  /** By day, no lamp is lit. */
  effect?: Frame['effect'];
  glowTint?: true;
  particles?: Frame['particles'] | ((time: RoomTime) => Frame['particles']);
  /** The window in it. */
  glass?: Box;
}
