import { existsSync, mkdirSync, writeFileSync } from 'node:fs';
import { writeFile } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import { app, shell } from 'electron';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { publishSetup } from '../../../../dev/release/feed';
import { scriptedCloud } from '../../llm/scriptedCloud';
import { programOf } from '../../processes/programOf';
import { programText, writeProgram } from '../../processes/testProgram';
import { userDataRoot } from '../../profile/scope';
import { bootNew, bootOld } from './boot';
import { isSafeToRemove, removeOldInstall } from './cleanUp';
import { moveToNewInstall } from './move';
import { nsisInstallFor } from './places';
import { type MoveState, readState, writeState } from './state';

vi.mock('../../processes/programOf', { spy: true });
vi.mock('../../service/pause', async (original) => ({
  ...(await original<object>()),
  pause: async () => {},
}));

const scripted = scriptedCloud();

const at = (...parts: string[]) => join(userDataRoot(), ...parts);
const oldDir = () => at('Local/Programs/kez');
/** The target of each shortcut. */
let links: Record<string, string>;

function put(path: string, text = ''): void {
  mkdirSync(dirname(path), { recursive: true });
  writeFileSync(path, text);
}

/** Returns a line of a script that creates an empty file. */
const create = (path: string) => `fs.writeFileSync(${JSON.stringify(path)}, '');`;

beforeEach(() => {
  vi.stubEnv('LOCALAPPDATA', at('Local'));
  vi.stubEnv('APPDATA', at('Roaming'));
  vi.stubEnv('TMPDIR', userDataRoot());
  vi.stubEnv('TEMP', userDataRoot());
  vi.spyOn(app, 'getVersion').mockReturnValue('1.4.0');
  // Without Chromium, the browser shell ends the program once it should be ready.
  vi.spyOn(app, 'whenReady').mockResolvedValue();
  vi.spyOn(app, 'getPath').mockReturnValue(at('Desktop'));
  put(join(oldDir(), 'Kez.exe'));
  const remove = `fs.rmSync(${JSON.stringify(join(oldDir(), 'Kez.exe'))});`;
  writeProgram(join(oldDir(), 'Uninstall Kez.exe'), create(at('uninstalled')) + remove);
  links = { [at('Desktop/Kez.lnk')]: join(oldDir(), 'Kez.exe'), [at('Desktop/x.lnk')]: '/x' };
  for (const link of Object.keys(links)) put(link);
  Object.assign(shell, {
    readShortcutLink: (link: string) => ({ target: links[link] }),
    writeShortcutLink: (link: string, _how: string, { target }: { target: string }) => {
      links[link] = target;
      return true;
    },
  });
});

/** Creates the files of the new installation, as the setup program does. */
function installNew(version = '1.5.0'): void {
  writeProgram(at('Local/Kez/Kez.exe'), create(at('started')));
  put(at('Local/Kez/current/Kez.exe'));
  put(at('Local/Kez/current/sq.version'), `<version>${version}</version>`);
  put(at('Local/Kez/Update.exe'));
}

const moved = (state: Partial<MoveState> = {}): MoveState => ({
  phase: 'installed',
  nsisDir: oldDir(),
  attempts: 1,
  cleanupAttempts: 0,
  at: 0,
  ...state,
});

async function move(script: string, rule: object = { percent: 100 }) {
  const { releases } = scripted.cloud;
  const folder = await releases.publish('1.5.0');
  const setup = Buffer.from(programText(script));
  await publishSetup({ folder, version: '1.5.0', key: releases.key }, setup);
  await writeFile(join(folder, 'velopack/migration.win.json'), JSON.stringify(rule));
  const handOff = vi.fn(async () => {});
  const nsis = nsisInstallFor(join(oldDir(), 'Kez.exe'));
  if (!nsis) throw new Error('not taken for an old install');
  await moveToNewInstall(nsis, { isReady: () => false, handOff });
  return handOff;
}

test('the new copy is installed beside the old one, and takes its shortcuts over', async () => {
  const files = ['Kez.exe', 'Update.exe', 'current/Kez.exe', 'current/sq.version'];
  const handOff = await move(`if (process.argv.slice(2).join() !== '--silent') process.exit(1);
    fs.mkdirSync(${JSON.stringify(at('Local/Kez/current'))}, { recursive: true });
    ${files.map((file) => create(at('Local/Kez', file))).join('\n')}`);
  expect(handOff).toHaveBeenCalledWith(expect.any(Function), '1.5.0');
  expect(readState()).toMatchObject({ phase: 'installed', version: '1.5.0', attempts: 1 });
  expect(links).toEqual({
    [at('Desktop/Kez.lnk')]: at('Local/Kez/Kez.exe'),
    [at('Desktop/x.lnk')]: '/x',
  });
  // A second move does nothing.
  expect(await move('process.exit(1);')).not.toHaveBeenCalled();
});

test('a failed move is tried three times, and again after a new rule', async () => {
  const attempts = async (rule = {}) => {
    expect(await move('process.exit(7);', { percent: 100, ...rule })).not.toHaveBeenCalled();
    return readState()?.attempts;
  };
  expect([await attempts(), await attempts(), await attempts(), await attempts()]).toEqual([
    1, 2, 3, 3,
  ]);
  expect(readState()).toMatchObject({ phase: 'failed', error: 'setup exit 7' });
  expect(await attempts({ epoch: 1 })).toBe(1);
});

test('the program doesn’t move without a rule, or with a setup program that isn’t ours', async () => {
  expect(await move('', { percent: 0 })).not.toHaveBeenCalled();
  expect(scripted.cloud.requests.some(({ path }) => path.includes('setup.win'))).toBe(false);
  expect(readState()).toBeNull();
  vi.stubEnv('KEZ_UPDATE_KEY', 'x'.repeat(43));
  await move('');
  expect(readState()?.error).toContain('signature');
});

test('starting the old copy opens the new one, unless that doesn’t start', async () => {
  // Stop the clock, so that the test doesn't depend on its speed.
  const clock = vi.spyOn(Date, 'now').mockReturnValue(Date.now());
  onTestFinished(() => clock.mockRestore());
  installNew();
  writeState(moved());
  expect(await bootOld()).toBe(false);
  await vi.waitFor(() => expect(existsSync(at('started'))).toBe(true));
  // The new copy has started, so the next start redirects to it too.
  expect(await bootNew()).toBe(true);
  expect(await bootOld()).toBe(false);
  // The user starts the old copy again while the new one is starting.
  const again = bootOld();
  await bootNew();
  expect(await again).toBe(false);
  clock.mockReturnValue(Date.now() + 60_000);
  expect(await bootOld()).toBe(true);
  expect(readState()).toMatchObject({ phase: 'failed', error: 'velopack copy did not start' });
});

test.each([
  ['is newer', '1.3.0', {}, 'failed'],
  ['has not been replaced', '1.5.0', { phase: 'installing' }, 'installing'],
] as const)('an old copy that %s keeps running', async (_which, version, state, phase) => {
  installNew(version);
  writeState(moved(state));
  expect(await bootOld()).toBe(true);
  expect(readState()?.phase).toBe(phase);
});

test('a new copy ends while it is being installed, but not because of a reused process id', async () => {
  const installing = moved({ phase: 'installing', pid: process.ppid });
  vi.mocked(programOf).mockResolvedValueOnce('Kez.exe');
  writeState(installing);
  expect(await bootNew()).toBe(false);
  put(at('velopack-migration.json'), JSON.stringify({ ...installing, at: Date.now() - 3_600_000 }));
  expect(await bootNew()).toBe(true);
});

test('the old copy is uninstalled once, with its remaining files', async () => {
  installNew();
  put(join(oldDir(), 'resources/left.txt'));
  writeState(moved());
  await removeOldInstall();
  expect(existsSync(oldDir())).toBe(false);
  expect(readState()?.phase).toBe('done');
});

test.each([
  ['is for all users', { perMachine: true }, 'installed'],
  ['could not be removed three times', { cleanupAttempts: 3 }, 'installed'],
  ['is newer', {}, 'failed'],
] as const)('an old copy that %s is kept', async (why, state, phase) => {
  if (why === 'is newer') {
    put(join(oldDir(), 'resources/app.asar/package.json'), '{"version":"9.0.0"}');
  }
  writeState(moved(state));
  await removeOldInstall();
  expect(existsSync(at('uninstalled'))).toBe(false);
  expect(readState()?.phase).toBe(phase);
});

test('no folder is deleted that may contain more than an old copy', () => {
  expect(isSafeToRemove(oldDir())).toBe(true);
  const unsafe = [
    '/',
    '/kez',
    at('Local'),
    at('Local/Programs'),
    at('Local/Kez'),
    at('Roaming/Kez/x'),
  ];
  expect(unsafe.filter(isSafeToRemove)).toEqual([]);
});
