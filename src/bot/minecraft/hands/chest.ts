import type { Chest as ChestWindow } from 'mineflayer';
import type { Item } from 'prismarine-item';
import { ASK_FIRST } from '../../allowed';
import { Failure } from '../../body';
import { plain } from '../land/blocks';
import { describeWay } from '../land/directions';
import { goals, type Vec3 } from '../libraries';
import type { Wanted } from './bag';
import type { Hands } from './hands';
import { amount, amounts, total } from './itemWords';
import { openBlock } from './openBlock';

const SIGHT = 64;
const NEAR = 32;
const MAX_CHESTS = 6;
const HOME_STEPS = 6;
/** The greatest distance between the player and "this chest". */
const BESIDE_PLAYER = 4;
const WALK_MS = 30_000;
const CHEST = /^(chest|trapped_chest|barrel)$/;

/** The items that one call has moved, by chest. An interrupted call continues from there. */
export type Moves = Map<string, { at: Vec3; counts: Map<string, number> }>;

const totalOf = (moves: Moves) =>
  [...moves.values()].reduce((sum, { counts }) => sum + total(counts), 0);

function noteMove(moves: Moves, at: Vec3, item: string, count: number): void {
  const move = moves.get(`${at}`) ?? { at, counts: new Map<string, number>() };
  move.counts.set(item, (move.counts.get(item) ?? 0) + count);
  moves.set(`${at}`, move);
}

interface Search {
  signal: AbortSignal;
  /** The chest that the player means. */
  meant?: Vec3 | undefined;
  /** The items to take out. */
  items?: readonly string[];
  isAllowed?: boolean;
}

/** Uses the chests around her, and respects whose things are in them. */
export class Chests {
  /** The chests with items that she may take only with a permission. With it, she returns there. */
  private readonly refusals = new Map<string, Vec3>();

  constructor(private readonly hands: Hands) {}

  /** What she may put away or hand over: everything except her own tools and food. */
  get spare(): Wanted {
    const { bag, self } = this.hands;
    const { spare } = bag;
    const { borrowed } = self.kept;
    const limits = new Map([...borrowed].filter(([name]) => !spare.includes(name)));
    return { names: [...spare, ...limits.keys()].filter((name) => bag.count([name]) > 0), limits };
  }

  /** Returns where she has put these items, as a reason why she doesn't have them. */
  whereabouts(names: readonly string[]): string | undefined {
    const [deposit] = this.depositsOf(names);
    if (!deposit) return undefined;
    const { at, item, count } = deposit;
    return `you have put ${amount(count, item)} into ${this.nameOf(at)}: take that out with chest`;
  }

  /** The chest that the player stands at. */
  get atPlayer(): Vec3 | undefined {
    const { player } = this.hands.self.company;
    return player && this.around(player.position, BESIDE_PLAYER)[0];
  }

  async look(search: Search): Promise<string> {
    return this.visit(search, async (chest, at) => `in ${this.nameOf(at)}: ${contentsOf(chest)}`);
  }

  async put(
    { names, count = Infinity, limits }: Wanted,
    moves: Moves,
    search: Search,
  ): Promise<string> {
    const { bag, self } = this.hands;
    const parts = bag.parts({ names, limits });
    const has = total(parts);
    const missing = count - totalOf(moves);
    let left = Math.min(missing, has);
    if (has === 0 && moves.size === 0)
      throw new Failure('missing_materials', `you have no ${plain(names[0] ?? '')}`);
    const fill = async (chest: ChestWindow, at: Vec3) => {
      for (const [name, offered] of parts) {
        const item = chest.items().find((one) => one.name === name);
        if (!item || left === 0) continue;
        const room = roomFor(item, chest.slots.slice(0, chest.inventoryStart));
        const before = chest.containerCount(item.type, null);
        await tryTo(chest.deposit(item.type, null, Math.min(left, offered, room)));
        const moved = chest.containerCount(item.type, null) - before;
        if (moved <= 0) continue;
        this.note(at, name, moved);
        self.kept.borrow(name, -moved);
        noteMove(moves, at, name, moved);
        parts.set(name, offered - moved);
        left -= moved;
      }
      return left === 0 ? 'done' : undefined;
    };
    const told = () => this.describe(moves, (what, chest) => `the ${what} are in ${chest}`);
    if (left > 0) {
      await this.visit(search, fill).catch((error) => {
        if (!(error instanceof Failure) || moves.size === 0) throw error;
        throw new Failure(
          'partial',
          `${told()}; you still have the other ${left}: ${error.message}`,
        );
      });
    }
    return missing > has && count < Infinity ? `${told()}; you had no more` : told();
  }

  async take({ names, count = Infinity }: Wanted, moves: Moves, search: Search): Promise<string> {
    const seen: string[] = [];
    let why: Failure | undefined;
    const { claims, kept } = this.hands.self;
    const empty = async (chest: ChestWindow, at: Vec3, isPermitted: boolean) => {
      seen.push(contentsOf(chest));
      // A permission is for one chest.
      const isFree = claims.isHers(at) || (isPermitted && (moves.size === 0 || moves.has(`${at}`)));
      const items = new Map(chest.containerItems().map((item) => [item.name, item]));
      for (const [name, item] of items) {
        if (!names.includes(name)) continue;
        const own = isFree ? Infinity : (kept.deposits.get(`${at} ${name}`)?.count ?? 0);
        if (own === 0) {
          why ??= this.refuse(name, at, search.isAllowed);
          continue;
        }
        const room = roomFor(item, chest.slots.slice(chest.inventoryStart, chest.inventoryEnd));
        const there = chest.containerCount(item.type, null);
        const before = chest.count(item.type, null);
        const wanted = Math.min(count - totalOf(moves), there, own);
        await tryTo(chest.withdraw(item.type, null, Math.min(wanted, room)));
        const moved = chest.count(item.type, null) - before;
        if (moved > 0) {
          this.note(at, name, -moved);
          if (own === Infinity && !claims.isHers(at)) {
            kept.entrusted.add(name);
            kept.borrow(name, moved);
          }
          noteMove(moves, at, name, moved);
        }
        if (moved < wanted) {
          why = new Failure('refused', 'your bag is full: put something into a chest first');
          return 'full';
        }
        if (totalOf(moves) === count) return 'done';
      }
      // Without a number, one chest is enough.
      return moves.size > 0 && count === Infinity ? 'done' : undefined;
    };
    await this.visit({ ...search, items: names }, empty).catch((error) => {
      if (!(error instanceof Failure) || seen.length === 0) throw error;
    });
    if (moves.size === 0) {
      const message = `that isn't there: the chests hold ${seen.join('; ')}`;
      throw why ?? new Failure('target_not_found', message);
    }
    const told = this.describe(moves, (what, chest) => `you took ${what} out of ${chest}`);
    if (why) return `${told}, but no more: ${why.message}`;
    return count < Infinity && totalOf(moves) < count ? `${told}; you found no more` : told;
  }

  private refuse(item: string, at: Vec3, isAllowed = false): Failure {
    this.refusals.set(item, at);
    const advice = isAllowed
      ? 'you were only allowed to open another one. Ask whether you may open this one too'
      : ASK_FIRST;
    return new Failure(
      'refused',
      `the ${plain(item)} in ${this.nameOf(at)} is somebody's: ${advice}`,
    );
  }

  private nameOf = (at: Vec3) =>
    `the chest ${describeWay(this.hands.self.bot.entity.position, at.offset(0.5, 0, 0.5))}`;

  private describe(moves: Moves, tell: (what: string, chest: string) => string): string {
    return [...moves.values()]
      .map(({ at, counts }) => tell(amounts(counts), this.nameOf(at)))
      .join(', and ');
  }

  /** Returns what she has put into others' chests, the nearest first. */
  private depositsOf(names: readonly string[]) {
    const { bot, kept } = this.hands.self;
    const steps = ({ at }: { at: Vec3 }) => at.distanceTo(bot.entity.position);
    return [...kept.deposits.values()]
      .filter(({ item }) => names.includes(item))
      .sort((one, other) => steps(one) - steps(other));
  }

  private note(at: Vec3, item: string, change: number): void {
    const { deposits } = this.hands.self.kept;
    const key = `${at} ${item}`;
    const count = (deposits.get(key)?.count ?? 0) + change;
    if (count > 0) deposits.set(key, { at, item, count });
    else deposits.delete(key);
  }

  /** Forgets what others have taken out of a chest since she put it there. */
  private checkDeposits(place: Vec3, chest?: ChestWindow): void {
    const contents = chest ? countsIn(chest) : new Map<string, number>();
    for (const { at, item, count } of [...this.hands.self.kept.deposits.values()]) {
      const missing = count - (contents.get(item) ?? 0);
      if (at.equals(place) && missing > 0) this.note(at, item, -missing);
    }
  }

  /** Returns the chests around a place, the nearest first. */
  private around(place: Vec3, within: number): Vec3[] {
    const { land } = this.hands.self;
    const steps = (at: Vec3) => at.offset(0.5, 0, 0.5).distanceTo(place);
    return land
      .find(
        land.types((name) => CHEST.test(name)),
        SIGHT,
        Infinity,
        (at) => steps(at) <= within,
      )
      .sort((one, other) => steps(one) - steps(other));
  }

  /** Returns the chests to try. The first one is the one that the player means. */
  private async find({ meant = this.atPlayer, items = [], isAllowed, signal }: Search) {
    const { bot, company, legs } = this.hands.self;
    const own = this.depositsOf(items).map(({ at }) => at);
    const refused = items.flatMap((item) => this.refusals.get(item) ?? []).slice(0, 1);
    const order = () => {
      const first = meant ? [meant] : [];
      const around = this.around(meant ?? bot.entity.position, NEAR).slice(0, MAX_CHESTS);
      // Without a permission, she gets only what she has put there herself.
      const all = isAllowed
        ? [...first, ...refused, ...around, ...own]
        : [...own, ...first, ...around];
      return all.filter((at, i) => all.findIndex((other) => other.equals(at)) === i);
    };
    if (order().length === 0 && company.lastSeen)
      await legs.near(company.lastSeen, HOME_STEPS, { signal });
    const chests = order();
    const permitted = isAllowed ? [...chests.slice(0, 1), ...refused] : [];
    if (chests.length > 0) return { chests, permitted };
    throw new Failure('target_not_found', 'there is no chest around; get one and place it');
  }

  /** Opens one chest after the other until `use` returns an answer. */
  private async visit(
    search: Search,
    use: (chest: ChestWindow, at: Vec3, isPermitted: boolean) => Promise<string | undefined>,
  ): Promise<string> {
    const { bot, legs } = this.hands.self;
    const { signal } = search;
    const { chests, permitted } = await this.find(search);
    let why = new Failure('refused', 'the chests around are full');
    for (const at of chests) {
      try {
        const options = { withinMs: WALK_MS, signal };
        if (at.distanceTo(bot.entity.position) > NEAR) await legs.near(at, HOME_STEPS, options);
        await legs.go(new goals.GoalLookAtBlock(at, bot.world, { reach: 3.5 }), options);
        const block = bot.blockAt(at);
        if (!block) continue;
        if (!CHEST.test(block.name)) {
          this.checkDeposits(at);
          continue;
        }
        const open = () => bot.openContainer(block) as Promise<ChestWindow>;
        const chest = await openBlock(bot, block, open, signal);
        try {
          signal.throwIfAborted();
          this.checkDeposits(at, chest);
          const answer = await use(
            chest,
            at,
            permitted.some((one) => one.equals(at)),
          );
          if (answer) return answer;
        } finally {
          chest.close();
        }
      } catch (error) {
        // Use no other chest instead of the one that the player means.
        if (!(error instanceof Failure) || at === search.meant) throw error;
        why = error;
      }
    }
    throw why;
  }
}

/** Ignores a failure: the caller counts what has been moved. */
const tryTo = (move: Promise<void>) => move.catch(() => {});

/** Returns how many more of an item fit into these slots. */
const roomFor = ({ type, stackSize }: Item, slots: readonly (Item | null)[]) =>
  slots.reduce((room, slot) => {
    const isSame = slot?.type === type;
    return room + (slot ? (isSame ? stackSize - slot.count : 0) : stackSize);
  }, 0);

function countsIn(chest: ChestWindow): Map<string, number> {
  const counts = new Map<string, number>();
  for (const { name, count } of chest.containerItems()) {
    counts.set(name, (counts.get(name) ?? 0) + count);
  }
  return counts;
}

const contentsOf = (chest: ChestWindow) => amounts(countsIn(chest)) || 'nothing';
