import { setTimeout as sleep } from 'node:timers/promises';
import type { OfferVia } from '#shared/rooms/stage';
import { isFirstRoom, isPlainRoom, type RoomState } from '#shared/rooms/state';
import { systemNote } from '../../conversation/messages';
import { onProfileEnd } from '../../service/endings';
import { capture } from '../../telemetry/analytics';
import { kezlinkEnabled } from '../availability';
import { speakDecorateOffer } from '../lines/desktopLines';
import { getRoomPayload, onRoomChange } from '../rooms/rooms';
import { onOfferAnswer } from '../session/desktopRequests';
import {
  kezlinkDockOffer,
  kezlinkLiveCharacter,
  setKezlinkDockOffer,
  whenKezlinkArrived,
} from '../session/live';
import { onKezlinkHostStatus } from '../session/status';

const LINE_WAIT_MS = 8000;
const OPEN_FOR_MS = 10 * 60_000;
const EVENT = 'kezlink_decorate_offer';

const note = (where: string, what: string) =>
  systemNote(
    `you just moved onto the player's desktop wallpaper. ${where} Ask them, in one short line under fifteen words and in your own voice, if they want to ${what}. It shows as a small speech bubble next to you, with buttons for their answer.`,
  );

const BLANK_NOTE = note(
  'Your room there is still empty: bare white walls and one plain chair.',
  'decorate it together',
);
const PLAIN_NOTE = note(
  'There is no room around you yet, only a plain background.',
  'set up your room together',
);

interface Offer {
  characterId: string;
  /** "her" if the companion asked with a line, "ui" if only the dock shows the question. */
  line: 'her' | 'ui';
  via: OfferVia;
  shownAt: number;
  end: () => void;
}

let open: Offer | null = null;
/** The companions who have made the offer since the program started. Each does it once. */
const offered = new Set<string>();

const roomOf = (characterId: string): Promise<RoomState | null> =>
  getRoomPayload(characterId).then(
    ({ state }) => state,
    () => null,
  );

/** Lets a companion who has just moved in offer to decorate. Returns whether the user was asked. */
export async function offerDecorateTogether(characterId: string, via: OfferVia): Promise<boolean> {
  const skip = (reason: string) => {
    capture(EVENT, { action: 'skipped', reason, via, character_id: characterId });
    return false;
  };
  if (!kezlinkEnabled()) return skip('disabled');
  if (offered.has(characterId)) return skip('already');
  if (kezlinkLiveCharacter() !== characterId) return skip('not_live');
  offered.add(characterId);
  const room = await roomOf(characterId);
  if (!isFirstRoom(room)) {
    offered.delete(characterId);
    return skip('not_blank');
  }
  if (!(await whenKezlinkArrived(characterId))) {
    offered.delete(characterId);
    return skip('not_live');
  }
  if (!isFirstRoom(await roomOf(characterId))) return skip('not_blank');
  const startedAt = Date.now();
  const outcome = await Promise.race([
    speakDecorateOffer(characterId, isPlainRoom(room) ? PLAIN_NOTE : BLANK_NOTE).catch(
      () => 'error',
    ),
    sleep(LINE_WAIT_MS, 'timeout', { ref: false }),
  ]);
  const line = outcome === 'ok' ? 'her' : 'ui';
  const isShown =
    kezlinkLiveCharacter() === characterId &&
    setKezlinkDockOffer(characterId, line === 'her' ? 'her' : 'prompt');
  if (!isShown) return skip('not_live');
  show({ characterId, line, via });
  capture(EVENT, {
    action: 'shown',
    line,
    via,
    character_id: characterId,
    wait_ms: Date.now() - startedAt,
    ...(line === 'ui' && { line_outcome: outcome }),
  });
  return true;
}

function show(offer: Pick<Offer, 'characterId' | 'line' | 'via'>): void {
  closeOffer();
  const { characterId } = offer;
  const timer = setTimeout(() => closeOffer('expired'), OPEN_FOR_MS).unref();
  const endRoom = onRoomChange(async (changed) => {
    if (changed !== characterId) return;
    const room = await roomOf(characterId);
    if (room && open?.characterId === characterId && !isFirstRoom(room)) closeOffer('closed');
  });
  const end = () => {
    clearTimeout(timer);
    endRoom();
  };
  open = { ...offer, shownAt: Date.now(), end };
}

/** Closes the offer, and reports `action` if there is one. */
function closeOffer(action?: 'expired' | 'closed' | 'accepted' | 'declined'): void {
  if (!open) return;
  const { characterId, line, via, shownAt, end } = open;
  open = null;
  end();
  if (kezlinkDockOffer(characterId) !== 'none') setKezlinkDockOffer(characterId, 'none');
  if (!action) return;
  const ms_open = Date.now() - shownAt;
  capture(EVENT, { action, line, via, character_id: characterId, ms_open });
}

/** Handles the answers to offers. `decorate` opens the editor of the companion's room. */
export function followOffers(decorate: (characterId: string) => void): void {
  onOfferAnswer(({ characterId, answer }) => {
    if (open?.characterId !== characterId) return;
    closeOffer(answer === 'decorate' ? 'accepted' : 'declined');
    if (answer === 'decorate') decorate(characterId);
  });
  onKezlinkHostStatus(({ state }) => {
    if (state === 'off' || state === 'failed' || state === 'unsupported') closeOffer('closed');
  });
  onProfileEnd('decorate offer', () => {
    closeOffer();
    offered.clear();
  });
}
