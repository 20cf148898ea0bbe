import { imageSize } from 'image-size';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { load } from '../../../../dev/minecraft/squid';
import { World } from '../../../../dev/minecraft/world';
import { loadLibraries } from '../libraries';
import type { Self } from '../self';
import { lookTo } from './lookTo';

const NORTH = { yaw: 0, pitch: 0 };

let world: World;
beforeAll(async () => {
  world = await World.start({ hasOwnTime: true });
});
afterAll(() => world.stop());

test('a look returns a picture, and describes who and what is in it', async () => {
  loadLibraries(load);
  await world.join('Sam_2010');
  const { bot } = await world.join('Mira');
  await world.move('Sam_2010', 3.5, 65, -4.5);
  world.summon('cow', -2.5, 65, -4.5);
  const others = () => Object.values(bot.entities).map(({ name }) => name);
  await expect.poll(others).toContain('cow');
  await expect.poll(() => bot.players.Sam_2010?.entity?.position.z).toBe(-4.5);

  const self = { bot, company: { call: () => 'Sam' } } as unknown as Self;
  const { text, picture } = await lookTo(self, NORTH);
  expect(text).toMatch(/^You look north: /);
  expect(text).toContain('Sam on the right, 6 steps away');
  expect(text).toContain('cow on the left');
  expect(text).toMatch(/oak planks on the left/);
  const { type, width, height } = imageSize(Buffer.from(picture.data, 'base64'));
  expect([type, width, height]).toEqual(['jpg', 256, 144]);
});
