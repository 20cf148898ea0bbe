import { mkdir, realpath, stat } from 'node:fs/promises';
import { dirname } from 'node:path';
import { writeFileDurable } from '../storage/durable';
import { removeLeftovers } from '../storage/leftovers';

/** Writes a file in the player's game. If that fails, the old one stays complete. */
export async function writeGameFile(path: string, content: string | Uint8Array): Promise<void> {
  // Follow links: some players keep parts of their game elsewhere.
  const target = await realpath(path).catch(() => path);
  const mode = await stat(target).then(
    (old) => old.mode & 0o777,
    () => undefined,
  );
  await mkdir(dirname(target), { recursive: true });
  await removeLeftovers(dirname(target));
  await writeFileDurable(target, content, { mode });
}
