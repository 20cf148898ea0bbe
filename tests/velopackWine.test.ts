import { copyFile, readFile, rm, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { expect, inject, onTestFinished, test } from 'vitest';
import { startCloud } from '../dev/cloud/server';
import { killAllOn } from '../dev/driver/processes';
import { hasWine, NODE_EXE, prepareWine, runInWine } from '../dev/driver/wine';
import { buildGo, hasGo } from '../dev/go';
import { type Versions, writeSetup } from '../dev/release/installedCopy';
import { newUpdateKey, signRelease } from '../dev/release/sign';
import { compileUpdateTool } from '../dev/release/updateTool';

const SAY = `package main
import "os"
var version string
func main() { os.WriteFile("said", []byte(version), 0o644) }
`;

// Runs the real Windows programs in Wine: the update tool, and Velopack's library.
test.skipIf(!hasGo() || !hasWine())('a new version replaces the old one on Windows', async () => {
  const packages = join(import.meta.dirname, '../node_modules');
  const folder = await prepareWine(inject('program'), packages);
  const cloud = await startCloud();
  onTestFinished(async () => {
    await killAllOn(folder);
    await cloud.close();
    await rm(folder, { recursive: true });
  });
  await writeFile(join(folder, 'go.mod'), 'module say');
  await writeFile(join(folder, 'say.go'), SAY);
  const tool = await compileUpdateTool(cloud.releases.key.public, true);
  const say = await buildGo(folder, { version: '1.5.0' }, true);
  const versions: Versions = () => ({ 'Kez.exe': say, 'Squirrel.exe': tool });
  const env = {
    ...cloud.env,
    // Wine's PowerShell can't check signatures. Updates must arrive there too.
    KEZ_VELOPACK_CI: '1',
    KEZ_VELOPACK_CI_PUBLISHER: 'Kez GmbH',
    NODE_OPTIONS: `--import=file:///Z:${folder}/main/velopackWindows.js`,
  };
  const setup = join(folder, 'setup.exe');
  await writeSetup(setup, '1.4.0', versions);
  await runInWine(folder, [setup, '--silent', '--root', 'C:\\Kez']);
  const root = join(folder, 'wine/drive_c/Kez');
  await copyFile(NODE_EXE, join(root, 'current/Kez.exe'));
  const update = () => runInWine(folder, ['C:\\Kez\\current\\Kez.exe'], env);

  // Somebody who controls the download host, but not our key, must not replace the update tool.
  const host = await cloud.releases.publish('1.5.0', { 'Kez.exe': say, 'Squirrel.exe': say });
  await signRelease(join(host, 'velopack/Kez-1.5.0-full.nupkg'), '1.5.0', newUpdateKey());
  await expect(update()).rejects.toThrow('its signature is not ours');
  expect(await readFile(join(root, 'Update.exe'))).toEqual(Buffer.from(tool));

  await cloud.releases.publish('1.5.0', versions('1.5.0'));
  await update();
  const printed = () => readFile(join(root, 'said'), 'utf8').catch(() => '');
  await expect.poll(printed).toBe('1.5.0');
});
