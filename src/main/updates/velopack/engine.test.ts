import { EventEmitter } from 'node:events';
import { existsSync } from 'node:fs';
import { mkdir, readdir, readFile, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { app } from 'electron';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { newUpdateKey, signRelease } from '../../../../dev/release/sign';
import { scriptedCloud } from '../../llm/scriptedCloud';
import { writeProgram } from '../../processes/testProgram';
import { userDataRoot } from '../../profile/scope';
import { VelopackEngine } from './engine';
import { isOnWeb } from './feed';
import { type VelopackPaths, velopackPathsFor } from './installPaths';
import { testLibrary } from './testLibrary';

/** A fake update tool: "unpacks" 1.5.0, and records the arguments of "apply". */
const TOOL = `const [, , command, ...options] = process.argv;
if (command === 'stage') {
  fs.mkdirSync('packages/KezStaged/v1.5.0', { recursive: true });
  fs.writeFileSync('packages/KezStaged/v1.5.0.ok', '');
} else fs.writeFileSync('applied', options.join(' '));`;

const services = scriptedCloud();
let install: VelopackPaths;

vi.mock('../../windows/splashFrames', () => ({ renderSplashFrames: async () => ({}) }));

beforeEach(async () => {
  vi.spyOn(app, 'getVersion').mockReturnValue('1.4.0');
  const found = velopackPathsFor(join(userDataRoot(), 'Kez/current/Kez.exe'));
  if (!found) throw new Error('no install');
  install = found;
  await mkdir(install.stageDir, { recursive: true });
  writeProgram(install.updateExe, TOOL);
});

const publish = (version: string) => services.cloud.releases.publish(version);

afterEach(() => {
  // Otherwise the engines of earlier tests would still react.
  for (const event of ['quit', 'browser-window-created']) app.removeAllListeners(event);
});

/** Returns an engine and the events that it emits. */
function startEngine({ isCutOff = false } = {}) {
  const engine = new VelopackEngine(install, async (feed) => {
    if (!isCutOff || !isOnWeb(feed.address)) return testLibrary(feed);
    const fail = () => Promise.reject(new Error('invalid peer certificate: UnknownIssuer'));
    return { checkForUpdatesAsync: fail };
  });
  const events: string[] = [];
  for (const event of ['update-available', 'update-not-available', 'update-downloaded'] as const) {
    engine.on(event, (update?: { version: string }) =>
      events.push([event, update?.version].filter(Boolean).join(' ')),
    );
  }
  engine.on('error', (error: Error) => events.push(error.message));
  return { engine, events };
}

const staged = () => readdir(install.stageDir);

test.each([
  ['', undefined],
  [', in place of a damaged one', 'half a pack'],
])('finds, downloads and unpacks a new version%s', async (_, left) => {
  await publish('1.5.0');
  if (left) await writeFile(join(install.packagesDir, 'Kez-1.5.0-full.nupkg'), left);
  const { engine, events } = startEngine();
  await engine.checkForUpdates();
  await engine.downloadUpdate();
  expect(events).toEqual(['update-available 1.5.0', 'update-downloaded 1.5.0']);
  expect(await staged()).toEqual(expect.arrayContaining(['v1.5.0', 'v1.5.0.ok']));
});

test('updates arrive where Velopack’s library can’t reach the feed', async () => {
  await publish('1.5.0');
  const { engine, events } = startEngine({ isCutOff: true });
  const percent = vi.fn();
  engine.on('download-progress', percent);
  await engine.checkForUpdates();
  await engine.downloadUpdate();
  expect(events).toEqual(['update-available 1.5.0', 'update-downloaded 1.5.0']);
  expect(percent).toHaveBeenLastCalledWith({ percent: 100 });
  expect(await readdir(install.packagesDir)).not.toContain('KezFeed');
});

test.each<[string, (file: string) => Promise<unknown>, string]>([
  ['was changed by a byte', (file) => writeFile(file, '.', { flag: 'r+' }), 'it was changed'],
  ['is signed with another key', (file) => signRelease(file, '1.5.0', newUpdateKey()), 'not ours'],
  [
    'is an older version with a new name',
    (file) => signRelease(file, '1.3.0', services.cloud.releases.key),
    'it is 1.3.0',
  ],
])('a version that %s is neither unpacked nor offered again', async (_, change, reason) => {
  const folder = await publish('1.5.0');
  await change(join(folder, 'velopack/Kez-1.5.0-full.nupkg'));
  const { engine, events } = startEngine();
  await engine.checkForUpdates();
  await expect(engine.downloadUpdate()).rejects.toThrow(reason);
  await engine.checkForUpdates();
  expect(events.at(-1)).toBe('update-not-available');
  expect(await staged()).toEqual([]);
  expect(await readdir(install.packagesDir)).not.toContain('Kez-1.5.0-full.nupkg');
});

test('a feed whose package name leads to another folder is refused', async () => {
  const list = join(await publish('1.5.0'), 'velopack/releases.win.json');
  const text = await readFile(list, 'utf8');
  await writeFile(list, text.replace('Kez-1.5.0-full.nupkg', '../../Startup/Kez.exe'));
  const { engine } = startEngine();
  await expect(engine.checkForUpdates()).rejects.toThrow('Startup');
  await expect(engine.downloadUpdate()).rejects.toThrow('no update');
});

test.each([
  [{ version: '1.5.0', percent: 0 }, 'update-not-available'],
  [{ version: '1.5.0', percent: 100 }, 'update-available 1.5.0'],
  [{ version: '1.4.9', percent: 0 }, 'update-available 1.5.0'],
  ['soon', 'update-not-available'],
])('with the rollout rule %j: %s', async (rule, outcome) => {
  const folder = await publish('1.5.0');
  await writeFile(join(folder, 'velopack/rollout.win.json'), JSON.stringify(rule));
  const { engine, events } = startEngine();
  await engine.checkForUpdates();
  expect(events).toEqual([outcome]);
});

test('all files of an unwanted version are deleted', async () => {
  await publish('1.5.0');
  const { engine } = startEngine();
  await engine.checkForUpdates();
  await engine.downloadUpdate();
  await engine.discardUpdate();
  expect(await staged()).not.toContain('v1.5.0.ok');
  expect((await readdir(install.packagesDir)).join()).not.toContain('1.5.0');
});

test('a quit installs the downloaded version, unless the system is shutting down', async () => {
  await publish('1.5.0');
  const quitWith = async (engine: VelopackEngine) => {
    await engine.checkForUpdates();
    await engine.downloadUpdate();
    app.emit('quit');
  };
  const { engine } = startEngine();
  const window = new EventEmitter();
  app.emit('browser-window-created', {}, window);
  window.emit('session-end');
  await quitWith(engine);
  expect(existsSync(join(install.stageDir, 'applying.pid'))).toBe(false);

  await quitWith(startEngine().engine);
  const applied = () => readFile(join(install.root, 'applied'), 'utf8').catch(() => '');
  await expect.poll(applied).toContain('--norestart');
});
