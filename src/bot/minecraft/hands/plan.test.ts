import { createRequire } from 'node:module';
import { join } from 'node:path';
import { describe, expect, it } from 'vitest';
import { itemsNamed } from './itemWords';
import { planFor, type Wish } from './plan';

const load = createRequire(join(import.meta.dirname, '../../../../packs/minecraft/package.json'));
const registry = load('prismarine-registry')('1.16.5');

const AROUND: Record<string, number> = { oak_log: 10, birch_log: 20, cobblestone: 8, iron_ore: 30 };

/** Returns her steps with this in her bag, among trees and stones. */
function plan(wish: Wish, bag: Record<string, number> = {}) {
  const steps = planFor([wish], {
    registry,
    bag: new Map(Object.entries(bag)),
    hasStation: () => false,
    stepsTo: (item) => AROUND[item],
  });
  return steps?.map((step) => {
    const what = step.do === 'gather' ? step.items.join(' or ') : step.item;
    return `${step.do} ${step.count} ${what}`;
  });
}
const one = (word: string): Wish => ({ items: itemsNamed(registry, word), count: 1 });

describe('the plan for an item', () => {
  it('makes every tool and part, and gathers all of a kind at once', () => {
    expect(plan(one('iron pickaxe'))).toEqual([
      'gather 4 oak_log',
      'craft 4 oak_planks',
      'craft 1 crafting_table',
      'craft 8 oak_planks',
      'craft 4 stick',
      'craft 1 wooden_pickaxe',
      'gather 11 cobblestone',
      'craft 1 furnace',
      'craft 1 stone_pickaxe',
      'gather 3 iron_ore',
      'smelt 3 iron_ingot',
      'craft 4 oak_planks',
      'craft 4 stick',
      'craft 1 iron_pickaxe',
    ]);
  });

  it('uses what is in her bag', () => {
    const bag = { birch_planks: 3, white_wool: 3, crafting_table: 1 };
    expect(plan(one('bed'), bag)).toEqual(['craft 1 white_bed']);
    expect(plan(one('bed'), { ...bag, white_bed: 1 })).toEqual([]);
  });

  it('makes nuggets where a recipe needs them', () => {
    const bag = { iron_ingot: 3, torch: 4, crafting_table: 1 };
    expect(plan(one('lantern'), bag)).toEqual(['craft 9 iron_nugget', 'craft 1 lantern']);
  });

  it('uses up nothing precious if another kind will do', () => {
    const bag = { diamond: 9, stick: 2, crafting_table: 1 };
    expect(plan(one('hoe'), bag)?.at(-1)).not.toContain('diamond');
    expect(plan(one('diamond hoe'), bag)).toEqual(['craft 1 diamond_hoe']);
  });

  it('is missing if she can’t get the item', () => {
    expect(plan(one('elytra'))).toBeUndefined();
  });
});

describe('the wish for an item', () => {
  it.each([
    ['some wood', 'oak_log'],
    ['Oak wood', 'oak_log'],
    ['birch', 'birch_log'],
    ['12 logs', 'oak_log'],
    ['wood planks', 'oak_planks'],
    ['stone', 'cobblestone'],
    ['a Stone Pick', 'stone_pickaxe'],
    ['gold sword', 'golden_sword'],
    ['armor', 'leather_chestplate'],
    ['iron armour', 'iron_chestplate'],
    ['iron horse armor', 'iron_horse_armor'],
    ['torches', 'torch'],
    ['berries', 'sweet_berries'],
    ['minecraft:bread', 'bread'],
    ['happiness', undefined],
  ])('finds the item for "%s"', (word, item) => {
    expect(itemsNamed(registry, word)[0]).toBe(item);
  });
});
