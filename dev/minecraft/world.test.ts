import { once } from 'node:events';
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { Player } from './player';
import { World } from './world';

let world: World;
let sam: Player;
let mira: Player;

beforeAll(async () => {
  world = await World.start({ hasOwnTime: true });
  sam = await world.join('Sam');
  mira = await world.join('Mira');
});
afterAll(() => world.stop());

const bagOf = ({ bot }: Player) =>
  Object.fromEntries(bot.inventory.items().map(({ name, count }) => [name, count]));

test('a player who joins later sees and hears the others', async () => {
  await expect.poll(() => mira.bot.players.Sam?.entity?.position.x).toBeCloseTo(0.5);
  const heard = new Promise((resolve) => mira.bot.once('chat', (_, text) => resolve(text)));
  sam.say('hello');
  expect(await heard).toBe('hello');
});

test('a pickaxe can be crafted from a log', async () => {
  const { bot } = mira;
  world.give('Mira', 'oak_log', 3);
  await expect.poll(() => bagOf(mira).oak_log).toBe(3);
  const make = async (name: string, count: number, table?: Parameters<typeof bot.craft>[2]) => {
    const [recipe] = bot.recipesFor(
      bot.registry.itemsByName[name]?.id ?? 0,
      null,
      1,
      table ?? null,
    );
    if (!recipe) throw new Error(`no recipe for ${name}`);
    await bot.craft(recipe, count, table);
  };
  await make('oak_planks', 3);
  await make('stick', 1);
  await make('crafting_table', 1);
  await mira.walkTo(-7, -12, 0);
  const table = bot.findBlock({ matching: bot.registry.blocksByName.crafting_table?.id ?? 0 });
  if (!table) throw new Error('no table');
  await make('wooden_pickaxe', 1, table);
  expect(bagOf(mira)).toEqual({ oak_planks: 3, stick: 2, crafting_table: 1, wooden_pickaxe: 1 });
});

test('a dead player comes back at home, even if a movement at the grave arrives later', async () => {
  await world.move('Mira', 30.5, 65, 5.5);
  const { _client: client } = world.player('Mira');
  client.once('client_command', () =>
    client.emit('position', { x: 30.5, y: 65, z: 5.5, onGround: true }),
  );
  world.hurt('Mira', 30);
  await once(mira.bot, 'spawn');
  expect(world.player('Mira').position.x).toBeLessThan(5);
});
