import { existsSync } from 'node:fs';
import { copyFile, mkdir } from 'node:fs/promises';
import { createRequire } from 'node:module';
import { join } from 'node:path';
import { downloadArtifact } from '@electron/get';
import type { Target } from './target';

const require = createRequire(import.meta.url);
export const ELECTRON_VERSION: string = require('electron/package.json').version;

/**
 * Returns the folder with Electron's archives for these systems. That is KEZ_ELECTRON_DIST if it is
 * set, or otherwise `folder`, into which they are downloaded.
 */
export async function fetchElectron(targets: readonly Target[], folder: string): Promise<string> {
  const given = process.env.KEZ_ELECTRON_DIST;
  if (!given) console.log('Fetching Electron …');
  await mkdir(folder, { recursive: true });
  for (const { platform, arch } of targets) {
    const name = `electron-v${ELECTRON_VERSION}-${platform}-${arch}.zip`;
    if (given && !existsSync(join(given, name))) throw new Error(`${given} has no ${name}.`);
    if (given) continue;
    const archive = await downloadArtifact({
      version: ELECTRON_VERSION,
      artifactName: 'electron',
      platform,
      arch,
      checksums: require('electron/checksums.json'),
    }).catch(({ message }: Error) => {
      throw new Error(
        `${name} can't be fetched: ${message}\nKEZ_ELECTRON_DIST may name a folder that has it.`,
      );
    });
    await copyFile(archive, join(folder, name));
  }
  return given ?? folder;
}
