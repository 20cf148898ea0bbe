import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { LanState } from '#shared/minecraft/world';
import { capture } from '../../../telemetry/analytics';
import { whyNoWorld } from '../../../telemetry/gameSetup';
import { type HostClient, UNKNOWN_CLIENT } from './hostClient';
import { LATE, type PingStatus } from './ping';
import { type LanWatch, watchLan } from './watch';
import type { Fallback } from './windowsFallback';

vi.mock('../../../telemetry/analytics');

/** The open worlds by port. */
let worlds: Record<number, Partial<PingStatus>>;
let others: { port: number; pid: number; command: string }[];
let asked: number[];
let updates: LanState[];
let watch: LanWatch;

const ping = vi.fn(async (port: number): Promise<PingStatus> => {
  asked.push(port);
  const world = worlds[port];
  if (!world) throw new Error(others.find((other) => other.port === port) ? 'refused' : LATE);
  return { port, motd: '', versionName: '26.1', protocol: 775, forgeModCount: null, ...world };
});
const listPorts = vi.fn(async () => [
  ...others,
  ...Object.keys(worlds).map((port) => ({ port: Number(port), pid: 9, command: 'java' })),
]);
const readHost = vi.fn(
  async (): Promise<HostClient | null> => ({ ...UNKNOWN_CLIENT, client: 'fabric' }),
);

beforeEach(() => {
  vi.useFakeTimers();
  vi.resetAllMocks();
  worlds = {};
  others = [];
  asked = [];
  updates = [];
});
afterEach(() => watch.stop());

async function start(fallback: Fallback | null = null): Promise<void> {
  const onUpdate = (state: LanState) => updates.push(state);
  watch = watchLan({ onUpdate, listPorts, ping, readHost, fallback });
  await vi.advanceTimersByTimeAsync(0);
}
const reported = () => updates.map((state) => (state.kind === 'open' ? state.port : state.kind));

test('finds a new world within half a minute, and faster while the user waits for it', async () => {
  await start();
  worlds[5000] = { motd: 'Sam - Hut' };
  await vi.advanceTimersByTimeAsync(30_000);
  expect(updates).toMatchObject([
    { kind: 'closed' },
    { motd: 'Sam - Hut', host: { client: 'fabric' } },
  ]);

  worlds = {};
  watch.lookOften(true);
  await vi.advanceTimersByTimeAsync(4000);
  worlds[6000] = {};
  await vi.advanceTimersByTimeAsync(2000);
  expect(reported()).toEqual(['closed', 5000, 'closed', 6000]);
  expect(capture).toHaveBeenCalledTimes(2);
});

test('the reported world stays while it answers, even if it misses answers on a busy computer', async () => {
  worlds[5000] = {};
  await start();
  worlds[4000] = {};
  await vi.advanceTimersByTimeAsync(60_000);
  ping.mockRejectedValueOnce(new Error(LATE));
  await vi.advanceTimersByTimeAsync(60_000);
  expect(reported()).toEqual([5000]);
  // No new search runs.
  expect(listPorts).toHaveBeenCalledTimes(1);
  ping.mockRejectedValueOnce(new Error(LATE)).mockRejectedValueOnce(new Error(LATE));
  expect(await watch.checkNow()).toMatchObject({ port: 5000 });

  delete worlds[5000];
  expect(await watch.checkNow()).toMatchObject({ kind: 'open', port: 4000 });
  delete worlds[4000];
  expect(await watch.checkNow()).toEqual({ kind: 'closed' });
  expect(reported()).toEqual([5000, 4000, 'closed']);
});

test('a world that companions can join is preferred to one that refuses them', async () => {
  worlds[5000] = { versionName: '27.1' };
  worlds[5001] = { versionName: '27.1' };
  await start();
  expect(reported()).toHaveLength(1);
  worlds[6000] = {};
  await vi.advanceTimersByTimeAsync(30_000);
  expect(updates.at(-1)).toMatchObject({ port: 6000 });
  delete worlds[6000];
  expect(await watch.checkNow()).toMatchObject({ kind: 'open' });
  expect(whyNoWorld()).toEqual({});
  expect(capture).toHaveBeenCalledTimes(3);
});

test('before companions join, the player’s own world replaces a server', async () => {
  readHost.mockResolvedValue({ ...UNKNOWN_CLIENT, isPlayed: true });
  worlds[5000] = { motd: 'Survival' };
  worlds[5001] = { motd: 'Creative' };
  await start();
  worlds[6000] = { motd: 'Sam - Hut' };
  await vi.advanceTimersByTimeAsync(60_000);
  expect(reported()).toEqual([5000]);
  expect(await watch.checkNow()).toMatchObject({ port: 6000, owner: 'Sam' });
  await vi.advanceTimersByTimeAsync(60_000);
  delete worlds[6000];
  expect(await watch.checkNow()).toMatchObject({ port: 5000 });
  expect(reported()).toEqual([5000, 6000, 5000]);
});

test('a slow search doesn’t overwrite a later result', async () => {
  listPorts.mockReturnValueOnce(new Promise((resolve) => setTimeout(resolve, 500, [])));
  await start();
  worlds[5000] = {};
  expect(await watch.checkNow()).toMatchObject({ port: 5000 });
  await vi.advanceTimersByTimeAsync(500);
  expect(reported()).toEqual([5000]);
});

test('programs that aren’t worlds are asked again only when their process changes', async () => {
  others = [
    { port: 80, pid: 1, command: 'nginx' },
    { port: 81, pid: 2, command: 'java' },
  ];
  await start();
  expect(whyNoWorld()).toEqual({ discovery: 'unverified', winState0: false });
  await vi.advanceTimersByTimeAsync(300_000);
  expect(asked).toEqual([81, 80]);
  // The Java process may be the game that the user is waiting for.
  await watch.checkNow();
  expect(asked.splice(0)).toEqual([81, 80, 81]);
  others = [{ port: 80, pid: 3, command: 'nginx' }];
  await vi.advanceTimersByTimeAsync(30_000);
  expect(asked).toEqual([80]);
});

test('reads the host again if that has failed before', async () => {
  worlds[5000] = {};
  readHost.mockResolvedValueOnce(null);
  await start();
  expect(await watch.checkNow()).toMatchObject({ host: { client: 'fabric' } });
  await watch.checkNow();
  expect(readHost).toHaveBeenCalledTimes(2);
  expect(updates).toHaveLength(2);
});

test.each([
  ['a game', 'Sam - Hut', { isPlayed: true }, 'Sam'],
  ['a game', 'Аня - Дом', { isPlayed: true }, 'Аня'],
  ['a game', '§aSam - Hut', { isPlayed: true }, 'Sam'],
  ['a game', 'Hut', { isPlayed: true }, null],
  ['a server', 'Survival - Join now', { isPlayed: false }, null],
  ['an unknown process', 'Survival - Join now', null, null],
])('%s with "%s" has the right owner', async (_what, motd, client, owner) => {
  worlds[5000] = { motd };
  readHost.mockResolvedValue(client && { ...UNKNOWN_CLIENT, ...client });
  await start();
  expect(updates).toMatchObject([{ owner }]);
});

test.each([
  ['has no process', []],
  ['has a process that nobody can read', [{ port: 5000, pid: 9, command: 'java' }]],
])('an announced world still has an owner if it %s', async (_what, ports) => {
  worlds[5000] = { motd: 'Sam - Hut' };
  listPorts.mockResolvedValueOnce(ports);
  readHost.mockResolvedValue(null);
  const announced = { port: 5000, pid: null, command: '' };
  await start({
    candidates: () => ({
      lists: [{ source: 'multicast', ports: [announced] }],
      java: 'running',
      pending: false,
      statelessFailed: true,
      brokenStateSeen: false,
      beaconActive: true,
    }),
    noteFound() {},
    isAnnounced: (port) => port === 5000,
    stop() {},
  });
  expect(updates).toMatchObject([{ owner: 'Sam' }]);
});

test('reports that worlds can’t be found if listing the ports fails', async () => {
  listPorts.mockRejectedValueOnce(new Error('no lsof'));
  await start();
  expect(reported()).toEqual(['unavailable']);
  expect(whyNoWorld().discovery).toBe('enum_failed');
});
