import { hexToRgb, type Rgb } from './colour';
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

/** In degrees. */
function hueOf([r, g, b]: Rgb, max: number, spread: number) {
  if (max === r) return (60 * ((g - b) / spread) + 360) % 360;
  return max === g ? 60 * ((b - r) / spread + 2) : 60 * ((r - g) / spread + 4);
}

/** What people call a colour. */
export function tintName(colour?: string | null) {
  const rgb = /^#?[0-9a-f]{6}$/i.test(colour ?? '') && hexToRgb(colour ?? '');
  if (!rgb) return undefined;
  const channels = rgb.map((channel) => channel / 255) as Rgb;
  const max = Math.max(...channels);
  const min = Math.min(...channels);
  const lightness = (max + min) / 2;
  if (max - min < 0.08) {
    if (lightness > 0.85) return 'white';
    return lightness < 0.18 ? 'black' : 'gray';
  }
  const hue = hueOf(channels, max, max - min);
  const isRed = hue < 15 || hue >= 345;
  if (lightness < 0.3 && (isRed || hue < 45)) return 'brown';
  if (isRed) return lightness > 0.7 ? 'pink' : 'red';
  if (hue < 45) return lightness < 0.45 ? 'brown' : 'orange';
  if (hue < 70) return 'yellow';
  if (hue < 160) return 'green';
  if (hue < 200) return 'teal';
  if (hue < 255) return 'blue';
  return hue < 290 ? 'purple' : 'pink';
}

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
