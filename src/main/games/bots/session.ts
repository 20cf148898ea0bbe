import { CodedError } from '#shared/codedError';
import {
  ALIVE_EVERY_MS,
  type FromBot,
  HANGS_AFTER_MS,
  type ToBot,
} from '#shared/games/botMessages';
import { GAME_NAMES, type GameId } from '#shared/games/names';
import { IpcChannel } from '#shared/ipc/contract';
import type { BotStatus } from '#shared/ipc/games/bots';
import { joinActivity } from '../../conversation/parts';
import { ACCOUNT_TEARDOWN_CEILING_MS } from '../../profile/barrier';
import { getActiveScope } from '../../profile/scope';
import { type EndReason, onProfileEnd } from '../../service/endings';
import { loggerFor } from '../../service/log';
import { settlesWithin } from '../../service/settlesWithin';
import { unlessAborted } from '../../service/unlessAborted';
import type { BootInfo } from '../../telemetry/summonDiagnostic';
import { pushTo } from '../../windows/push';
import { PlaySession } from '../playSession';
import { broadcastStatus } from '../statuses';
import { type BotProcess, type Exit, startBot } from './botProcess';
import { crash, earlyExit, endOf, lateFailure, reportedFailure } from './createFailure';
import { asFailure, BotFailure } from './failure';
import { reportFailure } from './failureReport';
import { activityInGame } from './lines';
import { handleBotMessage, requestBody } from './messagesFromBot';
import { ModelAccess } from './modelAccess';
import { prepareBotStart, SUMMON_TIMEOUT_MS } from './prepareBotStart';
import { noteSummoned, type Summoned, sendRosters, summonedAs } from './summoned';

/**
 * How long a bot may take to leave its game. A change of accounts must still have time to kill it.
 */
const DRAIN_MS: Readonly<Record<EndReason, number>> = {
  app_quit: 2000,
  account_switch: ACCOUNT_TEARDOWN_CEILING_MS - 2000,
};
const KILL_MS = 1000;

const log = loggerFor('kez/sup');

/** The companion leaves, or never joins, without an error. */
class Leaving extends CodedError {
  constructor(readonly endReason: string) {
    super('SUMMON_CANCELLED', 'stopped before the companion finished joining.');
  }
}

/** One companion's session in a game, from the summon until her bot has ended. */
export class BotSession implements Summoned {
  readonly scope = getActiveScope();
  readonly summonedAt = Date.now();
  readonly arrived: Promise<void>;
  readonly ended: Promise<void>;
  name: string | undefined;
  username: string | undefined;
  world: Summoned['world'];
  boot: BootInfo | undefined;
  play: PlaySession | undefined;
  saidInGame: readonly string[] = [];

  /** Aborts with the reason for the end. Only the first reason counts. */
  private readonly over = new AbortController();
  private readonly models: ModelAccess;
  private bot: BotProcess | undefined;
  /** Messages from before the bot started. */
  private queued: ToBot[] = [];
  private resolveEntered = () => {};
  private readonly entered = new Promise<void>((resolve) => {
    this.resolveEntered = resolve;
  });
  private startedAtMs: number | undefined;
  private isConnected = true;
  /** Why the companion's model doesn't answer. */
  private trouble: Pick<BotStatus, 'error' | 'message'> | undefined;
  private readonly controls: Pick<BotStatus, 'paused' | 'mode'> = {
    paused: false,
    mode: 'proactive',
  };
  private silentMs = 0;
  /** Settles once all messages of the bot are handled. */
  private handled: Promise<unknown> = Promise.resolve();

  /**
   * `previousEnd` settles when the companion's previous session has ended, if it is still ending.
   */
  constructor(
    readonly characterId: string,
    readonly game: GameId,
    previousEnd?: Promise<void>,
  ) {
    this.models = new ModelAccess(this.scope, {
      post: (message) => this.post(message),
      changed: (trouble) =>
        this.noteTrouble(trouble && { error: trouble.code, message: trouble.words }),
    });
    const cleanUps = [
      noteSummoned(this),
      joinActivity(characterId, activityInGame(this)),
      onProfileEnd(GAME_NAMES[game], (reason) => this.stopInTime(reason), 'bots'),
    ];
    const { signal } = this.over;
    const over = new Promise((resolve) => signal.addEventListener('abort', resolve));
    this.ended = over.then(async () => {
      // If this fails, the companion can still be summoned again.
      await this.finish(signal.reason).catch((error: Error) =>
        log.warn(`a companion's time in ${game} wasn't put away: ${error.message}`),
      );
      await previousEnd;
      for (const cleanUp of cleanUps) cleanUp();
      sendRosters();
    });
    this.arrived = this.join(previousEnd).catch((error) => {
      this.over.abort(error instanceof Leaving ? error : asFailure(error));
      throw signal.reason;
    });
    this.arrived.catch(() => {});
  }

  get isOver(): boolean {
    return this.over.signal.aborted;
  }

  get isThere(): boolean {
    return this.startedAtMs !== undefined && !this.isOver;
  }

  post(message: ToBot): boolean {
    if (this.isOver) return false;
    if (this.bot) this.bot.post(message);
    else this.queued.push(message);
    if (message.type === 'game-pause') this.controls.paused = message.paused;
    else if (message.type === 'game-mode') this.controls.mode = message.mode;
    else return true;
    if (this.isThere) this.pushConnection();
    return true;
  }

  stop(endReason: string): Promise<void> {
    this.over.abort(new Leaving(endReason));
    return this.ended;
  }

  private async stopInTime(reason: EndReason): Promise<void> {
    const ended = this.stop(reason);
    if (await settlesWithin(ended, DRAIN_MS[reason])) return;
    this.bot?.kill();
    await ended;
  }

  private async join(previousEnd?: Promise<void>): Promise<void> {
    const { signal } = this.over;
    const abortable = <T>(work: Promise<T>) => unlessAborted(work, signal);
    if (previousEnd) {
      this.pushStatus({ kind: 'connecting', stage: 'starting' });
      await abortable(previousEnd);
    }
    const pushStatus = (status: Pick<BotStatus, 'kind' | 'stage'>) => this.pushStatus(status);
    const start = await abortable(
      prepareBotStart(this, { signal, models: this.models, pushStatus }),
    );
    signal.throwIfAborted();
    const bot = startBot(start, (message) => this.onMessage(message));
    this.bot = bot;
    this.boot = { attemptStartMs: this.summonedAt, forkAtMs: Date.now(), marks: {} };
    for (const message of this.queued) bot.post(message);
    void bot.exited.then((exit) => this.over.abort(this.afterExit(exit)));

    if (!(await abortable(bot.booted))) {
      throw lateFailure(this.game, 'boot_timeout', 'Bot did not finish starting within 90s.');
    }
    this.pushStatus({ kind: 'connecting', stage: 'joining' });
    // Tell the others before she appears, or they take her for a guest.
    sendRosters();
    if (!(await abortable(settlesWithin(this.entered, SUMMON_TIMEOUT_MS)))) {
      throw lateFailure(this.game, 'ready_timeout', 'Bot did not signal ready within 30s.');
    }
    this.startedAtMs = Date.now();
    this.watchForHang();
    this.pushConnection();
    sendRosters();
    this.play = new PlaySession(this);
  }

  /**
   * Ends the session if the bot hangs. Counts ticks, because the computer may sleep between two.
   */
  private watchForHang(): void {
    const timer = setInterval(() => {
      this.silentMs += ALIVE_EVERY_MS;
      if (this.silentMs < HANGS_AFTER_MS) return;
      const words = `Bot has not answered for ${HANGS_AFTER_MS / 1000}s.`;
      const facts = { phase: 'mid_session', endReason: 'crash' } as const;
      this.bot?.kill();
      this.over.abort(new BotFailure('BOT_CRASH', words, facts));
    }, ALIVE_EVERY_MS);
    this.over.signal.addEventListener('abort', () => clearInterval(timer));
  }

  private onMessage(message: FromBot): void {
    this.silentMs = 0;
    // Ignore a bot that was cancelled before it joined.
    if (this.isOver && !this.startedAtMs) return;
    this.models.onMessage(message);
    this.handled = Promise.all([this.handled, handleBotMessage(this, message)]);
    const { type } = message;
    if (type === 'boot-timing' && this.boot) this.boot.marks = message.marks;
    else if (type === 'summon-ready') this.resolveEntered();
    else if (this.isOver) return;
    // After her goodbye, the companion leaves the game, even if her bot gets stuck.
    else if (type === 'summon-stopped' && this.isThere) {
      void this.stop(message.reason === 'quit' ? 'companion_quit' : 'bot_exit');
    } else if (type === 'error') this.onError(message);
    else if (type === 'model-answers') this.noteTrouble();
    else if (this.isThere && (type === 'disconnected' || type === 'connected')) {
      this.isConnected = type === 'connected';
      this.pushConnection();
    }
  }

  private onError(trouble: Extract<FromBot, { type: 'error' }>): void {
    const { error, message, transient, endReason } = trouble;
    if (transient) this.noteTrouble({ error, message });
    // The user has closed the world, which isn't an error.
    else if (this.isThere && endReason === 'world_closed') void this.stop(endReason);
    else this.over.abort(reportedFailure(this.game, trouble));
  }

  private afterExit(exit: Exit): Leaving | BotFailure {
    if (!this.startedAtMs) return earlyExit(exit);
    return exit.code ? crash(exit) : new Leaving('bot_exit');
  }

  private async finish(reason: Leaving | BotFailure): Promise<void> {
    const { startedAtMs, bot } = this;
    this.models.close();
    if (reason instanceof BotFailure) this.pushFailure(reason);
    // Before the companion has joined, there is nothing to save.
    if (!startedAtMs) bot?.kill();
    await bot?.stop();
    const exit = bot && (await settlesWithin(bot.exited, KILL_MS)) ? await bot.exited : undefined;
    // Otherwise a body could still appear that no bot controls.
    void requestBody(this, null);
    const nothing = { characterId: this.characterId, name: null, ts: Date.now() };
    pushTo('main', IpcChannel.bot.action, nothing);
    if (reason instanceof Leaving) this.pushStatus({ kind: 'idle', endReason: reason.endReason });
    else if (!startedAtMs || reason.facts.phase === 'mid_session') {
      reportFailure(this, reason, exit).catch((error: Error) =>
        log.warn(`a failure in ${this.game} isn't reported: ${error.message}`),
      );
    }
    // Wait for the companion's notes: they may have her plan for next time.
    await settlesWithin(this.handled, KILL_MS);
    await this.play?.close(
      reason instanceof Leaving ? { reason: reason.endReason } : endOf(reason),
    );
  }

  private pushStatus(status: Omit<BotStatus, 'characterId' | 'game'>): void {
    const { characterId, game } = this;
    // A newer session may have replaced this one.
    if (summonedAs(characterId) !== this) return;
    broadcastStatus({ ...status, characterId, game });
  }

  private noteTrouble(trouble?: typeof this.trouble): void {
    this.trouble = trouble;
    // Include `controls`: pages that load later get only this status.
    if (trouble) this.pushStatus({ kind: 'error', transient: true, ...trouble, ...this.controls });
    else if (this.isThere) this.pushConnection();
  }

  /** Pushes whether the companion is in the world or reconnecting. */
  private pushConnection(): void {
    const { startedAtMs = Date.now(), isConnected, controls, trouble } = this;
    const uptimeMs = Date.now() - startedAtMs;
    this.pushStatus({
      kind: isConnected ? 'online' : 'connecting',
      startedAtMs,
      uptimeMs,
      ...controls,
      ...(isConnected && trouble),
    });
  }

  private pushFailure({ code: error, words: message, facts }: BotFailure): void {
    log.warn(`a companion in ${this.game}: ${error}`);
    const { endReason, kickCode } = facts;
    const midSession = this.startedAtMs !== undefined;
    this.pushStatus({ kind: 'error', error, message, endReason, kickCode, midSession });
  }
}
