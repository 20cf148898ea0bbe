import { mkdir, realpath, stat } from 'node:fs/promises';
import { dirname } from 'node:path';
import { writeFileDurable } from '../storage/durable';
import { removeLeftovers } from '../storage/leftovers';

/** Writes a file into the player's game: whatever happens, the old one is there whole, or the new one. */
export async function writeGameFile(path: string, content: string | Uint8Array): Promise<void> {
  // Some players keep parts of their game elsewhere, with links in their place.
  const target = await realpath(path).catch(() => path);
  const mode = await stat(target).then(
    (old) => old.mode & 0o777,
    () => undefined,
  );
  await mkdir(dirname(target), { recursive: true });
  await removeLeftovers(dirname(target));
  await writeFileDurable(target, content, mode);
}
