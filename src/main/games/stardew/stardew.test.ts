import { lstat, mkdir, readdir, readFile, rename, rm, symlink, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { app, shell } from 'electron';
import { strToU8, zipSync } from 'fflate';
import { beforeEach, expect, test, vi } from 'vitest';
import { codeOf } from '#shared/codedError';
import type { StardewInstallProgress } from '#shared/stardew/install';
import { scriptedCloud } from '../../llm/scriptedCloud';
import { programText, writeProgram } from '../../processes/testProgram';
import { paths } from '../../profile/paths';
import { sha256Of } from '../../service/sha256';
import type { Machine } from '../machine';
import { fileVersion, readGameVersion, resolveChosenFolder, saveCustomGamePath } from './findGame';
import { readProcesses } from './gameProcess';
import { detectStardew, installStardew } from './install';
import { launchStardew } from './launch';
import { placeMod, readModConfig, upgradeModIfNewer } from './mod';

// The developer may be playing the game.
vi.mock('./gameProcess', async (load) => ({
  ...(await load<typeof import('./gameProcess')>()),
  findGameProcess: async () => ({ running: false, smapi: null }),
}));

const scripted = scriptedCloud();
let machine: Machine;
let game: string;
let pack: string;
const inGame = (...parts: string[]) => join(game, ...parts);
const inMod = (...parts: string[]) => inGame('Mods', 'KezCompanion', ...parts);

/** The version metadata of a Windows file. */
function withVersion(major: number, minor: number, patch: number): Buffer {
  const file = Buffer.alloc(200);
  // The same bytes may also appear elsewhere.
  for (const at of [20, 100]) file.writeUInt32LE(0xfeef04bd, at);
  const words = [0x10000, (major << 16) | minor, (patch << 16) | 7];
  for (const [i, word] of words.entries()) file.writeUInt32LE(word, 104 + i * 4);
  return file;
}

async function write(path: string, text: string | Buffer): Promise<void> {
  await mkdir(join(path, '..'), { recursive: true });
  await writeFile(path, text);
}

beforeEach(async () => {
  const root = paths.userData();
  machine = { platform: 'linux', home: join(root, 'home'), env: {} };
  game = join(root, 'disk', 'steamapps', 'common', 'Stardew Valley');
  pack = join(root, 'app', 'packs', 'stardew', 'assets', 'stardew-mod', 'KezCompanion');
  vi.spyOn(app, 'getAppPath').mockReturnValue(join(root, 'app'));
  await write(inGame('Stardew Valley.dll'), withVersion(1, 6, 15));
  writeProgram(inGame('StardewValley'), '');
  await write(
    join(machine.home, '.steam/steam/steamapps/libraryfolders.vdf'),
    `"libraryfolders" { "1" { "path" "${join(root, 'disk')}" "apps" { "413150" "1" } } }`,
  );
  await write(join(pack, 'KezCompanion.dll'), 'new');
  await write(join(pack, 'manifest.json'), '{"UniqueID":"Kez.KezCompanion","Version":"1.1.0"}');
});

const SMAPI = { dll: 'StardewModdingAPI.dll', deps: 'StardewModdingAPI.deps.json' };

/** The library of this version. The game's own list of dependencies doesn't contain it. */
async function haveSmapi(major: number, minor: number, patch: number): Promise<void> {
  await write(inGame(SMAPI.dll), withVersion(major, minor, patch));
  await write(inGame(SMAPI.deps), '{"libraries":{"Stardew Valley/1.6.15":{}}}');
}

/** Serves an installer that behaves like the real one, or follows this script. */
function serveSmapi(script: string): void {
  const installer = strToU8(programText(script));
  const library = withVersion(4, 5, 2);
  const files = zipSync({ [SMAPI.dll]: library, 'StardewModdingAPI.exe': library });
  const internal = 'SMAPI 4.5.2 installer/internal';
  const archive = zipSync({
    [`${internal}/linux/SMAPI.Installer`]: installer,
    [`${internal}/windows/SMAPI.Installer.exe`]: [installer, { os: 3, attrs: 0o755 << 16 }],
    [`${internal}/windows/install.dat`]: files,
  });
  vi.stubEnv('KEZ_SMAPI_SHA256', sha256Of(archive));
  vi.stubEnv('KEZ_SMAPI_BYTES', `${archive.length}`);
  scripted.cloud.answer(new Response(Buffer.from(archive)), { when: '/mirror/stardew/' });
}
const INSTALLS = `process.chdir(process.argv[5]);
fs.writeFileSync('${SMAPI.dll}', Buffer.from('${withVersion(4, 5, 2).toString('hex')}', 'hex'));
fs.writeFileSync('${SMAPI.deps}', '{"libraries":{"Stardew Valley/1.6.15":{}}}');
fs.appendFileSync('StardewValley', 'exec ./StardewModdingAPI "$@"');`;

const stages: string[] = [];
const note = ({ stage }: StardewInstallProgress) => {
  if (stages.at(-1) !== stage) stages.push(stage);
};
const install = () => {
  stages.length = 0;
  return installStardew(note, machine);
};

test('installs the mod loader and our mod, and keeps the player’s settings', async () => {
  serveSmapi(INSTALLS);
  expect(await detectStardew(machine)).toMatchObject({
    gamePath: game,
    store: 'steam',
    gameVersion: '1.6.15',
    versionOk: true,
    smapiInstalled: false,
    ready: false,
  });
  const state = await install();
  expect(state).toMatchObject({ smapiVersion: '4.5.2', modVersion: '1.1.0', ready: true });
  expect(stages).toEqual([
    'detecting',
    'smapi-downloading',
    'smapi-installing',
    'mod-placing',
    'config-writing',
    'done',
  ]);
  const first = await readModConfig(game);
  expect(first).toMatchObject({ Port: 27_431, Token: expect.stringMatching(/^[0-9a-f]{64}$/) });

  await write(inMod('config.json'), JSON.stringify({ ...first, AnnounceInChat: false }));
  await write(inMod('notes.txt'), 'mine');
  await write(inMod('KezCompanion.pdb'), 'old');
  await install();
  expect(stages).toEqual(['detecting', 'mod-placing', 'config-writing', 'done']);
  expect(await readModConfig(game)).toEqual({ ...first, AnnounceInChat: false });
  expect((await readdir(inMod())).sort()).toEqual([
    'KezCompanion.dll',
    'config.json',
    'manifest.json',
    'notes.txt',
  ]);

  await write(inMod('config.json'), '{"Port":0,"AnnounceInChat":false}');
  await install();
  expect(await readModConfig(game)).toMatchObject({ Port: 27_431, AnnounceInChat: false });
});

test('finds and keeps a mod that the player has moved, with comments in its settings', async () => {
  serveSmapi(INSTALLS);
  await install();
  const elsewhere = join(paths.userData(), 'mods of mine');
  const moved = join(elsewhere, 'KezCompanion');
  await mkdir(elsewhere);
  await rename(inMod(), moved);
  await write(
    join(moved, 'config.json'),
    '{\n  // my "own" port\n  "port": 4711, /* and */ "Token": "https://0123456789", // ours\n}',
  );
  const settings = { Port: 4711, Token: 'https://0123456789' };
  for (const [link, target] of [
    [inMod(), moved],
    [inGame('Mods', 'Companions'), elsewhere],
  ] as const) {
    await symlink(target, link, 'junction');
    expect(await detectStardew(machine)).toMatchObject({ ready: true });
    expect(await readModConfig(game)).toMatchObject(settings);
    await write(join(moved, 'KezCompanion.dll'), 'old');
    await install();
    expect(await readFile(join(moved, 'KezCompanion.dll'), 'utf8')).toBe('new');
    expect(await readModConfig(game)).toMatchObject(settings);
    expect(await readdir(inGame('Mods'))).toHaveLength(1);
    expect((await lstat(link)).isSymbolicLink()).toBe(true);
    await rm(link);
  }
});

test('an older mod loader is reported before the setup replaces it', async () => {
  serveSmapi(INSTALLS);
  await haveSmapi(4, 1, 10);
  await write(inGame('StardewValley'), 'exec ./StardewModdingAPI');
  const old = { smapiInstalled: true, smapiVersion: '4.1.10', smapiTooOld: true, ready: false };
  expect(await detectStardew(machine)).toMatchObject(old);
  expect(await install()).toMatchObject({ smapiTooOld: false, ready: true });
});

test.each([
  [
    'SMAPI_PERMISSION_DENIED',
    'console.error("Access to the path is denied."); process.exitCode = 1;',
  ],
  ['SMAPI_ANTIVIRUS_SUSPECTED', 'console.log("SMAPI is installed!");'],
  ['SMAPI_INSTALL_FAILED', 'console.log("Oops.");'],
])('reports %s if the mod loader can’t be installed', async (code, script) => {
  serveSmapi(script);
  await expect(install()).rejects.toThrow(code);
  expect(stages.at(-1)).toBe('failed');
  expect(await readdir(join(paths.userData(), 'tmp'))).toEqual([]);
});

test('on Windows, the mod loader gets installed although its installer can’t use the console', async () => {
  const windows: Machine = { ...machine, platform: 'win32' };
  await saveCustomGamePath(game);
  await write(inGame('Stardew Valley.deps.json'), '{}');
  serveSmapi('console.log("Das Handle ist ungültig.\\n at System.ConsolePal.Clear()");');
  expect(await installStardew(note, windows)).toMatchObject({ smapiVersion: '4.5.2', ready: true });
});

test('a mod loader with the wrong checksum is never run', async () => {
  serveSmapi(`fs.writeFileSync(${JSON.stringify(inGame('ran'))}, '');`);
  vi.stubEnv('KEZ_SMAPI_SHA256', '0'.repeat(64));
  // The second source is the web itself.
  const reach = globalThis.fetch;
  vi.spyOn(globalThis, 'fetch').mockImplementation((url, init) =>
    `${url}`.includes('github') ? Promise.reject(new Error('offline')) : reach(url, init),
  );
  await expect(install()).rejects.toThrow(/SMAPI_NETWORK_FAILED.*mismatch.*offline/s);
  expect(await readdir(game)).not.toContain('ran');
});

test('an unsupported old version of the game isn’t changed', async () => {
  await write(inGame('Stardew Valley.dll'), withVersion(1, 6, 3));
  await expect(install()).rejects.toThrow('GAME_VERSION_UNSUPPORTED');
  expect(await readGameVersion(game)).toBe('1.6.3');
  expect(fileVersion(Buffer.from('nothing'))).toBeNull();
});

test('players of Steam’s compatibility branch learn that their game is too old', async () => {
  await rename(inGame('Stardew Valley.dll'), inGame('Stardew Valley.exe'));
  expect(await detectStardew(machine)).toMatchObject({ gamePath: null, isLegacy: true });
});

test('only outside the Xbox app, a missing mod loader points to a virus scanner', async () => {
  const windows: Machine = { ...machine, platform: 'win32' };
  await saveCustomGamePath(game);
  await write(inGame(SMAPI.dll), '');
  expect((await launchStardew(windows)).message).toMatch(/^SMAPI_ANTIVIRUS/);
  const content = join(paths.userData(), 'XboxGames', 'Stardew Valley', 'Content');
  await mkdir(join(content, '..'), { recursive: true });
  await rename(game, content);
  await saveCustomGamePath(content);
  expect((await launchStardew(windows)).message).toMatch(/^GAME_INSTALL_FAILED: run the Stardew/);
});

test('the game is found in the folder that the user chooses, and that folder comes first', async () => {
  const other = join(paths.userData(), 'elsewhere');
  await write(join(other, 'Stardew Valley.exe'), '');
  expect(await resolveChosenFolder(other)).toEqual({ reason: 'legacy' });
  expect(await resolveChosenFolder(paths.userData())).toEqual({ reason: 'not_game' });
  const gamePath = join(other, 'Stardew Valley', 'Content');
  await write(join(gamePath, 'Stardew Valley.dll'), '');
  expect(await resolveChosenFolder(other)).toEqual({ gamePath });
  await saveCustomGamePath(gamePath);
  const state = await detectStardew(machine);
  expect(state).toMatchObject({ gamePath, manual: true, versionOk: null });
  await rm(other, { recursive: true });
  expect(await detectStardew(machine)).toMatchObject({ gamePath: game, manual: false });
});

test('starting the game first updates our mod', async () => {
  expect((await launchStardew(machine)).message).toMatch(/^GAME_INSTALL_FAILED/);
  serveSmapi(INSTALLS);
  await install();
  await write(join(pack, 'manifest.json'), '{"UniqueID":"Kez.KezCompanion","Version":"1.2.0"}');
  writeProgram(
    inGame('StardewValley'),
    `fs.writeFileSync("started", "StardewModdingAPI " + process.env.SMAPI_NO_TERMINAL);`,
  );
  expect(await launchStardew(machine)).toEqual({ launched: true, via: 'launcher' });
  // Without a terminal, the mod loader can't read its console.
  const started = () => readFile(inGame('started'), 'utf8');
  await vi.waitFor(async () => expect(await started()).toBe('StardewModdingAPI undefined'));
  expect(await readFile(inMod('manifest.json'), 'utf8')).toContain('1.2.0');
});

test.each([
  ['another build of the same version', '1.1.0', 'fixed', true],
  ['the same build', '1.1.0', 'mod', false],
  ['an older version', '1.0.0', 'fixed', false],
])('the installed mod meets %s: %s', async (_, version, library, upgraded) => {
  const root = join(pack, '../../..');
  await write(join(pack, 'KezCompanion.dll'), 'mod');
  await placeMod(game, root);
  await write(join(pack, 'KezCompanion.dll'), library);
  await write(
    join(pack, 'manifest.json'),
    `{"UniqueID":"Kez.KezCompanion","Version":"${version}"}`,
  );
  expect(await upgradeModIfNewer(game, root)).toMatchObject({ upgraded });
  expect(await readFile(inMod('KezCompanion.dll'), 'utf8')).toBe(upgraded ? library : 'mod');
});

test('on Windows the game is opened through the shell, so that its mod loader has a console', async () => {
  const windows: Machine = { ...machine, platform: 'win32' };
  await saveCustomGamePath(game);
  await haveSmapi(4, 5, 2);
  await write(inGame('StardewModdingAPI.exe'), '');
  await placeMod(game, join(pack, '../../..'));
  const open = vi.spyOn(shell, 'openPath').mockResolvedValueOnce('').mockResolvedValue('No access');
  expect(await launchStardew(windows)).toEqual({ launched: true, via: 'smapi-exe' });
  expect(open).toHaveBeenCalledWith(inGame('StardewModdingAPI.exe'));
  expect(await launchStardew(windows)).toMatchObject({ launched: false, message: 'No access' });
});

test.each([
  [
    'win32',
    '"System","4"\r\n"stardewmoddingapi.exe","9","Console"',
    { running: true, smapi: true },
  ],
  ['win32', '"Stardew Valley.exe","9"', { running: true, smapi: false }],
  ['linux', '/games/Stardew Valley/StardewValley\n', { running: true, smapi: false }],
  ['darwin', 'x/MacOS/Stardew Valley\nx/MacOS/StardewModdingAPI', { running: true, smapi: true }],
  ['linux', 'grep StardewValleyFan', { running: false, smapi: null }],
] as const)('on %s, the game is found among the processes', (platform, list, found) => {
  expect(readProcesses(list, platform)).toEqual(found);
});

test('a failed setup returns an error code', async () => {
  await rm(game, { recursive: true });
  const failure = await install().catch((error) => error);
  expect(codeOf(failure)).toBe('GAME_NOT_INSTALLED');
});
