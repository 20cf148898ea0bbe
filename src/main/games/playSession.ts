import { randomUUID } from 'node:crypto';
import type { SessionDigest } from '#shared/games/botMessages';
import type { GameId } from '#shared/games/names';
import type { LanHost } from '#shared/minecraft/lanHost';
import { consumeGoodbye } from '../conversation/goodbyes';
import { persistQuitSession } from '../conversation/nextStep/pendingCheck';
import { endedGame, meetAgain } from '../conversation/nextStep/sessionEnd';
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

/** So much of what was played a crash of the program may cost. */
const KEPT_EVERY_MS = 60_000;
const DIGEST_LINES = 16;

interface Player extends PlayOwner {
  game: GameId;
  /** How she came there. */
  boot: BootInfo | undefined;
}

/** Why a session ended, as analytics may know it. */
export interface PlayEnd {
  reason: string;
  error_class?: string;
  kick_code?: string;
}

/** What is remembered of a companion's time in a game, from the moment that she is there. */
export class PlaySession {
  private readonly play: Play;
  private readonly counts: Counts = {};
  /** Whose world it was: at the end it may be closed. */
  private readonly host: LanHost | undefined;
  private isClosed = false;
  private isEndTracked = false;
  private isAskedLater = false;
  private readonly endings: (() => void)[];

  constructor(private readonly player: Player) {
    const { characterId, scope, game, boot } = player;
    const now = Date.now();
    this.play = { id: randomUUID(), game, startedAt: now, lastAt: now };
    const keeping = setInterval(() => this.keep(), KEPT_EVERY_MS).unref();
    this.endings = [
      () => clearInterval(keeping),
      // Her bot, whose last words belong to it too, ends later than analytics.
      onProfileEnd('play session', (reason) => this.trackEnd({ reason })),
    ];
    this.keep();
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

  /** Keeps what was said there as it comes, since nobody knows how a session will end. */
  hear({ lines, ...counts }: SessionDigest): void {
    const said = lines.map(({ who, text }) => ({ who, text: inShort(text) }));
    this.play.digest = { lines: said.filter(({ text }) => text).slice(-DIGEST_LINES), ...counts };
    if (!this.isClosed) this.keep();
    // The next start asks about her last words too.
    if (this.isAskedLater) persistQuitSession(this.ended);
  }

  /** Keeps the latest of what her bot counts. */
  count(counts: Counts): void {
    Object.assign(this.counts, counts);
  }

  /** Closes the record, and writes it into the chat. */
  async close(end: PlayEnd): Promise<void> {
    if (this.isClosed) return;
    this.isClosed = true;
    for (const leave of this.endings) leave();
    // A later opening of her profile settles it.
    if (!isProfileOpen(this.player.scope)) return;
    this.trackEnd(end);
    this.play.lastAt = Date.now();
    await trackScopedWrite(settlePlay(this.player, this.play));
  }

  /** Tracks the end, and finds out what it left open; only the first reason counts. */
  private trackEnd({ reason, ...trouble }: PlayEnd): void {
    if (this.isEndTracked) return;
    this.isEndTracked = true;
    this.play.lastAt = Date.now();
    const { characterId, game, durationMs } = this.ended;
    const goodbye = consumeGoodbye(characterId, 'game');
    const duration_s = Math.round(durationMs / 1000);
    const about = { character_id: characterId, game, duration_s, reason, ...trouble };
    capture('bot_session_ended', {
      ...about,
      duration_ms: durationMs,
      ...trackCounts({ ...this.ended, host: this.host }, this.counts, reason),
      next_step_hook: Boolean(goodbye?.plan),
      ...(goodbye?.plan && { next_step_source: 'companion' }),
    });
    if (trouble.error_class) capture('bot_session_failed', about);
    endedGame({ ...this.ended, goodbye }, reason).then(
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

  private keep(): void {
    this.play.lastAt = Date.now();
    trackScopedWrite(keepOpen(this.player, { ...this.play })).catch((error: Error) =>
      logger.warn(`a game that goes on can't be kept: ${error.message}`),
    );
  }
}
