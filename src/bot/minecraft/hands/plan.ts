import type { Registry } from 'prismarine-registry';
import { isPrecious } from '../owned';
import { itemsSmeltedBy, liesDeep, SMELTED, sourceOf } from './sources';

// Plans how to get items. She plans again after each step, so the plan always fits her bag.

/** A number of items, of whichever kind is easiest to get. */
export interface Wish {
  items: readonly string[];
  count: number;
}

export type Step =
  | { do: 'gather'; items: readonly string[]; count: number }
  | { do: 'craft'; item: string; count: number; station?: 'crafting_table' | undefined }
  | { do: 'smelt'; item: string; count: number; of: string; fuel: string };

export interface Means {
  registry: Registry;
  bag: ReadonlyMap<string, number>;
  /** Whether there is a table or furnace here that she may use. */
  hasStation(name: string): boolean;
  /** Returns the distance to an item's source; `undefined` if none is in sight. */
  stepsTo(item: string): number | undefined;
}

const TIERS = ['wooden', 'stone', 'iron', 'diamond'];
/** What a search costs, in steps to walk. */
const SEARCH = 300;
const DEEP_SEARCH = 3000;
/** Added for precious materials, so that she makes a hoe of wood if any will do. */
const PRECIOUS_COST = 3000;
const MAX_PARTS = 9;

interface Recipe {
  makes: number;
  parts: Map<string, number>;
  needsTable: boolean;
}

type Cell = number | { id: number } | null | undefined;

/** The recipes by item. Plans need the same ones again and again. */
const recipeCache = new WeakMap<Registry, Map<string, Recipe[]>>();

function recipesFor(registry: Registry, item: string): Recipe[] {
  const recipes = recipeCache.get(registry) ?? new Map<string, Recipe[]>();
  recipeCache.set(registry, recipes);
  const found = recipes.get(item) ?? readRecipes(registry, item);
  recipes.set(item, found);
  return found;
}

function readRecipes(registry: Registry, item: string): Recipe[] {
  const known = registry.recipes[registry.itemsByName[item]?.id ?? -1] ?? [];
  return known.map((recipe) => {
    const rows = 'inShape' in recipe ? (recipe.inShape as Cell[][]) : undefined;
    const cells = rows?.flat() ?? ('ingredients' in recipe ? (recipe.ingredients as Cell[]) : []);
    const parts = new Map<string, number>();
    for (const cell of cells) {
      const id = typeof cell === 'object' ? cell?.id : cell;
      const name = id === undefined ? undefined : registry.items[id]?.name;
      if (name && name !== 'air') parts.set(name, (parts.get(name) ?? 0) + 1);
    }
    const { result } = recipe;
    const makes = typeof result === 'object' && 'count' in (result ?? {}) ? result : undefined;
    return {
      makes: (makes as { count?: number } | undefined)?.count ?? 1,
      parts,
      needsTable: rows ? rows.length > 2 || rows.some((row) => row.length > 2) : cells.length > 4,
    };
  });
}

/** Returns the ingredients of all recipes for an item. */
export const partsOf = (registry: Registry, item: string): string[] =>
  recipesFor(registry, item).flatMap(({ parts }) => [...parts.keys()]);

/** Items to leave out: their recipes reverse another one, or need a rare item. */
const ROUNDABOUT = /_block$|^stripped_|_wood$|_hyphae$|_dye$|^dye$|^(crimson|warped)_/;

/** A plan in the making. */
class Draft {
  readonly steps: Step[] = [];
  cost = 0;

  constructor(
    private readonly means: Means,
    readonly bag = new Map(means.bag),
    private readonly stations = new Set<string>(),
  ) {}

  private copy(): Draft {
    const draft = new Draft(this.means, new Map(this.bag), new Set(this.stations));
    draft.steps.push(...this.steps);
    draft.cost = this.cost;
    return draft;
  }

  private become(other: Draft): void {
    this.steps.splice(0, this.steps.length, ...other.steps);
    this.cost = other.cost;
    this.bag.clear();
    for (const [item, count] of other.bag) this.bag.set(item, count);
    for (const station of other.stations) this.stations.add(station);
  }

  private has = (item: string) => this.bag.get(item) ?? 0;
  private add = (item: string, count: number) => this.bag.set(item, this.has(item) + count);

  /**
   * Reserves items and plans how to get the missing ones. Returns `false` if that is impossible.
   */
  take({ items, count }: Wish, above: readonly string[] = []): boolean {
    let missing = count;
    for (const item of items) {
      const taken = Math.min(missing, this.has(item));
      this.add(item, -taken);
      missing -= taken;
      if (taken > 0 && above.length > 0 && isPrecious(item)) this.cost += PRECIOUS_COST;
    }
    if (missing === 0) return true;
    const drafts = this.ways(items, missing, above);
    const best = drafts.sort((one, other) => one.cost - other.cost)[0];
    if (!best) return false;
    this.become(best);
    return true;
  }

  private ways(items: readonly string[], count: number, above: readonly string[]): Draft[] {
    const drafts: Draft[] = [];
    const consider = (attempt: (draft: Draft) => boolean) => {
      const draft = this.copy();
      if (attempt(draft)) drafts.push(draft);
    };
    const natural = items.filter((item) => sourceOf(this.means.registry, item));
    if (natural.length > 0) consider((draft) => draft.gather(natural, count));
    for (const item of items) {
      if (above.includes(item) || above.length > MAX_PARTS) continue;
      const path = [...above, item];
      for (const recipe of recipesFor(this.means.registry, item)) {
        if (natural.includes(item) && !this.hasAll(recipe)) continue;
        consider((draft) => draft.craft(item, count, recipe, path));
      }
      for (const raw of SMELTED[item] ?? []) {
        if (!this.means.registry.itemsByName[raw]) continue;
        consider((draft) => draft.smelt(item, count, raw, path));
      }
    }
    return drafts;
  }

  private hasAll = ({ parts }: Recipe) =>
    [...parts].every(([part, need]) => this.has(part) >= need);

  private gather(items: readonly string[], count: number): boolean {
    const [first = ''] = items;
    const source = sourceOf(this.means.registry, first);
    const tools = this.means.registry.blocksByName[source?.names[0] ?? '']?.harvestTools;
    if (tools && !this.keepTool(Object.keys(tools))) return false;
    const steps = items.flatMap((item) => this.means.stepsTo(item) ?? []);
    const distance = steps.length ? Math.min(...steps) : liesDeep(first) ? DEEP_SEARCH : SEARCH;
    this.cost += distance + count * 4;
    const begun = this.steps.findIndex(
      (step) => step.do === 'gather' && step.items.join() === items.join(),
    );
    const before = this.steps[begun];
    // Gather both amounts on one walk.
    if (before) this.steps[begun] = { ...before, count: before.count + count };
    else this.steps.push({ do: 'gather', items, count });
    return true;
  }

  private craft(item: string, count: number, recipe: Recipe, path: readonly string[]): boolean {
    const times = Math.ceil(count / recipe.makes);
    if (recipe.needsTable && item !== 'crafting_table' && !this.keep('crafting_table', path)) {
      return false;
    }
    for (const [part, need] of recipe.parts) {
      if (path.includes(part)) return false;
      if (ROUNDABOUT.test(part) && this.has(part) < need * times) return false;
      if (!this.take({ items: [part], count: need * times }, path)) return false;
    }
    const made = times * recipe.makes;
    const last = this.steps.at(-1);
    if (last?.do === 'craft' && last.item === item) {
      this.steps[this.steps.length - 1] = { ...last, count: last.count + made };
    } else {
      const station = recipe.needsTable ? 'crafting_table' : undefined;
      this.steps.push({ do: 'craft', item, count: made, station });
    }
    this.cost += times;
    this.add(item, made - count);
    return true;
  }

  private smelt(item: string, count: number, of: string, path: readonly string[]): boolean {
    if (path.includes(of) || !this.keep('furnace', path)) return false;
    if (!this.take({ items: [of], count }, path)) return false;
    const fuel = this.fuel(count, path);
    if (!fuel) return false;
    this.steps.push({ do: 'smelt', item, count, of, fuel });
    this.cost += 10 * count;
    return true;
  }

  /** Returns one kind of fuel that is enough for everything: a furnace takes no second kind. */
  private fuel(count: number, path: readonly string[]): string | undefined {
    const needed = (item: string) => Math.ceil(count / itemsSmeltedBy(item));
    const carried = [...this.bag.keys()]
      .filter((item) => itemsSmeltedBy(item) && this.has(item) >= needed(item))
      .sort((one, other) => itemsSmeltedBy(other) - itemsSmeltedBy(one))[0];
    const fuels = carried
      ? [carried]
      : Object.keys(this.means.registry.itemsByName).filter((item) => /(^|_)planks$/.test(item));
    const drafts = fuels.flatMap((fuel) => {
      const draft = this.copy();
      return draft.take({ items: [fuel], count: needed(fuel) }, path) ? [{ fuel, draft }] : [];
    });
    const best = drafts.sort((one, other) => one.draft.cost - other.draft.cost)[0];
    if (best) this.become(best.draft);
    return best?.fuel;
  }

  /** Reserves a table or furnace. It isn't used up. */
  private keep(station: string, path: readonly string[]): boolean {
    if (this.stations.has(station) || this.means.hasStation(station)) return true;
    if (path.includes(station) || !this.take({ items: [station], count: 1 }, path)) return false;
    this.add(station, 1);
    this.stations.add(station);
    return true;
  }

  private keepTool(ids: readonly string[]): boolean {
    const names = ids.map((id) => this.means.registry.items[Number(id)]?.name ?? '');
    if (names.some((name) => this.has(name) > 0)) return true;
    const simplest = TIERS.map((tier) => names.find((name) => name.startsWith(tier))).find(Boolean);
    if (!simplest || !this.take({ items: [simplest], count: 1 })) return false;
    this.add(simplest, 1);
    return true;
  }
}

/** Returns the steps for all wishes, in order; `undefined` if there is no way. */
export function planFor(wishes: readonly Wish[], means: Means): Step[] | undefined {
  const draft = new Draft(means);
  return wishes.every((wish) => draft.take(wish)) ? draft.steps : undefined;
}

/** Returns what the plan for these wishes uses up of the things in her bag. */
export function spentFor(wishes: readonly Wish[], means: Means): string[] {
  const draft = new Draft(means);
  if (!wishes.every((wish) => draft.take(wish))) return [];
  const wanted = wishes.flatMap(({ items }) => items);
  return [...means.bag]
    .filter(([item, count]) => (draft.bag.get(item) ?? 0) < count && !wanted.includes(item))
    .map(([item]) => item);
}
