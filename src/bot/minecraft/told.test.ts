import type { Block } from 'prismarine-block';
import { expect, test } from 'vitest';
import { type Client, Vector } from '../../../dev/minecraft/squid';
import {
  does,
  entrust,
  hears,
  mira,
  needsPermission,
  news,
  playInWorld,
  sam,
  world,
} from './testWorld';

playInWorld();

const stepsApart = () => world.player('Mira').position.distanceTo(world.player('Sam').position);
/** How worlds are before their owner allows cheats. */
const forbidCommands = () => Object.assign(world.player('Mira'), { op: false });

async function loseConnection() {
  (world.player('Mira')._client as Client & { end(why: string): void }).end('lag');
  await expect.poll(() => mira.scene()).toContain('lost the connection');
}

test('told to stop, she still goes to bed when the player does', async () => {
  await entrust({ red_bed: 1 });
  await world.move('Sam', -8.5, 65, -11.5);
  await world.move('Mira', -8.5, 65, -4.5);
  world.time = 13_500;
  await expect.poll(() => sam.bot.time.timeOfDay).toBeGreaterThan(13_000);
  mira.stand();
  await sam.bot.sleep(sam.bot.blockAt(new Vector(-11, 65, -12)) as Block);
  await expect.poll(() => world.time).toBeLessThan(13_000);
});

test('if a guest is up at night, she says so, and can be called away', async () => {
  const goToBed = () => sam.bot.sleep(sam.bot.blockAt(new Vector(-11, 65, -12)) as Block);
  const kim = await world.join('Kim');
  // After a night she can't sleep again at once.
  await new Promise((resolve) => setTimeout(resolve, 12_000));
  await world.move('Sam', -8.5, 65, -11.5);
  await world.move('Mira', -8.5, 65, -4.5);
  world.time = 13_500;
  await expect.poll(() => sam.bot.time.timeOfDay).toBeGreaterThan(13_000);
  news.length = 0;
  await goToBed();
  await expect.poll(() => news.join()).toContain("didn't see Kim (a guest) go to bed");
  expect(await does('go', { to: 'Sam' })).toBe('you are with Sam');
  await sam.bot.wake();
  expect(await does('give', { item: 'bed' })).toContain('Sam has the 1 red bed');

  // Without a bed, she leaves the world, but only once that lets the night pass.
  await world.move('Sam', -8.5, 65, -11.5);
  await goToBed();
  await expect.poll(() => news.join()).toContain('you had none');
  await new Promise((resolve) => setTimeout(resolve, 5000));
  expect(news.join()).not.toContain('left the world for a moment');
  kim.bot.quit();
  await expect.poll(() => world.time).toBeLessThan(13_000);
  await expect.poll(() => mira.scene()).toMatch(/^Sam: \d/m);
});

test('a player who stands still, but talks on the call, is there', async () => {
  await new Promise((resolve) => setTimeout(resolve, 190_000));
  expect(mira.isAlone()).toBe(true);
  hears['kez-chat']?.({});
  expect(mira.isAlone()).toBe(false);
});

test('she waits where she was told to, also after a lost connection', async () => {
  await world.move('Mira', 0.5, 65, 5.5);
  await does('stay', {});
  await world.move('Sam', 30.5, 65, 5.5);
  await loseConnection();
  await expect.poll(() => mira.scene()).toContain('You wait where you are');
  await new Promise((resolve) => setTimeout(resolve, 5000));
  expect(stepsApart()).toBeGreaterThan(25);
});

test('if she can’t return to where she was told to wait, she says so once', async () => {
  for (let y = 65; y < 71; y++) await world.put(5, y, 5, 'stone');
  await world.move('Mira', 5.5, 71, 5.5);
  await does('stay', {});
  news.length = 0;
  await world.move('Mira', 0.5, 65, 5.5);
  await expect.poll(() => news.join()).toContain("You can't get back to where you wait");
  await new Promise((resolve) => setTimeout(resolve, 70_000));
  expect(news.filter((what) => what.includes("can't get back"))).toHaveLength(1);
  for (let y = 65; y < 71; y++) await world.put(5, y, 5, 'air');
});

test('if she loses the connection after a death, she fetches her things later', async () => {
  await entrust({ diamond: 4 });
  await world.move('Mira', -10.5, 65, 12.5);
  world.hurt('Mira', 30);
  await expect.poll(() => mira.scene()).toContain('Your bag: empty');
  await loseConnection();
  await expect.poll(() => mira.scene()).toMatch(/^Your bag: 4 diamond/m);
});

test('guests can neither make her wait nor end her following the player', async () => {
  const kim = await world.join('Kim');
  await expect.poll(() => mira.hasGuests()).toBe(true);
  expect(mira.isWaiting?.()).toBe(true);
  await does('stay', { near_player: true });
  expect(mira.isWaiting?.()).toBe(false);
  // Otherwise Kim couldn't call her away again.
  expect(needsPermission('stay')).toBe(true);
  expect(needsPermission('follow', { who: 'Kim' })).toBe(false);
  await world.move('Sam', 5.5, 65, 5.5);
  // She may still be on her way back from where she died.
  await world.move('Mira', 2.5, 65, 5.5);
  await expect.poll(() => mira.scene()).toMatch(/^Sam: (\d steps|right here)/m);
  await does('follow', {});
  const endsFollowing = [
    ['follow', { who: 'Kim' }],
    ['stay', {}],
    ['go', { to: 'Kim', wait: true }],
    ['go', { to: 'Kim' }],
  ] as const;
  expect(endsFollowing.map(([name, input]) => needsPermission(name, input))).toEqual([
    true,
    true,
    true,
    false,
  ]);
  await does('follow', { who: 'Kim' });
  await does('go', { to: 'player' });
  expect(mira.scene()).not.toContain('You follow Kim');
  kim.bot.quit();
  await expect.poll(() => mira.hasGuests()).toBe(false);
});

test('she follows again once the player is back in sight', async () => {
  forbidCommands();
  await does('follow', {});
  await expect.poll(stepsApart).toBeLessThan(5);
  news.length = 0;
  sam.bot.quit();
  await expect.poll(() => news.join()).toContain('lost Sam out of sight');
  await new Promise((resolve) => setTimeout(resolve, 3000));
  expect(news.filter((what) => what.includes('out of sight'))).toHaveLength(1);
  const { x, z } = world.player('Mira').position;
  await world.join('Sam');
  await world.move('Sam', x + 12, 65, z);
  await expect.poll(() => news.join()).toContain('Sam is back in sight');
  await expect.poll(stepsApart).toBeLessThan(5);
});

test.each(['go', 'follow'])(
  'after Sam has died far away, "%s" leads her to where he comes back to life',
  async (tool) => {
    forbidCommands();
    await world.move('Sam', 2.5, 68, 165.5);
    await world.move('Mira', 0.5, 68, 165.5);
    await expect.poll(() => mira.scene()).toMatch(/^Sam: (\d steps|right here)/m);
    // She notes every two seconds where she sees him.
    await new Promise((resolve) => setTimeout(resolve, 3000));
    world.hurt('Sam', 30);
    await expect
      .poll(() => mira.scene())
      .toMatch(/^Sam: out of sight, last seen (\d steps|right here)/m);
    await does(tool, { to: 'player' });
    await expect.poll(stepsApart).toBeLessThan(6);
  },
);

test('she comes to the foot of a tower, and throws nothing up there', async () => {
  await entrust({ oak_log: 3 });
  for (let y = 65; y < 72; y++) await world.put(8, y, 24, 'cobblestone');
  await world.move('Mira', 2.5, 65, 5.5);
  await world.move('Sam', 8.5, 72, 24.5);
  await expect.poll(stepsApart).toBeLessThan(9);
  await world.move('Mira', 2.5, 65, 5.5);
  await expect(does('give', { item: 'wood' })).rejects.toThrow('steps above you');
  expect(mira.scene()).toContain('3 oak log');
  expect(stepsApart()).toBeLessThan(9);
  await expect(does('go', { to: 'Sam' })).rejects.toThrow('you stand below');
  for (let y = 65; y < 72; y++) await world.put(8, y, 24, 'air');
  await world.move('Sam', 8.5, 65, 8.5);
  await expect.poll(stepsApart).toBeLessThan(5);
});

test('told to wait after a death, she fetches her things later', async () => {
  await entrust({ emerald: 4 });
  await world.move('Mira', -10.5, 65, 12.5);
  world.hurt('Mira', 30);
  await expect.poll(() => mira.scene()).toContain('Your bag: empty');
  await expect.poll(() => does('stay', {})).toContain('your things stay where you died');
  await new Promise((resolve) => setTimeout(resolve, 10_000));
  expect(mira.scene()).toContain('Your bag: empty');
  await does('follow', {});
  await expect.poll(() => mira.scene()).toContain('4 emerald');
});
