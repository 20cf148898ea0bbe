import { expect, test, vi } from 'vitest';
import { type Client, type SquidPlayer, Vector } from '../../../dev/minecraft/squid';
import { does, entrust, mira, news, playInWorld, world } from './testWorld';

playInWorld();

// The parts of the library that lead to the Nether.
interface Traveller extends SquidPlayer {
  world: object;
  changeWorld(world: object, options: { dimension: number }): Promise<void>;
  waitPlayerLogin(): Promise<void>;
}
interface Column {
  setBlockStateId(position: typeof Vector.prototype, id: number): void;
}

/** Brings Mira into a small hall in the Nether. Returns a function that lets her die there. */
async function enterNether(): Promise<() => void> {
  const { netherworld, overworld } = world.ground.server as unknown as {
    netherworld: { getColumn(x: number, z: number): Promise<Column> };
    overworld: object;
  };
  const column = await netherworld.getColumn(0, 0);
  for (let x = 0; x < 16; x++) {
    for (let z = 0; z < 16; z++) {
      for (let y = 68; y < 74; y++) {
        const block = y === 69 ? 'netherrack' : 'air';
        column.setBlockStateId(new Vector(x, y, z), world.ground.stateId(block));
      }
    }
  }
  const traveller = world.player('Mira') as Traveller;
  const home = traveller.spawnPoint;
  traveller.findSpawnPoint = async () => {
    traveller.spawnPoint = new Vector(8.5, 70, 8.5);
  };
  traveller.waitPlayerLogin = async () => {};
  await traveller.changeWorld(netherworld, { dimension: -1 });
  // The game does that after each journey.
  traveller.updateHealth(20);
  return () => {
    traveller.spawnPoint = home;
    world.hurt('Mira', 30);
    traveller.world = overworld;
  };
}

test('a monster that she can’t get to doesn’t keep her from what she is told', async () => {
  const logged = vi.spyOn(console, 'log').mockReturnValue();
  const top = new Vector(6, 68, 1);
  await world.put(top.x, top.y, top.z, 'stone');
  for (const x of [5, 6, 7]) {
    for (const z of [0, 1, 2]) {
      if (x === top.x && z === top.z) continue;
      for (const y of [69, 70]) await world.put(x, y, z, 'oak_fence');
    }
  }
  await world.move('Mira', 2.5, 65, 0.5);
  world.time = 13_500;
  const monster = world.summon('zombie', 6.5, 69, 1.5);
  await vi.waitFor(() => expect(logged.mock.calls.join()).toContain('fight zombie'));
  expect(await does('go', { to: '6 steps south' })).toContain('you are there');
  expect(news.join()).not.toContain('zombie');
  monster.health = 0;
  world.time = 1000;
  logged.mockRestore();
});

test('monsters that come one after the other don’t keep her from breaking a block', async () => {
  await world.move('Mira', 0.5, 65, 9.5);
  await entrust({ obsidian: 1, diamond_pickaxe: 1 });
  await does('build', { what: 'post', layers: ['o'], key: { o: 'obsidian' } });
  const player = world.player('Mira');
  let left = 5;
  const attacks = setInterval(() => {
    player.updateHealth(20);
    if (left-- > 0) world.summon('zombie', player.position.x + 7, 65, player.position.z);
  }, 4000);
  const removal = does('take_down', { what: 'post' }).finally(() => clearInterval(attacks));
  expect(await removal).toBe('the post is gone');
});

test('she knows that she is in the Nether, and what is where', async () => {
  Object.assign(world.player('Mira'), { op: false });
  await does('name_place', { name: 'home' });
  await entrust({ red_bed: 1 });
  const die = await enterNether();
  await vi.waitFor(() => expect(mira.scene()).toContain('You are in the Nether'));
  expect(mira.scene()).not.toContain('home');
  await does('name_place', { name: 'fortress' });
  await expect(does('sleep', {})).rejects.toThrow('beds explode');
  die();
  await vi.waitFor(() => expect(news.join()).toContain('You died in the Nether'));
  expect(news.join()).toContain("you can't go there by yourself");
  expect(mira.scene()).toMatch(/^Places you know: home \([^)]*\)\.$/m);
});

test('when the game lets her only watch, she knows it', async () => {
  const client = world.player('Mira')._client as Client;
  news.length = 0;
  client.write('game_state_change', { reason: 3, gameMode: 3 });
  await vi.waitFor(() => expect(news.join()).toContain('you can only watch'));
});
