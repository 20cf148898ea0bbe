import type { WebContents } from 'electron';
import type { DockOffer } from '#shared/entrance/dock';
import type { DesktopLine } from '#shared/entrance/line';
import { onPageEnd } from '../../windows/pageEnd';
import type { RoomSession } from './roomSession';

let live: RoomSession | null = null;

export const liveRoom = (): RoomSession | null => live;
export function setLiveRoom(room: RoomSession | null): void {
  live = room;
}

// Functions with which other services reach the room on the desktop. They do nothing if the
// companion isn't there.

const roomOf = (characterId: string) => (live?.characterId === characterId ? live : null);

/** Returns the companion whose room is running on the desktop, even if windows cover it. */
export const kezlinkLiveCharacter = (): string | null => (live?.isLive ? live.characterId : null);

/** Whether the companion is in a chat, or was a moment ago. */
export const kezlinkHostBusy = (): boolean => live?.isBusy ?? false;

/**
 * Shows a line of the companion in her room. Her face follows the tag, or else the words. Returns
 * `null` if she isn't there.
 */
export const sendKezlinkLine = (
  characterId: string,
  text: string,
  kind: DesktopLine['kind'],
  faceTag?: string | null,
) => roomOf(characterId)?.say(text, kind, faceTag) ?? null;

/** Moves the companion's mouth while she speaks in a page. */
export function sendKezlinkVoice(
  characterId: string,
  isSpeaking: boolean,
  page: WebContents,
): void {
  onPageEnd(page, stopSpeaking);
  roomOf(characterId)?.speak(isSpeaking);
}

const stopSpeaking = () => live?.speak(false);

/**
 * Shows or hides the offer to decorate together in the dock. Returns `false` if the companion isn't
 * there.
 */
export function setKezlinkDockOffer(characterId: string, offer: DockOffer): boolean {
  const room = roomOf(characterId);
  if (room) room.offer = offer;
  return room !== null;
}

export const kezlinkDockOffer = (characterId: string): DockOffer =>
  roomOf(characterId)?.offer ?? 'none';

/** Lets an awaited companion appear, because the program's windows are out of the way. */
export const noteKezlinkRevealed = (): void => live?.arrival.reveal();

/** Resolves to `true` when the companion has arrived, or to `false` if her room ends first. */
export const whenKezlinkArrived = async (characterId: string): Promise<boolean> =>
  roomOf(characterId)?.arrival.whenArrived() ?? false;

/** Adds to a counter in the session's analytics. */
export const noteKezlinkCount = (key: string, amount?: number): void =>
  live?.report.count(key, amount);
