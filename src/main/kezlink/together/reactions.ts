import { roomChangeBucket } from '#shared/rooms/changes';
import { capture } from '../../telemetry/analytics';
import { desktopLineState, speakRoomReaction } from '../lines/desktopLines';
import { roomSource } from '../rooms/rooms';
import { kezlinkLiveCharacter, noteKezlinkCount } from '../session/live';
import { forgetMissed, keepMissed, missedBy } from './missed';
import { reactionNote } from './notes';
import type { Together } from './session';
import { occupationOf, type Skip, skipOf } from './skips';
import { changesSince, type RoomSnapshot } from './snapshot';

const COOLDOWN_MS = 5 * 60_000;
/** So soon after she spoke of the room, she doesn't begin again. */
const CLOSE_GAP_MS = 40_000;
/** An editor that is closed at once, untouched, isn't worth telling of. */
const THROWAWAY_MS = 250;

type ReactionSkip = Skip | 'no_change' | 'seen_live' | 'not_live';

/** An editor of a companion's room. */
export interface OpenEditor {
  characterId: string;
  openedAt: number;
  /** The room as it was then; null for somebody who doesn't live on the desktop. */
  before: Promise<RoomSnapshot | null>;
}

/** When somebody last was to say something about her room, whoever it was. */
let lastAt = Number.NEGATIVE_INFINITY;

function blockOf(characterId: string): ReactionSkip | null {
  if (kezlinkLiveCharacter() !== characterId) return 'not_live';
  const occupation = occupationOf(characterId);
  if (occupation) return occupation;
  if (desktopLineState(characterId).running) return 'busy';
  return performance.now() - lastAt < COOLDOWN_MS ? 'cooldown' : null;
}

/** The editor has closed: she may say something about what was made of her room. */
export async function reactTo(editor: OpenEditor, together?: Together): Promise<void> {
  const { characterId, openedAt } = editor;
  const closedAt = performance.now();
  const before = await editor.before;
  const after = before && (await roomSource.getRoom(characterId));
  if (!after) return;
  const inSession = changesSince(before, after);
  if (inSession.length === 0 && closedAt - openedAt < THROWAWAY_MS) return;

  const known = together?.seen ?? missedBy(characterId)?.room;
  const unheard = known ? changesSince(known, after) : inSession;
  const changes = together || unheard.length > 0 ? unheard : inSession;
  const report = (outcome: object, count = changes.length) =>
    capture('kezlink_room_reaction', {
      character_id: characterId,
      ...outcome,
      changes: roomChangeBucket(count),
    });
  const skip = (reason: ReactionSkip) => {
    const isNoNews = reason === 'no_change' || reason === 'seen_live';
    // She can still bring it up later.
    if (!isNoNews) keepMissed(characterId, known ?? before);
    noteKezlinkCount(`react_skip_${reason}`);
    report({ outcome: 'skipped', reason }, isNoNews ? 0 : changes.length);
  };

  if (inSession.length === 0) return skip('no_change');
  if (changes.length === 0) {
    forgetMissed(characterId);
    return skip('seen_live');
  }
  const block = blockOf(characterId);
  if (block) return skip(block);
  if (together && closedAt - together.lastLiveAt < CLOSE_GAP_MS) return skip('cooldown');

  lastAt = performance.now();
  const outcome = await speakRoomReaction(characterId, reactionNote(changes));
  if (outcome !== 'ok') return skip(skipOf(outcome, 'not_live'));
  forgetMissed(characterId);
  noteKezlinkCount('react_shown');
  report({ outcome: 'shown', latency_ms: Math.round(performance.now() - lastAt) });
}
