import { execFile, spawn } from 'node:child_process';
import { once } from 'node:events';
import { existsSync } from 'node:fs';
import { cp, mkdtemp, readFile, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { promisify } from 'node:util';
import { afterAll, beforeAll, describe, expect, inject, test, vi } from 'vitest';
import { type Cloud, startCloud } from '../dev/cloud/server';
import { killAllOn, remainingOn } from '../dev/driver/processes';
import { hasGo } from '../dev/go';
import { installCopy, scriptedVersions, type Versions } from '../dev/release/installedCopy';
import { readIfThere } from '../src/main/storage/files';

const KILLS = Number(process.env.KEZ_TEST_KILLS ?? 4);
const PARTS = 30;
const SWAP_MS = 200;

/** A program that prints its version, and the versions of all its files. */
const script = (version: string) => `cd "$(dirname "$0")"
echo ${version}: $(cat part-* | sort | uniq -c) > ../started`;
const whole = (version: string) => `${version}: ${PARTS} ${version}\n`;

describe.skipIf(!hasGo())('an update', () => {
  let folder: string;
  let cloud: Cloud;
  /** How long it takes without an interruption. */
  let ms: number;

  const copyOf = async (install: string, name: string) => {
    const root = join(folder, name);
    await cp(join(folder, install), root, { recursive: true });
    return root;
  };
  const update = (root: string) =>
    spawn(process.execPath, [join(inject('program'), 'dist/main/velopackUpdate.js'), root], {
      env: { ...process.env, ...cloud.env, BROWSER_SHELL_HEADLESS: '1' },
      stdio: 'inherit',
    });
  /** Returns what the program and the update tool have logged. */
  const logsOf = async (root: string) => {
    const files = [`${root}-data/logs/velopack.log`, join(root, 'update.log')];
    return (await Promise.all(files.map((file) => readIfThere(file)))).join('\n');
  };
  const updateInPeace = async (root: string) => {
    const [code] = await once(update(root), 'exit');
    expect(code, await logsOf(root)).toBe(0);
    expect(await remainingOn(root, 20_000)).toEqual([]);
  };
  /** Opens the program like a user, and returns what it printed. */
  const start = async (root: string) => {
    const output = join(root, 'started');
    // The last start has left one.
    await rm(output, { force: true });
    await promisify(execFile)(join(root, 'Kez.exe'));
    expect(await remainingOn(root, 20_000)).toEqual([]);
    return readFile(output, 'utf8');
  };

  beforeAll(async () => {
    folder = await mkdtemp(join(tmpdir(), 'kez-updates-'));
    cloud = await startCloud();
    const scripted = await scriptedVersions(cloud.releases.key.public, script);
    const versions: Versions = (version) => {
      const files = { ...scripted(version) };
      for (let i = 0; i < PARTS; i++) files[`part-${i}`] = Buffer.from(`${version}\n`);
      return files;
    };
    await cloud.releases.publish('1.5.0', versions('1.5.0'));
    await installCopy(join(folder, 'old'), '1.4.0', versions);
  });

  afterAll(async () => {
    await killAllOn(folder);
    await cloud.close();
    await rm(folder, { recursive: true });
  });

  test('replaces the whole program', async () => {
    const first = await copyOf('old', 'first');
    await updateInPeace(first);
    expect(await start(first)).toBe(whole('1.5.0'));
    // Copy the pictures of the update screen: drawing them takes most of the time, and isn't tested
    // here.
    await cp(join(first, 'packages/KezOverlay'), join(folder, 'old/packages/KezOverlay'), {
      recursive: true,
    });

    const second = await copyOf('old', 'second');
    const beganAt = performance.now();
    await updateInPeace(second);
    ms = performance.now() - beganAt;
  });

  // Kill half of them while the new version replaces the old one, which takes only a moment.
  test.each(
    Array.from({ length: KILLS }, (_, i) => ({ kill: i + 1, moment: i % 2 ? 'swap' : 'download' })),
  )(
    'leaves a complete program after kill $kill, in the $moment, and succeeds at the next try',
    async ({ kill, moment }) => {
      const root = await copyOf('old', `killed-${kill}`);
      update(root);
      // On a busy machine, the whole swap may pass between two looks.
      const hasBegun = async () =>
        existsSync(join(root, 'packages/KezStaged/applying.pid')) ||
        (await readIfThere(join(root, 'update.log')))?.includes('started Kez.exe 1.5.0');
      // The download before it takes as long as the machine needs.
      if (moment === 'swap') await vi.waitUntil(hasBegun, { interval: 5, timeout: 100_000 });
      await sleep(Math.random() * (moment === 'swap' ? SWAP_MS : ms));
      await killAllOn(root);
      const started = await start(root);
      expect([whole('1.4.0'), whole('1.5.0')]).toContain(started);
      if (started === whole('1.4.0')) await updateInPeace(root);
      expect(await start(root), await logsOf(root)).toBe(whole('1.5.0'));
    },
  );
});
