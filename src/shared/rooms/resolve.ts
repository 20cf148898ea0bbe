import type { Component, RoomManifest } from './manifest';
import type { SlotId } from './names';
import {
  CODE_PATTERNS,
  codePattern,
  type PatternDef,
  PLAIN_PATTERN,
  toneOnTone,
} from './patterns/definitions';
import type { RoomState } from './state';

export interface ResolvedPattern {
  def: PatternDef;
  accent: string;
  /** In canvas pixels, at the scale of the piece. */
  period: [width: number, height: number];
}

export interface ResolvedSlot {
  slot: SlotId;
  component: Component;
  tint?: string;
  pattern?: ResolvedPattern;
  cycle?: true;
}

export const findComponent = ({ components }: RoomManifest, id?: string | null) =>
  components.find((component) => component.id === id);

/** Returns the item with this id; `undefined` for other pieces. */
export const findItem = ({ components }: RoomManifest, id?: string) =>
  components.find((component) => component.id === id && component.slot === 'item');

/** Returns the slots in the pack's order. */
export const slotEntries = ({ slots }: RoomManifest) =>
  Object.entries(slots) as [SlotId, NonNullable<RoomManifest['slots'][SlotId]>][];

export const packPatterns = ({ patternTiles = [] }: RoomManifest): PatternDef[] => [
  ...CODE_PATTERNS,
  ...patternTiles
    .filter(({ id }) => !codePattern(id))
    .map((tile) => ({ ...tile, made: 'tile' as const })),
];

const findPattern = (manifest: RoomManifest, id: string) =>
  packPatterns(manifest).find((pattern) => pattern.id === id);

export function patternsFor(manifest: RoomManifest, component: Component): PatternDef[] {
  const { tintable, patterns, patternSurface: surface } = component;
  if (!tintable) return [];
  if (patterns) return patterns.flatMap((id) => findPattern(manifest, id) ?? []);
  return surface ? packPatterns(manifest).filter(({ surfaces }) => surfaces.includes(surface)) : [];
}

export function resolvePattern(
  manifest: RoomManifest,
  component: Component,
  tint?: string | null,
  pattern?: string | null,
  accent?: string | null,
): ResolvedPattern | undefined {
  const chosen = pattern ?? component.defaultPattern;
  if (!chosen || chosen === PLAIN_PATTERN) return undefined;
  const def = patternsFor(manifest, component).find(({ id }) => id === chosen);
  if (!def) return undefined;
  const { patternScale: scale = 1, defaultAccent, defaultTint } = component;
  return {
    def,
    accent: accent ?? defaultAccent ?? toneOnTone(tint ?? defaultTint ?? '#ffffff'),
    period: [def.period[0] * scale, def.period[1] * scale],
  };
}

/** Returns the colour of a piece: its own tint, or the default. */
export const currentTint = (component: Component | undefined, own?: string | null) =>
  component?.tintable ? (own ?? component.defaultTint ?? null) : null;

/** Returns the visible pieces of all slots, in drawing order. */
export function resolveSlots(manifest: RoomManifest, state: RoomState): ResolvedSlot[] {
  const resolved = slotEntries(manifest).flatMap(([slot, { z, options }]) => {
    const choice = state.slots[slot];
    if (choice?.id === null) return [];
    const component = findComponent(manifest, choice?.id) ?? findComponent(manifest, options[0]);
    if (!component) return [];
    const tint = choice?.tint ?? component.defaultTint;
    const pattern = resolvePattern(manifest, component, tint, choice?.pattern, choice?.accent);
    const shown: ResolvedSlot = {
      slot,
      component,
      ...(tint && { tint }),
      ...(pattern && { pattern }),
      ...(choice?.cycle && component.tintable && component.cycle && { cycle: true }),
    };
    return [{ z, shown }];
  });
  return resolved.sort((a, b) => a.z - b.z).map(({ shown }) => shown);
}
