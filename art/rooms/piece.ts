import type { Box, Frame, PatternQuad, RoomManifest } from '#shared/rooms/manifest';
import type { Placement, RoomTime, SlotId } from '#shared/rooms/names';
import type { Card } from './card';

type Component = RoomManifest['components'][number];

/** A light over the room, with the radii of its reach. */
export interface Glow {
  x: number;
  y: number;
  rx: number;
  ry: number;
  /** The brightness in its middle, from 0 to 1. */
  peak: number;
  /** A warm colour by default. */
  colour?: string;
}

/** How much brighter a lamp makes its surroundings at night. 1 doubles the light. */
export interface Lamplight extends Pick<Glow, 'x' | 'y' | 'rx' | 'ry'> {
  adds: readonly [red: number, green: number, blue: number];
}

/** Returns the corners of a box, clockwise from the upper left. */
export const corners = ([x, y, width, height]: Box): PatternQuad['quad'] => [
  [x, y],
  [x + width, y],
  [x + width, y + height],
  [x, y + height],
];

/** Returns a fabric plane that is seen from the front. `uv` moves its pattern. */
export const facing = (box: Box, uv: [x: number, y: number] = [0, 0]): PatternQuad => ({
  quad: corners(box),
  uv,
});

/**
 * A piece of a room: how it is drawn and what the manifest says of it. All lengths are in pixels of
 * the canvas.
 */
export interface Piece
  extends Partial<
    Omit<Component, 'id' | 'slot' | 'name' | 'frames' | 'box' | 'placement' | 'patternQuads'>
  > {
  id: string;
  name: string;
  slot: SlotId | 'item';
  placement?: Placement;
  /** The part of the canvas that its picture covers. */
  box: Box;
  /** Views of the sky differ by the time of day. */
  cards: readonly Card[] | ((time: RoomTime) => readonly Card[]);
  /** The areas that show its fabric pattern. */
  planes?: readonly PatternQuad[];
  /** How uneven its edges are. Thin slats need less. */
  wobble?: number;
  /** Whether the sun falls on it, because it is on the wall or floor. */
  sunlit?: boolean;
  /** Whether it is outdoors, and so not lit by the room. */
  outdoors?: boolean;
  /** How far its shadow falls on the wall behind it. */
  shadow?: number;
  /** Flat shadows on the ground where it stands. */
  feet?: readonly (readonly [x: number, y: number, rx: number, ry: number])[];
  glows?: readonly Glow[];
  lamplight?: Lamplight;
  /** An effect of a lit lamp, which rests by day. */
  effect?: Frame['effect'];
  glowTint?: true;
  particles?: Frame['particles'] | ((time: RoomTime) => Frame['particles']);
  /** The window in it. */
  glass?: Box;
}
