import { formatMessage, type MessageParams } from '../i18n/format';
import { type Message, msg } from '../i18n/message';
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

const PARTICLE_WORDS: Partial<Record<ParticleKind, Message>> = {
  rain: msg('rain falling outside'),
  snow: msg('snow falling outside'),
  petals: msg('petals drifting past'),
  fireflies: msg('fireflies'),
};

const PLAIN_ROOM_PLACE = msg('a plain background with no room yet');

interface Appearance {
  tint?: string;
  pattern?: ResolvedPattern;
  cycle?: boolean;
}

/** Returns the words for a piece's look. Each has its own translation. */
function wordsFor({ tintable }: Component, { tint, pattern, cycle }: Appearance) {
  if (cycle) return [msg('colour-changing')];
  return [tintable && tintName(tint), pattern?.def.adjective].flatMap((word) => word || []);
}

interface RoomDescription {
  place: string;
  time: RoomTime;
  things: string[];
}

/** Describes a room. `say` translates each word. */
export function describeRoom(
  manifest: RoomManifest,
  state: RoomState,
  say = (text: string, params?: MessageParams) => formatMessage(text, params, 'en'),
): RoomDescription {
  const time = resolveRoomTime(state);
  if (isPlainRoom(state)) return { place: say(PLAIN_ROOM_PLACE), time, things: [] };
  const phrase = (component: Component, shown: Appearance) => {
    const thing = say(component.name);
    const words = wordsFor(component, shown).map((word) => say(word));
    if (words.length === 0) return thing;
    const look = words.reduce((colour, pattern) =>
      say(msg('{colour} {pattern}'), { colour, pattern }),
    );
    return say(msg('{look} {thing}'), { look, thing });
  };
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
    place: say(manifest.place),
    time,
    things: [
      ...furniture.map((shown) => phrase(shown.component, shown)),
      ...items,
      ...[...weather].map((word) => say(word)),
    ],
  };
}
