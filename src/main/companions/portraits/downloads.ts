import { mkdir, readdir, readFile, rm, stat } from 'node:fs/promises';
import { join } from 'node:path';
import { pathsOf } from '../../profile/paths';
import { logger } from '../../service/log';
import { writeFileDurable } from '../../storage/durable';

const MAX_ENTRIES = 200;

const running = new Map<string, Promise<Buffer | null>>();

/** Returns the version as part of a file name. If it is empty, the portrait isn't cached. */
const versionTag = (version?: string | null) =>
  (version ?? '').replace(/[^A-Za-z0-9]/g, '').slice(0, 64);

interface CloudPortrait {
  id: string;
  /** The time of the last change to the companion's row. */
  version?: string | null;
  scope: string;
  download: () => Promise<Buffer | null>;
}

/** Returns a portrait from the cloud. It is downloaded once for each version. */
export function fetchPortraitOnce({
  id,
  version,
  scope,
  download,
}: CloudPortrait): Promise<Buffer | null> {
  const tag = versionTag(version);
  if (!tag) return download();
  const folder = pathsOf(scope).portraitCacheDir();
  const file = `${id}@${tag}.png`;
  const key = join(folder, file);
  const run =
    running.get(key) ?? fetchInto(folder, file, download).finally(() => running.delete(key));
  running.set(key, run);
  return run;
}

async function fetchInto(
  folder: string,
  file: string,
  download: CloudPortrait['download'],
): Promise<Buffer | null> {
  const cached = await readFile(join(folder, file)).catch(() => null);
  if (cached?.length) return cached;
  const bytes = await download();
  if (bytes?.length) {
    await storeInCache(folder, file, bytes).catch((error) =>
      logger.warn(`portrait cache write failed for ${file}: ${error.message}`),
    );
  }
  return bytes;
}

/** Caches a portrait, and deletes older ones of the same companion and the oldest of all. */
async function storeInCache(folder: string, file: string, bytes: Buffer): Promise<void> {
  await mkdir(folder, { recursive: true });
  await writeFileDurable(join(folder, file), bytes);
  const [id] = file.split('@');
  const others = (await readdir(folder)).filter(
    (name) => name !== file && name.includes('@') && name.endsWith('.png'),
  );
  const outdated = others.filter((name) => name.startsWith(`${id}@`));
  const rest = others.filter((name) => !outdated.includes(name));
  const surplus = rest.length + 1 - MAX_ENTRIES;
  const oldest = surplus > 0 ? (await byAge(folder, rest)).slice(0, surplus) : [];
  for (const name of [...outdated, ...oldest]) await rm(join(folder, name), { force: true });
}

async function byAge(folder: string, names: string[]): Promise<string[]> {
  const dated = await Promise.all(
    names.map(async (name) => {
      const info = await stat(join(folder, name)).catch(() => null);
      return { name, time: info?.mtimeMs ?? 0 };
    }),
  );
  return dated.sort((a, b) => a.time - b.time).map(({ name }) => name);
}
