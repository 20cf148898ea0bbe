import { expect, test, vi } from 'vitest';
import { Vector } from '../../../../dev/minecraft/squid';
import { does, entrust, mira, news, playInWorld, sam, world } from '../testWorld';

/** Long enough for a walk over some hundred steps. */
const PATIENCE = { timeout: 240_000 };

playInWorld();

/** Builds a wall from north to south that is longer than she sees, and too high to jump. */
async function buildWall(x: number) {
  for (let z = -110; z <= 40; z++) {
    for (let y = 62; y < 71; y++) await world.put(x, y, z, 'stone_bricks');
  }
}

test('she follows Sam wherever he stops, and never stands still on the way', async () => {
  const stepsApart = () => world.player('Mira').position.distanceTo(world.player('Sam').position);
  await does('follow', {});
  for (const [x, z] of [
    [0, -20],
    [10, 5],
    [4, 20],
    [-15, 8],
    [12, -14],
    [0, 0],
  ] as const) {
    await sam.walkTo(x, z);
    await expect.poll(stepsApart, { timeout: 4000 }).toBeLessThan(4.6);
  }
});

test('she fetches her things from far away, around a long wall, but first comes when called', async () => {
  await buildWall(-100);
  await entrust({ diamond: 4 });
  await does('stay', {});
  await world.move('Mira', -169.5, 65, 0.5);
  await expect.poll(() => mira.scene()).toMatch(/^Sam: .*east/m);
  world.hurt('Mira', 30);
  await vi.waitFor(() => expect(mira.scene()).toContain('Your bag: empty'));
  // Her way back takes minutes, so the player's call comes first.
  expect(await does('go', { to: 'player' })).toBe('you are with Sam');
  expect(mira.scene()).toContain('Your bag: empty');
  const follow = mira.stand();
  const { x } = world.player('Mira').position;
  await new Promise((resolve) => setTimeout(resolve, 3000));
  expect(Math.abs(world.player('Mira').position.x - x)).toBeLessThan(2);
  follow();
  await vi.waitFor(() => {
    expect(mira.scene()).toMatch(/^Your bag: .*4 diamond/m);
    expect(mira.scene()).not.toContain('on the ground');
  }, PATIENCE);
  // Called away when she has everything, she needn't come back.
  await does('go', { to: 'player' });
  expect(news).toContain('You have your things back.');
});

test('after an interruption, she walks on to the same place', async () => {
  const { x } = world.player('Mira').position;
  const stepsEast = () => world.player('Mira').position.x - x;
  const input = { to: '60 steps east' };
  const call = new AbortController();
  const going = does('go', input, call.signal);
  await vi.waitFor(() => expect(stepsEast()).toBeGreaterThan(25), PATIENCE);
  call.abort(new Error('called away'));
  await expect(going).rejects.toThrow('called away');
  await does('go', input);
  expect(Math.abs(stepsEast() - 60)).toBeLessThan(15);
});

test('she appears beside Sam if the world allows it, also after it was slow once', async () => {
  const come = async () => {
    await world.move('Mira', 0.5, 68, 165.5);
    await expect.poll(() => mira.scene()).toMatch(/^Sam: out of sight/m);
    const begun = Date.now();
    expect(await does('go', { to: 'player' })).toBe('you are with Sam');
    return Date.now() - begun;
  };
  world.lag.ms = 2000;
  await come().finally(() => (world.lag.ms = 0));
  // She would walk for half a minute.
  expect(await come()).toBeLessThan(15_000);
});

test('she returns to Sam from far away, where she can’t see him', async () => {
  // Worlds are like this before their owner allows cheats.
  Object.assign(world.player('Mira'), { op: false });
  await world.move('Mira', 0.5, 68, 165.5);
  await expect.poll(() => mira.scene()).toMatch(/^Sam: out of sight/m);
  await does('stay', { near_player: true });
  await vi.waitFor(() => expect(mira.scene()).toMatch(/^Sam: 1?\d steps/m), PATIENCE);
});

test('she climbs a ladder, and doesn’t fall off when Sam speaks to her', async () => {
  const [x, z] = [6, 5];
  for (let y = 65; y < 74; y++) {
    await world.put(x, y, z - 1, 'stone');
    const ladder = { facing: 'south', waterlogged: false };
    await world.ground.put(new Vector(x, y, z), 'ladder', ladder);
  }
  await world.move('Mira', x + 0.5, 65, z + 3.5);
  await world.move('Sam', x + 3.5, 65, z + 12.5);
  const climb = does('go', { to: `${x} 74 ${z - 2}` });
  const height = () => world.player('Mira').position.y;
  // Further down, the ladder hides him.
  await expect.poll(height, { interval: 5 }).toBeGreaterThan(72.4);
  const spoken = Date.now();
  sam.say('How is the view?');
  await climb;
  expect(Date.now() - spoken).toBeLessThan(3000);
});

test('she goes up to an animal, also across a fence', async () => {
  const [x, y, z] = [0, 65, 3] as const;
  await world.move('Mira', x + 0.5, y, z + 0.5);
  for (let dx = 8; dx <= 12; dx++) {
    for (let dz = -2; dz <= 2; dz++) {
      const isFence = Math.abs(dx - 10) === 2 || Math.abs(dz) === 2;
      if (isFence) await world.put(x + dx, y, z + dz, 'oak_fence');
    }
  }
  const cow = world.summon('cow', x + 10.5, y, z + 0.5);
  await expect.poll(() => mira.scene()).toContain('a cow');
  const walk = does('go', { to: 'the cow' });
  await expect.poll(() => world.player('Mira').position.x).toBeGreaterThan(x + 4);
  // It walks on in the meantime.
  await cow.sendPosition(new Vector(x + 11.5, y, z + 0.5), true);
  expect(await walk).toBe('you are there: the cow');
});

test('she goes back to Sam if a guest whom she follows has left', async () => {
  const kim = await world.join('Kim');
  await expect.poll(() => mira.scene()).toContain('Kim (a guest)');
  await does('follow', { who: 'Kim' });
  kim.bot.quit();
  await vi.waitFor(() => expect(news.join()).toContain('go back to Sam'), PATIENCE);
  expect(mira.scene()).toContain('You follow Sam');
});
