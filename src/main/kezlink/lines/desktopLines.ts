import { powerMonitor } from 'electron';
import type { KezlinkHostStatus } from '#shared/entrance/hostStatus';
import { isCallActive } from '../../calls/registry';
import { isPlaying } from '../../companions/playing';
import { loadConfig } from '../../config/store';
import { type DesktopSkip, sendDesktopLineTurn } from '../../conversation/desktopLine';
import { messageFor } from '../../service/reach';
import { capture } from '../../telemetry/analytics';
import { onDesktopClick } from '../session/desktopRequests';
import {
  kezlinkHostBusy,
  kezlinkLiveCharacter,
  noteKezlinkCount,
  sendKezlinkLine,
} from '../session/live';
import { kezlinkHostStatus, kezlinkRoomUp, onKezlinkHostStatus } from '../session/status';
import { togetherFor } from '../together/session';
import { IdleWindowStats } from './idleWindowStats';
import { LinePacer } from './pacer';

const TICK_MS = 60_000;
const AWAY_AFTER_S = 120;
const POKE_REPEAT_QUIET_MS = 60_000;

/** Whether a line was shown, or why not. */
export type LineOutcome =
  'ok' | 'not_shown' | 'not_live' | 'busy' | 'limited' | 'occupied' | DesktopSkip;

/** Outcomes that are reported only once if the user clicks repeatedly. */
const QUIET: readonly LineOutcome[] = ['limited', 'busy', 'not_live', 'occupied'];

const pacer = new LinePacer();
const idleStats = new IdleWindowStats((key) => noteKezlinkCount(key));
const lastReported = new Map<LineOutcome, number>();
/** Whether a line is being generated. Only one may be at a time. */
let isRunning = false;
let lastCharacterId: string | null = null;

let timer: NodeJS.Timeout | undefined;

/** Lets the companion on the desktop speak now and then, and answer clicks. */
export function startDesktopLines(): void {
  onDesktopClick((characterId) => void answerClick(characterId));
  const follow = (status: KezlinkHostStatus) => {
    if (kezlinkRoomUp(status)) {
      timer ??= setInterval(() => void tick(), TICK_MS).unref();
      return;
    }
    clearInterval(timer);
    timer = undefined;
    void tick();
  };
  onKezlinkHostStatus(follow);
  follow(kezlinkHostStatus());
}

async function tick(): Promise<void> {
  const now = performance.now();
  const characterId = kezlinkLiveCharacter();
  pacer.follow(characterId, now);
  if (characterId !== lastCharacterId) idleStats.reset();
  lastCharacterId = characterId;
  // While the user decorates with her, she comments on that instead.
  if (!characterId || isRunning || togetherFor(characterId)) return;
  const state = pacer.idleState(now);
  if (state === 'not_due') return;
  idleStats.due();
  const block = state === 'cap' ? 'cap' : await findBlock(characterId);
  if (block) {
    idleStats.skip(block);
    return;
  }
  const outcome = await say(characterId, 'idle');
  idleStats.attempted(outcome === 'ok' ? 'shown' : outcome);
  pacer.noteIdle(performance.now(), outcome === 'ok');
}

/** Returns why the companion shouldn't speak now. */
async function findBlock(characterId: string): Promise<string | undefined> {
  const { covered, paused } = kezlinkHostStatus();
  const config = await loadConfig().catch(() => null);
  const reasons = {
    covered,
    paused,
    deafened: config?.kezlink_deafened === true,
    away: powerMonitor.getSystemIdleTime() >= AWAY_AFTER_S,
    busy: kezlinkHostBusy(),
    occupied: isOccupied(characterId),
  };
  return Object.entries(reasons).find(([, holds]) => holds)?.[0];
}

/** The companion is already on a call with the user, or in a game. */
const isOccupied = (characterId: string) => isCallActive(characterId) || isPlaying(characterId);

async function answerClick(characterId: string): Promise<void> {
  const now = performance.now();
  const refusal: LineOutcome | null = isRunning
    ? 'busy'
    : kezlinkLiveCharacter() !== characterId
      ? 'not_live'
      : !pacer.canPoke(now)
        ? 'limited'
        : isOccupied(characterId)
          ? 'occupied'
          : null;
  if (!refusal) pacer.notePoke(now);
  const outcome = refusal ?? (await say(characterId, 'poke'));
  noteKezlinkCount(`poke_${outcome}`);
  if (QUIET.includes(outcome)) {
    if (now - (lastReported.get(outcome) ?? Number.NEGATIVE_INFINITY) < POKE_REPEAT_QUIET_MS)
      return;
    lastReported.set(outcome, now);
  }
  const latency_ms = refusal ? null : Math.round(performance.now() - now);
  capture('kezlink_poke', { character_id: characterId, outcome, latency_ms });
}

type Kind = 'idle' | 'poke' | { note: string };

/** Shows a new line of the companion in her room. The caller has checked that she may speak. */
async function say(characterId: string, kind: Kind): Promise<LineOutcome> {
  const line = await makeLine(characterId, kind, 'desktop');
  if (typeof line === 'string') return line;
  const { text, face } = line;
  const hostKind = kind === 'idle' ? 'idle' : 'poke';
  const shown = sendKezlinkLine(characterId, text, hostKind, face);
  if (!shown) return 'not_shown';
  capture('kezlink_line_shown', {
    kind: typeof kind === 'string' ? kind : 'react',
    chars: text.length,
    character_id: characterId,
    expression: shown.expression,
  });
  return 'ok';
}

async function makeLine(characterId: string, kind: Kind, where: 'desktop' | 'chat') {
  isRunning = true;
  let reason: DesktopSkip = 'error';
  try {
    const onSkip = (why: DesktopSkip, error?: unknown) => {
      reason = why;
      if (kind === 'poke' && error) {
        sendKezlinkLine(characterId, messageFor(error), 'failure', 'sad');
      }
    };
    return (await sendDesktopLineTurn(characterId, { kind, where, onSkip })) ?? reason;
  } finally {
    isRunning = false;
  }
}

/** Lets the companion comment on the user's changes to her room. */
export async function speakRoomReaction(characterId: string, note: string): Promise<LineOutcome> {
  if (isRunning) return 'busy';
  if (kezlinkLiveCharacter() !== characterId) return 'not_live';
  return say(characterId, { note });
}

/** Lets the companion offer to decorate together. */
export async function speakDecorateOffer(characterId: string, note: string): Promise<LineOutcome> {
  return isOccupied(characterId) && !isRunning && kezlinkLiveCharacter() === characterId
    ? 'occupied'
    : speakRoomReaction(characterId, note);
}

/**
 * Lets the companion speak in the chat beside the editor of her room. Her room needn't be on the
 * desktop.
 */
export async function speakEditorLine(
  characterId: string,
  note: string,
): Promise<{ outcome: LineOutcome; chars?: number }> {
  if (isRunning) return { outcome: 'busy' };
  const line = await makeLine(characterId, { note }, 'chat');
  if (typeof line === 'string') return { outcome: line };
  return { outcome: 'ok', chars: line.text.length };
}

export const desktopLineState = (characterId: string) => ({
  running: isRunning,
  onCall: isCallActive(characterId),
  occupied: isOccupied(characterId),
});
