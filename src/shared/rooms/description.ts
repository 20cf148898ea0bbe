import { tintName } from './colourWords';
import type { Component, RoomManifest } from './manifest';
import { BLANK_FRAME, type ParticleKind, type RoomTime, type SlotId } from './names';
import { findItem, type ResolvedPattern, resolvePattern, resolveSlots } from './resolve';
import { isPlainRoom, type RoomState } from './state';
import { resolveRoomTime } from './time';

const DEFAULT_SLOT_LABEL: Record<SlotId, string> = {
  view: 'View',
  shell: 'Walls',
  curtains: 'Curtains',
  bed: 'Bed',
  shelf: 'Shelves',
  chair: 'Chair',
  lamp: 'Lamp',
  rug: 'Rug',
  campfire: 'Campfire',
  lights: 'Lights',
  tree: 'Tree',
};

export const slotLabel = ({ slots }: RoomManifest, slot: SlotId) =>
  slots[slot]?.label ?? DEFAULT_SLOT_LABEL[slot];

const PARTICLE_WORDS: Partial<Record<ParticleKind, string>> = {
  rain: 'rain falling outside',
  snow: 'snow falling outside',
  petals: 'petals drifting past',
  fireflies: 'fireflies',
};

const PLAIN_ROOM_PLACE = 'a plain background with no room yet';

interface Look {
  tint?: string;
  pattern?: ResolvedPattern;
  cycle?: boolean;
}

function phrase({ name, tintable }: Component, { tint, pattern, cycle }: Look) {
  if (cycle) return `colour-changing ${name}`;
  const words = [tintable && tintName(tint), pattern?.def.adjective, name];
  return words.filter(Boolean).join(' ');
}

export interface RoomDescription {
  place: string;
  time: RoomTime;
  things: string[];
}

export function describeRoom(
  manifest: RoomManifest,
  state: RoomState,
  now = new Date(),
): RoomDescription {
  const time = resolveRoomTime(state, now);
  if (isPlainRoom(state)) return { place: PLAIN_ROOM_PLACE, time, things: [] };
  const slots = resolveSlots(manifest, state).map((shown) => {
    const { frames } = shown.component;
    return { ...shown, frame: frames[time] ?? frames.day };
  });
  const furniture = slots.filter(({ slot, frame, pattern }) => {
    if (slot === 'view' || frame.src === BLANK_FRAME) return false;
    return slot !== 'shell' || pattern;
  });
  const items = state.items.flatMap(({ id, tint: own, pattern: patternId, accent }) => {
    const component = findItem(manifest, id);
    if (!component) return [];
    const tint = own ?? component.defaultTint;
    const pattern = resolvePattern(manifest, component, tint, patternId, accent);
    return [phrase(component, { tint, pattern })];
  });
  const particles = slots.flatMap(({ frame }) => frame.particles ?? []);
  const weather = new Set(particles.flatMap(({ kind }) => PARTICLE_WORDS[kind] ?? []));
  return {
    place: manifest.place,
    time,
    things: [...furniture.map((shown) => phrase(shown.component, shown)), ...items, ...weather],
  };
}
