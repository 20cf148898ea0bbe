import type { Block } from 'prismarine-block';
import { afterAll, afterEach, beforeAll, expect, test, vi } from 'vitest';
import type { Player } from '../../../dev/minecraft/player';
import { load, Vector } from '../../../dev/minecraft/squid';
import { World } from '../../../dev/minecraft/world';
import type { Arrival, Body } from '../body';
import { join } from './join';

const SAMS_BED = new Vector(-11, 65, -12);

let world: World;
let sam: Player;
let mira: Body;

beforeAll(async () => {
  world = await World.start({ speed: 3 });
  sam = await world.join('Sam');
  const nothing = () => {};
  const arrival = {
    init: {
      character: { name: 'Mira', metadata: {} },
      joinTarget: { port: world.port, owner: 'Sam' },
      companions: [],
      preferred_name: 'Sam',
    },
    program: { mark: nothing, send: nothing, listen: nothing },
    senses: {
      heard: nothing,
      noticed: nothing,
      connected: nothing,
      ended: nothing,
      count: nothing,
    },
    load,
  };
  mira = await join(arrival as unknown as Arrival);
});
afterEach(async () => expect(await world.damage()).toEqual([]));
afterAll(async () => {
  await mira.leave();
  await world.stop();
});

async function does(
  name: string,
  input: Record<string, unknown>,
  signal = new AbortController().signal,
) {
  const tool = mira.tools.find((tool) => tool.name === name);
  if (!tool) throw new Error(`she has no tool ${name}`);
  return tool.run(input, signal);
}

test('she makes a pickaxe of a tree, and gives it to Sam', async () => {
  await does('get', { item: 'pickaxe' });
  expect(await does('give', { item: 'pickaxe' })).toBe('Sam has the 1 wooden pickaxe');
  expect(sam.bot.inventory.items().map(({ name }) => name)).toContain('wooden_pickaxe');
});

/** Returns the position of a block of the ring that she has built. */
async function ringBlock() {
  const { x, z } = world.player('Mira').position.floored();
  for (let dx = -9; dx <= 9; dx++) {
    for (let dz = -9; dz <= 9; dz++) {
      const at = [x + dx, 66, z + dz] as const;
      if ((await world.blockAt(...at)) === 'cobblestone') return at;
    }
  }
  return undefined;
}

test('she takes no wood out of what she has built', async () => {
  world.move('Mira', 0.5, 65, 5.5);
  world.give('Mira', 'oak_log', 2);
  await does('build', { what: 'post', layers: [['w'], ['w']], key: { w: 'oak log' } });
  const logs = async () => {
    let count = 0;
    for (let x = -20; x <= 20; x++) {
      for (let z = -8; z <= 30; z++) {
        const isPost = (await world.blockAt(x, 65, z)) === 'oak_log';
        const isAlone = isPost && (await world.blockAt(x, 67, z)) === 'air';
        if (isAlone) count++;
      }
    }
    return count;
  };
  const before = await logs();
  await does('get', { item: 'wood', count: 1 });
  expect(before).toBeGreaterThan(0);
  expect(await logs()).toBe(before);
});

test('she knows of ore only once she sees it', async () => {
  expect(mira.scene()).not.toMatch(/coal|iron ore/);
  world.move('Mira', 8.5, 65, 8.5);
  await world.put(11, 65, 8, 'coal_ore');
  await vi.waitFor(() => expect(mira.scene()).toContain('coal'), { timeout: 20_000 });
  await world.put(11, 65, 8, 'air');
});

test('she says at once that no diamonds are to be seen', async () => {
  await expect(does('get', { item: 'diamonds' })).rejects.toThrow('lies deep underground');
});

test('she takes nothing out of a chest of others unasked, but what she put there', async () => {
  world.give('Mira', 'cobblestone', 5);
  await expect(does('chest', { do: 'take', item: 'bread' })).rejects.toThrow('ask whether');
  await does('chest', { do: 'put', item: 'stone' });
  expect(await does('chest', { do: 'take', item: 'stone', amount: 3 })).toContain('3 cobblestone');
});

test('she stops building at once, goes on where she was, and can take it away again', async () => {
  world.give('Mira', 'cobblestone', 20);
  world.give('Mira', 'iron_pickaxe');
  const drawing = {
    what: 'ring',
    layers: [
      ['sss', 's.s', 'sss'],
      ['sss', 's.s', 'sss'],
    ],
    key: { s: 'stone' },
  };
  const elsewhere = does('build', { ...drawing, near: 'the moon' });
  await expect(elsewhere).rejects.toThrow(`you don't know where "the moon" is`);

  const stop = new AbortController();
  const building = does('build', drawing, stop.signal);
  await expect.poll(() => mira.scene()).toMatch(/So far: [1-9]\d* of 16 blocks/);
  const stoppedAt = Date.now();
  stop.abort(new Error('stop'));
  await expect(building).rejects.toThrow('stop');
  expect(Date.now() - stoppedAt).toBeLessThan(500);
  expect(mira.scene()).toContain('Begun and not finished: the ring');
  expect(await does('build', drawing)).toContain('the ring is finished');
  const hole = await ringBlock();
  if (!hole) throw new Error('no ring');
  await world.put(...hole, 'air');
  await expect.poll(() => sam.bot.blockAt(new Vector(...hole))?.name).toBe('air');
  await does('build', drawing);
  expect(await world.blockAt(...hole)).toBe('cobblestone');
  expect(await does('take_down', { what: 'the ring' })).toBe('the ring is gone');
});

test('she takes down what is higher than she reaches, with an empty bag', async () => {
  world.give('Mira', 'oak_planks', 9);
  await does('build', { what: 'pole', layers: Array(9).fill('w'), key: { w: 'oak planks' } });
  const { inventory } = world.player('Mira');
  for (const slot of inventory.slots.keys()) inventory.updateSlot(slot, null);
  await expect.poll(() => mira.scene()).toContain('Your bag: empty');
  expect(await does('take_down', { what: 'pole' })).toBe('the pole is gone');
});

test('she leaves the only bed to Sam', async () => {
  world.move('Mira', -8.5, 65, -5.5);
  await expect(does('sleep', {})).rejects.toThrow('no free bed');
});

test("she hunts no animal that is somebody's, unless she was told to", async () => {
  world.move('Mira', -4.5, 65, -8.5);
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

test('she takes her own bed along again, and leaves one that she has placed to Sam', async () => {
  const bag = () => /^Your bag: .*/m.exec(mira.scene())?.[0];
  world.move('Mira', 60.5, 65, 8.5);
  world.give('Mira', 'red_bed');
  await expect.poll(bag).toContain('red bed');
  await expect.poll(() => mira.scene()).not.toContain('a bed');
  await expect(does('sleep', {})).rejects.toThrow('night');
  expect(bag()).toContain('red bed');

  world.time = 13_500;
  await expect.poll(() => mira.scene()).toContain('it is night');
  const call = new AbortController();
  const nap = does('sleep', {}, call.signal);
  await expect.poll(bag).not.toContain('red bed');
  call.abort(new Error('called away'));
  await expect(nap).rejects.toThrow('called away');
  const night = does('sleep', {});
  world.move('Sam', -8.5, 65, -11.5);
  await expect.poll(() => sam.bot.entity.position.distanceTo(SAMS_BED)).toBeLessThan(4);
  await sam.bot.sleep(sam.bot.blockAt(SAMS_BED) as Block);
  expect(await night).toBe('you slept; it is morning');
  expect(bag()).toContain('red bed');

  await does('place', { item: 'bed' });
  // After a night she can't sleep again at once.
  await expect.poll(() => does('sleep', {}).catch(String)).toContain('no free bed');
});

test('she stacks earth to get out of a shaft', async () => {
  world.give('Mira', 'dirt', 10);
  for (let y = 64; y > 56; y--) await world.put(12, y, 6, 'air');
  world.move('Mira', 12.5, 57, 6.5);
  await expect.poll(() => mira.scene()).toMatch(/^Sam: .*above/m);
  const begun = Date.now();
  await does('go', { to: 'Sam' });
  expect(Date.now() - begun).toBeLessThan(60_000);
});
