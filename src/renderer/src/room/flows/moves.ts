import type { KezlinkHostStatus } from '#shared/entrance/hostStatus';
import { kez } from '../../link/kez';
import { inProfile } from '../../link/profileStore';
import { movedInId, useKezlinkStore } from '../../stores/kezlinkStore';
import { useUiStore } from '../../stores/uiStore';
import { type FlowEntry, moving, useFlowStore } from './flowStore';
import { liveHintDone } from './profileFlags';
import { revealAndOffer } from './revealAndOffer';
import { retireTip } from './tip';

type Action = 'sheet' | 'move_in' | 'edit' | 'move_out';

function trackEntry(characterId: string, source: FlowEntry, action: Action): void {
  retireTip();
  kez.track('kezlink_entry', { character_id: characterId, source, action });
}

const livesThere = (characterId: string) =>
  movedInId(useKezlinkStore.getState().status) === characterId;

interface StartOptions {
  /** She had no room before. */
  firstRoom?: boolean;
  /** Her room is still to be furnished. */
  fresh?: boolean;
}

/** Has her room come up on the desktop, and tells the user what that means. */
export function startKezlinkHost(
  characterId: string,
  { firstRoom, fresh = false }: StartOptions = {},
): Promise<KezlinkHostStatus> {
  const start = inProfile(
    kez.kezlinkHostStart(characterId, firstRoom === undefined ? {} : { firstRoom }),
  );
  start.then(
    (status) => movedInId(status) && welcome(characterId, fresh),
    () => {},
  );
  return start;
}

function welcome(characterId: string, fresh: boolean): void {
  if (!liveHintDone.isSet()) useFlowStore.setState({ liveHint: { characterId, fresh } });
  else if (fresh) void revealAndOffer(characterId, 'move_in');
}

/** Has her move in at once, or asks first where that needs a word. */
async function moveIn(characterId: string, entry: FlowEntry): Promise<void> {
  const ask = (reason: 'first_room' | 'swap' | 'retry') =>
    useUiStore.getState().openModal({ kind: 'move-in', characterId, reason, entry });
  // A room that can't be read just now is the question's to tell of.
  const room = await inProfile(kez.kezlinkRoomGet(characterId)).catch(() => null);
  if (!room?.saved || movedInId(useKezlinkStore.getState().status)) {
    trackEntry(characterId, entry, 'sheet');
    return ask(room?.saved ? 'swap' : 'first_room');
  }
  trackEntry(characterId, entry, 'move_in');
  const status = await startKezlinkHost(characterId).catch(() => null);
  if (!status || !movedInId(status)) ask('retry');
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
