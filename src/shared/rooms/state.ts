import { isRecord } from '../json';
import type { RoomLighting } from './lighting';
import type { RoomManifest } from './manifest';
import type { RoomPresetId, RoomSetupStep, RoomTime, SlotId } from './names';
import type { RoomWidget } from './widgets/widget';

interface Fabric {
  tint?: string;
  /** "plain" removes the default pattern of a piece. */
  pattern?: string;
  /** The second colour of the pattern. */
  accent?: string;
}

export interface SlotChoice extends Fabric {
  /** `null` leaves the slot empty. */
  id: string | null;
  /** Whether the light cycles through all colours. */
  cycle?: true;
}

export interface PlacedItem extends Fabric {
  id: string;
  /** The bottom centre of its picture, in canvas pixels. */
  x: number;
  y: number;
  scale?: number;
  flip?: true;
  /** Overrides the drawing order. */
  z?: number;
}

/** The furniture of a companion's room. It is immutable: an edit returns a new one. */
export interface RoomState {
  version: 1;
  preset: RoomPresetId;
  /** "auto" follows the clock. */
  time: RoomTime | 'auto';
  /** A missing slot shows its first option. */
  slots: Partial<Record<SlotId, SlotChoice>>;
  items: PlacedItem[];
  avatar: { kind: 'kez' } | { kind: 'live2d'; modelPath: string };
  /** Whether there is only a plain background and no room yet. */
  plain?: true;
  /** Present during the guided first setup. */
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

/** Copies the widgets and the lighting, which don't depend on the room. */
export const keepDesktop = ({ widgets, lighting }: RoomState, into: RoomState): RoomState => ({
  ...into,
  ...(widgets?.length && { widgets }),
  ...(lighting && { lighting }),
});

/** Returns the pack's room without anything optional. */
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

/** Whether it is the unchanged starter room. */
export const isBlankRoom = (state?: RoomState | null) =>
  state?.preset === 'cozy' &&
  state.items.length === 0 &&
  Object.entries(STARTER_ROOM).every(([slot, id]) => {
    const choice = state.slots[slot as SlotId];
    return choice?.id === id && !choice.tint && !choice.pattern;
  });

export const isFirstRoom = (state?: RoomState | null) => isPlainRoom(state) || isBlankRoom(state);

/** Serialises a value. The order of keys and missing fields make no difference. */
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
