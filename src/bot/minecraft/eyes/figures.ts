import type { Entity } from 'prismarine-entity';
import { kindOf } from '../creatures';
import { droppedItem } from '../droppedItem';
import { plain } from '../land/blocks';
import { type Limb, limbsOf } from './bodies';
import type { Rgb } from './colours';
import { type Hit, hitBox, type Ray } from './rays';

/** Somebody or something between the blocks. */
export interface Figure {
  name: string;
  x: number;
  y: number;
  z: number;
  /** The sine and cosine of its direction. */
  sin: number;
  cos: number;
  radius: number;
  height: number;
  limbs: readonly Limb[];
}

const UNSEEN = /marker|area_effect_cloud|experience_orb|^orb$|interaction|display/;
const ITEM_SIZE = 0.3;

/**
 * Returns the figure of an entity; `undefined` if it is invisible. `call` returns her name for a
 * player.
 */
export function figureOf(entity: Entity, call: (name: string) => string): Figure | undefined {
  const { position, yaw, username } = entity;
  const kind = username === undefined ? kindOf(entity) : 'player';
  if (UNSEEN.test(kind)) return;
  const item = droppedItem(entity)?.name;
  const width = item ? ITEM_SIZE : entity.width || 0.6;
  const height = item ? ITEM_SIZE : entity.height || 1;
  return {
    name: username === undefined ? plain(item ?? kind) : call(username),
    x: position.x,
    y: position.y,
    z: position.z,
    sin: Math.sin(yaw),
    cos: Math.cos(yaw),
    radius: width + 0.3,
    height: height + 0.2,
    limbs: limbsOf(item ?? kind, width, height),
  };
}

/** Returns where a ray hits a figure, and the colour there. */
export function hitFigure(ray: Ray, figure: Figure): (Hit & { colour: Rgb }) | undefined {
  const { x, y, z, sin, cos, limbs } = figure;
  const turn = (dx: number, dz: number) => [dx * cos - dz * sin, -dx * sin - dz * cos] as const;
  const [fromX, fromZ] = turn(ray.x - x, ray.z - z);
  const [dx, dz] = turn(ray.dx, ray.dz);
  const turned = { x: fromX, y: ray.y - y, z: fromZ, dx, dy: ray.dy, dz };
  let first: (Hit & { colour: Rgb }) | undefined;
  for (const [box, colour] of limbs) {
    const hit = hitBox(turned, box, 0, 0, 0);
    if (hit && hit.distance < (first?.distance ?? Number.POSITIVE_INFINITY))
      first = { ...hit, colour };
  }
  return first;
}
