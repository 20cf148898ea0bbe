import type { Item } from 'prismarine-item';
import type { Vec3 } from 'vec3';
import type { Ground } from './ground';
import type { Items } from './items';
import { recipeFinder } from './recipes';
import type { SquidPlayer } from './squid';

type Slots = (Item | null)[];

interface Click {
  windowId: number;
  slot: number;
  mouseButton: number;
  mode: number;
  action: number;
}

/** The chest, furnace or crafting table that a player has open. */
interface OpenWindow {
  id: number;
  /** Its own slots. The slots of the player's bag follow. */
  own: Slots;
  /** The first slot of the crafting grid, and the width of the grid. */
  grid?: { first: number; width: number };
  /** The slot for the result, which only the game fills. */
  result?: number;
  /** The block that was opened. */
  at: Vec3;
}

interface Furnace {
  /** The slots for the item to melt, the fuel and the result. */
  own: Slots;
  burns: number;
  progress: number;
}

const KINDS = { chest: 2, table: 11, furnace: 13 };
const OUTSIDE = -999;
/** Farther away, the game closes what a player has open. */
const REACH = 8;
const SMELTING_TICKS = 200;
const SMELTS: Record<string, string> = {
  iron_ore: 'iron_ingot',
  gold_ore: 'gold_ingot',
  sand: 'glass',
  cobblestone: 'stone',
  beef: 'cooked_beef',
  porkchop: 'cooked_porkchop',
  mutton: 'cooked_mutton',
  chicken: 'cooked_chicken',
  oak_log: 'charcoal',
  birch_log: 'charcoal',
  clay_ball: 'brick',
};
/** Returns how many items a fuel can melt. */
function fuelValue({ name }: Item): number {
  if (name === 'coal' || name === 'charcoal') return 8;
  return /_(log|planks)$/.test(name) ? 1.5 : name === 'stick' ? 0.5 : 0;
}

/** Bags, chests, crafting and furnaces. */
export class Windows {
  readonly #craft;
  readonly #open = new Map<SquidPlayer, OpenWindow>();
  readonly #cursors = new Map<SquidPlayer, Item | null>();
  readonly #chests = new Map<string, Slots>();
  readonly #furnaces = new Map<string, Furnace>();
  #lastId = 0;

  constructor(
    readonly ground: Ground,
    readonly items: Items,
  ) {
    const { server } = ground;
    this.#craft = recipeFinder(ground);
    server.on('newPlayer', (player: SquidPlayer) => this.#serve(player));
    server.on('tick', () => {
      this.#melt();
      this.#closeDistant();
    });
    server.onBlockInteraction('crafting_table', ({ player, block }) =>
      this.#show(player, KINDS.table, {
        at: block.position,
        own: Array(10).fill(null),
        grid: { first: 1, width: 3 },
        result: 0,
      }),
    );
    server.onBlockInteraction('furnace', ({ player, block }) => {
      const key = String(block.position);
      const furnace = this.#furnaces.get(key) ?? { own: [null, null, null], burns: 0, progress: 0 };
      this.#furnaces.set(key, furnace);
      const { position: at } = block;
      return this.#show(player, KINDS.furnace, { own: furnace.own, result: 2, at });
    });
    server.onBlockInteraction('chest', async ({ player, block }) => {
      // A full block on top keeps it shut.
      const above = await ground.at(block.position.offset(0, 1, 0));
      return (
        !above.transparent ||
        this.#show(player, KINDS.chest, { own: this.chest(block.position), at: block.position })
      );
    });
  }

  /** Returns the contents of a chest. */
  chest(position: Vec3): Slots {
    const key = String(position);
    const slots = this.#chests.get(key) ?? Array(27).fill(null);
    this.#chests.set(key, slots);
    return slots;
  }

  /** Whether a player has a chest, a furnace or a crafting table open. */
  isOpenFor(name: string): boolean {
    return [...this.#open.keys()].some(({ username }) => username === name);
  }

  #serve(player: SquidPlayer) {
    const client = player._client;
    // The library leaves most clicks unanswered.
    client.removeAllListeners('window_click');
    client.on('window_click', (click: Click) => {
      this.#click(player, click);
      const { windowId, action } = click;
      client.write('transaction', { windowId, action, accepted: true });
    });
    client.removeAllListeners('close_window');
    client.on('close_window', () => this.#close(player));
  }

  #show(player: SquidPlayer, inventoryType: number, window: Omit<OpenWindow, 'id'>): true {
    this.#lastId = (this.#lastId % 100) + 1;
    this.#open.set(player, { id: this.#lastId, ...window });
    const windowTitle = JSON.stringify({ text: '' });
    player._client.write('open_window', { windowId: this.#lastId, inventoryType, windowTitle });
    this.#sendItems(player);
    return true;
  }

  /** Closes what players have open that they have left or died at. */
  #closeDistant() {
    for (const [player, { id, at }] of this.#open) {
      if (player.health > 0 && player.position.distanceTo(at) <= REACH) continue;
      player._client.write('close_window', { windowId: id });
      this.#close(player);
    }
  }

  #close(player: SquidPlayer) {
    const { grid, own } = this.#open.get(player) ?? {};
    const inHand = this.#cursors.get(player) ?? null;
    for (const item of [...(grid ? (own?.slice(grid.first) ?? []) : []), inHand]) {
      if (item) this.items.give(player, item);
    }
    this.#cursors.delete(player);
    this.#open.delete(player);
    this.#sendItems(player);
  }

  /** Returns all slots that the player sees, by their numbers in the open window. */
  #view(player: SquidPlayer) {
    const bag = player.inventory.slots;
    const window = this.#open.get(player);
    if (!window) {
      const get = (slot: number) => bag[slot] ?? null;
      const set = (slot: number, item: Item | null) => {
        bag[slot] = item;
      };
      return { get, set, size: 46, ownSize: 9, grid: { first: 1, width: 2 }, result: 0 };
    }
    const { own, grid, result = -1 } = window;
    return {
      get: (slot: number) => (slot < own.length ? own[slot] : bag[slot - own.length + 9]) ?? null,
      set(slot: number, item: Item | null) {
        if (slot < own.length) own[slot] = item;
        else bag[slot - own.length + 9] = item;
      },
      size: own.length + 36,
      ownSize: own.length,
      grid,
      result,
    };
  }

  #sendItems(player: SquidPlayer) {
    const { size, get } = this.#view(player);
    const items = Array.from({ length: size }, (_, slot) => this.ground.Item.toNotch(get(slot)));
    player._client.write('window_items', { windowId: this.#open.get(player)?.id ?? 0, items });
  }

  #click(player: SquidPlayer, { slot, mouseButton, mode }: Click) {
    const view = this.#view(player);
    const { get, set, grid, result } = view;
    const isRight = mouseButton === 1;
    let inHand = this.#cursors.get(player) ?? null;

    const cells = grid
      ? Array.from({ length: grid.width ** 2 }, (_, index) => grid.first + index)
      : [];
    const craft = () => {
      if (!grid) return;
      const ids = cells.map((cell) => get(cell)?.type ?? 0);
      const rows = Array.from({ length: grid.width }, (_, y) =>
        ids.slice(y * grid.width, (y + 1) * grid.width),
      );
      set(result, this.#craft(rows));
    };
    const take = (from: number, count: number) => {
      const item = get(from);
      if (item) set(from, this.ground.some(item, item.count - count));
    };
    const joins = (one: Item | null, other: Item | null) => one?.type === other?.type;

    craft();
    const item = get(slot);
    if (slot === OUTSIDE) {
      const count = isRight ? 1 : (inHand?.count ?? 0);
      if (inHand) {
        this.items.toss(player, this.ground.some(inHand, count));
        inHand = this.ground.some(inHand, inHand.count - count);
      }
    } else if (mode === 0 && slot === result) {
      const count = (item?.count ?? 0) + (inHand?.count ?? 0);
      if (item && (!inHand || joins(inHand, item)) && count <= item.stackSize) {
        inHand = this.ground.some(item, count);
        set(slot, null);
        for (const cell of cells) take(cell, 1);
      }
    } else if (mode === 0 && inHand && (!item || joins(inHand, item))) {
      const there = item?.count ?? 0;
      const moved = Math.min(isRight ? 1 : inHand.count, inHand.stackSize - there);
      set(slot, this.ground.some(inHand, there + moved));
      inHand = this.ground.some(inHand, inHand.count - moved);
    } else if (mode === 0 && item && !inHand && isRight) {
      inHand = this.ground.some(item, Math.ceil(item.count / 2));
      take(slot, Math.ceil(item.count / 2));
    } else if (mode === 0) {
      set(slot, inHand);
      inHand = item;
    } else if (mode === 1 && item) {
      const left = this.#moveOver(player, slot, item);
      set(slot, this.ground.some(item, left));
      if (slot === result && !left) for (const cell of cells) take(cell, 1);
    } else if (mode === 2) {
      const key = view.size - (this.#open.has(player) ? 9 : 10) + mouseButton;
      set(slot, get(key));
      set(key, item);
    } else if (mode === 4 && item) {
      const count = isRight ? item.count : 1;
      this.items.toss(player, this.ground.some(item, count));
      take(slot, count);
    }
    craft();
    this.#cursors.set(player, inHand);
  }

  /** Moves an item to the other half of the open window, and returns how many didn't fit. */
  #moveOver(player: SquidPlayer, slot: number, item: Item): number {
    const { get, set, size, ownSize } = this.#view(player);
    const isOpen = this.#open.has(player);
    const [from, to] =
      slot < ownSize ? [ownSize, size] : isOpen ? [0, ownSize] : slot < 36 ? [36, 45] : [9, 36];
    let left = item.count;
    for (const fillsUp of [true, false]) {
      for (let other = from; other < to && left; other++) {
        const there = get(other);
        if (fillsUp ? there?.type !== item.type : there) continue;
        const moved = Math.min(left, item.stackSize - (there?.count ?? 0));
        set(other, this.ground.some(item, (there?.count ?? 0) + moved) ?? there);
        left -= moved;
      }
    }
    return left;
  }

  #melt() {
    for (const furnace of this.#furnaces.values()) {
      const [input, fuel, made] = furnace.own;
      const result = input && SMELTS[input.name];
      if (!result || (made && made.name !== result)) {
        furnace.progress = 0;
        continue;
      }
      if (furnace.burns <= 0) {
        const burns = fuel ? fuelValue(fuel) * SMELTING_TICKS : 0;
        if (!fuel || !burns) continue;
        furnace.burns = burns;
        furnace.own[1] = this.ground.some(fuel, fuel.count - 1);
      }
      furnace.burns--;
      if (++furnace.progress < SMELTING_TICKS) continue;
      furnace.progress = 0;
      furnace.own[0] = this.ground.some(input, input.count - 1);
      furnace.own[2] = this.ground.item(result, (made?.count ?? 0) + 1);
      for (const [player, { own }] of this.#open) if (own === furnace.own) this.#sendItems(player);
    }
  }
}
