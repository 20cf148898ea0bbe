import { CodedError, codeOf } from '#shared/codedError';
import type { ToBot } from '#shared/games/botMessages';
import { pause } from '../../main/service/pause';
import { settlesWithin } from '../../main/service/settlesWithin';
import { unlessAborted } from '../../main/service/unlessAborted';
import { type Arrival, type End, Failure } from '../body';
import { arm, isArmed } from './armour';
import { tendFire } from './fire';
import { reportHappenings } from './happenings';
import { plain, withPlainNames } from './itemWords';
import { Link } from './link';
import type { Happening } from './messages';
import { obtain } from './obtain';
import type { Seen } from './sight';
import type { Survivor } from './survivor';

const LOOK_MS = 2000;
/** After this many looks without a request, the game has ended: it sends two a second. */
const MAX_SILENT_LOOKS = 5;
const GOODBYE_MS = 2500;

const HUNGRY_REPEAT_MS = 120_000;
const DARK_REPEAT_MS = 60_000;

/**
 * If the weather has taken this much of her health, she makes a fire. Busy, she waits until she has
 * lost the second share.
 */
const HARMED = 0.15;
const ENDANGERED = 0.35;
const STARVING = 0.12;
const MEAL = 3;
/** The time between two attempts to help herself. */
const CARE_REPEAT_MS = 45_000;

/** Times and limits for her return after death. */
const DEAD_MS = 4000;
const RESPAWN_MS = 15_000;
const MAX_RESPAWNS = 3;
/** A death this soon after the return counts as quick. */
const QUICK_DEATH_MS = 20_000;
const LAST_WORDS_MS = 12_000;
const PREFAB = /^[a-z0-9_]{1,32}$/;

/** How long an offer of a new body is valid. */
const OFFER_MS = 30_000;
const HEARTBEATS_MS = 5000;
const PACKING_MS = 3000;
/** How long a busy game may take to give her things to a new body. */
const UNPACKING_MS = 30_000;
const ANSWER_MS = 1000;
const GRAVE_WALK_S = 60;

type Offer = Extract<ToBot, { type: 'dst-respawn-offer' }>;

const WORLD_CLOSED: End = {
  error: 'GAME_WORLD_NOT_OPEN',
  message: 'The world was closed.',
  endReason: 'world_closed',
};

interface Grave {
  x: number;
  z: number;
  inCaves: boolean;
  /** The items there, with their counts. */
  things: Map<string, number>;
}

/**
 * Keeps her in a world. She gets a new body after a death, and when she enters or leaves the caves.
 */
export class Place {
  readonly link = new Link();
  survivor!: Survivor;
  /** The player's id in the game. Empty if the owner of the world is unknown. */
  readonly userid: string;
  isFollowing = true;
  /** Whether she was told to stop, and nothing else since. */
  private isHalted = false;
  /** Where she died and dropped her things. */
  grave: Grave | undefined;
  private lost = new AbortController();
  /** Pending while she has no body, or is busy with an urgent task. */
  private ready: Promise<void> = Promise.resolve();
  private readonly end = new AbortController();
  /** How many deeds are running. */
  private deeds = 0;
  /** Resolves to whether she has followed the player into or out of the caves. */
  private crossing: Promise<boolean> = Promise.resolve(false);
  /** Interrupts the current deeds when the weather is about to kill her, or hounds come. */
  private rescue = new AbortController();
  /** Aborts her attempt to help herself. */
  private care = new AbortController();
  private caredAt = 0;
  private isArming = false;
  private hearOffer: (offer: Offer) => void = () => {};
  private readonly lives = { respawns: 0, deaths: 0, lastDeathCause: null as string | null };
  private respawnedAt = 0;
  private quickDeaths = 0;

  constructor(private readonly arrival: Arrival) {
    this.userid = String(arrival.init.joinTarget.host ?? '');
    arrival.program.listen({ 'dst-respawn-offer': (offer) => this.hearOffer(offer) });
  }

  /** Asks the game for her first body. */
  async enter(withinMs: number): Promise<void> {
    await this.link.open();
    const survivor = this.link.expect();
    const { port } = this.link;
    this.arrival.program.send({ type: 'dst-listen', port, token: survivor.token });
    await this.waitForBody(survivor, withinMs);
    this.enterBody(survivor);
    await this.takeLight();
    void this.watch();
  }

  get isThere(): boolean {
    return !this.lost.signal.aborted;
  }

  get seesPlayer(): boolean {
    return this.survivor.sight.frame?.self.follow !== undefined || this.player !== undefined;
  }

  /** The player, if in sight. */
  get player(): Seen | undefined {
    return this.survivor.sight.around.find(({ u }) => this.isPlayer(u));
  }

  /** Compares ids, because guests may have the player's name. */
  isPlayer(userid: string | undefined): boolean {
    return userid !== undefined && userid !== '' && userid === this.userid;
  }

  private get isPlayerInDark(): boolean {
    return this.player?.dark ?? false;
  }

  /** Follows the player, or waits. Returns whether she can: the player may be in the caves. */
  async follow(isFollowing: boolean): Promise<boolean> {
    this.isFollowing = isFollowing;
    this.isHalted = false;
    const { userid } = this;
    const order = this.survivor.order(isFollowing ? 'follow' : 'unfollow', { userid });
    return !(await settlesWithin(order, ANSWER_MS)) || (await order).ok;
  }

  /**
   * Shows a line to everybody, or only to the player with this id or the guest of this name. If
   * others are near, nobody sees a whisper.
   */
  say(text: string, whisperTo?: string): void {
    const { survivor, userid } = this;
    if (whisperTo === undefined) return void survivor.order('say', { text });
    const guest = survivor.sight.around.find(({ n, u }) => n === whisperTo && !this.isPlayer(u));
    const to = this.isPlayer(whisperTo) ? userid : guest?.u;
    void survivor.order('whisper', { text, userid: to });
  }

  /** Cancels what she is getting for herself. */
  cancelCare(): void {
    this.care.abort();
  }

  /** Stops her body at once. The returned function follows the player again. */
  stand(): () => void {
    const { isFollowing: wasFollowing, isHalted: wasHalted } = this;
    this.isFollowing = false;
    this.isHalted = true;
    this.cancelCare();
    void this.survivor.order('stop', { unfollow: true });
    return () => {
      this.isHalted = wasHalted;
      if (wasFollowing && !this.isFollowing) void this.follow(true);
    };
  }

  /** Runs a deed with her body. It starts again after an urgent task, and with her next body. */
  async use<T>(
    deed: (survivor: Survivor, signal: AbortSignal, isResumed: boolean) => Promise<T>,
    signal: AbortSignal,
  ): Promise<T> {
    this.deeds++;
    if (this.weatherHarm < ENDANGERED && !this.isArming) this.cancelCare();
    try {
      for (let isResumed = false; ; isResumed = true) {
        await this.untilReady(signal);
        const { survivor, lost, rescue } = this;
        const interrupted = AbortSignal.any([signal, lost.signal, rescue.signal]);
        try {
          return await deed(survivor, interrupted, isResumed);
        } catch (error) {
          signal.throwIfAborted();
          const isInterrupted = lost.signal.aborted || rescue.signal.aborted;
          if (!isInterrupted || this.end.signal.aborted) throw error;
        }
      }
    } finally {
      this.deeds--;
    }
  }

  /** Waits also for urgent tasks that begin in the meantime. */
  private async untilReady(signal: AbortSignal): Promise<void> {
    for (let ready: unknown; ready !== this.ready; ) {
      ready = this.ready;
      await unlessAborted(this.ready, signal);
    }
  }

  async leave(): Promise<void> {
    this.end.abort();
    this.arrival.program.send({ type: 'dst-offer-cancel' });
    if (this.isThere) await this.removeBody(this.survivor);
    this.link.close();
  }

  private endWith(end: End): void {
    if (this.end.signal.aborted) return;
    this.end.abort();
    this.lost.abort();
    this.arrival.senses.ended(end);
  }

  /** Waits until the game has created this body and sent what it sees. */
  private async waitForBody(survivor: Survivor, withinMs: number): Promise<void> {
    const { program } = this.arrival;
    let refusal = '';
    const firstAnswer = Promise.race([
      survivor.next('spawned').then(() => survivor.firstSight),
      survivor.next('spawnfailed').then(({ reason }) => {
        refusal = reason;
      }),
    ]);
    const isHeard = await settlesWithin(firstAnswer, withinMs);
    if (isHeard && !refusal) return;
    program.send({ type: 'dst-offer-cancel' });
    this.link.forget(survivor);
    if (refusal || survivor.heardAt) {
      throw new CodedError('DST_SPAWN_FAILED', refusal || 'the game made no body');
    }
    throw new CodedError('GAME_NOT_ANSWERING', 'the helper in the game never answered');
  }

  /** Asks the game for another body, beside the player or somebody else. */
  private async createBody(withinMs: number, ask: { follow?: true } = {}): Promise<Survivor> {
    const survivor = this.link.expect();
    const answer = new Promise<Offer>((resolve) => {
      this.hearOffer = resolve;
    });
    this.arrival.program.send({
      type: 'dst-listen',
      port: this.link.port,
      token: survivor.token,
      respawn: true,
      nearUserid: this.userid,
      ...ask,
    });
    const { ok, reason } = await unlessAborted(answer, this.end.signal);
    if (!ok) {
      this.link.forget(survivor);
      throw new CodedError('DST_BODY_DIED', reason);
    }
    await this.waitForBody(survivor, withinMs);
    return survivor;
  }

  private enterBody(survivor: Survivor): void {
    this.survivor = survivor;
    this.lost = new AbortController();
    survivor.on((happening) => {
      if (survivor !== this.survivor || this.end.signal.aborted) return;
      if (happening.kind === 'death') this.handleDeath(happening);
      if (happening.kind === 'survival' && happening.what === 'attackers') this.prepareToFight();
      if (happening.kind !== 'despawned' || !this.isThere) return;
      if (happening.reason === 'world shutdown') this.endWith(WORLD_CLOSED);
      else this.loseBody('Your body has vanished.');
    });
    reportHappenings(survivor, (userid) => this.isPlayer(userid), this.arrival);
    if (!this.isFollowing) void survivor.order('unfollow');
  }

  /** Starts to replace a lost body. Her mind learns of it at once, as somebody may speak to her. */
  private loseBody(what: string): void {
    this.lost.abort();
    this.arrival.senses.noticed(what, 'later');
    this.ready = this.comeBack().catch((error) => {
      const message = `She died, and could not come back: ${(error as Error).message}`;
      this.endWith({ error: 'DST_BODY_DIED', message });
    });
  }

  /** Equips a torch if it is dark. Without one she would die before finding the ingredients. */
  private async takeLight(): Promise<void> {
    const { survivor } = this;
    const world = survivor.sight.frame?.world;
    if (!world || (world.phase === 'day' && !world.caves)) return;
    await settlesWithin(survivor.order('unpack', { items: [{ p: 'torch' }] }), PACKING_MS);
  }

  private async removeBody(survivor: Survivor, options: { empty?: true } = {}): Promise<void> {
    // A busy game gets this order later. Without it, the body would drop its things in any case.
    const removed = survivor.next('despawned').then(() => this.link.forget(survivor));
    void survivor.order('despawn', options);
    await settlesWithin(removed, GOODBYE_MS);
  }

  private handleDeath({ x, z, cause, afflicter }: Extract<Happening, { kind: 'death' }>): void {
    const { sight } = this.survivor;
    const { lives, arrival } = this;
    lives.deaths++;
    lives.lastDeathCause = PREFAB.test(cause) ? cause : null;
    arrival.senses.count('deaths');
    arrival.program.send({ type: 'dst-lives', ...lives });
    const things = new Map<string, number>();
    for (const { p, q } of sight.lastCarried) things.set(p, (things.get(p) ?? 0) + q);
    if (things.size > 0) {
      this.grave = { x, z, inCaves: sight.frame?.world.caves ?? false, things };
    }
    this.quickDeaths = Date.now() - this.respawnedAt < QUICK_DEATH_MS ? this.quickDeaths + 1 : 0;
    const by = afflicter || cause || 'something';
    // Players can call themselves anything.
    const killer = cause === 'darkness' ? 'the darkness' : PREFAB.test(by) ? plain(by) : 'somebody';
    const lying = things.size > 0 ? ' What you carried lies there; you fetch it by day.' : '';
    this.loseBody(`You died: ${killer} killed you.${lying}`);
  }

  private async comeBack(): Promise<void> {
    const { senses, program } = this.arrival;
    const { lives, survivor } = this;
    const { signal } = this.end;
    const isDangerous = this.quickDeaths >= 2;
    if (isDangerous || lives.respawns >= MAX_RESPAWNS) {
      senses.noticed("You can't come back this time: say so, in one short line.", 'once');
      await pause(LAST_WORDS_MS, signal);
      const [error, message] = isDangerous
        ? ['DST_DANGEROUS_SPOT', 'She died again right after coming back.']
        : ['DST_DIED_TOO_OFTEN', 'She died too often.'];
      return this.endWith({ error, message });
    }
    await pause(DEAD_MS, signal);
    // She may have died while following the player into a cave.
    if (!(await this.crossing)) {
      await this.removeBody(survivor);
      this.enterBody(await this.createBody(RESPAWN_MS));
      await this.takeLight();
    }
    lives.respawns++;
    this.respawnedAt = Date.now();
    program.send({ type: 'dst-lives', ...lives });
    senses.noticed('You are back, with a new body.', 'once');
  }

  /** Regularly checks the world, the player and her dropped things. */
  private async watch(): Promise<void> {
    const { signal } = this.end;
    let hungryAt = 0;
    let darkAt = 0;
    let heardAt = 0;
    let silentLooks = 0;
    while (!signal.aborted) {
      await pause(LOOK_MS, signal).catch(() => {});
      if (signal.aborted || !this.isThere) continue;
      // Count looks: the clock continues while the computer sleeps.
      silentLooks = this.survivor.heardAt === heardAt ? silentLooks + 1 : 0;
      heardAt = this.survivor.heardAt;
      if (silentLooks >= MAX_SILENT_LOOKS) return this.endWith(WORLD_CLOSED);
      if (this.survivor.sight.lacksFood && Date.now() - hungryAt > HUNGRY_REPEAT_MS) {
        hungryAt = Date.now();
        this.arrival.senses.noticed(
          'You are hungry, and have nothing with you that you eat.',
          'soon',
        );
      }
      if (this.isPlayerInDark && Date.now() - darkAt > DARK_REPEAT_MS) {
        darkAt = Date.now();
        this.arrival.senses.noticed(
          'The player stands in the dark, and dies without a light.',
          'once',
        );
      }
      this.careForHerself();
      if (this.deeds > 0) continue;
      if (this.isFollowing && this.survivor.sight.frame?.self.follow === undefined) {
        this.crossing = this.goAfterPlayer();
        await this.crossing;
      } else if (this.canFetchThings && !this.isHalted) {
        this.deeds++;
        this.ready = this.fetchThings().finally(() => {
          this.deeds--;
        });
      }
    }
  }

  /**
   * How much of her health she has lost, if the weather harms her now. Only fires overheat her
   * outside the summer, and her body leaves those.
   */
  private get weatherHarm(): number {
    const { self, world } = this.survivor.sight.frame ?? {};
    const isTooHot = self?.overheating && world?.season === 'summer';
    return self && (self.freezing || self.rusting || isTooHot) ? 1 - self.hp / self.hpmax : 0;
  }

  /**
   * Makes a fire if the weather harms her, and gets food if she starves. Her mind may not act, and
   * ignores events after a while.
   */
  private careForHerself(): void {
    const { survivor, deeds } = this;
    const { hunger = 1, hungermax = 1 } = survivor.sight.frame?.self ?? {};
    const isHarmed = this.weatherHarm > (deeds > 0 ? ENDANGERED : HARMED);
    const isStarving = deeds === 0 && survivor.sight.lacksFood && hunger < STARVING * hungermax;
    if (!isHarmed && !isStarving) return;
    if (Date.now() - this.caredAt < CARE_REPEAT_MS) return;
    this.caredAt = Date.now();
    if (isHarmed) {
      void this.getHerself('a fire against the weather', (signal) => tendFire(survivor, signal));
    } else {
      void this.getHerself('something to eat', (signal) =>
        obtain(survivor, 'berries', MEAL, signal),
      );
    }
  }

  /** Gets weapon and armour before an attack, if she has none. */
  private async prepareToFight(): Promise<void> {
    const { survivor } = this;
    if (!this.isThere || isArmed(survivor)) return;
    this.isArming = true;
    await this.getHerself('weapon and armour', (signal) => arm(survivor, signal));
    this.isArming = false;
  }

  /** Interrupts her deeds until she has what she needs. Never rejects. */
  private getHerself(need: string, get: (signal: AbortSignal) => Promise<unknown>): Promise<void> {
    const { senses } = this.arrival;
    this.care.abort();
    this.rescue.abort();
    this.rescue = new AbortController();
    this.care = new AbortController();
    const signal = AbortSignal.any([this.care.signal, this.lost.signal]);
    this.deeds++;
    this.ready = get(signal)
      .then(
        () => senses.noticed(`You have got yourself ${need}.`, 'later'),
        (error) => {
          if (signal.aborted) return;
          const why = error instanceof Failure ? withPlainNames(error.message) : 'that went wrong';
          senses.noticed(`You need ${need}, but ${why}.`, 'soon');
        },
      )
      .finally(() => {
        this.deeds--;
      });
    return this.ready;
  }

  /** Replaces her body if the player has entered or left the caves. Returns whether it did. */
  private async goAfterPlayer(): Promise<boolean> {
    const { survivor: before, userid } = this;
    const isGone = async () => {
      const found = before.order('follow', { userid });
      return (await settlesWithin(found, PACKING_MS)) && !(await found).ok;
    };
    if (!userid || !(await isGone())) return false;
    let next: Survivor;
    try {
      // The program learns of the player's new place a little later.
      await pause(HEARTBEATS_MS, this.end.signal);
      if (!(await isGone())) return false;
      next = await this.createBody(OFFER_MS, { follow: true });
    } catch (error) {
      // The player is still loading, or has left.
      if (codeOf(error) || this.end.signal.aborted) return false;
      throw error;
    }
    const hasThings = before.sight.carried.length > 0;
    const isHandedOver = this.isThere && (await this.handOver(before, next));
    this.lost.abort();
    await this.removeBody(before, isHandedOver ? { empty: true } : {});
    this.enterBody(next);
    const where = next.sight.frame?.world.caves ? 'down into the caves' : 'up to the surface';
    const left = hasThings && !isHandedOver ? ' What you carried lies where you were before.' : '';
    this.arrival.senses.noticed(`You followed the player ${where}.${left}`, 'later');
    return true;
  }

  /** Hands the old body's things to the new one. Returns whether it got all of them. */
  private async handOver(before: Survivor, next: Survivor): Promise<boolean> {
    const packed = before.next('bag');
    void before.order('pack');
    if (!(await settlesWithin(packed, PACKING_MS))) return false;
    const { items, meters } = await packed;
    const unpacked = next.order('unpack', { items, meters });
    // If the old body dropped things that the new one gets later, they would exist twice.
    return (await settlesWithin(unpacked, UNPACKING_MS)) && (await unpacked).ok;
  }

  private get canFetchThings(): boolean {
    const world = this.survivor.sight.frame?.world;
    if (!this.grave || !world || world.caves !== this.grave.inCaves) return false;
    return world.caves || world.phase === 'day';
  }

  /** Returns to where she died and picks up her things. Never rejects. */
  private async fetchThings(): Promise<void> {
    const { grave, survivor, arrival } = this;
    if (!grave) return;
    this.grave = undefined;
    this.care = new AbortController();
    const signal = AbortSignal.any([this.lost.signal, this.rescue.signal, this.care.signal]);
    const { x, z, things } = grave;
    let hasSome = false;
    try {
      await survivor.do('goto', { x, z, range: 3, timeoutS: GRAVE_WALK_S }, signal);
      for (const [prefab, count] of things) {
        try {
          await survivor.do('gather', { prefab, count, lying: { x, z } }, signal);
          hasSome = true;
        } catch (error) {
          if (!(error instanceof Failure)) throw error;
        }
      }
    } catch (error) {
      // She died again on the way, or does something else first. Keep the place for the next attempt.
      if (!(error instanceof Failure)) {
        this.grave ??= grave;
        return;
      }
      arrival.senses.noticed(`You wanted to fetch your things, but ${error.message}.`, 'soon');
      return;
    }
    const what = hasSome
      ? 'You have your things back.'
      : 'Nothing of yours lies where you died any more.';
    arrival.senses.noticed(what, hasSome ? 'later' : 'soon');
  }
}
