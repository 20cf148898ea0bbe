import { roomChangeBucket } from '#shared/rooms/changes';
import { errorName, loggerFor } from '../../service/log';
import { capture } from '../../telemetry/analytics';
import { desktopLineState, speakEditorLine } from '../lines/desktopLines';
import { kezlinkResident } from '../rooms/rooms';
import { noteKezlinkCount } from '../session/live';
import { liveLineNote } from './notes';
import { type Together, togetherByToken } from './session';
import { occupationOf, type Skip, skipOf } from './skips';

const logger = loggerFor('kezlink');

// Lines that the companion says unasked while the user decorates her room.

const PAUSE_MS = 5000;
const GAP_MS = 40_000;
const LINES_MAX = 4;
const BUSY_RETRY_MS = 3000;
const RETRY_MIN_MS = 250;

type LiveSkip = Skip | 'not_resident' | 'cap';

const timers = new WeakMap<Together, NodeJS.Timeout>();
const speaking = new WeakSet<Together>();

/** Lets the companion comment on the user's changes once they pause. */
export function awaitPause(session: Together, ms = PAUSE_MS): void {
  clearTimeout(timers.get(session));
  const timer = setTimeout(() => {
    speak(session).catch((error) => logger.warn(`live line: ${errorName(error)}`));
  }, ms);
  timers.set(session, timer.unref());
}

/** Returns why the companion shouldn't speak now, and when to try again if that may help. */
function findBlock(session: Together): { reason: LiveSkip; retryMs?: number } | null {
  const { characterId, lastEditAt, lastLiveAt } = session;
  const now = performance.now();
  if (kezlinkResident() !== characterId) return { reason: 'not_resident' };
  const occupation = occupationOf(characterId);
  if (occupation) return { reason: occupation };
  if (session.liveShown >= LINES_MAX) return { reason: 'cap' };
  const pause = lastEditAt + PAUSE_MS - now;
  if (pause > 0) return { reason: 'busy', retryMs: pause };
  const gap = lastLiveAt + GAP_MS - now;
  if (gap > 0) return { reason: 'cooldown', retryMs: gap };
  return desktopLineState(characterId).running ? { reason: 'busy', retryMs: BUSY_RETRY_MS } : null;
}

async function speak(session: Together): Promise<void> {
  if (togetherByToken(session.token) !== session || speaking.has(session)) return;
  const changes = session.unseenChanges();
  if (changes.length === 0) return;
  const block = findBlock(session);
  if (block) {
    const { reason, retryMs } = block;
    if (retryMs !== undefined) awaitPause(session, Math.max(RETRY_MIN_MS, retryMs));
    if (reason !== 'busy') noteSkip(session, reason, changes.length);
    return;
  }
  const askedAbout = session.live;
  const startedAt = performance.now();
  speaking.add(session);
  const note = liveLineNote(changes, session.isUndone);
  const { outcome } = await speakEditorLine(session.characterId, note).finally(() =>
    speaking.delete(session),
  );
  if (outcome === 'ok' || outcome === 'silence') session.markSeen(askedAbout);
  if (outcome !== 'ok') {
    const reason = skipOf(outcome, 'not_resident');
    if (reason === 'busy') awaitPause(session);
    noteSkip(session, reason, changes.length);
    return;
  }
  session.liveShown++;
  session.count('live_lines');
  noteKezlinkCount('live_shown');
  capture('kezlink_live_line', {
    character_id: session.characterId,
    outcome: 'shown',
    changes: roomChangeBucket(changes.length),
    latency_ms: Math.round(performance.now() - startedAt),
  });
  // The user may have changed more while she spoke.
  if (session.unseenChanges().length > 0) awaitPause(session);
}

function noteSkip(
  { characterId, reportedSkips }: Together,
  reason: LiveSkip,
  changes: number,
): void {
  noteKezlinkCount(`live_skip_${reason}`);
  if (reportedSkips.has(reason)) return;
  reportedSkips.add(reason);
  capture('kezlink_live_line', {
    character_id: characterId,
    outcome: 'skipped',
    reason,
    changes: roomChangeBucket(changes),
  });
}
