import type { OpenAtLoginState } from '#shared/ipc/presence';
import type { RoomManifest } from '#shared/rooms/manifest';
import { ROOM_SETUP_STEPS, type RoomSetupStep } from '#shared/rooms/names';
import { isPlainRoom, type RoomState } from '#shared/rooms/state';
import type { PanelId } from './panelNames';
import { editableSlots, groupSlots, slotGroup } from './slots';

// The guided setup leads through the editor when a companion gets her first room.

interface SetupStep {
  panel: PanelId;
  title: string;
  hint: string;
}

export const SETUP = {
  room: {
    panel: 'room',
    title: 'Pick a room',
    hint: 'Start with the kind of room. You can change anything later.',
  },
  colours: {
    panel: 'fabrics',
    title: 'Choose colors',
    hint: 'Recolor the walls and fabrics, or try a pattern.',
  },
  furniture: {
    panel: 'furniture',
    title: 'Add furniture',
    hint: 'Pick the pieces you like, or leave a spot empty.',
  },
  extras: {
    panel: 'items',
    title: 'Little extras',
    hint: 'Add a few small things, then drag them where you like.',
  },
} as const satisfies Record<RoomSetupStep, SetupStep>;

/** Returns the hint for a step. The forest has fabrics to recolour, but no walls. */
export const hintFor = (step: RoomSetupStep, manifest: RoomManifest) =>
  step === 'colours' && slotGroup('shell', manifest) !== 'fabrics'
    ? 'Recolor the fabrics, or try a pattern.'
    : SETUP[step].hint;

type Steps = readonly RoomSetupStep[];

/** Returns the steps that have something to choose in this room. */
export function guideStepsFor(manifest: RoomManifest, state: RoomState): RoomSetupStep[] {
  const slots = editableSlots(manifest, state);
  const has: Record<RoomSetupStep, boolean> = {
    room: true,
    colours: groupSlots(slots, 'fabrics', manifest).length > 0,
    furniture: groupSlots(slots, 'furniture', manifest).length > 0,
    extras: manifest.components.some(({ slot }) => slot === 'item'),
  };
  return ROOM_SETUP_STEPS.filter((step) => has[step]);
}

const opensGuided = (saved?: RoomState | null) => isPlainRoom(saved) || saved?.setup !== undefined;

const resumeStep = (steps: Steps, done: Steps, plain: boolean): RoomSetupStep =>
  (plain ? undefined : (steps.find((step) => !done.includes(step)) ?? steps.at(-1))) ?? 'room';

/** Returns the step to show after a change of the room: the same, a later or the last one. */
export const stepIn = (steps: Steps, step: RoomSetupStep): RoomSetupStep =>
  steps.find((other) => ROOM_SETUP_STEPS.indexOf(other) >= ROOM_SETUP_STEPS.indexOf(step)) ??
  steps.at(-1) ??
  'room';

export const markDone = (done: Steps, step: RoomSetupStep) =>
  ROOM_SETUP_STEPS.filter((other) => other === step || done.includes(other));

export function withoutSetup(state: RoomState): RoomState {
  if (!('setup' in state)) return state;
  const { setup: _, ...room } = state;
  return room;
}

/** Tells whether to ask at the end about opening the program at login. */
export const offersLoginStep = (state?: OpenAtLoginState | null) =>
  !!state && state.supported && !state.decided;

/** Returns what follows an answer. Without `state`, saving it has failed. */
export function loginStepAfter(wanted: boolean, state?: OpenAtLoginState | null) {
  if (state?.enabled !== wanted) return wanted ? 'failed' : 'close';
  return wanted && state.needsApproval ? 'approval' : 'close';
}

/** A running guided setup. */
export interface Guide {
  step: RoomSetupStep;
  /** The steps finished or skipped so far, including earlier runs. */
  done: RoomSetupStep[];
  /** Counts for this run only. */
  completed: number;
  skipped: number;
  resumed: boolean;
  /** There was no room when the setup began. */
  plain: boolean;
  /** The room at the start of the current step. */
  roomAtStart: RoomState;
  /** When the setup began. */
  startedAt: number;
}

/** Returns the guided setup for a stored room; `null` if it needs none. */
export function guideFor(manifest: RoomManifest, stored: RoomState): Guide | null {
  if (!opensGuided(stored)) return null;
  const plain = isPlainRoom(stored);
  const done = stored.setup?.done ?? [];
  return {
    step: resumeStep(guideStepsFor(manifest, stored), done, plain),
    done,
    completed: 0,
    skipped: 0,
    resumed: stored.setup !== undefined,
    plain,
    roomAtStart: stored,
    startedAt: Date.now(),
  };
}

/** The question whether to open the program at login, at the end of the setup. */
export interface LoginStep {
  busy: boolean;
  note: 'approval' | 'failed' | null;
  resumed: boolean;
}
