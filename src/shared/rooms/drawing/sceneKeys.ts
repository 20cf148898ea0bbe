import type { RoomState } from '../state';
import type { PlanGlow, PlanLayer } from './plan';

// Equal keys mean that a drawing can be used again.

/** Changes when another piece comes into a slot: only then is all of the room painted anew. */
export function structureKey({ preset, slots }: RoomState) {
  const ids = Object.entries(slots).map(([slot, choice]) => [slot, choice?.id]);
  return JSON.stringify({ preset, slots: ids });
}

/** Changes when a colour or a pattern does, or an item. */
export const detailKey = ({ slots, items }: RoomState) =>
  JSON.stringify([
    Object.entries(slots).map(([slot, choice]) => [
      slot,
      choice?.tint,
      choice?.pattern,
      choice?.accent,
      choice?.cycle,
    ]),
    items,
  ]);

/** What a layer is coloured with. */
export function layerTint(layer: PlanLayer): string | null {
  if (layer.kind === 'avatar' || !layer.tint) return null;
  const { tint, pattern } = layer;
  return pattern
    ? [tint, pattern.def.id, pattern.accent, pattern.period.join('x')].join('|')
    : tint;
}

/** Where a layer is drawn, and what; without its colour. */
export function placeKey(layer: PlanLayer): string {
  const { kind, z } = layer;
  if (kind === 'avatar') return kind;
  const { frame, clip } = layer;
  const own = kind === 'item' ? [layer.x, layer.y, layer.scale, layer.flip, layer.sink] : [];
  return JSON.stringify([kind, z, frame.src, clip, own]);
}

export const glowKey = (glows: readonly PlanGlow[]) =>
  glows
    .map(({ src, effect, tint, cycle, owner }) =>
      [src, effect, tint, cycle ? '1' : '0', placeKey(owner)].join(':'),
    )
    .join(',');

export const isAnimatedGlow = ({ effect, cycle }: PlanGlow) => Boolean(effect || cycle);
