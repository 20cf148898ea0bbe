import { createHash } from 'node:crypto';
import { mkdir, writeFile } from 'node:fs/promises';
import { dirname } from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { saveCharacter } from '../../companions/characters';
import { testAccount } from '../../companions/cloud/testAccount';
import { testCompanion } from '../../companions/testCompanion';
import { paths } from '../../profile/paths';
import { endStage } from '../../service/endings';
import { testPng, zipOf } from '../testModel';
import { isAnimaRunning, prepareAnima, readAnimaCutout } from './bake';
import { facesOf } from './owners';
import { packIdFor } from './packStore';
import { animaStatus } from './status';
import { packFiles } from './testPack';

// Waits end at once, but advance the clock.
vi.mock('../../service/pause', () => ({
  async pause(ms: number, signal: AbortSignal) {
    vi.setSystemTime(Date.now() + ms);
    signal.throwIfAborted();
  },
}));

const account = testAccount();
const REQUEST = '/anima/v1/request';
const STATUS = '/anima/v1/status';

let id = '';
beforeEach(async () => {
  const companion = testCompanion();
  id = companion.id;
  await givePortrait(testPng());
  await saveCharacter({ ...companion, portrait_image: `${id}.png` }, { onlyHere: true });
  vi.useFakeTimers({ toFake: ['Date'] });
});
afterEach(async () => {
  vi.useRealTimers();
  await endStage('sessions', 'account_switch', 1000);
});

async function givePortrait(png: Uint8Array) {
  await mkdir(dirname(paths.portraitPath(id)), { recursive: true });
  await writeFile(paths.portraitPath(id), png);
}

/** Serves a file as the hosted service does, and returns its hash and address. */
function served(bytes: Uint8Array) {
  const sha256 = createHash('sha256').update(bytes).digest('hex');
  const path = `/anima/files/${sha256}`;
  account.cloud.answer(new Response(Buffer.from(bytes)), { when: path });
  return { sha256, url: account.cloud.apiUrl + path };
}

const asked = (path: string) =>
  account.cloud.requests.filter((request) => request.path.startsWith(path)).length;

/** Settles when no work on the companion's face is left. */
const settled = () => vi.waitFor(() => expect(isAnimaRunning(id)).toBe(false), { timeout: 10_000 });

test('waits for a face to be drawn, and keeps it until the portrait changes', async () => {
  const { cloud } = account;
  const pack = served(zipOf(packFiles()));
  cloud.answer({ state: 'queued', created: true }, { when: REQUEST });
  cloud.answer({ state: 'running' }, { when: STATUS });
  cloud.answer({ state: 'ready', portrait_hash: 'first', pack }, { when: STATUS });
  prepareAnima(id, 'editor');
  expect(animaStatus(id)).toEqual({ characterId: id, state: 'idle', stage: 'checking' });
  await settled();
  expect(animaStatus(id)).toEqual({ characterId: id, state: 'ready', stage: 'ready' });
  expect(await packIdFor(id)).toBe(`an-${pack.sha256.slice(0, 32)}`);

  prepareAnima(id, 'host_start');
  await settled();
  expect(asked(REQUEST)).toBe(1);

  // The service notices the new portrait only after a while.
  await givePortrait(testPng({ side: 16 }));
  const next = served(zipOf(packFiles({ character: 'new' })));
  cloud.answer({ state: 'ready', portrait_hash: 'first', pack }, { when: REQUEST });
  cloud.answer({ state: 'ready', portrait_hash: 'second', pack: next }, { when: STATUS });
  prepareAnima(id, 'portrait_changed');
  await settled();
  expect((await facesOf(id)).pack).toMatchObject({
    pack_sha256: next.sha256,
    portrait_hash: 'second',
  });
});

test('shows the cut-out portrait if no face can be made, until the portrait changes', async () => {
  const png = testPng();
  const cutout = served(png);
  account.cloud.answer({ state: 'no_pack', cutout }, { when: REQUEST });
  prepareAnima(id, 'editor');
  await settled();
  expect(animaStatus(id)).toMatchObject({ state: 'idle', stage: 'unavailable' });
  expect(await readAnimaCutout(id)).toEqual({ sha256: cutout.sha256, png: Buffer.from(png) });
  await givePortrait(testPng({ side: 16 }));
  expect(await readAnimaCutout(id)).toBeNull();
});

test.each([
  [404, {}, { stage: 'unavailable' }],
  [401, {}, { stage: 'failed', failure: 'auth' }],
  [500, {}, { stage: 'failed', failure: 'http' }],
  [200, { state: 'failed' }, { stage: 'failed', failure: 'bake_failed' }],
  [200, { state: 'ready' }, { stage: 'failed', failure: 'http' }],
  [
    200,
    { state: 'ready', pack: { sha256: 'a'.repeat(64), url: 'http://elsewhere.test/' } },
    { stage: 'failed', failure: 'http' },
  ],
])('a response of %i %j sets the matching status', async (status, body, told) => {
  account.cloud.fail(status, body, { when: REQUEST });
  prepareAnima(id, 'editor');
  await settled();
  expect(animaStatus(id)).toEqual({ characterId: id, state: 'idle', ...told });
});

test('refuses a pack with the wrong checksum', async () => {
  const pack = { ...served(zipOf(packFiles())), sha256: 'a'.repeat(64) };
  account.cloud.answer({ state: 'ready', pack }, { when: REQUEST });
  prepareAnima(id, 'editor');
  await settled();
  expect(animaStatus(id)).toMatchObject({ stage: 'failed', failure: 'install' });
  expect(await facesOf(id)).toEqual({});
});

test('repeats the request if the service was busy', async () => {
  const pack = served(zipOf(packFiles()));
  account.cloud.fail(429, {}, { when: REQUEST });
  account.cloud.answer({ state: 'queued' }, { when: REQUEST });
  account.cloud.answer({ state: 'ready', pack }, { when: STATUS });
  prepareAnima(id, 'editor');
  await settled();
  expect(asked(REQUEST)).toBe(2);
  expect(animaStatus(id)).toMatchObject({ state: 'ready' });
});

test('gives up after 25 minutes', async () => {
  account.cloud.answer({ state: 'running' }, { when: '/anima', always: true });
  prepareAnima(id, 'editor');
  await settled();
  expect(animaStatus(id)).toMatchObject({ stage: 'failed', failure: 'timeout' });
  // It asks 30 times every 4 seconds, 10 times every 15 seconds, then every 45 seconds.
  expect(asked(STATUS)).toBe(68);
});

test('stores no face if the account changes during the request', async () => {
  const pack = served(zipOf(packFiles()));
  let answer = () => {};
  const until = new Promise<void>((resolve) => {
    answer = resolve;
  });
  account.cloud.answer({ state: 'ready', pack }, { when: REQUEST, until });
  prepareAnima(id, 'editor');
  await vi.waitFor(() => expect(asked(REQUEST)).toBe(1));
  await endStage('sessions', 'account_switch', 1000);
  answer();
  await vi.waitFor(() => expect(isAnimaRunning(id)).toBe(false));
  expect(animaStatus(id)).toEqual({ characterId: id, state: 'idle' });
  expect(await facesOf(id)).toEqual({});
});
