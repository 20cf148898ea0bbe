import { mkdir, readdir, readFile, rm, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { app } from 'electron';
import { zipSync } from 'fflate';
import { beforeEach, expect, test, vi } from 'vitest';
import { GAME_PACKS } from '#shared/games/packs';
import type { GamePackState } from '#shared/ipc/games/bots';
import { makePack } from '../../../../dev/makePack';
import { scriptedCloud } from '../../llm/scriptedCloud';
import { paths } from '../../profile/paths';
import { ensurePack, getPackState, onGamePackState } from './packs';
import { unpackPack } from './unpack';

const scripted = scriptedCloud();
const GAME = 'dontstarve';
const RELEASE = '/mirror/updates/stable';
const folder = (...parts: string[]) => join(paths.gamePacksDir(), GAME, ...parts);
const payload = Object.fromEntries(
  GAME_PACKS[GAME].required.map((path) => [path, Buffer.from(path)]),
);

const states: GamePackState[] = [];
onGamePackState(({ state }) => states.push(state));

beforeEach(() => {
  vi.stubEnv('KEZ_GAME_PACKS_DIR', paths.gamePacksDir());
  vi.spyOn(app, 'getVersion').mockReturnValue('1.2.0');
  states.length = 0;
});

/** Serves a release's list and its pack. Each answer is used once. */
function serve(version: string, files = payload) {
  const pack = makePack(GAME, files, version);
  const { cloud } = scripted;
  const list = { version, packs: [pack.entry] };
  cloud.answer(Response.json(list), { when: `${RELEASE}/game-packs-${version}` });
  cloud.answer(new Response(Buffer.from(pack.zip)), { when: `${RELEASE}/${pack.entry.file}` });
  return pack;
}
const asked = () => scripted.cloud.requests.map(({ path }) => path);

test('a pack is downloaded once for simultaneous requests, and an update reuses it', async () => {
  expect(await getPackState(GAME)).toEqual({ kind: 'missing' });
  serve('1.2.0');
  const roots = await Promise.all([ensurePack(GAME), ensurePack(GAME)]);
  expect(roots).toEqual([folder('1.2.0'), folder('1.2.0')]);
  expect(states.map(({ kind }) => kind)).toEqual(['downloading', 'downloading', 'ready']);
  expect(await getPackState(GAME)).toEqual({ kind: 'ready', root: folder('1.2.0') });
  expect(asked()).toHaveLength(2);

  vi.mocked(app.getVersion).mockReturnValue('1.3.0');
  expect(await getPackState(GAME)).toEqual({ kind: 'missing' });
  serve('1.3.0');
  expect(await ensurePack(GAME)).toBe(folder('1.3.0'));
  expect(asked()).toHaveLength(3);
  expect((await readdir(folder())).sort()).toEqual(['1.3.0', 'installed.json']);

  await rm(folder('1.3.0', 'assets'), { recursive: true });
  expect(await getPackState(GAME)).toEqual({ kind: 'missing' });
});

test('a pack with an emptied file is downloaded again', async () => {
  serve('1.2.0');
  const [path = ''] = GAME_PACKS[GAME].required;
  const file = join(await ensurePack(GAME), path);
  await writeFile(file, '');
  serve('1.2.0');
  await ensurePack(GAME);
  expect(await readFile(file, 'utf8')).toBe(path);
  await ensurePack(GAME);
  expect(asked()).toHaveLength(4);
});

test('a download with the wrong checksum is refused, and the older pack stays', async () => {
  vi.mocked(app.getVersion).mockReturnValue('1.1.0');
  serve('1.1.0');
  await ensurePack(GAME);
  vi.mocked(app.getVersion).mockReturnValue('1.2.0');
  const { entry, zip } = makePack(GAME, { ...payload, more: Buffer.from('1') }, '1.2.0');
  const list = { version: '1.2.0', packs: [entry] };
  const other = Buffer.from(zip).reverse();
  scripted.cloud.answer(Response.json(list), { when: `${RELEASE}/game-packs` });
  scripted.cloud.answer(new Response(other), { when: `${RELEASE}/${entry.file}` });
  await expect(ensurePack(GAME)).rejects.toThrow(
    'GAME_PACK_DOWNLOAD_FAILED: sha256 mismatch from 127.0.0.1',
  );
  expect(await getPackState(GAME)).toMatchObject({ kind: 'error' });
  expect((await readdir(folder())).sort()).toEqual(['1.1.0', 'installed.json']);
  expect(JSON.parse(await readFile(folder('installed.json'), 'utf8')).version).toBe('1.1.0');
});

test('a download continues while any caller waits for it, and otherwise starts over later', async () => {
  const { entry } = makePack(GAME, payload, '1.2.0');
  const stalls = () =>
    new Response(new ReadableStream({ start: (to) => to.enqueue(Buffer.of(1)) }));
  const leave = async (leaving: AbortController, waiting: Promise<string>) => {
    leaving.abort(new Error('left'));
    await expect(waiting).rejects.toThrow('left');
  };
  const [one, two] = [new AbortController(), new AbortController()];
  scripted.cloud.answer(stalls(), { when: `${RELEASE}/${entry.file}` });
  serve('1.2.0');
  const [first, second] = [one, two].map(({ signal }) => ensurePack(GAME, { signal }));
  await vi.waitFor(() => expect(asked()).toHaveLength(2));
  await leave(one, first as Promise<string>);
  expect(await getPackState(GAME)).toMatchObject({ kind: 'downloading' });
  await leave(two, second as Promise<string>);
  scripted.cloud.answer(Response.json({ version: '1.2.0', packs: [entry] }), {
    when: `${RELEASE}/game-packs`,
  });
  expect(await ensurePack(GAME)).toBe(folder('1.2.0'));
});

test('a release accepts only its own list of packs', async () => {
  vi.stubEnv('KEZ_BUILD_PACKS_SHA256', '0'.repeat(64));
  serve('1.2.0');
  await expect(ensurePack(GAME)).rejects.toThrow('it is not the list of this release');
});

test.each(['../../evil', '/evil', 'C:\\evil', 'a\\..\\..\\evil'])(
  'no file is unpacked outside the pack’s folder: %s',
  async (name) => {
    const { entry } = makePack(GAME, payload, '1.2.0');
    const zip = zipSync({ [name]: Buffer.from('x') });
    await mkdir(folder(), { recursive: true });
    await writeFile(folder('kept'), '');
    await expect(unpackPack(zip, entry, folder('1.2.0'))).rejects.toThrow('unsafe zip entry');
    expect(await readdir(folder())).toEqual(['kept']);
  },
);

test('a development run waits until npm has installed the pack’s libraries', async () => {
  vi.stubEnv('KEZ_GAME_PACKS_DIR', '');
  vi.spyOn(app, 'getAppPath').mockReturnValue(paths.gamePacksDir());
  const root = join(paths.gamePacksDir(), 'packs/minecraft');
  await mkdir(join(root, 'node_modules'), { recursive: true });
  await writeFile(join(root, 'package-lock.json'), '{}');
  let ready = '';
  const waiting = ensurePack('minecraft').then((folder) => {
    ready = folder;
  });
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect(ready).toBe('');
  await writeFile(join(root, 'node_modules/.package-lock.json'), '{}');
  await waiting;
  expect(ready).toBe(root);
});
