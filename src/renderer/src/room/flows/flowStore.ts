import { profileStore } from '../../link/profileStore';
import { movedInId, useKezlinkStore } from '../../stores/kezlinkStore';
import type { FlowEntry } from '../../stores/places';
import { useUiStore } from '../../stores/uiStore';

/** The film that links a companion to the desktop. */
export interface IntroRequest {
  characterId: string;
  trigger: 'first_link' | 'replay';
  entry: FlowEntry;
  /** Whether her room has come up there; it never rejects. */
  outcome: Promise<boolean>;
  /** The window lies over the desktop meanwhile. */
  stage?: true;
  seq: number;
}

/** `fresh` if her room is still to be furnished. */
export interface LiveHint {
  characterId: string;
  fresh: boolean;
}

export interface DesktopHint {
  kind: 'opened' | 'updated';
  characterId: string;
  /** When it was due. */
  at: number;
  seq: number;
}

interface FlowState {
  /** Somebody is just moving in or out. */
  isMoving: boolean;
  intro: IntroRequest | null;
  /** Who is on the way, and will be welcomed with more than the word about the desktop. */
  awaited: string | null;
  /** Tells what it means that she lives there. */
  liveHint: LiveHint | null;
  /** Tells that the desktop behind the window has changed. */
  desktopHint: DesktopHint | null;
}

/** What shows while a companion moves onto the desktop. */
export const useFlowStore = profileStore<FlowState>({
  isMoving: false,
  intro: null,
  awaited: null,
  liveHint: null,
  desktopHint: null,
});
const { getState: get, setState: set } = useFlowStore;

let seq = 0;

export const playIntro = (intro: Omit<IntroRequest, 'seq'>) =>
  set({ intro: { ...intro, seq: ++seq } });

/** One that ends late leaves the next one alone. */
export const endIntro = (ended: IntroRequest) =>
  set(({ intro }) => (intro === ended ? { intro: null } : {}));

export const hintAtDesktop = (kind: DesktopHint['kind'], characterId: string) =>
  set({ desktopHint: { kind, characterId, at: Date.now(), seq: ++seq } });

export const endDesktopHint = (ended: DesktopHint) =>
  set(({ desktopHint }) => (desktopHint === ended ? { desktopHint: null } : {}));

/** Runs unless somebody is moving already, so that a double click moves nobody twice. */
export async function moving(move: () => Promise<void>): Promise<void> {
  if (get().isMoving) return;
  set({ isMoving: true });
  try {
    await move();
  } finally {
    set({ isMoving: false });
  }
}

/** Whoever is brought back when the program starts is no news. */
const QUIET_MS = 20_000;

useKezlinkStore.subscribe(({ status }, { status: before }) => {
  const { characterId } = status;
  if (status.state !== 'running' || !characterId) return;
  // She was there, or her room only had to start anew.
  if (before.state !== 'starting' && movedInId(before) === characterId) return;
  const { intro, awaited, liveHint } = get();
  const { view } = useUiStore.getState();
  const isOverDesktop = view.kind === 'room-editor' && view.desktop;
  if (intro || awaited === characterId || liveHint || isOverDesktop) return;
  if (performance.now() < QUIET_MS) return;
  hintAtDesktop('opened', characterId);
});
