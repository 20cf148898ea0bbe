import { once } from 'node:events';
import { mkdir, writeFile } from 'node:fs/promises';
import { get } from 'node:http';
import { join } from 'node:path';
import { zipSync } from 'fflate';
import { afterEach, expect, test, vi } from 'vitest';
import { freshUserData } from '../../../profile/freshUserData';
import { paths } from '../../../profile/paths';
import { pickClosestVersion, readItemIcon } from './itemIcons';
import { createSkinServer, type SkinServer } from './server';

freshUserData();
const running: SkinServer[] = [];
afterEach(async () => {
  for (const server of running.splice(0)) await server.stop();
});

async function start(port = 0): Promise<SkinServer> {
  const server = await createSkinServer(port);
  running.push(server);
  return server;
}

test('the server answers for skins alone, and finds another port where its own is taken', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const first = await start();
  const second = await start(first.port);
  expect(second.port).not.toBe(first.port);

  const ask = async (path: string, method = 'GET') => {
    const { status, headers } = await fetch(second.pagesUrl + path, { method });
    return [status, headers.get('content-type'), headers.get('access-control-allow-origin')];
  };
  expect(await ask('/skins/Steve.png?sha=1')).toEqual([404, 'image/png', '*']);
  expect(await ask('/skins/Steve.png', 'POST')).toEqual([404, 'text/plain', '*']);
  expect(await ask('/skins/Ste-ve.png')).toEqual([404, 'text/plain', '*']);
  expect(await ask('/mcassets/1.20.4-pre1/item/apple.png')).toEqual([404, 'text/plain', '*']);
});

test('the game gets an answer, and no page but ours learns that somebody listens', async () => {
  const { baseUrl, pagesUrl } = await start();
  const statusOf = async (address: string, headers = {}) => {
    const [response] = await once(get(address, { headers }), 'response');
    return response.statusCode;
  };
  const browser = { 'sec-fetch-site': 'cross-site' };
  const skin = '/skins/Steve.png';
  expect(await statusOf(baseUrl + skin)).toBe(404);
  expect(await statusOf(pagesUrl + skin, browser)).toBe(404);
  await expect(statusOf(baseUrl + skin, browser)).rejects.toThrow('socket hang up');
  await expect(statusOf(baseUrl + skin, { host: 'evil.test' })).rejects.toThrow('socket hang up');
});

test('pictures of items come out of the player’s own game', async () => {
  const folder = join(paths.userData(), 'minecraft');
  const text = (value: object) => Buffer.from(JSON.stringify(value));
  const program = zipSync({
    'assets/minecraft/models/item/apple.json': text({
      parent: 'item/generated',
      textures: { layer0: 'minecraft:item/apple' },
    }),
    'assets/minecraft/textures/item/apple.png': Buffer.from('apple'),
    // A block that shows what its parent's sides are made of.
    'assets/minecraft/models/block/stone.json': text({
      parent: 'minecraft:block/cube_all',
      textures: { all: 'block/stone' },
    }),
    'assets/minecraft/models/block/cube_all.json': text({ textures: { side: '#all' } }),
    'assets/minecraft/textures/block/stone.png': Buffer.from('stone'),
    'secret.txt': Buffer.from('secret'),
  });
  await mkdir(join(folder, 'versions/1.20.4'), { recursive: true });
  await writeFile(join(folder, 'versions/1.20.4/1.20.4.jar'), program);
  // A profile of a mod's has no program of its own.
  await mkdir(join(folder, 'versions/1.21'), { recursive: true });

  const icon = async (item: string) => (await readItemIcon('latest', item, folder))?.toString();
  expect(await icon('apple')).toBe('apple');
  expect(await icon('stone')).toBe('stone');
  expect(await icon('pig')).toBeUndefined();
  expect(await readItemIcon('latest', 'apple', join(folder, 'none'))).toBeNull();
});

test('a version without pictures takes those of the nearest one', () => {
  const versions = ['1.20.2', '1.16.4', '1.18'];
  const closest = ['1.20.4', '1.18', '1.8', 'latest'].map((it) => pickClosestVersion(it, versions));
  expect(closest).toEqual(['1.20.2', '1.18', '1.16.4', '1.20.2']);
});
