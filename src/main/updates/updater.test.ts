import { writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { app } from 'electron';
import { beforeEach, expect, test, vi } from 'vitest';
import { IpcChannel } from '#shared/ipc/contract';
import { applyCallReport } from '../calls/registry';
import { scriptedCloud } from '../llm/scriptedCloud';
import { userDataRoot } from '../profile/scope';
import { updateState } from './state';
import { TestEngine } from './testEngine';
import { Updater } from './updater';

const loaded = vi.hoisted(() => ({ engine: null as TestEngine | null }));
vi.mock('./engines', () => ({ loadEngine: async () => loaded.engine }));

const scripted = scriptedCloud();

let engine: TestEngine;
let updater: Updater;
/** The pushes to the page, with their channel names. */
let pushes: [string, unknown?][];

beforeEach(() => {
  vi.spyOn(app, 'getVersion').mockReturnValue('1.4.2');
  engine = loaded.engine = new TestEngine();
  pushes = [];
  updater = new Updater((channel, ...payload) => {
    const [name = ''] =
      Object.entries(IpcChannel.app).find(([, channelName]) => channelName === channel) ?? [];
    pushes.push(payload.length > 0 ? [name, payload[0]] : [name]);
  });
});

const names = () => pushes.map(([name]) => name);
const site = (policy: object) =>
  scripted.cloud.answer({ version: '1.0.0', ...policy }, { when: '/version.json', always: true });
const quietly = () => updater.look({ isShown: false });
const openly = () => updater.look({ isShown: true });

test('a new version is offered once, and again when the user asks', async () => {
  site({ changelog: '- News' });
  engine.latest = '1.5.0';
  await quietly();
  const offer = { level: 'optional', latestVersion: '1.5.0', currentVersion: '1.4.2' };
  expect(pushes).toEqual([
    ['updateAvailable', { ...offer, downloadUrl: scripted.cloud.apiUrl, changelog: '- News' }],
  ]);
  await quietly();
  expect(pushes).toHaveLength(1);
  await openly();
  expect(names().slice(1)).toEqual(['updateChecking', 'updateAvailable']);
  expect(engine.calls).not.toContain('download');

  await updater.accept();
  await vi.waitFor(() =>
    expect(pushes.at(-1)).toEqual(['updateDownloaded', { version: '1.5.0', forced: false }]),
  );
  expect((await updateState.read()).pending).toEqual({
    version: '1.5.0',
    changelog: '- News',
    brief: true,
  });
  await updater.install();
  expect(engine.calls.at(-1)).toBe('install');
});

test.each([
  ['a patch', '1.4.3', {}],
  ['a version that is required', '1.5.0', { minSupported: '1.4.3' }],
])('%s is downloaded at once, and installed at the next quit', async (_what, version, policy) => {
  site(policy);
  engine.latest = version;
  await quietly();
  const ready = { version, forced: false, onRestart: true };
  await vi.waitFor(() => expect(pushes.at(-1)).toEqual(['updateDownloaded', ready]));
  expect(engine.autoInstallOnAppQuit).toBe(true);
  await openly();
  expect(pushes.at(-1)).toEqual(['updateDownloaded', ready]);
  expect(engine.calls.filter((call) => call === 'download')).toHaveLength(1);
});

test('a failed download is tried again without asking the user again', async () => {
  engine.latest = '1.4.3';
  engine.downloadError = new Error('the disk is full');
  await quietly();
  await vi.waitFor(() => expect(pushes).toEqual([['updateError', 'the disk is full']]));
  engine.downloadError = null;
  await quietly();
  await vi.waitFor(() => expect(names().at(-1)).toBe('updateDownloaded'));

  engine.latest = '1.5.0';
  engine.downloadError = new Error('gone');
  await quietly();
  await updater.accept();
  await vi.waitFor(() => expect(pushes.at(-1)).toEqual(['updateError', 'gone']));
  // The version that was ready was dropped for the new one.
  expect(names().at(-2)).toBe('updateNotAvailable');
  engine.downloadError = null;
  pushes = [];
  await quietly();
  await vi.waitFor(() => expect(names()).toEqual(['updateProgress', 'updateDownloaded']));
});

test('a failing feed is replaced by the mirror once, and only a check by the user shows errors', async () => {
  engine.latest = new Error('no route');
  await quietly();
  const mirror = `feed ${scripted.cloud.env.KEZ_MIRROR_URL}/updates latest`;
  expect(engine.calls).toEqual(['check', mirror, 'check']);
  expect(pushes).toEqual([]);
  await openly();
  expect(pushes).toEqual([['updateChecking'], ['updateError', 'no route']]);

  engine.latest = Object.assign(new Error('?'), { code: 'ERR_UPDATER_CHANNEL_FILE_NOT_FOUND' });
  await openly();
  expect(names().slice(2)).toEqual(['updateChecking', 'updateNotAvailable']);
});

test('an urgent update waits for the end of a call', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  try {
    applyCallReport({ characterId: 'mira', active: true, live: true });
    site({ apply: 'now' });
    engine.latest = '1.4.3';
    await quietly();
    await vi.waitFor(() => expect(pushes.at(-1)?.[1]).toMatchObject({ forced: false }));
    await vi.advanceTimersByTimeAsync(60_000);
    expect(engine.calls).not.toContain('install');

    applyCallReport({ characterId: 'mira', active: false });
    await vi.advanceTimersByTimeAsync(10_000);
    expect(pushes.at(-1)).toEqual(['updateDownloaded', { version: '1.4.3', forced: true }]);
    // A call begins just before the restart.
    applyCallReport({ characterId: 'mira', active: true, live: true });
    await vi.advanceTimersByTimeAsync(60_000);
    expect(engine.calls).not.toContain('install');
    applyCallReport({ characterId: 'mira', active: false });
    await vi.advanceTimersByTimeAsync(10_000 + 3500);
    expect(engine.calls.at(-1)).toBe('install');
  } finally {
    vi.useRealTimers();
  }
});

test('a pre-release that is no longer wanted isn’t installed', async () => {
  await updater.setPrereleases(true);
  engine.latest = '1.4.3-beta.1';
  await quietly();
  await vi.waitFor(() => expect(updater.isReady()).toBe(true));
  await updater.setPrereleases(false);
  expect(engine).toMatchObject({ allowPrerelease: false, autoInstallOnAppQuit: false });
  expect(engine.calls.at(-1)).toBe('discard');
  expect(names().at(-1)).toBe('updateNotAvailable');
  await expect(updater.install()).rejects.toThrow('no update is ready');
});

test('a rehearsal restarts into the new version once its trigger exists', async () => {
  const trigger = join(userDataRoot(), 'trigger');
  vi.stubEnv('KEZ_VELOPACK_CI', '1');
  vi.stubEnv('KEZ_VELOPACK_CI_TRIGGER', trigger);
  engine.latest = '1.4.3';
  await quietly();
  await vi.waitFor(() => expect(updater.isReady()).toBe(true));
  expect(engine.calls).not.toContain('install');
  await writeFile(trigger, '');
  await vi.waitFor(() => expect(engine.calls.at(-1)).toMatch(/^install/));
});
