import { readdir, rm, stat } from 'node:fs/promises';
import { join } from 'node:path';

const LOG_PRUNE_MAX_FILES = 20;
const LOG_PRUNE_MAX_BYTES = 52_428_800;

/**
 * Removes the oldest logs of a folder if there are too many or they are too large. Returns the
 * number removed.
 */
export async function pruneLogsDir(
  folder: string,
  { maxFiles = LOG_PRUNE_MAX_FILES, maxBytes = LOG_PRUNE_MAX_BYTES } = {},
): Promise<number> {
  const names = await readdir(folder).catch(() => []);
  const entries = names
    .filter((name) => name.endsWith('.log'))
    .map(async (name) => {
      const file = join(folder, name);
      const stats = await stat(file).catch(() => null);
      return stats?.isFile() ? [{ file, size: stats.size, at: stats.mtimeMs }] : [];
    });
  const logs = (await Promise.all(entries)).flat().sort((a, b) => b.at - a.at);
  let total = 0;
  let deleted = 0;
  for (const [i, { file, size }] of logs.entries()) {
    total += size;
    if (i < maxFiles && (i === 0 || total <= maxBytes)) continue;
    // A log that is in use is removed later.
    deleted += await rm(file).then(
      () => 1,
      () => 0,
    );
  }
  return deleted;
}
