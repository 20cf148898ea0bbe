import { randomUUID } from 'node:crypto';
import type { SessionDigest } from '#shared/games/botMessages';
import type { GameId } from '#shared/games/names';
import type { LanHost } from '#shared/minecraft/lanHost';
import { consumeGoodbye } from '../conversation/goodbyes';
import { persistQuitSession } from '../conversation/nextStep/pendingCheck';
import { checkEndedGame, meetAgain } from '../conversation/nextStep/sessionEnd';
import { inShort } from '../history/sharedHistory';
import { isProfileOpen, trackScopedWrite } from '../profile/barrier';
import { onProfileEnd } from '../service/endings';
import { logger } from '../service/log';
import { capture } from '../telemetry/analytics';
import { type BootInfo, bootPhaseProps } from '../telemetry/summonDiagnostic';
import { getGameModule } from './modules';
import { keepOpen, type Play, type PlayOwner, settlePlay } from './openPlays';
import { noteLaunched } from './playtime';
import { type Counts, trackCounts } from './sessionCounts';
import { clearSummonBlock } from './summonBlocks';

/** A crash loses at most this much of a session. */
const SAVE_EVERY_MS = 60_000;
/** If more time has passed since the last save, the computer slept or its clock was changed. */
const MAX_STEP_MS = 5 * SAVE_EVERY_MS;
const DIGEST_LINES = 16;

interface Player extends PlayOwner {
  game: GameId;
  /** When her bot reached the steps of its start. */
  boot: BootInfo | undefined;
}

/** Why a session ended, for analytics. */
export interface PlayEnd {
  reason: string;
  error_class?: string;
  kick_code?: string;
}

/** Records a companion's session in a game, from the moment she has joined. */
export class PlaySession {
  private readonly play: Play;
  private readonly counts: Counts = {};
  /** Noted at the start, because the world may be closed at the end. */
  private readonly host: LanHost | undefined;
  private isClosed = false;
  private isEndTracked = false;
  private isAskedLater = false;
  private readonly cleanUps: (() => void)[];

  constructor(private readonly player: Player) {
    const { characterId, scope, game, boot } = player;
    const now = Date.now();
    this.play = { id: randomUUID(), game, startedAt: now, lastAt: now };
    const saveTimer = setInterval(() => this.save(), SAVE_EVERY_MS).unref();
    this.cleanUps = [
      () => clearInterval(saveTimer),
      // Report the end now: the bot ends only after analytics has stopped.
      onProfileEnd('play session', (reason) => this.trackEnd({ reason })),
    ];
    this.save();
    clearSummonBlock(characterId);
    void noteLaunched(characterId, scope);
    void meetAgain(characterId, { game });
    this.host = getGameModule(game)?.worldFacts?.()?.host;
    capture('character_summoned', {
      character_id: characterId,
      game,
      ...(boot && bootPhaseProps(boot)),
      ...(this.host && { host_client: this.host.client }),
    });
  }

  /** Saves the lines so far, because the session may end at any time. */
  updateDigest({ lines, ...counts }: SessionDigest): void {
    const said = lines.map(({ who, text }) => ({ who, text: inShort(text) }));
    this.play.digest = { lines: said.filter(({ text }) => text).slice(-DIGEST_LINES), ...counts };
    if (!this.isClosed) this.save();
    // The next start may ask about these lines, too.
    if (this.isAskedLater) persistQuitSession(this.ended);
  }

  /** Updates the bot's counters. */
  updateCounts(counts: Counts): void {
    Object.assign(this.counts, counts);
  }

  /** Ends the session and adds it to the chat. */
  async close(end: PlayEnd): Promise<void> {
    if (this.isClosed) return;
    this.isClosed = true;
    for (const cleanUp of this.cleanUps) cleanUp();
    // If the profile has closed, settle the session when it opens again.
    if (!isProfileOpen(this.player.scope)) return;
    this.trackEnd(end);
    this.noteTime();
    await trackScopedWrite(settlePlay(this.player, this.play));
  }

  /**
   * Reports the end to analytics, and checks for unfinished plans. Only the first reason counts.
   */
  private trackEnd({ reason, ...trouble }: PlayEnd): void {
    if (this.isEndTracked) return;
    this.isEndTracked = true;
    this.noteTime();
    const { characterId, game, durationMs } = this.ended;
    const goodbye = consumeGoodbye(characterId, 'game');
    const duration_s = Math.round(durationMs / 1000);
    const properties = { character_id: characterId, game, duration_s, reason, ...trouble };
    capture('bot_session_ended', {
      ...properties,
      duration_ms: durationMs,
      ...trackCounts({ ...this.ended, host: this.host }, this.counts, reason),
      next_step_hook: Boolean(goodbye?.plan),
      ...(goodbye?.plan && { next_step_source: 'companion' }),
    });
    if (trouble.error_class) capture('bot_session_failed', properties);
    checkEndedGame({ ...this.ended, goodbye }, reason).then(
      ({ isAskedLater }) => {
        this.isAskedLater = isAskedLater;
      },
      (error: Error) => logger.warn(`what a game left open is lost: ${error.message}`),
    );
  }

  private get ended() {
    const { game, startedAt, lastAt, digest } = this.play;
    const { characterId } = this.player;
    const durationMs = lastAt - startedAt;
    return { characterId, surface: 'game', game, durationMs, endedAt: lastAt, digest } as const;
  }

  /** Moves the end of the session to now. Time that the computer slept doesn't count. */
  private noteTime(): void {
    const now = Date.now();
    const stepMs = now - this.play.lastAt;
    if (stepMs < 0 || stepMs > MAX_STEP_MS) this.play.startedAt += stepMs;
    this.play.lastAt = now;
  }

  private save(): void {
    this.noteTime();
    trackScopedWrite(keepOpen(this.player, { ...this.play })).catch((error: Error) =>
      logger.warn(`a game that goes on can't be kept: ${error.message}`),
    );
  }
}
