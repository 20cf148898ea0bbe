import { CodedError } from '#shared/codedError';
import { effectiveMcUsername } from '#shared/playerNames';
import { pause } from '../../main/service/pause';
import { settlesWithin } from '../../main/service/settlesWithin';
import { unlessAborted } from '../../main/service/unlessAborted';
import { needsPermission } from '../allowed';
import type { Arrival, Body, Join, Tool } from '../body';
import { WorldBody } from './body';
import { connect, isClosed, type Loss, onceLost, WORLD_CLOSED } from './connection';
import { Kept } from './kept';
import { loadLibraries } from './libraries';

/** The waits before each attempt to reconnect. If all fail, the world counts as closed. */
const RETURN_MS = [1, 3, 6, 12, 24].map((seconds) => seconds * 1000);
const MAX_REFUSALS = 3;
/** How long she may take to empty a furnace before she leaves. */
const CLEAR_UP_MS = 1000;
/** How long a night takes once everybody sleeps. */
const NIGHT_MS = 7000;

const guideTo = (gameMode: string) =>
  [
    gameMode === 'creative'
      ? 'This is a Minecraft world in creative mode: nothing hurts you, and what you need you take out of thin air.'
      : 'This is a Minecraft world in survival. You look after yourself: you fight what attacks you or the player, eat, swim, and sleep when the player does.',
    'A step is one block. When you are not busy, you stay near the player.',
  ].join(' ');

/** Keeps her in a world, even if the connection is lost. */
class Place {
  private kept!: Kept;
  private readonly end = new AbortController();
  private body!: WorldBody;
  /** Pending while she isn't in the world. */
  private there: Promise<void> = Promise.resolve();
  private lost = new AbortController();
  private isSteppingOut = false;
  /** Settles once no tool is running. */
  private used: Promise<unknown> = Promise.resolve();

  constructor(private readonly arrival: Arrival) {
    const { init, program } = arrival;
    const noteActivity = () => this.body?.self.company.noteActivity();
    program.listen({
      roster: ({ companions }) => {
        init.companions = companions;
        if (this.kept) this.kept.companions = companions;
      },
      // The player may only talk on the call, and stand still in the game.
      'kez-chat': noteActivity,
      'kez-chat-observe': ({ from }) => {
        if (from === init.preferred_name) noteActivity();
      },
    });
  }

  /** Recalls what she knows of the world with this seed. */
  private recall(seed: string | undefined): void {
    const { init, program } = this.arrival;
    this.kept?.end();
    this.kept = new Kept(init.keptOfWorld, seed, (kept) => {
      init.keptOfWorld = kept;
      program.send({ type: 'world', kept });
    });
    this.kept.companions = init.companions;
  }

  async enter(): Promise<void> {
    const { arrival } = this;
    const { character, joinTarget } = arrival.init;
    const { bot, seed } = await connect({
      port: Number(joinTarget.port),
      username: effectiveMcUsername(character),
      arrival,
    });
    if (!this.kept || this.kept.seed !== seed) this.recall(seed);
    const { kept } = this;
    const lost = new AbortController();
    const stepOut = () => {
      this.isSteppingOut = true;
      bot.quit();
    };
    const body = new WorldBody({ bot, arrival, kept, stepOut });
    Object.assign(this, { lost, body });
    onceLost(bot, (loss) => {
      body.end();
      lost.abort();
      if (!this.end.signal.aborted) this.there = this.comeBack(loss);
    });
  }

  /** Her body for the mind. It stays the same after a reconnection. */
  get asBody(): Body {
    const tools = [...this.body.tools.values()].map((tool): Tool => {
      // After a reconnection, her new body knows who is there.
      const current = () => this.body.tools.get(tool.name) ?? tool;
      return {
        ...tool,
        needsPermission: (input) => needsPermission({ tool: current(), input }),
        isQuick: (input, planned) => current().isQuick?.(input, planned) === true,
        isForOthers: (input) => current().isForOthers?.(input) === true,
        onPlanned: (input, isForPlayer) => current().onPlanned?.(input, isForPlayer),
        run: (input, signal) => this.use(tool.name, input, signal),
      };
    });
    return {
      guide: guideTo(this.body.self.bot.game.gameMode),
      tools,
      scene: (isForGuests) =>
        this.isThere
          ? this.body.scene(isForGuests)
          : 'You have lost the connection to the world, and try to get back in.',
      ...(this.arrival.init.visionMode === 'continuous' && {
        glance: async () => (this.isThere ? this.body.glance() : undefined),
      }),
      say: (line, whisperTo) => {
        if (this.isThere) this.body.say(line, whisperTo);
      },
      stand: (isPaused) => this.body.stand(isPaused),
      isWaiting: () => this.body.isWaiting,
      isAlone: () => !this.isThere || this.body.isAlone,
      playerPlace: () => this.body.self.company.player?.position.toArray(),
      hasGuests: (name) => this.body.hasGuests(name),
      facts: { mc_version: this.body.self.bot.version },
      dashboard: () => (this.isThere ? this.body.dashboard() : {}),
      leave: () => this.leave(),
    };
  }

  get isThere(): boolean {
    return !this.lost.signal.aborted;
  }

  async arrive(): Promise<void> {
    const { signal } = this.lost;
    try {
      await this.body.arrive(signal);
    } catch (error) {
      if (!signal.aborted) throw error;
      // If she comes back after a lost connection, she arrives then.
      await this.there;
      if (!this.isThere) throw new CodedError('GAME_WORLD_NOT_OPEN', WORLD_CLOSED.message);
      return this.arrive();
    }
    // Items from earlier sessions may be the player's.
    for (const { name } of this.body.self.bot.inventory.items()) this.kept.entrusted.add(name);
  }

  /** Runs a tool. If the connection is lost, the tool starts again once she is back. */
  private async use(name: string, input: Record<string, unknown>, signal: AbortSignal) {
    for (;;) {
      await unlessAborted(this.there, signal);
      const { body, lost } = this;
      try {
        const using = body.use(name, input, AbortSignal.any([signal, lost.signal]));
        this.used = Promise.allSettled([this.used, using]).then(() => {});
        // Answers of the old connection never arrive.
        return await unlessAborted(using, lost.signal);
      } catch (error) {
        signal.throwIfAborted();
        if (!lost.signal.aborted || this.end.signal.aborted) throw error;
      }
    }
  }

  /** Reconnects, or ends the session. Never rejects. */
  private async comeBack({ kind, end }: Loss): Promise<void> {
    const { senses } = this.arrival;
    const { signal } = this.end;
    const isByChoice = this.isSteppingOut;
    this.isSteppingOut = false;
    if (!isByChoice) {
      senses.count('body_drops');
      senses.count(kind);
      if (end) return senses.ended(end);
      senses.connected(false);
    }
    let refused = 0;
    for (const ms of isByChoice ? [NIGHT_MS, ...RETURN_MS] : RETURN_MS) {
      try {
        await pause(ms, signal);
        await this.enter();
        if (isByChoice) return;
        senses.count('body_rejoins');
        senses.connected(true);
        senses.noticed('You lost the connection for a moment, and are back.', 'later');
        return;
      } catch (error) {
        if (signal.aborted) return;
        senses.count('drop_ping_failed');
        if (isClosed(error) && ++refused === MAX_REFUSALS) break;
      }
    }
    senses.ended(WORLD_CLOSED);
  }

  private async leave(): Promise<void> {
    this.end.abort();
    if (this.isThere) await settlesWithin(this.used, CLEAR_UP_MS);
    this.kept.end();
    const { bot } = this.body.self;
    if (!this.isThere) return;
    await new Promise<void>((resolve) => {
      bot.once('end', () => resolve());
      bot.quit();
    });
  }
}

export const join: Join = async (arrival) => {
  const { load, program } = arrival;
  loadLibraries(load);
  program.mark('runtime_loaded');
  const place = new Place(arrival);
  await place.enter();
  await place.arrive();
  return place.asBody;
};
