import { mkdir, readdir, readFile, rename, rm } from 'node:fs/promises';
import { join } from 'node:path';
import { build } from './build';
import { fetchElectron } from './release/electron';
import { oldestKernelOf, publishForMac, type Release } from './release/feed';
import { publishGamePacks } from './release/gamePacks';
import { drawIcons, paint } from './release/icons';
import { checkLastRelease } from './release/lastRelease';
import { installPackager, packElectron } from './release/packager';
import { prepareProgram, prepareResources } from './release/program';
import { checkSettings, isPublic, mayShipLive2D } from './release/settings';
import { type Target, targetsOf } from './release/target';
import { checkTools } from './release/tools';
import { findUpdateKey } from './release/updateKey';
import { buildUpdateTool } from './release/updateTool';
import { releaseForWindows } from './release/windows';

// Makes a release for the named systems. The folder `release` then has the installers, and the
// files from which installed copies update.

const root = join(import.meta.dirname, '..');
const work = join(root, '.cache/release');
const [dist, beside] = [join(work, 'dist'), join(work, 'tool')];

process.on('uncaughtException', ({ message }) => {
  console.error(message);
  process.exit(1);
});
const targets = targetsOf(process.argv.slice(3));
const isForMac = targets.some(({ platform }) => platform === 'darwin');
// Check first what can be missing, because the rest takes minutes.
checkSettings(targets);
checkTools(targets);
const { version } = JSON.parse(await readFile(join(root, 'package.json'), 'utf8'));
const release: Release = { folder: join(work, 'release'), version, key: await findUpdateKey() };
const { KEZ_BUILD_MIRROR_URL: host = '', KEZ_BUILD_PUBLISHER: publisher = '' } = process.env;
const isForWindows = targets.some(({ platform }) => platform === 'win32');
if (isPublic()) await checkLastRelease(host, release.key, isForWindows ? publisher : undefined);
await rm(work, { recursive: true, force: true });
await mkdir(release.folder, { recursive: true });
const electron = await fetchElectron(targets, join(work, 'electron'));
await installPackager();
if (isForMac && process.platform === 'darwin') await import('./macHelpers');
await drawIcons(work);

console.log('Packing the games …');
process.env.KEZ_BUILD_PACKS_SHA256 = await publishGamePacks(release);
console.log('Building Kez …');
process.env.KEZ_BUILD_UPDATE_KEY = release.key.public;
process.env.KEZ_CHANNEL_TAG = `kez-channel=${channelOf(version)}`;
process.env.NODE_ENV = 'production';
await build('electron', dist, [], mayShipLive2D());
// Vite copies the runtime even if the pages don't use it.
if (!mayShipLive2D()) await rm(join(dist, 'renderer/live2d'), { recursive: true, force: true });

const forMac: Record<string, Uint8Array> = {};
let oldestKernel: string | undefined;
for (const target of targets) {
  console.log(`Making ${target.platform}-${target.arch} …`);
  const output = await pack(target);
  if (target.platform === 'win32') {
    const [program, tool] = [join(output, 'win-unpacked'), join(beside, 'Squirrel.exe')];
    await releaseForWindows(release, program, tool, paint(256));
    continue;
  }
  const folder = target.arch === 'x64' ? 'mac' : `mac-${target.arch}`;
  const info = await readFile(join(output, folder, 'Kez.app/Contents/Info.plist'), 'utf8');
  oldestKernel = oldestKernelOf(info);
  for (const file of await readdir(output)) {
    if (file.endsWith('.zip')) forMac[file] = await readFile(join(output, file));
    if (file.endsWith('.dmg')) await rename(join(output, file), join(release.folder, file));
  }
}
// Use one list for both kinds of Mac: a copy that isn't in the list can't be updated.
if (Object.keys(forMac).length > 0) await publishForMac(release, forMac, oldestKernel);
// Replace the last release only now, so that a failed run leaves no incomplete one.
const finished = join(root, 'release');
await rm(finished, { recursive: true, force: true });
await rename(release.folder, finished);
console.log(`Kez ${version} is in ${finished}.`);

/** Trials send no analytics. */
function channelOf(version: string): string {
  if (!isPublic()) return 'test';
  return version.includes('-') ? 'beta' : 'stable';
}

/** Packs the program for a system, and returns the folder with the result. */
async function pack(target: Target): Promise<string> {
  const folder = join(work, `${target.platform}-${target.arch}`);
  const [program, resources, output] = ['program', 'resources', 'output'].map((name) =>
    join(folder, name),
  ) as [string, string, string];
  await prepareProgram(program, dist, target);
  await prepareResources(resources, program, target);
  const isWindows = target.platform === 'win32';
  if (isWindows) await buildUpdateTool(join(beside, 'Squirrel.exe'), release, work);
  await packElectron({
    target,
    electron,
    program,
    resources,
    output,
    icons: work,
    beside: isWindows ? beside : undefined,
  });
  return output;
}
