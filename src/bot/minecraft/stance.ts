import type { Bot } from 'mineflayer';
import type { Entity } from 'prismarine-entity';
import { loggerFor } from '../../main/service/log';
import { pause } from '../../main/service/pause';
import { Failure, type Senses } from '../body';
import type { Errands } from './errands';
import type { Post } from './kept';
import { seek } from './legs/appear';
import { obstacleTo } from './legs/obstacle';
import { walk } from './legs/walk';
import { type Goal, goals, type Move, Vec3 } from './libraries';
import { searchPlayer } from './search';
import type { Self } from './self';
import { distanceFrom, isCovered, isInSameRoom, sees } from './sight';

const BEAT_MS = 400;
const WALK_MS = 30_000;
/** How far away somebody may be before she follows, and how near she then comes. */
const FOLLOW = { from: 4.5, to: 3 };
const NEAR = { from: 14, to: 7 };
/** The wait before she tries again to reach somebody behind a wall. */
const PEEK_MS = 8000;
const RETRY_MS = 2000;
/** The wait before she tries again to return to her post. Only changes to the land open a way. */
const POST_RETRY_MS = 30_000;
const IN_THE_WAY = 1.3;
const ASIDE = 2;
const ASIDE_MS = 2000;
const POST = 3;
const GLANCE_STEPS = 12;
const STROLL_MS = 3000;
/** How long she stays where she was sent before she goes back. */
const LINGER_MS = 10_000;
const HEARING_STEPS = 20;
const LISTEN_MS = 3000;
const ARRIVE_MS = 2000;
const LOOK_MS = 600;
/**
 * After this time without a path to somebody, she says so. Then she doesn't repeat it for a while.
 */
const LOST_MS = 12_000;
const REPEAT_AFTER_MS = 180_000;

const log = loggerFor('stance');

/** The goal of being near somebody who may move, on the same side of any wall. */
class Reach implements Goal {
  private from: Vec3;
  private isIndoors: boolean;

  constructor(
    private readonly bot: Bot,
    private readonly somebody: Entity,
    private readonly steps: number,
  ) {
    this.from = somebody.position.clone();
    this.isIndoors = isCovered(bot, somebody.position);
  }

  // `isEnclosed` searches from here.
  get x(): number {
    return this.somebody.position.x;
  }
  get y(): number {
    return this.somebody.position.y;
  }
  get z(): number {
    return this.somebody.position.z;
  }
  get rangeSq(): number {
    return this.steps ** 2;
  }

  heuristic = (step: Move): number => Math.max(0, this.distance(step) - this.steps);
  isEnd = (step: Move): boolean => this.distance(step) <= this.steps && this.isBeside(step);

  /**
   * Whether the current path still fits. If the other has gone in or out, it must lead through a
   * door.
   */
  isValid(): boolean {
    const before = this.isIndoors;
    this.isIndoors = isCovered(this.bot, this.somebody.position);
    return this.isIndoors === before;
  }

  hasChanged(): boolean {
    const { x, z } = this;
    const hasMoved = Math.hypot(this.from.x - x, this.from.z - z) > 3;
    if (hasMoved) this.from = this.somebody.position.clone();
    return hasMoved;
  }

  private isBeside({ x, y, z }: Move): boolean {
    return isInSameRoom(this.bot, this.somebody, new Vec3(x + 0.5, y, z + 0.5));
  }

  /** Counts a difference in height as a longer way. */
  private distance({ x, y, z }: Move): number {
    const { position } = this.somebody;
    return Math.hypot(x + 0.5 - position.x, (y - position.y) * 1.5, z + 0.5 - position.z);
  }
}

/** Decides where she is between two deeds. */
export class Stance {
  private now: Post;
  /** Where she stands while the program pauses her. */
  private pausedPost: Post | undefined;
  private readonly timer: NodeJS.Timeout;
  private errand: AbortController | undefined;
  private deeds = 0;
  private lostSince = 0;
  /** Whether she was told to follow somebody who is out of sight. */
  private isCalled = false;
  private glanceAt = 0;
  private strollAt = 0;
  private peekAt = 0;
  private retryAt = 0;
  /** The post to which she found no way back. */
  private lostPost: Post | undefined;
  private lingersUntil = 0;
  /** When to search for somebody out of sight. People appear a moment after she has joined. */
  private searchAt = Date.now() + ARRIVE_MS;

  constructor(
    private readonly self: Self,
    private readonly errands: Errands,
    private readonly senses: Senses,
  ) {
    this.now = self.kept.post;
    this.timer = setInterval(() => void this.idle(), BEAT_MS);
  }

  /** Her current behaviour, for the model. */
  get words(): string {
    const { now, isBusy, companion } = this;
    if (this.hasLost && companion !== undefined) {
      const who = this.self.company.call(companion);
      return `You have lost ${who}, and wait here until they are back.`;
    }
    if (now.kind === 'follow') {
      const who = this.self.company.call(now.who);
      return isBusy ? `You follow ${who} again once you are done.` : `You follow ${who}.`;
    }
    if (isBusy) return '';
    return now.kind === 'stay' ? 'You wait where you are.' : 'You hang around near the player.';
  }

  follow(who: string): void {
    this.lostSince = 0;
    this.isCalled = this.self.company.bodyOf(who) === undefined;
    this.obey({ kind: 'follow', who });
  }

  stayNear(): void {
    this.obey({ kind: 'near' });
  }

  /** Waits here. Returns whether she leaves something undone for that. */
  stay(): boolean {
    this.obey(this.here);
    return this.errands.hold();
  }

  /** Changes her post, also for after a lost connection or a night outside the world. */
  private obey(post: Post): void {
    this.self.kept.post = post;
    this.searchAt = 0;
    this.change(post);
  }

  private get here(): Post {
    return { kind: 'stay', at: this.self.bot.entity.position.clone() };
  }

  /** The name in the game of the person near whom she stays. */
  private get companion(): string | undefined {
    const { now } = this;
    if (now.kind === 'stay') return undefined;
    return now.kind === 'follow' ? now.who : this.self.company.playerName;
  }

  /** Whether she has searched in vain for the one whom she follows. */
  private get hasLost(): boolean {
    return this.searchAt === Infinity;
  }

  /** Waits here until the returned function is called. */
  stand(isPaused = false): () => void {
    const before = this.now;
    const post = this.here;
    if (isPaused) this.pausedPost = post;
    this.change(post);
    this.errands.hold();
    return () => {
      if (this.now !== post) return;
      this.change(before);
      this.errands.release();
    };
  }

  /** Whether she is only following the player. */
  get isFollowing(): boolean {
    const { now, deeds, self } = this;
    return now.kind === 'follow' && now.who === self.company.playerName && deeds === 0;
  }

  /** Stays here for a while before she returns to the player. */
  linger(): void {
    this.lingersUntil = Date.now() + LINGER_MS;
  }

  get isBusy(): boolean {
    return this.deeds > 0;
  }

  get isStaying(): boolean {
    return this.now.kind === 'stay';
  }

  /** Runs a deed, and resumes the stance afterwards. */
  async pauseFor<T>(deed: () => Promise<T>): Promise<T> {
    this.deeds++;
    this.errand?.abort();
    try {
      return await deed();
    } finally {
      this.deeds--;
    }
  }

  /** Turns to a speaker, unless she would fall off a ladder. Never rejects. */
  async lookAt(name: string): Promise<void> {
    const { bot, company, legs } = this.self;
    const speaker = company.bodyOf(name);
    if (
      !speaker ||
      legs.isReflexRunning ||
      legs.isHanging ||
      bot.isSleeping ||
      distanceFrom(bot, speaker) > HEARING_STEPS
    )
      return;
    if (!sees(bot, speaker)) return;
    this.glanceAt = Date.now() + LISTEN_MS;
    const look = () => bot.lookAt(speaker.position.offset(0, 1.6, 0), true).catch(() => {});
    // Let her dig on: after an interruption, she would have to start the block again.
    if (bot.targetDigBlock || !bot.pathfinder.isMoving()) return look();
    const { signal } = new AbortController();
    await legs.runReflex(() => look().then(() => pause(LOOK_MS, signal)));
  }

  end(): void {
    clearInterval(this.timer);
    this.errand?.abort();
  }

  private change(post: Post): void {
    this.now = post;
    this.lingersUntil = 0;
    this.retryAt = 0;
    this.errand?.abort();
    if (post.kind !== 'stay') this.errands.release();
  }

  /** Never rejects. */
  private async idle(): Promise<void> {
    const { bot, legs } = this.self;
    if (this.deeds > 0 || this.errand || legs.isReflexRunning || bot.isSleeping || bot.health <= 0)
      return;
    this.errand = new AbortController();
    const { signal } = this.errand;
    try {
      if (this.errands.arePending && this.now !== this.pausedPost) await this.errands.run(signal);
      else await this.keepPlace(signal);
    } catch (error) {
      if (!(error instanceof Failure) && !signal.aborted) log.warn(String((error as Error).stack));
    } finally {
      this.errand = undefined;
    }
  }

  private async keepPlace(signal: AbortSignal): Promise<void> {
    const { bot, company } = this.self;
    const { now } = this;
    if (now.kind === 'stay') {
      const isAway = now.at.distanceTo(bot.entity.position) > POST;
      if (isAway && Date.now() >= this.retryAt) await this.returnTo(now, signal);
      return this.glance();
    }
    if (Date.now() < this.lingersUntil) return this.glance();
    const who = this.companion;
    const friend = who === undefined ? undefined : company.bodyOf(who);
    const { from, to } = now.kind === 'follow' ? FOLLOW : NEAR;
    if (!friend) {
      // If she has gone far away by herself, she returns to where she last saw the player.
      const isSought = now.kind === 'follow' || company.lastSeen !== undefined;
      if (who === undefined || !isSought || Date.now() < this.searchAt) return this.glance();
      return this.seek(who, signal);
    }
    if (this.hasLost) {
      const name = company.call(friend.username ?? '');
      const what = now.kind === 'follow' ? ', and you follow again' : '';
      this.senses.noticed(`${name} is back in sight${what}.`, 'later');
    }
    this.searchAt = 0;
    const distance = distanceFrom(bot, friend);
    if (distance > from)
      return Date.now() < this.retryAt ? undefined : this.comeTo(friend, to, signal);
    // The player is near, but behind a wall.
    const isHidden = now.kind === 'follow' && !isInSameRoom(bot, friend);
    if (isHidden && Date.now() > this.peekAt) {
      this.peekAt = Date.now() + PEEK_MS;
      await this.comeTo(friend, to, signal);
      this.peekAt = 0;
    }
    this.lostSince = 0;
    if (distance < IN_THE_WAY) return this.giveWay(friend, signal);
    if (Date.now() > this.strollAt) return this.stroll(friend, from, signal);
    return this.glance();
  }

  private async returnTo(
    post: Extract<Post, { kind: 'stay' }>,
    signal: AbortSignal,
  ): Promise<void> {
    try {
      await this.self.legs.near(post.at, 1, { signal, withinMs: WALK_MS });
      this.lostPost = undefined;
    } catch (error) {
      signal.throwIfAborted();
      this.retryAt = Date.now() + POST_RETRY_MS;
      if (error instanceof Failure && this.lostPost !== post) {
        this.lostPost = post;
        this.senses.count('stuck');
        this.senses.noticed(`You can't get back to where you wait: ${error.message}.`, 'soon');
      }
      throw error;
    }
  }

  private async comeTo(friend: Entity, steps: number, signal: AbortSignal): Promise<void> {
    try {
      await this.self.legs.go(new Reach(this.self.bot, friend, steps), {
        signal,
        withinMs: WALK_MS,
        approach: true,
      });
      this.lostSince = 0;
    } catch (error) {
      signal.throwIfAborted();
      this.retryAt = Date.now() + RETRY_MS;
      this.lostSince ||= Date.now();
      if (Date.now() - this.lostSince > LOST_MS) {
        this.lostSince = Date.now() + REPEAT_AFTER_MS;
        this.senses.count('stuck');
        this.senses.noticed(`You can't get closer: ${obstacleTo(this.self, friend)}.`, 'soon');
      }
      throw error;
    }
  }

  private async seek(who: string, signal: AbortSignal): Promise<void> {
    const { company } = this.self;
    const { playerLabel, playerName } = company;
    const isFound =
      (await seek(this.self, who, signal)) ||
      (this.isCalled && who === playerName && (await searchPlayer(this.self, signal)));
    this.isCalled = false;
    if (isFound) return;
    const name = company.call(who);
    if (playerName !== undefined && who !== playerName) {
      this.senses.noticed(
        `You have lost ${name} out of sight, and go back to ${playerLabel}.`,
        'soon',
      );
      return this.follow(playerName);
    }
    this.searchAt = Infinity;
    this.senses.noticed(
      `You have lost ${name} out of sight, and wait here until they are back.`,
      'soon',
    );
  }

  /** Steps aside, but stays in the room. */
  private async giveWay({ position }: Entity, signal: AbortSignal): Promise<void> {
    const { bot, legs } = this.self;
    const aside: Goal = {
      heuristic: () => 0,
      isEnd: ({ x, z }) => Math.hypot(x + 0.5 - position.x, z + 0.5 - position.z) > ASIDE,
      hasChanged: () => false,
      isValid: () => true,
    };
    const options = { moves: legs.moves.walk, signal, withinMs: ASIDE_MS };
    await walk(bot, aside, options).catch(() => signal.throwIfAborted());
  }

  /** Takes a few steps over level ground, but stays close enough to the player. */
  private async stroll(friend: Entity, distance: number, signal: AbortSignal): Promise<void> {
    const { bot, legs } = this.self;
    this.strollAt = Date.now() + 10_000 + Math.random() * 20_000;
    const angle = Math.random() * 2 * Math.PI;
    const steps = 1 + Math.random() * (distance / 3);
    const me = bot.entity.position.floored();
    const spot = me.offset(Math.cos(angle) * steps, 0, Math.sin(angle) * steps).floored();
    const middle = spot.offset(0.5, 0, 0.5);
    const apart = middle.distanceTo(friend.position);
    const ground = bot.blockAt(spot.offset(0, -1, 0), false);
    const isGround = ground?.boundingBox === 'block' && ground.name !== 'farmland';
    if (apart < ASIDE || apart > distance || !isGround) return;
    if (!isInSameRoom(bot, friend, middle) || !sees(bot, { position: middle })) return;
    const goal = new goals.GoalBlock(spot.x, spot.y, spot.z);
    const options = { moves: legs.moves.walk, signal, withinMs: STROLL_MS };
    await walk(bot, goal, options).catch(() => signal.throwIfAborted());
  }

  /** Looks at the player, an animal or the land, as people do. */
  private async glance(): Promise<void> {
    const { bot, company, creatures } = this.self;
    if (Date.now() < this.glanceAt) return;
    this.glanceAt = Date.now() + 2500 + Math.random() * 5000;
    const isNear = (one: Entity) => distanceFrom(bot, one) < GLANCE_STEPS && sees(bot, one);
    const { player } = company;
    if (player && isNear(player) && Math.random() < 0.4) {
      return bot.lookAt(player.position.offset(0, 1.6, 0));
    }
    const animal = Math.random() < 0.5 && creatures.all.find(isNear);
    if (animal) return bot.lookAt(animal.position.offset(0, (animal.height || 1) / 2, 0));
    const { yaw } = bot.entity;
    await bot.look(yaw + (Math.random() - 0.5) * 3, Math.random() * 0.5 - 0.15);
  }
}
