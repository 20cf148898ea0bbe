import type { RoomState } from '../state';
import type { PlanGlow, PlanLayer } from './plan';

// Keys for caching drawings. If the keys are equal, the drawing is too.

/** Changes when a slot gets another piece. The whole room is then drawn again. */
export function structureKey({ preset, slots }: RoomState) {
  const ids = Object.entries(slots).map(([slot, choice]) => [slot, choice?.id]);
  return JSON.stringify({ preset, slots: ids });
}

/** Changes with any colour, pattern or item. */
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

/** Returns a key for a layer's colour and pattern. */
export function layerTint(layer: PlanLayer): string | null {
  if (layer.kind === 'avatar' || !layer.tint) return null;
  const { tint, pattern } = layer;
  return pattern
    ? [tint, pattern.def.id, pattern.accent, pattern.period.join('x')].join('|')
    : tint;
}

/** Returns a key for a layer's picture and position, without its colour. */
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
