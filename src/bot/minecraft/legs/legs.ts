import type { Bot } from 'mineflayer';
import { pause } from '../../../main/service/pause';
import { settlesWithin } from '../../../main/service/settlesWithin';
import { unlessAborted } from '../../../main/service/unlessAborted';
import { Failure } from '../../body';
import type { Claims } from '../land/claims';
import { type Goal, goals, Move, type Movements, Vec3 } from '../libraries';
import { doorOn, goThrough } from './doors';
import { climb, ladderOn } from './ladders';
import { Moves } from './moves';
import { stackInJumps } from './pillar';
import { isLoaded, type Place, Stage } from './stage';
import { holeAt, isEnclosed, MINE_STEPS } from './surroundings';
import { Halted, maxSearchSteps, walk } from './walk';

/** Enough steps to find the place nearest to an unreachable goal. */
const GLANCE_STEPS = 5000;
/** Enough steps to find a way out of a cave whose mouth is blocked. */
const EASY_STEPS = 1000;
/** Searches run in slices, so that they don't block anything else. */
const SLICE_MS = 15;
const SLICE_PAUSE_MS = 10;
const MAX_TRIES = 3;
const NEARER_MS = 30_000;
const CLIMB_MS = 240_000;
/** Limits the attempts to leave a hole: during a jump, she seems to be out. */
const MAX_CLIMBS = 5;
const LANDING_MS = 1000;
const HEALTHY = 12;
/** A fall that she survives if she is healthy. */
const DEEP_JUMP = 8;
const HIGHEST_CLIMB = 40;
const FOOT_STEPS = 5;
/** She goes to places farther away in stages, because no path search gets this far. */
const FAR = 80;
/** Before each stage, the land around her is loaded at least this far. */
const SURROUNDINGS = 32;
const LAND_MS = 5000;
/** Long paths are walked in parts of this length. */
const PART = 20;
/** How many stages in a row may bring her no nearer, as on the way around a mountain. */
const MAX_DETOURS = 8;

export interface GoOptions {
  signal: AbortSignal;
  /** Whether she may dig through natural earth and stone. */
  dig?: boolean;
  /** Whether she goes as near as possible if there is no way. The call then rejects there. */
  approach?: boolean;
  /** By default a minute. Each stage of a long way may take this long. */
  withinMs?: number;
}

/** Walks her anywhere. Opens doors, and digs if allowed. */
export class Legs {
  readonly moves: Moves;
  private reflex: Promise<void> | undefined;

  constructor(
    private readonly bot: Bot,
    claims: Claims,
  ) {
    this.moves = new Moves(bot, claims);
    bot.pathfinder.thinkTimeout = Infinity;
    bot.pathfinder.tickTimeout = 2 * SLICE_MS;
    stackInJumps(bot);
  }

  get isReflexRunning(): boolean {
    return this.reflex !== undefined;
  }

  /** Waits until no reflex controls her body. Call it before every action. */
  async untilFree(signal: AbortSignal): Promise<void> {
    while (this.reflex) await unlessAborted(this.reflex, signal);
    signal.throwIfAborted();
  }

  /** Interrupts everything and gives a reflex control of her body. */
  async runReflex<T>(reflex: () => Promise<T>): Promise<T> {
    while (this.reflex) await this.reflex;
    let release = () => {};
    this.reflex = new Promise((resolve) => {
      release = resolve;
    });
    this.halt();
    try {
      return await reflex();
    } finally {
      this.halt();
      this.reflex = undefined;
      release();
    }
  }

  /** Whether she holds on to a ladder. Digging takes five times as long there. */
  get isHanging(): boolean {
    const { position, onGround } = this.bot.entity;
    return !onGround && this.bot.blockAt(position, false)?.name === 'ladder';
  }

  halt(): void {
    if (this.bot.targetDigBlock) this.bot.stopDigging();
    this.bot.pathfinder.setGoal(null);
    this.bot.clearControlStates();
  }

  /** Goes near a place. Without `y`, any height there will do. */
  near({ x, y, z }: { x: number; y?: number; z: number }, range: number, options: GoOptions) {
    const goal =
      y === undefined ? new goals.GoalNearXZ(x, z, range) : new goals.GoalNear(x, y, z, range);
    return this.go(goal, options);
  }

  /**
   * Goes to a goal, however far away. Rejects with a `Failure` that tells her why she can't get
   * there.
   */
  async go(goal: Goal & Partial<Place>, options: GoOptions): Promise<void> {
    if (goal.x !== undefined) await this.comeInSight(goal as Place, options);
    await this.goOverKnownLand(goal, options);
  }

  /** Goes towards a place in stages, until she sees the land there. */
  private async comeInSight(to: Place, options: GoOptions): Promise<void> {
    const { bot } = this;
    const stepsLeft = () => Math.hypot(to.x - bot.entity.position.x, to.z - bot.entity.position.z);
    const starts: Vec3[] = [];
    let nearest = Infinity;
    for (let detours = 0; ; detours++) {
      if (stepsLeft() < FAR && isLoaded(bot, to)) return;
      // The land around her may still be on its way.
      await unlessAborted(settlesWithin(bot.waitForChunksToLoad(), LAND_MS), options.signal);
      if (stepsLeft() < SURROUNDINGS) return;
      if (stepsLeft() < nearest) {
        nearest = stepsLeft();
        detours = 0;
      }
      if (detours > MAX_DETOURS) throw new Failure('no_path', 'there is no way to walk there');
      const stage = new Stage(bot, to, starts);
      starts.push(bot.entity.position.clone());
      await this.goOverKnownLand(stage, options);
    }
  }

  private async goOverKnownLand(goal: Goal, options: GoOptions): Promise<void> {
    const { bot, moves } = this;
    const { signal, dig = false, approach = dig, withinMs = 60_000 } = options;
    let until = Date.now() + withinMs;
    let isNearer = false;
    let climbs = 0;
    let highest = -Infinity;
    for (let tries = 0; ; ) {
      const pausedAt = Date.now();
      await this.untilFree(signal);
      // Don't count the time that a reflex took, such as a fight.
      until += Date.now() - pausedAt;
      if (this.isAt(goal)) return;
      if (Date.now() > until) throw new Failure('timeout', 'it takes too long to get there');
      await this.land(signal);
      const leaves = async (maxSteps?: number) => {
        if (climbs >= MAX_CLIMBS || !(await this.leaveHole(goal, signal, maxSteps))) return false;
        const { y } = bot.entity.position;
        if (y > highest + 1) highest = y;
        else climbs++;
        until = Date.now() + withinMs;
        return true;
      };
      if (await leaves()) continue;
      const here = bot.entity.position.floored();
      const isShut = isEnclosed(goal, here, moves.plan);
      const isOver = isNearer || (isShut && this.isBelow(goal));
      if (!dig && (approach ? isOver : isShut))
        throw new Failure('no_path', 'there is no way to walk there');
      const maxSteps = isShut ? GLANCE_STEPS : maxSearchSteps(moves.plan);
      const plan = await this.plan(goal, moves.plan, signal, maxSteps);
      const isFound = plan.status === 'success';
      // All the ground that she can walk on has been searched.
      if (plan.status === 'noPath' && (await leaves(MINE_STEPS))) continue;
      if (!isFound && !approach) throw new Failure('no_path', 'there is no way to walk there');
      const last = plan.path.at(-1);
      if (!isFound && !isNearer && last && plan.path.length > 3) {
        // Walk as near as possible first, and dig only the rest.
        isNearer = true;
        const nearer = new goals.GoalBlock(last.x, last.y, last.z);
        await this.goOverKnownLand(nearer, { signal, withinMs: NEARER_MS }).catch(() =>
          signal.throwIfAborted(),
        );
        continue;
      }
      if (!isFound && !dig) throw new Failure('no_path', 'there is no way to walk there');
      try {
        const door = isFound ? doorOn(bot, plan.path) : undefined;
        const ladder = isFound ? ladderOn(bot, plan.path) : undefined;
        if (ladder && ladder.steps <= (door?.steps ?? Infinity)) {
          await this.step(ladder.before, signal);
          await climb(bot, ladder, signal);
          continue;
        }
        if (door) {
          await this.step(door.before, signal);
          await goThrough(bot, door, signal);
          continue;
        }
        const usable = isFound ? moves.walk : moves.dig;
        // Keep to the planned path: a new search would first lead her up to any obstacle.
        for (let i = PART; isFound && i < plan.path.length; i += PART) {
          // Stop if somebody whom she follows has moved on.
          if (!last || !goal.isEnd(last)) break;
          const { x, y, z } = plan.path[i] ?? last;
          const part = new goals.GoalNear(x, y, z, 1);
          await walk(bot, part, { moves: usable, signal, withinMs: until - Date.now() });
        }
        await walk(bot, goal, { moves: usable, signal, withinMs: until - Date.now() });
        if (this.isAt(goal)) return;
      } catch (error) {
        signal.throwIfAborted();
        // A reflex took over. Continue after it.
        if (this.isReflexRunning) continue;
        if (!(error instanceof Halted)) throw error;
        if (error.why === 'no way') throw new Failure('no_path', 'there is no way to get there');
      }
      if (++tries > MAX_TRIES) throw new Failure('no_path', 'no way was found to get there');
      await pause(300, signal);
    }
  }

  /**
   * Waits for the end of a jump: no path starts in the air, and digging takes five times as long
   * there.
   */
  async land(signal: AbortSignal): Promise<void> {
    const { bot } = this;
    const { entity } = bot;
    const swims = () => (entity as { isInWater?: boolean }).isInWater;
    const isInAir = () => !entity.onGround && !swims() && !this.isHanging;
    for (let ms = 0; ms < LANDING_MS && isInAir(); ms += 50) await pause(50, signal);
  }

  /** Whether no other ground is much nearer to the goal. Searching for one takes a while. */
  private isBelow({ x = Infinity, z = Infinity }: Goal & Partial<Vec3>): boolean {
    const { position } = this.bot.entity;
    return Math.hypot(x - position.x, z - position.z) < FOOT_STEPS;
  }

  private isAt(goal: Goal): boolean {
    const { position } = this.bot.entity;
    // On a slab or a path she stands a little above the cell's floor.
    return [0, 0.5].some((up) => goal.isEnd(nodeAt(position.offset(0, up, 0))));
  }

  /** Plans a path without moving. */
  private async plan(goal: Goal, moves: Movements, signal: AbortSignal, maxSteps: number) {
    const search = this.bot.pathfinder.getPathFromTo(moves, this.bot.entity.position, goal, {
      optimizePath: false,
      tickTimeout: SLICE_MS,
    });
    for (;;) {
      const { result } = search.next().value;
      if (result.status !== 'partial' || result.visitedNodes > maxSteps) return result;
      await pause(SLICE_PAUSE_MS, signal);
    }
  }

  /** Goes to the exact middle of a cell. */
  private async step(cell: Vec3, signal: AbortSignal): Promise<void> {
    if (this.bot.entity.position.distanceTo(cell.offset(0.5, 0, 0.5)) < 0.6) return;
    const goal = new goals.GoalBlock(cell.x, cell.y, cell.z);
    await walk(this.bot, goal, { moves: this.moves.walk, signal, withinMs: NEARER_MS });
  }

  /**
   * Leaves a hole by digging, stacking blocks or a jump that hurts. Returns `false` if she isn't in
   * one.
   */
  private async leaveHole(goal: Goal, signal: AbortSignal, maxSteps?: number): Promise<boolean> {
    const { bot, moves } = this;
    const here = bot.entity.position.floored();
    const hole = holeAt(here, moves.plan, maxSteps);
    if (!hole || [...hole].some((cell) => goal.isEnd(cellAt(cell)))) return false;
    const isOut = new Map<string, boolean>();
    const surface = this.surfaceAround(here);
    // Prefer the way straight up or down, or the search would try all the earth around.
    const effort = bot.inventory.items().some(({ name }) => name.endsWith('pickaxe')) ? 20 : 70;
    const exit = {
      heuristic: ({ y }: Move) => Math.abs(surface - y) * effort,
      hasChanged: () => false,
      isValid: () => true,
      isEnd: ({ x, y, z }: Move) => {
        const key = `${x},${y},${z}`;
        if (hole.has(key)) return false;
        const known = isOut.get(key);
        if (known !== undefined) return known;
        const other = holeAt(new Vec3(x, y, z), moves.plan, maxSteps);
        for (const cell of other ?? []) isOut.set(cell, false);
        isOut.set(key, !other);
        return !other;
      },
    };
    // Rock takes long to dig, so first look for a way out through a little earth.
    const nearest = { ...exit, heuristic: () => 0 };
    const easy = await this.plan(nearest, moves.dig, signal, EASY_STEPS);
    if (easy.status === 'success') exit.heuristic = nearest.heuristic;
    const drop = moves.dig.maxDropDown;
    if (bot.health > HEALTHY) {
      const { status } = await this.plan(exit, moves.dig, signal, GLANCE_STEPS);
      if (status !== 'success') moves.dig.maxDropDown = DEEP_JUMP;
    }
    try {
      await walk(bot, exit, { moves: moves.dig, signal, withinMs: CLIMB_MS });
    } catch {
      signal.throwIfAborted();
      const isHigher = bot.entity.position.y > here.y + 1;
      if (!this.isReflexRunning && !isHigher) {
        throw new Failure('no_path', 'you are shut in here and find no way out');
      }
    } finally {
      moves.dig.maxDropDown = drop;
    }
    return true;
  }

  /** Returns the usual height of the ground around her, which may be above or below her. */
  private surfaceAround({ x, y, z }: Vec3): number {
    const heights: number[] = [];
    for (let dx = -6; dx <= 6; dx += 3) {
      for (let dz = -6; dz <= 6; dz += 3) {
        let top = y + HIGHEST_CLIMB;
        const isFree = () =>
          this.bot.blockAt(new Vec3(x + dx, top - 1, z + dz), false)?.boundingBox !== 'block';
        while (top > y - HIGHEST_CLIMB && isFree()) top--;
        heights.push(top);
      }
    }
    heights.sort((one, other) => one - other);
    return heights[heights.length >> 1] ?? y;
  }
}

/** Returns a place as a step of a path. */
export const nodeAt = ({ x, y, z }: Vec3) => new Move(x, y, z, 0, 0);

const cellAt = (key: string): Move => {
  const [x = 0, y = 0, z = 0] = key.split(',').map(Number);
  return new Move(x, y, z, 0, 0);
};
