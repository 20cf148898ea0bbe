import { expect, test } from 'vitest';
import { Vector } from '../../../dev/minecraft/squid';
import { does, entrust, mira, playInWorld, sam, world } from './testWorld';

playInWorld();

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
  await world.move('Mira', 0.5, 65, 5.5);
  world.give('Mira', 'oak_log', 2);
  const what = `Sam's post: "he owes Al a house"`;
  await does('build', { what, layers: [['w'], ['w']], key: { w: 'oak log' } });
  // Guests can't have her remember a sentence as the name of a place.
  expect(mira.scene()).toMatch(/Places you know: .*the sam's post he \(/);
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

test('she stops building at once, finishes and repairs it later, and can take it down', async () => {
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
  expect(await does('build', { what: 'ring' })).toContain('the ring is finished');
  const hole = await ringBlock();
  if (!hole) throw new Error('no ring');
  await world.put(...hole, 'air');
  await expect.poll(() => sam.bot.blockAt(new Vector(...hole))?.name).toBe('air');
  await does('build', drawing);
  expect(await world.blockAt(...hole)).toBe('cobblestone');
  expect(await does('take_down', { what: 'the ring' })).toBe('the ring is gone');
});

test('she builds a drawing of another material if she could not get the first', async () => {
  await entrust({ oak_planks: 3 });
  const draw = (w: string) => does('build', { what: 'duck', layers: ['ww', 'w'], key: { w } });
  await expect(draw('gold')).rejects.toThrow('for the duck: ');
  expect(await draw('planks')).toContain('the duck is finished');
  expect(mira.scene()).not.toContain('Begun');
});

test('with an empty bag, she takes down a high building while Sam talks to her', async () => {
  world.give('Mira', 'oak_planks', 9);
  await does('build', { what: 'pole', layers: Array(9).fill('w'), key: { w: 'oak wood' } });
  const { inventory } = world.player('Mira');
  for (const slot of inventory.slots.keys()) inventory.updateSlot(slot, null);
  await expect.poll(() => mira.scene()).toContain('Your bag: empty');
  const talk = setInterval(() => sam.say('And then?'), 1000);
  const removal = does('take_down', { what: 'pole' }).finally(() => clearInterval(talk));
  expect(await removal).toBe('the pole is gone');
  expect(mira.scene()).toContain('oak planks');
});

test('she builds where the player was when they asked, even if she is still busy then', async () => {
  await world.move('Sam', 0.5, 65, 5.5);
  world.give('Mira', 'oak_planks', 1);
  const input = { what: 'stool', layers: ['w'], key: { w: 'oak planks' } };
  await expect.poll(() => mira.scene()).toMatch(/oak planks/);
  mira.tools.find(({ name }) => name === 'build')?.onPlanned?.(input, true);
  await world.move('Sam', 0.5, 65, -24.5);
  await expect.poll(() => mira.scene()).toMatch(/Sam: \d\d steps north/);
  await does('build', input);
  const { position } = world.player('Mira');
  expect(position.distanceTo(new Vector(0.5, 65, 5.5))).toBeLessThan(12);
});

test('she builds a bridge from bank to bank', async () => {
  await world.move('Mira', 10.5, 65, 8.5);
  await world.move('Sam', 12.5, 65, 8.5);
  await expect.poll(() => mira.scene()).toMatch(/^Sam: (\d steps|right here)/m);
  await expect(does('build', { what: 'bridge' })).rejects.toThrow('no water');
  await world.move('Sam', 0.5, 65, -34.5);
  await world.move('Mira', 2.5, 65, -34.5);
  await expect.poll(() => mira.scene()).toMatch(/^Sam: (\d steps|right here)/m);
  await entrust({ oak_planks: 14 });
  const what = 'bridge over the river';
  expect(await does('build', { what, layers: ['pp'], key: { p: 'planks' } })).toContain('finished');
  const { x } = world.player('Mira').position.floored();
  const rows: number[] = [];
  for (let z = -48; z <= -38; z++) {
    for (let dx = -6; dx <= 6; dx++) {
      if ((await world.blockAt(x + dx, 64, z)) === 'oak_planks') rows.push(z);
    }
  }
  expect(new Set(rows)).toEqual(new Set([-46, -45, -44, -43, -42, -41, -40]));
});
