import { once } from 'node:events';
import { cp, mkdir, readdir, readFile, rm, writeFile } from 'node:fs/promises';
import { basename, join } from 'node:path';
import { NATIVE_PACKAGES } from '../build';
import { runNpm } from '../packages.mjs';
import { licencesOf } from './licences';
import type { Target } from './target';

const ROOT = join(import.meta.dirname, '../..');
/** Installs updates on Windows. The package contains the code for every system. */
const VELOPACK = 'velopack';
/** Packages whose files the program reads while it runs. */
const READ_PACKAGES = ['@fontsource-variable/onest'];
/** The folders of `resources` with programs for Macs only. */
const MAC_HELPERS = ['audio-tap', 'mac-input'];

/**
 * Puts the contents of the program's archive into a folder: the build, and a system's native code.
 */
export async function prepareProgram(folder: string, dist: string, target: Target): Promise<void> {
  await cp(dist, join(folder, 'dist'), {
    recursive: true,
    filter: (path) => !path.endsWith('.map'),
  });
  const { name, productName, version, description, type, main, dependencies } = JSON.parse(
    await readFile(join(ROOT, 'package.json'), 'utf8'),
  );
  const isForWindows = target.platform === 'win32';
  const needed = [...NATIVE_PACKAGES, ...READ_PACKAGES].filter(
    (name) => name !== VELOPACK || isForWindows,
  );
  const manifest = {
    name,
    productName,
    version,
    description,
    type,
    main,
    author: 'Kez',
    dependencies: Object.fromEntries(needed.map((name) => [name, dependencies[name]])),
  };
  await mkdir(folder, { recursive: true });
  await writeFile(join(folder, 'package.json'), JSON.stringify(manifest));
  // Install the same versions that were tested.
  await cp(join(ROOT, 'package-lock.json'), join(folder, 'package-lock.json'));
  const system = `--os=${target.platform} --cpu=${target.arch}`;
  const install = `install --omit=dev --ignore-scripts --no-audit --no-fund ${system}`;
  const [status] = await once(runNpm(install, folder, ['ignore', 'ignore', 'inherit']), 'exit');
  if (status !== 0) throw new Error('The packages with native code could not be installed.');
  if (!isForWindows) return;
  const natives = join(folder, 'node_modules', VELOPACK, 'lib/native');
  for (const file of await readdir(natives)) {
    if (!file.includes(`_win_${target.arch}_`)) await rm(join(natives, file));
  }
}

/**
 * Puts the files beside the program's archive into a folder. `program` is the folder with the
 * archive's contents, whose native packages need their licences here.
 */
export async function prepareResources(
  folder: string,
  program: string,
  { platform }: Target,
): Promise<void> {
  const isForMac = platform === 'darwin';
  await cp(join(ROOT, 'resources'), folder, {
    recursive: true,
    filter: (path) => isForMac || !MAC_HELPERS.includes(basename(path)),
  });
  await cp(join(ROOT, 'build/icon.png'), join(folder, 'icon.png'));
  const licences = await licencesOf([ROOT, join(ROOT, 'packs/minecraft'), program], platform);
  await writeFile(join(folder, 'licences.txt'), licences);
  const host = process.env.KEZ_BUILD_MIRROR_URL;
  if (!host) return;
  // The feed for installed copies on Macs. JSON is valid YAML.
  const feed = { provider: 'generic', url: `${host}/updates`, updaterCacheDirName: 'kez-updater' };
  await writeFile(join(folder, 'app-update.yml'), JSON.stringify(feed));
}
