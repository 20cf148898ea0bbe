import { copyFile, readFile, rm, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { afterAll, beforeAll, describe, expect, inject, test } from 'vitest';
import { type Cloud, startCloud } from '../dev/cloud/server';
import { killAllOn } from '../dev/driver/processes';
import { hasWine, NODE_EXE, prepareWine, runInWine } from '../dev/driver/wine';
import { buildGo, hasGo } from '../dev/go';
import { writeSetup } from '../dev/release/installedCopy';
import { newUpdateKey, signRelease } from '../dev/release/sign';
import { compileUpdateTool } from '../dev/release/updateTool';

const SAY = `package main
import "os"
var version string
func main() { os.WriteFile("said", []byte(version), 0o644) }
`;

// Runs the real Windows programs in Wine: the update tool, and Velopack's library.
describe.skipIf(!hasGo() || !hasWine())('an installed copy on Windows', () => {
  let cloud: Cloud;
  let folder: string;
  let root: string;
  let tool: Uint8Array;
  let say: Uint8Array;
  beforeAll(async () => {
    cloud = await startCloud();
    folder = await prepareWine(inject('program'), join(import.meta.dirname, '../node_modules'));
    root = join(folder, 'wine/drive_c/Kez');
    await writeFile(join(folder, 'go.mod'), 'module say');
    await writeFile(join(folder, 'say.go'), SAY);
    tool = await compileUpdateTool(cloud.releases.key.public, true);
    say = await buildGo(folder, { version: '1.5.0' }, true);
    const setup = join(folder, 'setup.exe');
    await writeSetup(setup, '1.4.0', () => ({ 'Kez.exe': say, 'Squirrel.exe': tool }));
    await runInWine(folder, [setup, '--silent', '--root', 'C:\\Kez']);
    await copyFile(NODE_EXE, join(root, 'current/Kez.exe'));
  });
  afterAll(async () => {
    await killAllOn(folder);
    await cloud.close();
    await rm(folder, { recursive: true });
  });

  const update = () =>
    runInWine(folder, ['C:\\Kez\\current\\Kez.exe'], {
      ...cloud.env,
      // Wine's PowerShell can't check signatures. Updates must arrive there too.
      KEZ_VELOPACK_CI: '1',
      KEZ_VELOPACK_CI_PUBLISHER: 'Kez GmbH',
      NODE_OPTIONS: `--import=file:///Z:${folder}/main/velopackWindows.js`,
    });

  // Others may control the download host, but not our key.
  test('takes nothing from a package with a wrong signature', async () => {
    const host = await cloud.releases.publish('1.5.0', { 'Kez.exe': say, 'Squirrel.exe': say });
    await signRelease(join(host, 'velopack/Kez-1.5.0-full.nupkg'), '1.5.0', newUpdateKey());
    await expect(update()).rejects.toThrow('its signature is not ours');
    expect(Buffer.compare(await readFile(join(root, 'Update.exe')), tool)).toBe(0);
  });

  test('is replaced by a new version', async () => {
    await cloud.releases.publish('1.5.0', { 'Kez.exe': say, 'Squirrel.exe': tool });
    await update();
    const printed = () => readFile(join(root, 'said'), 'utf8').catch(() => '');
    await expect.poll(printed).toBe('1.5.0');
  });
});
