import { profileStore } from '../../link/profileStore';
import { movedInId, useKezlinkStore } from '../../stores/kezlinkStore';
import type { FlowEntry } from '../../stores/places';
import { useUiStore } from '../../stores/uiStore';

/** A request to play the film that links a companion to the desktop. */
export interface IntroRequest {
  characterId: string;
  trigger: 'first_link' | 'replay';
  entry: FlowEntry;
  /** Resolves to whether the companion's room has appeared on the desktop. Never rejects. */
  outcome: Promise<boolean>;
  /** The window covers the desktop during the film. */
  stage?: true;
  seq: number;
}

/** `fresh` is `true` if the companion's room isn't furnished yet. */
export interface LiveHint {
  characterId: string;
  fresh: boolean;
}

export interface DesktopHint {
  kind: 'opened' | 'updated';
  characterId: string;
  /** When the desktop changed. */
  at: number;
  seq: number;
}

interface FlowState {
  /** A companion is moving in or out. */
  isMoving: boolean;
  intro: IntroRequest | null;
  /** The companion who is moving in and will get a longer welcome than the short hint. */
  awaited: string | null;
  /** Shows the card that explains life on the desktop. */
  liveHint: LiveHint | null;
  /** Shows the short hint that the desktop has changed. */
  desktopHint: DesktopHint | null;
}

/** What is shown while a companion moves onto the desktop. */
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

/** Ends this film, but not one that was started after it. */
export const endIntro = (ended: IntroRequest) =>
  set(({ intro }) => (intro === ended ? { intro: null } : {}));

export const hintAtDesktop = (kind: DesktopHint['kind'], characterId: string) =>
  set({ desktopHint: { kind, characterId, at: Date.now(), seq: ++seq } });

export const endDesktopHint = (ended: DesktopHint) =>
  set(({ desktopHint }) => (desktopHint === ended ? { desktopHint: null } : {}));

/** Runs a move, unless another one is running. A double click therefore moves nobody twice. */
export async function runMove(move: () => Promise<void>): Promise<void> {
  if (get().isMoving) return;
  set({ isMoving: true });
  try {
    await move();
  } finally {
    set({ isMoving: false });
  }
}

/** Show no hint for companions who return when the program starts. */
const STARTUP_MS = 20_000;

useKezlinkStore.subscribe(({ status }, { status: before }) => {
  const { characterId } = status;
  if (status.state !== 'running' || !characterId) return;
  // The companion was already there, or only her room was restarted.
  if (before.state !== 'starting' && movedInId(before) === characterId) return;
  const { intro, awaited, liveHint } = get();
  const { view } = useUiStore.getState();
  const isOverDesktop = view.kind === 'room-editor' && view.desktop;
  if (intro || awaited === characterId || liveHint || isOverDesktop) return;
  if (performance.now() < STARTUP_MS) return;
  hintAtDesktop('opened', characterId);
});
