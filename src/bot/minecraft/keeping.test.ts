import { randomUUID } from 'node:crypto';
import type { Item } from 'prismarine-item';
import { expect, test } from 'vitest';
import { type Client, Vector } from '../../../dev/minecraft/squid';
import { CHEST } from '../../../dev/minecraft/village';
import { does, entrust, mira, needsPermission, playInWorld, sam, world } from './testWorld';

playInWorld();

const bag = () => mira.scene().split('\n').at(-1) ?? '';

test('guests can have nothing made of what she keeps for Sam', async () => {
  await entrust({ diamond: 6, stick: 2, gold_ingot: 9 });
  expect(needsPermission('get', { item: 'diamond hoe' })).toBe(false);
  const kim = await world.join('Kim');
  await expect.poll(() => mira.hasGuests()).toBe(true);
  expect(needsPermission('get', { item: 'diamond hoe' })).toBe(true);
  expect(needsPermission('build', { what: 'wall', material: 'gold' })).toBe(true);
  for (const item of ['diamond', 'wood', 'hoe', 'happiness']) {
    expect([item, needsPermission('get', { item })]).toEqual([item, false]);
  }
  await entrust({ diamond_shovel: 1, wooden_shovel: 1 });
  const gift = { item: 'shovel', to: 'Kim' };
  expect(needsPermission('give', gift)).toBe(false);
  await expect.poll(() => mira.scene()).toContain('Kim (a guest)');
  await does('give', gift);
  expect(bag()).toMatch(/diamond shovel/);
  expect(bag()).not.toMatch(/wooden shovel/);
  expect(needsPermission('give', gift)).toBe(true);
  kim.bot.quit();
  await expect.poll(() => mira.hasGuests()).toBe(false);
});

test('wood that Sam has asked for is his, and a guest gets only what she gets for them', async () => {
  const kim = await world.join('Kim');
  await expect.poll(() => mira.hasGuests()).toBe(true);
  await world.move('Mira', 10.5, 65, 5.5);
  const wish = { item: 'wood', count: 2 };
  mira.tools.find(({ name }) => name === 'get')?.onPlanned?.(wish, true);
  const told = String(await does('get', wish));
  const [, forSam] = /(\d+) oak log/.exec(told) ?? [];
  const gift = { item: 'wood', to: 'Kim' };
  expect(needsPermission('give', gift)).toBe(true);
  await does('get', { item: 'wood', count: 1 });
  expect(needsPermission('give', gift)).toBe(false);
  // Where she has cut wood, trees may stand between them.
  await world.move('Mira', 0.5, 65, 3.5);
  await world.move('Kim', 2.5, 65, 3.5);
  await expect.poll(() => mira.scene()).toContain('Kim (a guest) 2 steps');
  expect(await does('give', gift)).toMatch(
    new RegExp(`^Kim \\(a guest\\) has the .* you have ${forSam} oak log left for Sam$`),
  );
  expect(needsPermission('give', gift)).toBe(true);
  expect(await does('give', { item: 'wood' })).toBe(`Sam has the ${forSam} oak log`);
  kim.bot.quit();
  await expect.poll(() => mira.hasGuests()).toBe(false);
});

test('she tells where she has put what is wanted back', async () => {
  await world.move('Mira', -8.5, 65, -10.5);
  await does('chest', { do: 'put', item: 'diamond' });
  await expect(does('give', { item: 'diamond' })).rejects.toThrow('into the chest');
  await expect(does('get', { item: 'diamond' })).rejects.toThrow('into the chest');
});

test('she uses the chest at which Sam stands, and finds her own things again', async () => {
  const places = [2, 6, 10].map((x) => new Vector(x, 65, 6));
  for (const { x, y, z } of places) await world.put(x, y, z, 'chest');
  const [first, middle, last] = places.map((at) => world.windows.chest(at));
  const contents = () =>
    [first, middle, last].map((slots) =>
      slots?.flatMap((item) => (item ? [`${item.count} ${item.name}`] : [])).join(),
    );
  await world.move('Mira', 2.5, 65, 7.5);
  await world.move('Sam', 10.5, 65, 7.5);
  await entrust({ emerald: 10 });
  await does('chest', { do: 'put', item: 'emerald' });
  expect(contents()).toEqual(['', '', '10 emerald']);

  // One permission doesn't open a friend's chest too.
  if (middle) middle[0] = world.ground.item('bread', 3);
  if (last) last[1] = world.ground.item('bread', 2);
  const take = { do: 'take', item: 'bread', count: 5 };
  await expect(does('chest', take)).rejects.toThrow('ask whether');
  expect(await does('chest', { ...take, allowed: true })).toMatch(/2 bread .* no more/);
  expect(contents()).toEqual(['', '3 bread', '10 emerald']);
  const more = does('chest', { ...take, allowed: true });
  expect(await more).toContain('3 bread');

  await world.move('Sam', -8.5, 65, -5.5);
  await world.move('Mira', -30.5, 65, 8.5);
  await expect.poll(() => mira.scene()).toContain('Sam');
  expect(await does('chest', { do: 'take', item: 'emerald' })).toContain('10 emerald');
  for (const { x, y, z } of places) await world.put(x, y, z, 'air');
});

test('in a slow world, she leaves no chest open', async () => {
  await world.move('Mira', -8.5, 65, -10.5);
  await world.put(-8, 65, -12, 'chest');
  // Farther away, the game would close the chest.
  await does('stay', {});
  world.lag.ms = 7000;
  try {
    expect(await does('chest', { do: 'look' })).toContain('in the chest');
    await expect.poll(() => world.windows.isOpenFor('Mira')).toBe(false);
    const run = new AbortController();
    const looking = does('chest', { do: 'look' }, run.signal);
    await expect.poll(() => world.windows.isOpenFor('Mira')).toBe(true);
    run.abort();
    await expect(looking).rejects.toThrow();
    await expect.poll(() => world.windows.isOpenFor('Mira')).toBe(false);
  } finally {
    world.lag.ms = 0;
    await world.put(-8, 65, -12, 'air');
  }
});

test('if a chest stays shut, she uses the next one', async () => {
  await world.move('Mira', 4.5, 65, 8.5);
  await world.move('Sam', 40.5, 65, -36.5);
  const [shut, next] = [new Vector(4, 65, 7), new Vector(6, 65, 7)];
  for (const { x, y, z } of [shut, next]) await world.put(x, y, z, 'chest');
  await world.put(4, 66, 7, 'stone');
  await entrust({ lapis_lazuli: 3 });
  await does('chest', { do: 'put', item: 'lapis' });
  const counts = [shut, next].map((at) =>
    world.windows.chest(at).flatMap((item) => item?.count ?? []),
  );
  expect(counts).toEqual([[], [3]]);
  await world.put(4, 66, 7, 'air');
  for (const { x, y, z } of [shut, next]) await world.put(x, y, z, 'air');
});

test("after sorting a chest she has kept none of Sam's tools and food", async () => {
  await world.move('Mira', -8.5, 65, -10.5);
  await entrust({ stone_pickaxe: 1, bread: 2 });
  const chest = world.windows.chest(CHEST);
  const fill = ['diamond_pickaxe', 'cooked_beef', 'stone_pickaxe'];
  fill.forEach((name, i) => {
    chest[10 + i] = world.ground.item(name, 1);
  });
  await does('chest', { do: 'take', item: 'everything', allowed: true });
  expect(bag()).toContain('diamond pickaxe');
  const told = await does('chest', { do: 'put', item: 'everything' });
  expect(bag()).not.toMatch(/diamond pickaxe|cooked beef/);
  expect(bag()).toMatch(/stone pickaxe/);
  expect(told).toContain('you keep');
});

/** Lets Sam throw something in a direction. */
async function toss(name: string, x: number) {
  const find = () => sam.bot.inventory.items().find((item) => item.name === name);
  world.give('Sam', name);
  await expect.poll(find).toBeDefined();
  await sam.bot.lookAt(sam.bot.entity.position.offset(x, 1.6, 0), true);
  await sam.bot.waitForTicks(5);
  await sam.bot.tossStack(find() as Item);
}

test('she fetches what Sam throws to her, even past a guest', async () => {
  const kim = await world.join('Kim');
  await world.move('Kim', 3.2, 65, 5.7);
  await world.move('Mira', 0.5, 65, 3.5);
  await does('stay', {});
  await world.move('Sam', 6.5, 65, 3.5);
  await toss('golden_apple', -4);
  await expect.poll(bag, { timeout: 15_000 }).toContain('golden apple');
  kim.bot.quit();
  await expect.poll(() => mira.hasGuests()).toBe(false);
  expect(await does('give', { item: 'everything' })).toContain('golden apple');
});

test('she picks up what somebody has lost, and gives it back', async () => {
  await world.move('Mira', 0.5, 65, 3.5);
  await world.move('Sam', 6.5, 65, 3.5);
  // Servers send a dropped item first, and then which one it is.
  (world.player('Mira')._client as Client).write('spawn_entity', {
    entityId: 99_999,
    objectUUID: randomUUID(),
    type: sam.bot.registry.entitiesByName.item?.id,
    x: 1.5,
    y: 65,
    z: 3.5,
    pitch: 0,
    yaw: 0,
    objectData: 1,
    velocity: { x: 0, y: 0, z: 0 },
  });
  await toss('diamond_axe', 4);
  await world.move('Sam', 0.5, 65, 5.5);
  await expect.poll(() => mira.scene()).toContain('on the ground 1 diamond axe');
  await expect(does('give', { item: 'everything' })).rejects.toThrow('get everything');
  const search = does('get', { item: 'diamond axe' });
  // She turns to whoever speaks, and then goes on.
  await expect.poll(() => world.player('Mira').position.x, { interval: 5 }).toBeGreaterThan(7.5);
  sam.bot.chat('Did you find it?');
  expect(await search).toBe('you now have 1 diamond axe');
  expect(await does('give', { item: 'everything' })).toContain('diamond axe');
});

test('she plants the field that is there, if it is hers or she was told to', async () => {
  await world.move('Mira', 5.5, 65, 5.5);
  for (const x of [5, 6]) await world.put(x, 64, 7, 'farmland');
  await entrust({ wheat_seeds: 4 });
  await expect(does('farm', { crop: 'wheat' })).rejects.toThrow('ask whether');
  expect(await does('farm', { crop: 'wheat', allowed: true })).toContain('sowed 2');
  expect(await world.blockAt(5, 65, 7)).toBe('wheat');
});
