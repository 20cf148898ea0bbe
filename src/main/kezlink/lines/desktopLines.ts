import { powerMonitor } from 'electron';
import type { KezlinkHostStatus } from '#shared/entrance/hostStatus';
import { isCallActive } from '../../calls/registry';
import { isPlaying } from '../../companions/playing';
import { loadConfig } from '../../config/store';
import { type DesktopSkip, sendDesktopLineTurn } from '../../conversation/desktopLine';
import { capture } from '../../telemetry/analytics';
import {
  kezlinkHostBusy,
  kezlinkLiveCharacter,
  noteKezlinkCount,
  sendKezlinkLine,
} from '../session/live';
import { kezlinkHostStatus, kezlinkRoomUp, onKezlinkHostStatus } from '../session/status';
import { onDesktopClick } from '../session/wishes';
import { togetherFor } from '../together/session';
import { IdleWindowStats } from './idleWindowStats';
import { LinePacer } from './pacer';

const TICK_MS = 60_000;
const AWAY_AFTER_S = 120;
const POKE_REPEAT_QUIET_MS = 60_000;

/** What became of a line: shown, or why it wasn't. */
export type LineOutcome =
  'ok' | 'not_shown' | 'not_live' | 'busy' | 'limited' | 'occupied' | DesktopSkip;

/** Outcomes that say nothing new when somebody clicks again and again. */
const QUIET: readonly LineOutcome[] = ['limited', 'busy', 'not_live', 'occupied'];

const pacer = new LinePacer();
const idleStats = new IdleWindowStats((key) => noteKezlinkCount(key));
const lastTold = new Map<LineOutcome, number>();
/** A line is being made. One at a time is enough for everybody. */
let isRunning = false;
let seen: string | null = null;

let timer: NodeJS.Timeout | undefined;

/** Has whoever lives on the desktop say something now and then, and answer when she is clicked. */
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
  if (characterId !== seen) idleStats.reset();
  seen = characterId;
  // While the user decorates with her, she speaks of that.
  if (!characterId || isRunning || togetherFor(characterId)) return;
  const state = pacer.idleState(now);
  if (state === 'not_due') return;
  idleStats.due();
  const block = state === 'cap' ? 'cap' : await blockOf(characterId);
  if (block) {
    idleStats.skip(block);
    return;
  }
  const outcome = await say(characterId, 'idle');
  idleStats.attempted(outcome === 'ok' ? 'shown' : outcome);
  pacer.noteIdle(performance.now(), outcome === 'ok');
}

/** Why nobody would hear her, or want to. */
async function blockOf(characterId: string): Promise<string | undefined> {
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

/** She talks with the user already, or is in a game. */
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
    if (now - (lastTold.get(outcome) ?? Number.NEGATIVE_INFINITY) < POKE_REPEAT_QUIET_MS) return;
    lastTold.set(outcome, now);
  }
  const latency_ms = refusal ? null : Math.round(performance.now() - now);
  capture('kezlink_poke', { character_id: characterId, outcome, latency_ms });
}

type Kind = 'idle' | 'poke' | { note: string };

/** One line of hers in her room. Whoever asks has made sure that she may speak. */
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
    const onSkip = (why: DesktopSkip) => {
      reason = why;
    };
    return (await sendDesktopLineTurn(characterId, { kind, where, onSkip })) ?? reason;
  } finally {
    isRunning = false;
  }
}

/** Has her say something about what the user did to her room. */
export async function speakRoomReaction(characterId: string, note: string): Promise<LineOutcome> {
  if (isRunning) return 'busy';
  if (kezlinkLiveCharacter() !== characterId) return 'not_live';
  return say(characterId, { note });
}

/** Has her offer to decorate together. */
export async function speakDecorateOffer(characterId: string, note: string): Promise<LineOutcome> {
  return isOccupied(characterId) && !isRunning && kezlinkLiveCharacter() === characterId
    ? 'occupied'
    : speakRoomReaction(characterId, note);
}

/** Has her say something in the chat beside the editor of her room, also before the room stands. */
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
