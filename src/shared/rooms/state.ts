import { isRecord } from '../json';
import type { RoomLighting } from './lighting';
import type { RoomManifest } from './manifest';
import type { RoomPresetId, RoomSetupStep, RoomTime, SlotId } from './names';
import type { RoomWidget } from './widgets/widget';

interface Fabric {
  tint?: string;
  /** "plain" switches off the usual pattern of a piece. */
  pattern?: string;
  /** The second colour of the pattern. */
  accent?: string;
}

export interface SlotChoice extends Fabric {
  /** Null leaves the slot empty. */
  id: string | null;
  /** The light goes through all colours. */
  cycle?: true;
}

export interface PlacedItem extends Fabric {
  id: string;
  /** The bottom centre of its picture, in canvas pixels. */
  x: number;
  y: number;
  scale?: number;
  flip?: true;
  /** Draws it above or below where it would be by itself. */
  z?: number;
}

/** How a companion's room is furnished. It never changes: an edit makes a new one. */
export interface RoomState {
  version: 1;
  preset: RoomPresetId;
  /** "auto" follows the clock. */
  time: RoomTime | 'auto';
  /** A slot that isn't named shows its first option. */
  slots: Partial<Record<SlotId, SlotChoice>>;
  items: PlacedItem[];
  avatar: { kind: 'kez' } | { kind: 'live2d'; modelPath: string };
  /** There is no room yet, only a plain background. */
  plain?: true;
  /** The guided first setup is under way. */
  setup?: { done: RoomSetupStep[] };
  widgets?: RoomWidget[];
  lighting?: RoomLighting;
}

export const defaultRoomState = (preset: RoomPresetId = 'cozy'): RoomState => ({
  version: 1,
  preset,
  time: 'auto',
  slots: {},
  items: [],
  avatar: { kind: 'kez' },
});

/** What stands on the desktop whatever the room is. */
export const keepDesktop = ({ widgets, lighting }: RoomState, into: RoomState): RoomState => ({
  ...into,
  ...(widgets?.length && { widgets }),
  ...(lighting && { lighting }),
});

/** A room of the pack without anything that can be left out. */
export function bareRoomState(manifest: RoomManifest, keep?: RoomState): RoomState {
  const bare = defaultRoomState(manifest.id);
  for (const [slot, { optional }] of Object.entries(manifest.slots)) {
    if (optional) bare.slots[slot as SlotId] = { id: null };
  }
  return keep ? keepDesktop(keep, { ...bare, time: keep.time, avatar: keep.avatar }) : bare;
}

export const plainRoomState = (manifest: RoomManifest): RoomState => ({
  ...bareRoomState(manifest),
  plain: true,
});

export function withoutPlain(state: RoomState): RoomState {
  if (!('plain' in state)) return state;
  const { plain: _, ...furnished } = state;
  return furnished;
}

const STARTER_ROOM: Partial<Record<SlotId, string | null>> = {
  view: 'view_blank',
  shell: 'blank_room',
  chair: 'plain_armchair',
  rug: null,
  curtains: null,
  shelf: null,
  bed: null,
  lamp: null,
};

export const isPlainRoom = (state?: RoomState | null) => state?.plain === true;

/** The starter room, as nobody has touched it. */
export const isBlankRoom = (state?: RoomState | null) =>
  state?.preset === 'cozy' &&
  state.items.length === 0 &&
  Object.entries(STARTER_ROOM).every(([slot, id]) => {
    const choice = state.slots[slot as SlotId];
    return choice?.id === id && !choice.tint && !choice.pattern;
  });

export const isFirstRoom = (state?: RoomState | null) => isPlainRoom(state) || isBlankRoom(state);

/** The value as text that neither the order of keys nor an absent field changes. */
function canonical(value: unknown): string {
  if (Array.isArray(value)) return `[${value.map(canonical).join(',')}]`;
  if (!isRecord(value)) return JSON.stringify(value) ?? 'null';
  const fields = Object.keys(value)
    .filter((key) => value[key] !== undefined)
    .sort()
    .map((key) => `${JSON.stringify(key)}:${canonical(value[key])}`);
  return `{${fields.join(',')}}`;
}

export const sameState = (a?: RoomState | null, b?: RoomState | null) =>
  a === b || (!!a && !!b && canonical(a) === canonical(b));
