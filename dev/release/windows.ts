import { readdir, readFile, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { publishForWindows, publishSetup, type Release } from './feed';
import { signProgram } from './signProgram';
import { type ProgramFiles, packForWindows } from './windowsPackage';

/**
 * Publishes the program in a folder, and its setup program. `tool` is the update tool, and
 * `picture` is shown during the installation.
 */
export async function releaseForWindows(
  release: Release,
  folder: string,
  tool: string,
  picture: Uint8Array,
): Promise<void> {
  const files: Record<string, Uint8Array> = {};
  for (const entry of await readdir(folder, { recursive: true, withFileTypes: true })) {
    if (!entry.isFile()) continue;
    const path = join(entry.parentPath, entry.name);
    if (/\.(exe|dll|node)$/.test(path)) await signProgram(path);
    files[path.slice(folder.length + 1).replaceAll('\\', '/')] = await readFile(path);
  }
  const data = await packForWindows(files satisfies ProgramFiles, release.version, picture);
  await publishForWindows(release, data);

  // The update tool becomes the setup program if a package is appended. Sign it last.
  const setup = `${tool}.setup.exe`;
  await writeFile(setup, Buffer.concat([await readFile(tool), data]));
  await signProgram(setup);
  await publishSetup(release, await readFile(setup));
}
