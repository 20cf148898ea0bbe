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

// What other services do in the room on the desktop. Without hers there, nothing happens.

const roomOf = (characterId: string) => (live?.characterId === characterId ? live : null);

/** The companion who can be seen on the desktop, or could if no window covered her. */
export const kezlinkLiveCharacter = (): string | null => (live?.isLive ? live.characterId : null);

/** Whether she is in a chat, or was a moment ago. */
export const kezlinkHostBusy = (): boolean => live?.isBusy ?? false;

/**
 * Has her say a line in her room, with the face that its tag names or its words ask for. Null when
 * she isn't there to say it.
 */
export const sendKezlinkLine = (
  characterId: string,
  text: string,
  kind: DesktopLine['kind'],
  faceTag?: string | null,
) => roomOf(characterId)?.say(text, kind, faceTag) ?? null;

/** Her voice begins or ends in a page's window; the room moves her mouth to it. */
export function sendKezlinkVoice(
  characterId: string,
  isSpeaking: boolean,
  page: WebContents,
): void {
  onPageEnd(page, fallSilent);
  roomOf(characterId)?.speak(isSpeaking);
}

const fallSilent = () => live?.speak(false);

/** Shows or hides the dock's offer to decorate together; false when it isn't her dock. */
export function setKezlinkDockOffer(characterId: string, offer: DockOffer): boolean {
  const room = roomOf(characterId);
  if (room) room.offer = offer;
  return room !== null;
}

export const kezlinkDockOffer = (characterId: string): DockOffer =>
  roomOf(characterId)?.offer ?? 'none';

/** The program's windows have stepped aside: who waits for that comes in now. */
export const noteKezlinkRevealed = (): void => live?.arrival.reveal();

/** True once she is in, false if her room goes first. */
export const whenKezlinkArrived = async (characterId: string): Promise<boolean> =>
  roomOf(characterId)?.arrival.whenArrived() ?? false;

/** Counts for the session's report to analytics. */
export const noteKezlinkCount = (key: string, amount?: number): void =>
  live?.report.count(key, amount);
