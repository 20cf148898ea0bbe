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
/** Don't comment when the editor closes if the companion has spoken this recently. */
const CLOSE_GAP_MS = 40_000;
/** An editor that is closed this soon without changes isn't reported. */
const THROWAWAY_MS = 250;

type ReactionSkip = Skip | 'no_change' | 'seen_live' | 'not_live';

/** An open editor of a companion's room. */
export interface OpenEditor {
  characterId: string;
  openedAt: number;
  /** The room when the editor opened, or `null` if the companion doesn't live on the desktop. */
  before: Promise<RoomSnapshot | null>;
}

/** When a companion last tried to comment on her room. All companions share the cooldown. */
let lastAt = Number.NEGATIVE_INFINITY;

function findBlock(characterId: string): ReactionSkip | null {
  if (kezlinkLiveCharacter() !== characterId) return 'not_live';
  const occupation = occupationOf(characterId);
  if (occupation) return occupation;
  if (desktopLineState(characterId).running) return 'busy';
  return performance.now() - lastAt < COOLDOWN_MS ? 'cooldown' : null;
}

/** Lets the companion comment on her room after the editor has closed. */
export async function reactTo(editor: OpenEditor, together?: Together): Promise<void> {
  const { characterId, openedAt } = editor;
  const closedAt = performance.now();
  const before = await editor.before;
  const after = before && (await roomSource.getRoom(characterId));
  if (!after) return;
  const inSession = changesSince(before, after);
  if (inSession.length === 0 && closedAt - openedAt < THROWAWAY_MS) return;

  const known = together?.seen ?? missedBy(characterId)?.room;
  const unseen = known ? changesSince(known, after) : inSession;
  const changes = together || unseen.length > 0 ? unseen : inSession;
  const report = (outcome: object, count = changes.length) =>
    capture('kezlink_room_reaction', {
      character_id: characterId,
      ...outcome,
      changes: roomChangeBucket(count),
    });
  const skip = (reason: ReactionSkip) => {
    const isNoNews = reason === 'no_change' || reason === 'seen_live';
    // The companion can still mention it later.
    if (!isNoNews) keepMissed(characterId, known ?? before);
    noteKezlinkCount(`react_skip_${reason}`);
    report({ outcome: 'skipped', reason }, isNoNews ? 0 : changes.length);
  };

  if (inSession.length === 0) return skip('no_change');
  if (changes.length === 0) {
    forgetMissed(characterId);
    return skip('seen_live');
  }
  const block = findBlock(characterId);
  if (block) return skip(block);
  if (together && closedAt - together.lastLiveAt < CLOSE_GAP_MS) return skip('cooldown');

  lastAt = performance.now();
  const outcome = await speakRoomReaction(characterId, reactionNote(changes));
  if (outcome !== 'ok') return skip(skipOf(outcome, 'not_live'));
  forgetMissed(characterId);
  noteKezlinkCount('react_shown');
  report({ outcome: 'shown', latency_ms: Math.round(performance.now() - lastAt) });
}
