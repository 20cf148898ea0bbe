import type { RoomState } from '../state';
import type { PlanGlow, PlanLayer } from './plan';

// Equal keys mean that a drawing can be used again.

/** Changes when anything but colours, light, widgets or the time of day does. */
export function structureKey({ widgets: _w, lighting: _l, slots, items, ...rest }: RoomState) {
  const ids = Object.entries(slots).map(([slot, choice]) => [slot, choice?.id]);
  const places = items.map(({ tint: _t, pattern: _p, accent: _a, ...item }) => item);
  return JSON.stringify({ ...rest, time: null, slots: ids, items: places });
}

/** Changes when a colour or a pattern does. */
export const tintKey = ({ slots, items }: RoomState) =>
  JSON.stringify([
    Object.entries(slots).map(([slot, choice]) => [
      slot,
      choice?.tint,
      choice?.pattern,
      choice?.accent,
      choice?.cycle,
    ]),
    items.map(({ tint, pattern, accent }) => [tint, pattern, accent]),
  ]);

/** What a layer is coloured with. */
export function layerTint(layer: PlanLayer): string | null {
  if (layer.kind === 'avatar' || !layer.tint) return null;
  const { tint, pattern } = layer;
  return pattern
    ? [tint, pattern.def.id, pattern.accent, pattern.period.join('x')].join('|')
    : tint;
}

export const glowKey = (glows: readonly PlanGlow[]) =>
  glows
    .map(({ src, effect, tint, cycle }) => [src, effect, tint, cycle ? '1' : '0'].join(':'))
    .join(',');

export const isAnimatedGlow = ({ effect, cycle }: PlanGlow) => Boolean(effect || cycle);
