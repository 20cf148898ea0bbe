import type { OpenAtLoginState } from '#shared/ipc/presence';
import type { RoomManifest } from '#shared/rooms/manifest';
import { ROOM_SETUP_STEPS, type RoomSetupStep } from '#shared/rooms/names';
import { isPlainRoom, type RoomState } from '#shared/rooms/state';
import type { PanelId } from './panelNames';
import { editableSlots, groupSlots } from './slots';

// The first time that she has a room, the editor leads through it in a few steps.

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
    title: 'Choose colours',
    hint: 'Recolour the walls and fabrics, or try a pattern.',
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

type Steps = readonly RoomSetupStep[];

/** The steps that have something to offer in this room. */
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

/** The step to show when the room has changed under it: the same, a later one, or the last. */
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

/** Whether the setup ends with asking to open the program when the computer starts. */
export const offersLoginStep = (state?: OpenAtLoginState | null) =>
  !!state && state.supported && !state.decided;

/** What follows an answer; without a state, it couldn't be set. */
export function loginStepAfter(wanted: boolean, state?: OpenAtLoginState | null) {
  if (state?.enabled !== wanted) return wanted ? 'failed' : 'close';
  return wanted && state.needsApproval ? 'approval' : 'close';
}

/** A guided setup on its way. */
export interface Guide {
  step: RoomSetupStep;
  /** What was finished or skipped, in this run or an earlier one. */
  done: RoomSetupStep[];
  /** How much of it in this run. */
  completed: number;
  skipped: number;
  resumed: boolean;
  /** There was no room yet when it began. */
  plain: boolean;
  /** The room as the step found it. */
  from: RoomState;
  /** When it began. */
  at: number;
}

/** The setup that a stored room asks for, if any. */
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
    from: stored,
    at: Date.now(),
  };
}

/** The question whether to open the program when the computer starts, which may end the setup. */
export interface LoginStep {
  busy: boolean;
  note: 'approval' | 'failed' | null;
  resumed: boolean;
}
