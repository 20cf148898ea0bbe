import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtemp, readFile, rm } from 'node:fs/promises';
import { createServer, type Server, type Socket } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, inject, test } from 'vitest';
import { killAllOn } from '../dev/driver/processes';
import { connect } from '../dev/driver/program';
import { kezlinkHostArgv } from '../src/main/kezlink/host/flags';
import { type FromHost, FromHostSchema, hear, tell } from '../src/main/kezlink/pipe';
import type { HostRoom } from '../src/shared/rooms/pack';
import { defaultRoomState } from '../src/shared/rooms/state';

const PORTRAIT = 'resources/kezlink-packs/_shared/blank.webp';
const companion = 'c0ffee00-0000-4000-8000-000000000001';

let home = '';
let server: Server;
let host: ChildProcess;
let pipe: Socket;
let page: Page;
const heard: FromHost[] = [];

const find = <T extends FromHost['type']>(type: T) =>
  heard.findLast((message): message is Extract<FromHost, { type: T }> => message.type === type);

beforeAll(async () => {
  home = await mkdtemp(join(tmpdir(), 'kez-room-'));
  const ipc = join(home, 'room.sock');
  server = createServer().listen(ipc);
  const argv = kezlinkHostArgv({ ipc, userData: join(home, 'host'), test: true });
  const debugFile = join(home, 'devtools');
  host = spawn(process.execPath, [join(inject('program'), 'dist/main/index.js'), ...argv], {
    env: {
      ...{ PATH: process.env.PATH, HOME: home, BROWSER_SHELL_HEADLESS: '1' },
      ...{ BROWSER_SHELL_DEBUG_FILE: debugFile, KEZ_KEZLINK_FAKE_DESKTOP: '1' },
      KEZ_KEZLINK_TOKEN: 'of this run',
    },
    stdio: 'inherit',
  });
  [pipe] = await once(server, 'connection');
  hear(pipe, FromHostSchema, (message) => heard.push(message));
  const payload: HostRoom = {
    ...{ characterId: companion, state: defaultRoomState(), pack: null, saved: true },
    ...{ portrait: 'kez-room://_portrait/blank.webp', name: 'Mira', uiLanguage: null },
  };
  tell(pipe, { type: 'room', payload, files: [], portraitFile: join(process.cwd(), PORTRAIT) });
  page = await connect(debugFile, 'kezlink-host', AbortSignal.timeout(30_000));
});

afterAll(async () => {
  await killAllOn(home);
  server.close();
  await rm(home, { recursive: true, force: true });
});

test('a process of its own shows the room, and says who it is', async () => {
  expect(heard[0]).toEqual({ type: 'hello', pid: host.pid, token: 'of this run' });
  await page.getByAltText('Mira').waitFor({ state: 'attached' });
  await expect.poll(() => find('attached')).toMatchObject({ layout: 'fake', reattach: false });
  await page.evaluate(() => {
    window.kezRoomHost?.firstFrame();
    window.kezRoomHost?.frames(1);
  });
  await expect.poll(() => find('first-frame')).toMatchObject({ verified: true, hidden: false });
});

test('the page gets the pictures of its room, and no others', async () => {
  const status = (url: string) => page.evaluate(async (it) => (await fetch(it)).status, url);
  expect(await status('kez-room://_portrait/blank.webp')).toBe(200);
  expect(await status('kez-room://cozy/manifest.json')).toBe(404);
});

test('presses on her and on the dock reach the program', async () => {
  await page.evaluate(() => {
    const room = window.kezRoomHost;
    room?.setBox({ x: 100, y: 100, w: 200, h: 400 });
    room?.setDock([{ id: 'edit', x: 600, y: 500, w: 40, h: 40 }]);
    room?.onDockPress((id) => room.dockAction(id));
    room?.onHover((isNear) => {
      document.title = isNear ? 'near' : 'far';
    });
  });
  await expect.poll(() => find('box')?.dock).toHaveLength(1);
  await page.mouse.click(200, 200);
  await expect.poll(() => find('click')).toEqual({ type: 'click', kind: 'click' });
  await page.mouse.click(610, 510);
  await expect.poll(() => find('dock')).toEqual({ type: 'dock', action: 'edit' });
  await page.waitForFunction(() => document.title === 'near');
});

test('the program answers for what draws her', async () => {
  const asked = page.evaluate((id) => window.kez.avatarGet(id), companion);
  await expect.poll(() => find('call')).toMatchObject({ method: 'avatarGet', args: [companion] });
  tell(pipe, { type: 'call-result', id: find('call')?.id ?? 0, ok: true, value: { kind: 'rig' } });
  expect(await asked).toEqual({ kind: 'rig' });
});

test('it ends with the program', async () => {
  pipe.destroy();
  expect(await once(host, 'exit')).toEqual([0, null]);
  expect(await readFile(join(home, 'host/host.log'), 'utf8')).toContain('shutdown (pipe closed)');
});
