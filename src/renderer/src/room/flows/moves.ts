import type { KezlinkHostStatus } from '#shared/entrance/hostStatus';
import { kez } from '../../link/kez';
import { inProfile } from '../../link/profileStore';
import { failedId, movedInId, useKezlinkStore, whenRoomUp } from '../../stores/kezlinkStore';
import type { FlowEntry } from '../../stores/places';
import { useUiStore } from '../../stores/uiStore';
import { playIntro, runMove, useFlowStore } from './flowStore';
import { introSeen, liveHintDone } from './profileFlags';
import { revealAndOffer } from './revealAndOffer';
import { retireTip } from './tip';

type Action = 'sheet' | 'move_in' | 'edit' | 'move_out' | 'replay_intro';

function trackEntry(characterId: string, source: FlowEntry, action: Action): void {
  retireTip();
  kez.track('kezlink_entry', { character_id: characterId, source, action });
}

const isOnDesktop = (characterId: string) =>
  movedInId(useKezlinkStore.getState().status) === characterId;

interface StartOptions {
  entry: FlowEntry;
  /** The companion has no room yet. */
  firstRoom?: boolean;
  /** The room isn't furnished yet. */
  fresh?: boolean;
}

/** Starts the companion's room on the desktop, and tells the user how it went. */
export function startKezlinkHost(
  characterId: string,
  { entry, firstRoom, fresh = false }: StartOptions,
): Promise<KezlinkHostStatus> {
  const isFirstLink = !introSeen.isSet();
  const start = inProfile(
    kez.kezlinkHostStart(characterId, {
      ...(firstRoom !== undefined && { firstRoom }),
      ...(isFirstLink && { entrance: 'first_link' }),
    }),
  );
  const outcome = start.then(
    (status) => movedInId(status) !== null && whenRoomUp(characterId),
    () => false,
  );
  if (isFirstLink) {
    playIntro({ characterId, trigger: 'first_link', entry, outcome, stage: true });
  } else {
    void outcome.then((isThere) => isThere || retryIfStopped(characterId, entry));
    if (fresh || !liveHintDone.isSet()) void welcome(characterId, fresh, outcome);
  }
  return start;
}

/** Shows the longer welcome once the companion is there. */
async function welcome(id: string, fresh: boolean, outcome: Promise<boolean>): Promise<void> {
  useFlowStore.setState({ awaited: id });
  const isThere = await outcome;
  useFlowStore.setState(({ awaited }) => (awaited === id ? { awaited: null } : {}));
  if (!isThere) return;
  if (liveHintDone.isSet()) await revealAndOffer(id, 'move_in');
  else useFlowStore.setState({ liveHint: { characterId: id, fresh } });
}

/** Asks the user to try again if the companion's room has failed to start. */
export function retryIfStopped(characterId: string, entry: FlowEntry): void {
  if (failedId(useKezlinkStore.getState().status) === characterId)
    openMoveInDialog(characterId, entry, 'retry');
}

function openMoveInDialog(
  characterId: string,
  entry: FlowEntry,
  reason: 'first_room' | 'swap' | 'retry',
): void {
  useUiStore.getState().openModal({ kind: 'move-in', characterId, reason, entry });
}

/** Moves a companion in. Asks first if she has no room yet or another companion lives there. */
async function moveIn(characterId: string, entry: FlowEntry): Promise<void> {
  // If the room can't be read, the dialog will show the error.
  const room = await inProfile(kez.kezlinkRoomGet(characterId)).catch(() => null);
  if (!room?.saved || movedInId(useKezlinkStore.getState().status)) {
    trackEntry(characterId, entry, 'sheet');
    return openMoveInDialog(characterId, entry, room?.saved ? 'swap' : 'first_room');
  }
  trackEntry(characterId, entry, 'move_in');
  const status = await startKezlinkHost(characterId, { entry }).catch(() => null);
  if (!status || !movedInId(status)) openMoveInDialog(characterId, entry, 'retry');
}

/** Moves a companion onto the desktop, or off it if she lives there. */
export const moveInOrOut = (characterId: string, entry: FlowEntry): Promise<void> =>
  runMove(async () => {
    if (!isOnDesktop(characterId)) return moveIn(characterId, entry);
    trackEntry(characterId, entry, 'move_out');
    await inProfile(kez.kezlinkHostStop()).catch(() => {});
  });

/** Opens the companion's room editor if she lives on the desktop. Otherwise, moves her in. */
export async function openKezlink(characterId: string, entry: FlowEntry): Promise<void> {
  if (isOnDesktop(characterId)) openRoomEditor(characterId, entry);
  else await runMove(() => moveIn(characterId, entry));
}

/** Opens the room editor, over the desktop if the companion's room is there. */
export function openRoomEditor(characterId: string, openedFrom: FlowEntry): void {
  trackEntry(characterId, openedFrom, 'edit');
  const { availability, status } = useKezlinkStore.getState();
  const desktop =
    availability?.enabled === true && status.state === 'running' && isOnDesktop(characterId);
  useUiStore.getState().navigate({ kind: 'room-editor', characterId, openedFrom, desktop });
}

export function replayIntro(characterId: string, entry: FlowEntry): void {
  trackEntry(characterId, entry, 'replay_intro');
  playIntro({ characterId, trigger: 'replay', entry, outcome: Promise.resolve(true) });
}
