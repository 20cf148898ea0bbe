import type { KezlinkHostStatus } from '#shared/entrance/hostStatus';
import { kez } from '../../link/kez';
import { inProfile } from '../../link/profileStore';
import { failedId, movedInId, useKezlinkStore, whenRoomUp } from '../../stores/kezlinkStore';
import type { FlowEntry } from '../../stores/places';
import { useUiStore } from '../../stores/uiStore';
import { moving, playIntro, useFlowStore } from './flowStore';
import { introSeen, liveHintDone } from './profileFlags';
import { revealAndOffer } from './revealAndOffer';
import { retireTip } from './tip';

type Action = 'sheet' | 'move_in' | 'edit' | 'move_out' | 'replay_intro';

function trackEntry(characterId: string, source: FlowEntry, action: Action): void {
  retireTip();
  kez.track('kezlink_entry', { character_id: characterId, source, action });
}

const livesThere = (characterId: string) =>
  movedInId(useKezlinkStore.getState().status) === characterId;

interface StartOptions {
  entry: FlowEntry;
  /** She had no room before. */
  firstRoom?: boolean;
  /** Her room is still to be furnished. */
  fresh?: boolean;
}

/** Has her room come up on the desktop, and tells the user what happened there. */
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

/** Says more than that the desktop has changed, once she is there. */
async function welcome(id: string, fresh: boolean, outcome: Promise<boolean>): Promise<void> {
  useFlowStore.setState({ awaited: id });
  const isThere = await outcome;
  useFlowStore.setState(({ awaited }) => (awaited === id ? { awaited: null } : {}));
  if (!isThere) return;
  if (liveHintDone.isSet()) await revealAndOffer(id, 'move_in');
  else useFlowStore.setState({ liveHint: { characterId: id, fresh } });
}

/** Her room may come to the desktop, and stop again and again before it is up. */
export function retryIfStopped(characterId: string, entry: FlowEntry): void {
  if (failedId(useKezlinkStore.getState().status) === characterId) ask(characterId, entry, 'retry');
}

function ask(characterId: string, entry: FlowEntry, reason: 'first_room' | 'swap' | 'retry'): void {
  useUiStore.getState().openModal({ kind: 'move-in', characterId, reason, entry });
}

/** Has her move in at once, or asks first where that needs a word. */
async function moveIn(characterId: string, entry: FlowEntry): Promise<void> {
  // A room that can't be read just now is the question's to tell of.
  const room = await inProfile(kez.kezlinkRoomGet(characterId)).catch(() => null);
  if (!room?.saved || movedInId(useKezlinkStore.getState().status)) {
    trackEntry(characterId, entry, 'sheet');
    return ask(characterId, entry, room?.saved ? 'swap' : 'first_room');
  }
  trackEntry(characterId, entry, 'move_in');
  const status = await startKezlinkHost(characterId, { entry }).catch(() => null);
  if (!status || !movedInId(status)) ask(characterId, entry, 'retry');
}

/** Has a companion move onto the desktop, or off it if she lives there. */
export const moveInOrOut = (characterId: string, entry: FlowEntry): Promise<void> =>
  moving(async () => {
    if (!livesThere(characterId)) return moveIn(characterId, entry);
    trackEntry(characterId, entry, 'move_out');
    await inProfile(kez.kezlinkHostStop()).catch(() => {});
  });

/** Leads to a companion's room: onto the desktop first, and then into its editor. */
export async function openKezlink(characterId: string, entry: FlowEntry): Promise<void> {
  if (livesThere(characterId)) openRoomEditor(characterId, entry);
  else await moving(() => moveIn(characterId, entry));
}

/** Opens the editor of her room, over the desktop if the room is there. */
export function openRoomEditor(characterId: string, openedFrom: FlowEntry): void {
  trackEntry(characterId, openedFrom, 'edit');
  const { availability, status } = useKezlinkStore.getState();
  const desktop =
    availability?.enabled === true && status.state === 'running' && livesThere(characterId);
  useUiStore.getState().navigate({ kind: 'room-editor', characterId, openedFrom, desktop });
}

export function replayIntro(characterId: string, entry: FlowEntry): void {
  trackEntry(characterId, entry, 'replay_intro');
  playIntro({ characterId, trigger: 'replay', entry, outcome: Promise.resolve(true) });
}
