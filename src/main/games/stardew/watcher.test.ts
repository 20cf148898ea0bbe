import { once } from 'node:events';
import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterEach, beforeEach, expect, test } from 'vitest';
import type { WorldState } from '#shared/ipc/games/bots';
import { StardewWatcher, stateFromHello } from './watcher';

const save = {
  loaded: true,
  farmName: ' Acorn ',
  uniqueId: '77',
  day: 3,
  season: 'spring',
  year: 2,
  isHost: true,
};
let hello: object | null;
let server: Server;
let port: number | null;
let watcher: StardewWatcher;
const states: WorldState[] = [];

beforeEach(async () => {
  hello = null;
  states.length = 0;
  server = createServer((_request, response) => {
    if (!hello) response.statusCode = 500;
    response.end(JSON.stringify({ mod: 'KezCompanion', protocol: 1, save: hello }));
  });
  server.listen(0, 'localhost');
  await once(server, 'listening');
  port = (server.address() as AddressInfo).port;
  watcher = new StardewWatcher(async () => port);
  watcher.start((state) => states.push(state));
});
afterEach(() => {
  watcher.stop();
  server.close();
});

test('a farm is reported only when it changes, and may miss one answer', async () => {
  await watcher.checkNow();
  expect(states).toEqual([]);
  hello = save;
  expect(await watcher.checkNow()).toMatchObject({ label: 'Acorn Farm, spring 3', port });
  hello = { ...save, time: 1330 };
  await watcher.checkNow();
  expect(states).toHaveLength(1);
  hello = null;
  expect((await watcher.checkNow()).kind).toBe('open');
  expect((await watcher.checkNow()).kind).toBe('closed');
  hello = { loaded: false };
  await watcher.checkNow();
  port = null;
  await watcher.checkNow();
  expect(states.map(({ kind }) => kind)).toEqual([
    'open',
    'closed',
    'game_running_no_save',
    'not_installed',
  ]);
});

test('an incompatible mod, or another program on its port, isn’t taken for a farm', () => {
  expect(stateFromHello({ protocol: 2, save }, 1, 0)).toEqual({ kind: 'closed' });
  expect(stateFromHello('<html>', 1, 0)).toEqual({ kind: 'closed' });
  expect(stateFromHello({ protocol: 1, save: { loaded: true } }, 1, 0)).toMatchObject({
    farmName: 'Unnamed',
    day: 0,
    year: 1,
  });
});
