import type { Block } from 'prismarine-block';
import { expect, test, vi } from 'vitest';
import { Vector } from '../../../dev/minecraft/squid';
import type { Tool } from '../body';
import { Agenda, type Deed, type Outcome } from '../mind/agenda';
import { Talk } from '../mind/talk';
import { does, entrust, mira, playInWorld, sam, world } from './testWorld';

const SAMS_BED = new Vector(-11, 65, -12);

playInWorld();

test('she makes a pickaxe of a tree, and gives it to Sam', async () => {
  await does('get', { item: 'pickaxe' });
  expect(await does('give', { item: 'pickaxe' })).toBe('Sam has the 1 wooden pickaxe');
  expect(sam.bot.inventory.items().map(({ name }) => name)).toContain('wooden_pickaxe');
});

test('she gives nothing twice if she is called away in the middle', async () => {
  await entrust({ emerald: 5 });
  const ended: string[] = [];
  const callbacks = { doing() {}, ended: (_: Deed, { text }: Outcome) => void ended.push(text) };
  const agenda = new Agenda(callbacks);
  const talk = new Talk([]);
  const plan = (name: string, input: Record<string, unknown>, first = false) => {
    const tool = mira.tools.find((one) => one.name === name) as Tool;
    return agenda.add({ tool, input, reply: first ? 2 : 1, talk }, { first });
  };
  void plan('give', { item: 'emerald', count: 2 });
  await expect.poll(() => mira.scene()).toContain('3 emerald');
  void plan('go', { to: '5 steps south' }, true);
  await expect.poll(() => agenda.isDone).toBe(true);
  expect(ended).toEqual([expect.stringContaining('2 emerald'), expect.stringContaining('there')]);
  expect(mira.scene()).toContain('3 emerald');
  const rest = await does('give', { item: 'emerald', count: 9 });
  expect(rest).toBe('Sam has the 3 emerald; you had no more');
});

test('she interrupts her work to give away what she has, unless she is getting more of it', async () => {
  await entrust({ oak_log: 2 });
  const tool = (name: string) => mira.tools.find((one) => one.name === name) as Tool;
  const isQuick = (item: string, getting: string) =>
    tool('give').isQuick?.({ item }, [{ tool: tool('get'), input: { item: getting } }]);
  expect(isQuick('wood', 'stone')).toBe(true);
  expect(isQuick('wood', 'oak logs')).toBe(false);
  expect(isQuick('diamond', 'stone')).toBe(false);
  await entrust({ salmon: 1 });
  expect(tool('give').isQuick?.({ item: 'fish' }, [{ tool: tool('fish'), input: {} }])).toBe(false);
});

test('after an interruption, she catches only as many fish as are missing', async () => {
  await entrust({ fishing_rod: 1 });
  await world.move('Mira', -22.5, 65, 10.5);
  const input = { count: 3 };
  const interruption = new AbortController();
  const broken = does('fish', input, interruption.signal);
  await expect.poll(() => mira.scene()).toContain('0 of 3 caught');
  await entrust({ cod: 2 });
  interruption.abort();
  await expect(broken).rejects.toThrow();
  const end = new AbortController();
  const resumed = does('fish', input, end.signal);
  await expect.poll(() => mira.scene()).toContain('2 of 3 caught');
  // She comes back to the water after she has run from something.
  await world.move('Mira', -10.5, 65, 10.5);
  await vi.waitFor(() => expect(world.player('Mira').position.x).toBeLessThan(-19));
  end.abort();
  await expect(resumed).rejects.toThrow();
});

test('in a slow world, she waits for what she has dug', async () => {
  const dirt = () => Number(/(\d+) dirt/.exec(mira.scene())?.[1] ?? 0);
  const before = dirt();
  await world.move('Mira', 30.5, 65, 30.5);
  world.lag.ms = 1500;
  try {
    await does('get', { item: 'dirt', count: 3 });
  } finally {
    world.lag.ms = 0;
  }
  expect(dirt()).toBe(before + 3);
});

test('she knows of ore only once she sees it', async () => {
  expect(mira.scene()).not.toMatch(/coal|iron ore/);
  await world.move('Mira', 8.5, 65, 8.5);
  await world.put(11, 65, 8, 'coal_ore');
  await vi.waitFor(() => expect(mira.scene()).toContain('coal'));
  await world.put(11, 65, 8, 'air');
});

test('if she has to run away while she smelts, she comes back for what is in the furnace', async () => {
  await world.move('Mira', 20.5, 65, 20.5);
  await entrust({ furnace: 1, coal: 1, iron_ore: 2 });
  const smelting = does('get', { item: 'iron ingot', count: 2 });
  await expect.poll(() => mira.scene()).toContain('1 of 2 iron ingot smelted');
  await world.move('Mira', 30.5, 65, 30.5);
  expect(await smelting).toBe('you now have 2 iron ingot');
  // By hand, she would have destroyed the furnace, and made another one.
  expect(mira.scene()).not.toContain('pickaxe');
  await does('give', { item: 'everything' });
});

test('she says at once that no diamonds are to be seen', async () => {
  await expect(does('get', { item: 'diamonds' })).rejects.toThrow('lies deep underground');
});

test('after an interruption, she goes on digging in the same mine', async () => {
  await world.move('Mira', 2.5, 65, -34.5);
  await entrust({ iron_pickaxe: 1 });
  const depth = () => Number(/digging stairs, (\d+) steps/.exec(mira.scene())?.[1] ?? 99);
  const dig = async (isDone: () => boolean) => {
    const interruption = new AbortController();
    const digging = does('get', { item: 'diamond', mine: true }, interruption.signal);
    await expect.poll(isDone).toBe(true);
    const reached = depth();
    interruption.abort(new Error('called away'));
    await expect(digging).rejects.toThrow('called away');
    return reached;
  };
  const before = await dig(() => depth() < 49);
  await does('go', { to: 'Sam' });
  expect(await dig(() => depth() < 99)).toBeLessThanOrEqual(before + 1);
  await does('go', { to: 'Sam' });
});

test('without permission, she takes out of a chest only what she put there', async () => {
  world.give('Mira', 'cobblestone', 5);
  await expect(does('chest', { do: 'take', item: 'bread' })).rejects.toThrow('ask whether');
  await does('chest', { do: 'put', item: 'stone' });
  expect(await does('chest', { do: 'take', item: 'stone', amount: 3 })).toContain('3 cobblestone');
});

test('she gives away everything but her tools and food', async () => {
  world.give('Mira', 'stone_axe');
  world.give('Mira', 'bread');
  for (const [tool, input] of [
    ['give', { item: 'everything' }],
    ['chest', { do: 'put', item: 'everything' }],
  ] as const) {
    world.give('Mira', 'torch', 2);
    await expect.poll(() => mira.scene()).toContain('2 torch');
    expect(await does(tool, input)).toContain('2 torch');
  }
  for (const kept of ['stone axe', 'bread']) expect(mira.scene()).toContain(kept);
  await expect(does('give', { item: 'everything' })).rejects.toThrow('nothing but your tools');
  expect(await does('chest', { do: 'take', item: 'everything' })).toContain('2 torch');
});

test('she puts down only what she can', async () => {
  await entrust({ oak_boat: 1 });
  await expect(does('place', { item: 'boat' })).rejects.toThrow("can't put a boat down");
});

test('she sows as many carrots as she has, also in a slow world', async () => {
  await world.move('Mira', 2.5, 65, -34.5);
  await entrust({ stone_hoe: 1 });
  const plant = () => does('farm', { crop: 'carrots' });
  await expect(plant()).rejects.toThrow('a first one has to be found');
  await entrust({ carrot: 2 });
  world.lag.ms = 500;
  try {
    expect(await plant()).toContain('a field of 2 carrots is sown');
  } finally {
    world.lag.ms = 0;
  }
});

test('she leaves the only bed to Sam', async () => {
  await world.move('Mira', -8.5, 65, -5.5);
  await expect(does('sleep', {})).rejects.toThrow('no free bed');
});

test('for a steak she hunts first, since animals wander off, and leaves the hole that she is in', async () => {
  const [x, z] = [40, -36];
  for (const y of [64, 63, 62]) await world.put(x, y, z, 'air');
  await world.move('Mira', x + 0.5, 62, z + 0.5);
  await entrust({ oak_planks: 3, stick: 2, crafting_table: 1 });
  world.summon('cow', x + 14, 65, z);
  await expect.poll(() => mira.scene()).toContain('cow');
  const run = new AbortController();
  const cooking = does('get', { item: 'cooked beef', count: 2 }, run.signal);
  await expect.poll(() => mira.scene()).toMatch(/Your bag: .*2 beef/);
  expect(mira.scene()).toContain('3 oak planks');
  run.abort();
  await expect(cooking).rejects.toThrow();
});

test("she hunts no animal that is somebody's, unless she was told to", async () => {
  await world.move('Mira', -4.5, 65, -8.5);
  world.summon('cow', -4.5, 65, -11.5);
  await expect.poll(() => mira.scene()).toContain('cow');
  await expect(does('get', { item: 'beef' })).rejects.toThrow('ask whether you may');
  await expect(does('fight', { target: 'cow' })).rejects.toThrow('ask whether you may');
  expect(await does('fight', { target: 'cow', allowed: true })).toBe('the cow is dead');
});

test('she follows again after a walk to a place', async () => {
  await does('follow', {});
  await does('go', { to: '8 steps south' });
  expect(mira.scene()).toContain('You follow Sam');
});

test('after sleeping she takes her bed along, but a bed that she placed on request is for Sam', async () => {
  const bag = () => /^Your bag: .*/m.exec(mira.scene())?.[0];
  const goHome = () => world.move('Mira', 60.5, 65, 8.5);
  await goHome();
  world.give('Mira', 'red_bed');
  await expect.poll(bag).toContain('red bed');
  await expect.poll(() => mira.scene()).not.toContain('a bed');
  await expect(does('sleep', {})).rejects.toThrow('night');
  expect(bag()).toContain('red bed');

  world.time = 13_500;
  await expect.poll(() => mira.scene()).toContain('it is night');
  await goHome();
  const call = new AbortController();
  const nap = does('sleep', {}, call.signal);
  await expect.poll(bag).not.toContain('red bed');
  call.abort(new Error('called away'));
  await expect(nap).rejects.toThrow('called away');
  const night = does('sleep', {});
  await world.move('Sam', -8.5, 65, -11.5);
  await sam.bot.sleep(sam.bot.blockAt(SAMS_BED) as Block);
  expect(await night).toBe('you slept; it is morning');
  expect(bag()).toContain('red bed');

  // She places it where she has slept.
  await goHome();
  await does('place', { item: 'bed' });
  // After a night she can't sleep again at once.
  await expect.poll(() => does('sleep', {}).catch(String)).toContain('no free bed');
});

test('she stacks earth to get out of a shaft', async () => {
  world.give('Mira', 'dirt', 10);
  for (let y = 64; y > 56; y--) await world.put(12, y, 6, 'air');
  await world.move('Mira', 12.5, 57, 6.5);
  await expect.poll(() => mira.scene()).toMatch(/^Sam: .*above/m);
  const begun = Date.now();
  await does('go', { to: 'Sam' });
  expect(Date.now() - begun).toBeLessThan(60_000);
});

test('she gets down from a pillar, even if she could stack it higher', async () => {
  world.give('Mira', 'dirt', 10);
  for (let y = 65; y < 75; y++) await world.put(20, y, 8, 'dirt');
  await world.move('Mira', 20.5, 75, 8.5);
  await expect.poll(() => mira.scene()).toMatch(/^Sam: .*below/m);
  const begun = Date.now();
  await does('go', { to: '10 steps west' });
  expect(world.player('Mira').position.y).toBeLessThan(67);
  expect(Date.now() - begun).toBeLessThan(60_000);
});

test('she leaves a cave by its mouth, and not through the rock', async () => {
  await world.move('Mira', 40.5, 65, 20.5);
  await expect.poll(() => mira.scene()).toMatch(/^Sam: .*west/m);
  const begun = Date.now();
  await does('go', { to: '25 steps west' });
  expect(Date.now() - begun).toBeLessThan(30_000);
});

test('she goes to the trees, although their leaves are low', async () => {
  await world.move('Mira', 10.5, 65, 5.5);
  await expect.poll(() => mira.scene(), { timeout: 15_000 }).toContain('trees');
  expect(await does('go', { to: 'the forest' })).toBe('you are there: the forest');
});

test('badly hurt, she goes to no fight', async () => {
  await world.move('Mira', 40.5, 65, -36.5);
  world.summon('cow', 52, 65, -36);
  await expect.poll(() => mira.scene()).toContain('cow');
  const from = world.player('Mira').position.clone();
  world.hurt('Mira', 16);
  await expect.poll(() => mira.scene()).toMatch(/health [1-6] of 20/);
  await expect(does('fight', { target: 'cow' })).rejects.toThrow('got away');
  expect(world.player('Mira').position.distanceTo(from)).toBeLessThan(2);
});
