import { readFile } from 'node:fs/promises';
import { expect, test, vi } from 'vitest';
import { MC_RECOMMENDED } from '#shared/minecraft/versions';
import { scanMcInstalls } from '../installs/scan';
import { filesIn, minecraft, PROFILES, playersMinecraft, resetMinecraft } from '../testMinecraft';
import { runSetup } from './run';

// Makes the setup fail at each of its changes to the disk. Checks that all of the player's files
// survive.

const disk = vi.hoisted(() => ({ changes: 0, breaksAt: 0, isKilled: false }));

vi.mock('node:fs/promises', async (importOriginal) => {
  const fs: Record<string, unknown> = { ...(await importOriginal<object>()) };
  // Skip flushing to the disk, which would take most of the time.
  const unflushed = (name: string, args: unknown[]) =>
    name === 'writeFile' ? args.slice(0, 2) : args;
  fs.open = () => Promise.reject(new Error('not needed'));
  const writeFile = fs.writeFile as (path: unknown, content: unknown) => Promise<void>;
  const doHalf = async (name: string, [first, second]: unknown[]) => {
    if (name === 'writeFile') await writeFile(first, `${second}`.slice(0, 20));
    if (name === 'copyFile' || name === 'cp') await writeFile(second, 'half');
  };
  for (const name of ['writeFile', 'rename', 'rm', 'rmdir', 'mkdir', 'link', 'copyFile', 'cp']) {
    const change = fs[name] as (...args: unknown[]) => Promise<unknown>;
    fs[name] = async (...args: unknown[]) => {
      const at = ++disk.changes - disk.breaksAt;
      if (disk.breaksAt === 0 || at < 0 || (at > 0 && !disk.isKilled)) {
        return change(...unflushed(name, args));
      }
      if (at === 0) await doHalf(name, args);
      // Fail as for a file that a running game locks, or for a full disk.
      const code = disk.breaksAt % 2 ? 'ENOSPC' : 'EBUSY';
      throw Object.assign(new Error(`${code}: ${name}`), { code });
    };
  }
  return fs;
});

playersMinecraft();

async function setUp() {
  const [install] = await scanMcInstalls();
  const installIds = [install?.id ?? ''];
  const skinServerBaseUrl = 'http://127.0.0.1:54322';
  return runSetup({ sessionId: 'one', installIds, skinServerBaseUrl }, () => {});
}

test.each([
  ['the program is killed', true],
  ['a change fails', false],
])('none of the player’s files are lost if %s', async (_what, isKilled) => {
  const { 'launcher_profiles.json': _, ...theirs } = await filesIn(minecraft());
  const names = ['options.txt', 'servers.dat', 'resourcepacks/faithful.zip', 'mods/sodium.jar'];
  const seeds = Object.fromEntries(names.map((name) => [name, theirs[name]]));
  const isWhole = async () => {
    expect(await filesIn(minecraft())).toMatchObject(theirs);
    const profiles = JSON.parse(await readFile(minecraft('launcher_profiles.json'), 'utf8'));
    expect(profiles).toMatchObject({ ...PROFILES, selectedProfile: expect.any(String) });
  };
  for (let step = 1; disk.changes >= step - 1; step++) {
    await resetMinecraft();
    Object.assign(disk, { changes: 0, breaksAt: step, isKilled });
    await setUp();
    disk.breaksAt = 0;
    await isWhole();
    if (!isKilled) continue;
    const { changes } = disk;
    // Running the setup again completes it.
    expect(await setUp()).toMatchObject([{ ok: true, modLinkSummary: { linked: 1 } }]);
    await isWhole();
    expect(await filesIn(minecraft('kez', MC_RECOMMENDED))).toMatchObject(seeds);
    disk.changes = changes;
  }
});
