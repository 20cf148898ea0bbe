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
import { asFailure, BotFailure } from './failure';
import { reportFailure } from './failureReport';
import { getReady, SUMMON_TIMEOUT_MS } from './getReady';
import { answerBot, offerTo } from './hear';
import { hearsInGame } from './lines';
import { ModelAccess } from './modelAccess';
import { noteSummoned, type Summoned, sendRosters, summonedAs } from './summoned';
import { crash, earlyExit, endOf, lateFailure, toldFailure } from './whyEnded';

/** How long a bot may take to leave its game: a change of accounts must still see it killed. */
const DRAIN_MS: Readonly<Record<EndReason, number>> = {
  app_quit: 2000,
  account_switch: ACCOUNT_TEARDOWN_CEILING_MS - 2000,
};
const KILL_MS = 1000;

const log = loggerFor('kez/sup');

/** She leaves, or stays away, without anything having gone wrong. */
class Leaving extends CodedError {
  constructor(readonly endReason: string) {
    super('SUMMON_CANCELLED', 'stopped before the companion finished joining.');
  }
}

/** A companion's time in a game: from the summon until nothing of her bot is left. */
export class BotSession implements Summoned {
  readonly scope = getActiveScope();
  readonly summonedAt = Date.now();
  readonly arrived: Promise<void>;
  readonly ended: Promise<void>;
  username: string | undefined;
  world: Summoned['world'];
  boot: BootInfo | undefined;
  play: PlaySession | undefined;

  /** Aborts with why it ends; the first reason counts. */
  private readonly over = new AbortController();
  private readonly models: ModelAccess;
  private bot: BotProcess | undefined;
  /** What is for her bot and comes before it. */
  private early: ToBot[] = [];
  private enter = () => {};
  private readonly entered = new Promise<void>((resolve) => {
    this.enter = resolve;
  });
  private startedAtMs: number | undefined;
  private isConnected = true;
  /** Why her model doesn't answer. */
  private trouble: Pick<BotStatus, 'error' | 'message'> | undefined;
  private readonly told: Pick<BotStatus, 'paused' | 'mode'> = { paused: false, mode: 'proactive' };
  private silentMs = 0;
  /** Settles once all that the bot has said was dealt with. */
  private answered: Promise<unknown> = Promise.resolve();

  /** `last` is the end of her time in a game before, where that is still to come. */
  constructor(
    readonly characterId: string,
    readonly game: GameId,
    last?: Promise<void>,
  ) {
    this.models = new ModelAccess(this.scope, {
      post: (message) => this.post(message),
      changed: (trouble) =>
        this.noteTrouble(trouble && { error: trouble.code, message: trouble.words }),
    });
    const leave = [
      noteSummoned(this),
      joinActivity(characterId, hearsInGame(this)),
      onProfileEnd(GAME_NAMES[game], (reason) => this.endInTime(reason), 'bots'),
    ];
    const { signal } = this.over;
    const over = new Promise((resolve) => signal.addEventListener('abort', resolve));
    this.ended = over.then(async () => {
      // Whatever fails on the way out, she can come back.
      await this.finish(signal.reason).catch((error: Error) =>
        log.warn(`a companion's time in ${game} wasn't put away: ${error.message}`),
      );
      await last;
      for (const end of leave) end();
      sendRosters();
    });
    this.arrived = this.join(last).catch((error) => {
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
    else this.early.push(message);
    if (message.type === 'game-pause') this.told.paused = message.paused;
    else if (message.type === 'game-mode') this.told.mode = message.mode;
    else return true;
    if (this.isThere) this.pushConnection();
    return true;
  }

  stop(endReason: string): Promise<void> {
    this.over.abort(new Leaving(endReason));
    return this.ended;
  }

  private async endInTime(reason: EndReason): Promise<void> {
    const ended = this.stop(reason);
    if (await settlesWithin(ended, DRAIN_MS[reason])) return;
    this.bot?.kill();
    await ended;
  }

  private async join(last?: Promise<void>): Promise<void> {
    const { signal } = this.over;
    const unlessOver = <T>(work: Promise<T>) => unlessAborted(work, signal);
    if (last) {
      this.pushStatus({ kind: 'connecting', stage: 'starting' });
      await unlessOver(last);
    }
    const pushStatus = (status: Pick<BotStatus, 'kind' | 'stage'>) => this.pushStatus(status);
    const start = await unlessOver(getReady(this, { signal, models: this.models, pushStatus }));
    signal.throwIfAborted();
    const bot = startBot(start, (message) => this.hear(message));
    this.bot = bot;
    this.boot = { attemptStartMs: this.summonedAt, forkAtMs: Date.now(), marks: {} };
    for (const message of this.early) bot.post(message);
    void bot.exited.then((exit) => this.over.abort(this.afterExit(exit)));

    if (!(await unlessOver(bot.booted))) {
      throw lateFailure(this.game, 'boot_timeout', 'Bot did not finish starting within 90s.');
    }
    this.pushStatus({ kind: 'connecting', stage: 'joining' });
    if (!(await unlessOver(settlesWithin(this.entered, SUMMON_TIMEOUT_MS)))) {
      throw lateFailure(this.game, 'ready_timeout', 'Bot did not signal ready within 30s.');
    }
    this.startedAtMs = Date.now();
    this.watch();
    this.pushConnection();
    sendRosters();
    this.play = new PlaySession(this);
  }

  /** Ends it when the bot says nothing any more. Ticks count, as a computer may sleep between two. */
  private watch(): void {
    const watch = setInterval(() => {
      this.silentMs += ALIVE_EVERY_MS;
      if (this.silentMs < HANGS_AFTER_MS) return;
      const words = `Bot has not answered for ${HANGS_AFTER_MS / 1000}s.`;
      const facts = { phase: 'mid_session', endReason: 'crash' } as const;
      this.bot?.kill();
      this.over.abort(new BotFailure('BOT_CRASH', words, facts));
    }, ALIVE_EVERY_MS);
    this.over.signal.addEventListener('abort', () => clearInterval(watch));
  }

  private hear(message: FromBot): void {
    this.silentMs = 0;
    // Who is called back on the way has nothing to say any more.
    if (this.isOver && !this.startedAtMs) return;
    this.models.hear(message);
    this.answered = Promise.all([this.answered, answerBot(this, message)]);
    const { type } = message;
    if (type === 'boot-timing' && this.boot) this.boot.marks = message.marks;
    else if (type === 'summon-ready') this.enter();
    else if (this.isOver) return;
    // Who has said goodbye hears nothing there any more, and goes even if her bot gets stuck.
    else if (type === 'summon-stopped' && this.isThere) {
      void this.stop(message.reason === 'quit' ? 'companion_quit' : 'bot_exit');
    } else if (type === 'error') this.hearTrouble(message);
    else if (type === 'model-answers') this.noteTrouble();
    else if (this.isThere && (type === 'disconnected' || type === 'connected')) {
      this.isConnected = type === 'connected';
      this.pushConnection();
    }
  }

  private hearTrouble(trouble: Extract<FromBot, { type: 'error' }>): void {
    const { error, message, transient, endReason } = trouble;
    if (transient) this.noteTrouble({ error, message });
    // The user has ended their game, and nothing went wrong.
    else if (this.isThere && endReason === 'world_closed') void this.stop(endReason);
    else this.over.abort(toldFailure(this.game, trouble));
  }

  private afterExit(exit: Exit): Leaving | BotFailure {
    if (!this.startedAtMs) return earlyExit(exit);
    return exit.code ? crash(exit) : new Leaving('bot_exit');
  }

  private async finish(why: Leaving | BotFailure): Promise<void> {
    const { startedAtMs, bot } = this;
    this.models.close();
    if (why instanceof BotFailure) this.pushFailure(why);
    // Who isn't there yet has nothing to put away.
    if (!startedAtMs) bot?.kill();
    await bot?.stop();
    const exit = bot && (await settlesWithin(bot.exited, KILL_MS)) ? await bot.exited : undefined;
    // Else a body would still appear, with nobody to move it.
    void offerTo(this, null);
    const nothing = { characterId: this.characterId, name: null, ts: Date.now() };
    pushTo('main', IpcChannel.bot.action, nothing);
    if (why instanceof Leaving) this.pushStatus({ kind: 'idle', endReason: why.endReason });
    else if (!startedAtMs || why.facts.phase === 'mid_session') {
      reportFailure(this, why, exit).catch((error: Error) =>
        log.warn(`a failure in ${this.game} isn't reported: ${error.message}`),
      );
    }
    // Her notes come first: among them is what she wants to do next time.
    await settlesWithin(this.answered, KILL_MS);
    await this.play?.close(why instanceof Leaving ? { reason: why.endReason } : endOf(why));
  }

  private pushStatus(status: Omit<BotStatus, 'characterId' | 'game'>): void {
    const { characterId, game } = this;
    // While she leaves, she may have been called anew.
    if (summonedAs(characterId) !== this) return;
    broadcastStatus({ ...status, characterId, game });
  }

  private noteTrouble(trouble?: typeof this.trouble): void {
    this.trouble = trouble;
    // Pages that load later know no status before it.
    if (trouble) this.pushStatus({ kind: 'error', transient: true, ...trouble, ...this.told });
    else if (this.isThere) this.pushConnection();
  }

  /** That she is in the world, or finding her way back. */
  private pushConnection(): void {
    const { startedAtMs = Date.now(), isConnected, told, trouble } = this;
    const uptimeMs = Date.now() - startedAtMs;
    this.pushStatus({
      kind: isConnected ? 'online' : 'connecting',
      startedAtMs,
      uptimeMs,
      ...told,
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
