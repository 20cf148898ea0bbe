import { existsSync } from 'node:fs';
import { appendFile, copyFile, mkdir, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { app } from 'electron';
import { beforeEach, expect, test, vi } from 'vitest';
import { windowsPackageName } from '#shared/windowsPackage';
import { updateConfig } from '../../config/store';
import { scriptedCloud } from '../../llm/scriptedCloud';
import { userDataRoot } from '../../profile/scope';
import { applyWaiting } from './applyWaiting';
import { type VelopackPaths, velopackPathsFor } from './installPaths';

const services = scriptedCloud();
let install: VelopackPaths;
const launchApplyWithScreen = vi.hoisted(() => vi.fn());
vi.mock('./updateScreen', () => ({ launchApplyWithScreen }));

beforeEach(() => {
  vi.spyOn(app, 'getVersion').mockReturnValue('1.4.0');
  vi.spyOn(app, 'quit').mockReset().mockReturnValue();
  launchApplyWithScreen.mockReset().mockResolvedValue(true);
  const found = velopackPathsFor(join(userDataRoot(), 'Kez/current/Kez.exe'));
  if (!found) throw new Error('no install');
  install = found;
});

/**
 * Creates the files of a version that an earlier run has downloaded and unpacked. Returns its
 * package's path.
 */
async function leave(version: string): Promise<string> {
  const folder = join(await services.cloud.releases.publish(version), 'velopack');
  const name = windowsPackageName(version);
  await mkdir(install.stageDir, { recursive: true });
  for (const file of [name, `${name}.sig`]) {
    await copyFile(join(folder, file), join(install.packagesDir, file));
  }
  await writeFile(join(install.stageDir, `v${version}.ok`), '');
  return join(install.packagesDir, name);
}

test('the newest unpacked version is installed, and given up after too many failures', async () => {
  await leave('1.4.1');
  const packagePath = await leave('1.5.0');
  const outcomes = [];
  for (let start = 0; start < 3; start++) outcomes.push(await applyWaiting(install));
  expect(outcomes).toEqual([true, true, false]);
  expect(launchApplyWithScreen).toHaveBeenCalledWith(install, { version: '1.5.0', packagePath });
  expect(app.quit).toHaveBeenCalledTimes(2);

  await leave('1.5.1');
  expect(await applyWaiting(install)).toBe(true);
});

test('an older version is ignored, and a modified one deleted', async () => {
  await leave('1.3.0');
  expect(await applyWaiting(install)).toBe(false);
  const packagePath = await leave('1.5.0');
  await appendFile(packagePath, '.');
  expect(await applyWaiting(install)).toBe(false);
  expect(existsSync(packagePath)).toBe(false);
  expect(launchApplyWithScreen).not.toHaveBeenCalled();
});

test('a pre-release is installed only if the user still wants them', async () => {
  await updateConfig((config) => ({ ...config, advanced_updates: true }));
  await leave('1.5.0-beta.1');
  expect(await applyWaiting(install)).toBe(true);
  await updateConfig((config) => ({ ...config, advanced_updates: false }));
  expect(await applyWaiting(install)).toBe(false);
});
