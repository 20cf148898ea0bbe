import type { Entity } from 'prismarine-entity';
import { Failure } from '../../body';
import { isLog, plain } from '../land/blocks';
import { isEntrusted, isOwned, ownedAdvice } from '../owned';
import { distanceFrom } from '../sight';
import { craft } from './craft';
import { conjure, isCreative } from './creative';
import { Finds } from './finds';
import { type Gathering, gather } from './gather';
import type { Hands } from './hands';
import { hunt, preyFor } from './hunt';
import { amount } from './itemWords';
import { lookFor } from './lookFor';
import { type Means, partsOf, planFor, type Step, spentFor, type Wish } from './plan';
import { Shafts } from './shafts';
import { smelt, takeLeft } from './smelt';
import { adviceFor, isOre, liesDeep, sourceOf } from './sources';
import { Stations } from './stations';
import { tunnel } from './tunnel';

/** A plan has about twenty steps. Far more mean that she is going in circles. */
const MAX_STEPS = 80;
const FRESH_MS = 15_000;
const AXE = /^(?!golden).*_axe$/;
const MANY_LOGS = 14;
export const WOODEN = /planks$|log$/;
const SIGHT = 40;
const MAX_LOGS = 300;

interface Permissions {
  /** Whether she may dig for what is deep underground. */
  mayMine?: boolean;
  /** Whether she may also hunt others' animals. */
  mayHuntAll?: boolean;
}

/** Gets items, with all the parts and tools that they need. */
export class Workshop {
  private readonly stations: Stations;
  /** The distances to items. They are cached because a search is slow and plans ask often. */
  private distances = { at: 0, steps: new Map<string, number | undefined>() };
  /** The blocks that she couldn't reach. */
  private givenUp = new Set<string>();
  /** The items that were in sight but out of reach. */
  private unreachable = new Set<string>();
  private escaped = new Set<Entity>();
  private mayHuntAll = false;

  constructor(private readonly hands: Hands) {
    this.stations = new Stations(hands);
  }

  /** Resolves once she has all these items. */
  async obtain(
    wishes: readonly Wish[],
    signal: AbortSignal,
    permissions: Permissions = {},
  ): Promise<void> {
    if (isCreative(this.hands)) return conjure(wishes, this.hands, signal);
    this.mayHuntAll = permissions.mayHuntAll === true;
    this.givenUp = new Set();
    this.unreachable = new Set();
    this.escaped = new Set();
    this.distances.at = 0;
    const shafts = new Shafts(this.hands);
    try {
      await this.work(wishes, signal, permissions);
      await shafts.cover(signal);
    } finally {
      shafts.end();
    }
  }

  /** Whether getting these items uses up anything that she keeps for the player. */
  spendsEntrusted(wishes: readonly Wish[]): boolean {
    const { self, bag } = this.hands;
    const entrusted = [...bag.contents.keys()].filter((name) => isEntrusted(self, name));
    if (entrusted.length === 0 || isCreative(this.hands)) return false;
    const spent = spentFor(wishes, this.means());
    return entrusted.some((name) => spent.includes(name));
  }

  /** Plans and takes one step after the other, until nothing is left to do. */
  private async work(
    wishes: readonly Wish[],
    signal: AbortSignal,
    permissions: Permissions,
  ): Promise<void> {
    for (let steps = 0; steps < MAX_STEPS; steps++) {
      await this.hands.self.legs.untilFree(signal);
      await takeLeft(this.hands, signal);
      const means = this.means();
      const plan = planFor(wishes, means);
      if (!plan) throw noPlan(wishes, means);
      if (!permissions.mayMine) refuseToMine(plan, means);
      // Animals wander off while she makes tools, so hunt them first.
      const step = plan.find((one) => this.isHuntInSight(one)) ?? plan[0];
      if (!step || step.do === 'gather') await this.stations.packUp(signal);
      if (!step) return;
      if (this.isWorthAnAxe(step))
        await this.obtain([{ items: this.axes, count: 1 }], signal, permissions);
      else await this.takeOn(step, wishes, signal);
    }
    throw new Failure('error', 'you were going in circles');
  }

  /** Takes a step. If too little is in sight, the next plan digs or searches for the rest. */
  private async takeOn(step: Step, wishes: readonly Wish[], signal: AbortSignal): Promise<void> {
    if (step.do !== 'gather') return this.make(step, signal);
    const { items, count } = step;
    const [name = ''] = items;
    const isInSight = this.isInSight(items);
    try {
      await this.take(step, isInSight, signal);
    } catch (error) {
      if (!(error instanceof Failure)) throw error;
      this.distances.at = 0;
      if (error.reason === 'partial') return;
      if (isInSight && error.reason !== 'refused' && !this.unreachable.has(name)) {
        this.unreachable.add(name);
        return;
      }
      if (wishes.some((wish) => wish.items.includes(name))) throw error;
      throw new Failure(error.reason, `that takes ${amount(count, name)} more: ${error.message}`);
    }
  }

  /** Returns the kind that is most common here, so that a building looks uniform. */
  kindOf(names: readonly string[]): string {
    const { bot, claims, land } = this.hands.self;
    const logs = land.find(claims.logs, SIGHT, MAX_LOGS);
    const around = logs.map((at) => bot.blockAt(at, false)?.name ?? '');
    const worth = (name: string) => {
      const log = name.replace(/_[a-z]+$/, '_log');
      const here = around.filter((other) => other === log).length;
      return here + this.hands.bag.count([log]) + this.hands.bag.count([name]);
    };
    return names.reduce((best, name) => (worth(name) > worth(best) ? name : best));
  }

  private get axes(): string[] {
    return Object.keys(this.hands.self.bot.registry.itemsByName).filter((name) => AXE.test(name));
  }

  /** Returns the tools that these blocks require, or axes if they contain many logs. */
  toolsFor(blocks: readonly string[]): string[] {
    const { blocksByName, items } = this.hands.self.bot.registry;
    const needed = blocks.map((name) => blocksByName[name]?.harvestTools).find(Boolean);
    if (needed) return Object.keys(needed).map((id) => items[Number(id)]?.name ?? '');
    return blocks.filter((name) => WOODEN.test(name)).length > MANY_LOGS ? this.axes : [];
  }

  /** Whether to make an axe first. It halves the time for many trees. */
  private isWorthAnAxe(step: Step): boolean {
    const isFelling = step.do === 'gather' && isLog(step.items[0] ?? '');
    if (!isFelling || step.count < MANY_LOGS || this.hands.bag.count(this.axes) > 0) return false;
    return !this.spendsEntrusted([{ items: this.axes, count: 1 }]);
  }

  private means(): Means {
    if (Date.now() - this.distances.at > FRESH_MS)
      this.distances = { at: Date.now(), steps: new Map() };
    const { steps } = this.distances;
    return {
      registry: this.hands.self.bot.registry,
      bag: this.hands.bag.contents,
      hasStation: (name) => this.stations.has(name),
      stepsTo: (item) => {
        if (!steps.has(item)) steps.set(item, this.stepsTo(item));
        return steps.get(item);
      },
    };
  }

  private stepsTo(item: string): number | undefined {
    const { bot } = this.hands.self;
    const source = sourceOf(bot.registry, item);
    if (source?.kind === 'block') return new Finds(this.hands, [item], this.givenUp).steps;
    const all = source ? preyFor(this.hands, source.names, this.mayHuntAll) : [];
    const prey = all.find((one) => !this.escaped.has(one));
    return prey && distanceFrom(bot, prey);
  }

  private async make(step: Exclude<Step, { do: 'gather' }>, signal: AbortSignal): Promise<void> {
    const { hands, stations } = this;
    const { entrusted } = hands.self.kept;
    const before = hands.bag.contents;
    try {
      if (step.do === 'craft') await craft(step, hands, stations, signal);
      else await smelt(step, hands, stations, signal);
    } finally {
      // What is made of the player's things belongs to the player.
      const after = hands.bag.contents;
      const used = [...before].filter(([name, count]) => count > (after.get(name) ?? 0));
      if (used.some(([name]) => entrusted.has(name))) entrusted.add(step.item);
    }
  }

  private isHuntInSight(step: Step): boolean {
    if (step.do !== 'gather') return false;
    const source = sourceOf(this.hands.self.bot.registry, step.items[0] ?? '');
    return source?.kind === 'animal' && this.isInSight(step.items);
  }

  private isInSight = (items: readonly string[]) =>
    items.some((item) => this.stepsTo(item) !== undefined);

  private async take(step: Gathering, isInSight: boolean, signal: AbortSignal): Promise<void> {
    const { hands } = this;
    const [name = ''] = step.items;
    const source = sourceOf(hands.self.bot.registry, name);
    if (!isInSight) {
      if (source?.names.some(isOre)) return tunnel(step, hands, signal);
      const animals = source?.kind === 'animal' ? source.names : [];
      if (preyFor(hands, animals, true).some((one) => isOwned(hands.self, one))) {
        throw new Failure('refused', ownedAdvice(animals));
      }
      await lookFor(plain(name), () => this.isInSight(step.items), hands.self, signal);
    }
    const { givenUp, escaped, mayHuntAll } = this;
    if (source?.kind === 'block') return gather(step, hands, signal, givenUp);
    return hunt({ ...step, animals: source?.names ?? [], mayHuntAll, escaped }, hands, signal);
  }
}

/** Refuses before she makes all the tools for it. */
function refuseToMine(plan: readonly Step[], means: Means): void {
  for (const step of plan) {
    const [item = ''] = step.do === 'gather' ? step.items : [];
    if (!liesDeep(item) || means.stepsTo(item) !== undefined) continue;
    const advice =
      'it lies deep underground. Offer to dig a mine for it: with a yes, get it with mine: true';
    throw new Failure('target_not_found', `there is no ${plain(item)} in sight; ${advice}`);
  }
}

function noPlan(wishes: readonly Wish[], means: Means): Failure {
  const { registry } = means;
  const missing = wishes.find((wish) => !planFor([wish], means)) ?? wishes[0];
  const items = missing?.items ?? [];
  const parts = items.flatMap((item) => partsOf(registry, item));
  const obstacle = [...items, ...parts].find(adviceFor);
  const needs = obstacle && !items.includes(obstacle) ? `it takes ${plain(obstacle)}, and ` : '';
  const why = obstacle ? `${needs}${adviceFor(obstacle)}` : 'you know no way to get it';
  return new Failure('target_not_found', `no ${plain(items[0] ?? '')}: ${why}`);
}
