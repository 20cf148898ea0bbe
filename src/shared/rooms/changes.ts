import { tintName } from './colourWords';
import type { Component, RoomManifest } from './manifest';
import { plain, withArticle } from './plain';
import { findItem, type ResolvedSlot, resolvePattern, resolveSlots, slotEntries } from './resolve';
import { isPlainRoom, type PlacedItem, type RoomState } from './state';

/** How important a change is. */
const WEIGHTS = {
  preset: 100,
  swap_part: 80,
  add_part: 80,
  remove_part: 80,
  view: 75,
  add_item: 70,
  remove_item: 70,
  recolour: 60,
  pattern: 60,
  light_cycle: 58,
  move: 50,
  time: 45,
  scale: 40,
  accent: 35,
  flip: 30,
  avatar: 25,
  layer: 20,
};

export interface RoomChange {
  kind: keyof typeof WEIGHTS;
  /** The change in words for the companion, such as "moved the mug to the left". */
  text: string;
}

export const TIME_WORDS = { day: 'daytime', dusk: 'dusk', night: 'night' };

/** Shorter moves are ignored. As a share of the room's width. */
const MOVE_MIN_FRACTION = 0.01;
const SCALE_MIN_RATIO = 1.08;
const ROOM_CHANGE_LIST_MAX = 5;

const nameOf = ({ name }: Component) => plain(name) || 'thing';

interface Appearance {
  tint?: string;
  pattern?: { id: string; word: string; accent: string };
  cycle: boolean;
}

function appearanceOf(
  shown: Pick<ResolvedSlot, 'component' | 'tint' | 'pattern' | 'cycle'>,
): Appearance {
  const { component, tint, pattern, cycle = false } = shown;
  return {
    tint: component.tintable && tint?.toLowerCase(),
    pattern: pattern && {
      id: pattern.def.id,
      word: plain(pattern.def.adjective, 24),
      accent: pattern.accent.toLowerCase(),
    },
    cycle,
  };
}

function itemAppearance(manifest: RoomManifest, component: Component, item: PlacedItem) {
  const tint = item.tint ?? component.defaultTint;
  const pattern = resolvePattern(manifest, component, tint, item.pattern, item.accent);
  return appearanceOf({ component, tint, pattern });
}

function recolouring(name: string, before: Appearance, after: Appearance): string {
  const [from, to] = [tintName(before.tint), tintName(after.tint)];
  if (from && to && from !== to) return `changed the ${name} from ${from} to ${to}`;
  return to
    ? `changed the ${name} to a different shade of ${to}`
    : `changed the colour of the ${name}`;
}

function patternChange(name: string, before: Appearance, after: Appearance): RoomChange[] {
  const [old, now] = [before.pattern, after.pattern];
  if (!now) return old ? [{ kind: 'pattern', text: `took the pattern off the ${name}` }] : [];
  if (!old) {
    return [{ kind: 'pattern', text: `gave the ${name} a ${now.word || 'new'} pattern` }];
  }
  if (old.id !== now.id) {
    const text = `changed the pattern on the ${name} to ${now.word || 'a new one'}`;
    return [{ kind: 'pattern', text }];
  }
  if (old.accent === now.accent) return [];
  const colour = tintName(now.accent);
  const text = `changed the second colour in the ${name} pattern${colour ? ` to ${colour}` : ''}`;
  return [{ kind: 'accent', text }];
}

function appearanceChanges(name: string, before: Appearance, after: Appearance): RoomChange[] {
  const changes: RoomChange[] = [];
  if (before.cycle !== after.cycle) {
    const text = after.cycle
      ? `set the ${name} to cycle through colours`
      : `stopped the ${name} cycling through colours`;
    changes.push({ kind: 'light_cycle', text });
  }
  if (!after.cycle && before.tint !== after.tint) {
    changes.push({ kind: 'recolour', text: recolouring(name, before, after) });
  }
  return [...changes, ...patternChange(name, before, after)];
}

function slotChange(before?: ResolvedSlot, after?: ResolvedSlot): RoomChange[] {
  if (!before) {
    if (!after) return [];
    return [{ kind: 'add_part', text: `added ${withArticle(nameOf(after.component))}` }];
  }
  const old = nameOf(before.component);
  if (!after) return [{ kind: 'remove_part', text: `took away the ${old}` }];
  if (before.component.id === after.component.id) {
    return appearanceChanges(old, appearanceOf(before), appearanceOf(after));
  }
  const now = withArticle(nameOf(after.component));
  return after.slot === 'view'
    ? [{ kind: 'view', text: `changed the view outside to ${now}` }]
    : [{ kind: 'swap_part', text: `swapped the ${old} for ${now}` }];
}

type Pair = [before: PlacedItem, after: PlacedItem];

const distance = ([a, b]: Pair) => Math.hypot(b.x - a.x, b.y - a.y);

/** Matches the items of both states, the nearest pairs first. */
function pairItems(before: readonly PlacedItem[], after: readonly PlacedItem[]) {
  const pairs = before
    .flatMap((old) => after.map((now): Pair => [old, now]))
    .sort((a, b) => distance(a) - distance(b));
  // Two sets, because an unchanged item is the same object in both lists.
  const [removed, added] = [new Set(before), new Set(after)];
  const kept = pairs.filter(([old, now]) => {
    if (!removed.has(old) || !added.has(now)) return false;
    removed.delete(old);
    added.delete(now);
    return true;
  });
  return { kept, added: [...added], removed: [...removed] };
}

function direction({ placement }: Component, [before, after]: Pair) {
  const [dx, dy] = [after.x - before.x, after.y - before.y];
  if (Math.abs(dx) >= Math.abs(dy)) return dx < 0 ? 'to the left' : 'to the right';
  if (placement === 'floor') return dy < 0 ? 'further back' : 'closer to the front';
  return dy < 0 ? 'higher up' : 'lower down';
}

function itemChange(manifest: RoomManifest, component: Component, pair: Pair): RoomChange[] {
  const [before, after] = pair;
  const name = nameOf(component);
  const changes: RoomChange[] = [];
  if (distance(pair) >= MOVE_MIN_FRACTION * manifest.canvas[0]) {
    changes.push({ kind: 'move', text: `moved the ${name} ${direction(component, pair)}` });
  }
  const ratio = (after.scale ?? 1) / (before.scale ?? 1);
  if (ratio >= SCALE_MIN_RATIO) changes.push({ kind: 'scale', text: `made the ${name} bigger` });
  if (ratio <= 1 / SCALE_MIN_RATIO) {
    changes.push({ kind: 'scale', text: `made the ${name} smaller` });
  }
  if (Boolean(before.flip) !== Boolean(after.flip)) {
    changes.push({ kind: 'flip', text: `turned the ${name} around` });
  }
  if (before.z !== after.z) {
    const isInFront = (after.z ?? 0) > (before.z ?? 0);
    const text = isInFront
      ? `brought the ${name} in front of other things`
      : `put the ${name} behind other things`;
    changes.push({ kind: 'layer', text });
  }
  const looks = [
    itemAppearance(manifest, component, before),
    itemAppearance(manifest, component, after),
  ];
  return [...changes, ...appearanceChanges(name, ...(looks as [Appearance, Appearance]))];
}

function itemChanges(manifest: RoomManifest, before: RoomState, after: RoomState): RoomChange[] {
  const ids = new Set([...before.items, ...after.items].map(({ id }) => id));
  return [...ids].flatMap((id) => {
    const component = findItem(manifest, id);
    if (!component) return [];
    const name = nameOf(component);
    const ofThisKind = ({ items }: RoomState) => items.filter((item) => item.id === id);
    const { kept, added, removed } = pairItems(ofThisKind(before), ofThisKind(after));
    return [
      ...added.map((): RoomChange => ({ kind: 'add_item', text: `added ${withArticle(name)}` })),
      ...removed.map((): RoomChange => ({ kind: 'remove_item', text: `took away the ${name}` })),
      ...kept.flatMap((pair) => itemChange(manifest, component, pair)),
    ];
  });
}

function timeChange({ time: before }: RoomState, { time }: RoomState): RoomChange[] {
  if (before === time) return [];
  const text =
    time === 'auto'
      ? 'set your room to follow the real time of day again'
      : `set your room to always look like ${TIME_WORDS[time]}`;
  return [{ kind: 'time', text }];
}

const modelOf = ({ avatar }: RoomState) => (avatar.kind === 'live2d' ? avatar.modelPath : null);

/** Returns the changes between two states, the most important first. */
export function roomChanges(
  beforeManifest: RoomManifest,
  before: RoomState,
  afterManifest: RoomManifest,
  after: RoomState,
): RoomChange[] {
  const place = plain(afterManifest.place, 60);
  if (isPlainRoom(before) !== isPlainRoom(after)) {
    const text = isPlainRoom(after)
      ? 'took your room away, back to a plain background'
      : `set up your room: ${place || 'a room'}`;
    return [{ kind: 'preset', text }];
  }
  if (isPlainRoom(after)) return [];
  if (before.preset !== after.preset || beforeManifest.id !== afterManifest.id) {
    return [{ kind: 'preset', text: `moved you to ${place || 'a different room'}` }];
  }
  const [old, now] = [before, after].map((state) => resolveSlots(afterManifest, state));
  const changes: RoomChange[] = [
    ...timeChange(before, after),
    ...(modelOf(before) === modelOf(after)
      ? []
      : [{ kind: 'avatar' as const, text: 'changed how you look in your room' }]),
    ...slotEntries(afterManifest).flatMap(([slot]) => {
      const inSlot = (shown: ResolvedSlot) => shown.slot === slot;
      return slotChange(old?.find(inSlot), now?.find(inSlot));
    }),
    ...itemChanges(afterManifest, before, after),
  ];
  return changes.sort((a, b) => WEIGHTS[b.kind] - WEIGHTS[a.kind]);
}

const times = (count: number) => (count === 2 ? 'twice' : `${count} times`);

/** Describes the changes in one line. The least important are only counted. */
export function roomChangeLine(changes: readonly RoomChange[], max = ROOM_CHANGE_LIST_MAX) {
  const counts = new Map<string, number>();
  for (const { text } of changes) counts.set(text, (counts.get(text) ?? 0) + 1);
  const shown = [...counts]
    .slice(0, max)
    .map(([text, count]) => (count === 1 ? text : `${text}, ${times(count)}`));
  const left = counts.size - shown.length;
  if (left === 1) shown.push('and one smaller change');
  if (left > 1) shown.push(`and ${left} smaller changes`);
  return shown.join('; ');
}

/** Returns a count in the form for analytics. */
export function roomChangeBucket(count: number) {
  if (count <= 2) return String(Math.max(0, count));
  if (count <= 5) return '3-5';
  return count <= 10 ? '6-10' : '11+';
}
