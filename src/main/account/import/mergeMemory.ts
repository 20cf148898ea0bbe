import { existsSync } from 'node:fs';
import { rm } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import { pauseCompanionWork } from '../../companions/liveWork';
import { restartSummary } from '../../history/chatSummary';
import { copyKept, KEPT_WORLDS } from '../../memory/keptWorlds';
import { worldNumbersIn } from '../../memory/worlds';
import { withFileLock } from '../../storage/fileLock';
import { readIfThere } from '../../storage/files';
import { mergeJsonlByTs, mergeMemoryMarkdown } from './mergeTexts';
import { entriesOf, mergeInto, moveIfFree, moveIntoPlace, removeEmptied } from './moving';
import { mergeWorldRegistries, parseRegistry, renumberWorldHeaders } from './worldRegistry';

const MEMORY_TEXT_FILES = ['MEMORY.md', 'MEMORY.archive.md'];
const WORLDS = 'worlds.json';
/** A companion's goals in a game, one in each line. */
const GOALS = /^HEARTBEAT(\.\w+)?\.md$/;

/**
 * Moves a companion's memories into a folder that may already have some, and merges the two. An
 * interrupted call can be repeated.
 */
export async function mergeMemoryDir(srcDir: string, destDir: string): Promise<void> {
  if (!existsSync(srcDir) || (await moveIfFree(srcDir, destDir))) return;
  const numbers = await mergeWorlds(srcDir, destDir);
  await mergeEntries(srcDir, destDir, numbers);
  // Delete this last: a repeated call computes the same numbers from it.
  await rm(join(srcDir, WORLDS), { force: true });
  await removeEmptied(srcDir);
}

/** Merges the lists of worlds. Returns the new number of each of the source's worlds. */
async function mergeWorlds(srcDir: string, destDir: string): Promise<Map<number, number>> {
  const local = parseRegistry(await readIfThere(join(srcDir, WORLDS)));
  const named = await worldsNamedIn(srcDir);
  if (local.worlds.length === 0 && named.length === 0) return new Map();
  const reservedMax = Math.max(0, ...(await worldsNamedIn(destDir)));
  let numbers = new Map<number, number>();
  await mergeInto(join(destDir, WORLDS), (current) => {
    const target = parseRegistry(current || undefined);
    const merged = mergeWorldRegistries(target, local, reservedMax, named);
    numbers = merged.numbers;
    return `${JSON.stringify(merged.registry, null, 2)}\n`;
  });
  return numbers;
}

async function worldsNamedIn(dir: string): Promise<number[]> {
  const texts = await Promise.all(MEMORY_TEXT_FILES.map((name) => readIfThere(join(dir, name))));
  return texts.flatMap((text) => worldNumbersIn(text ?? ''));
}

async function mergeEntries(
  srcDir: string,
  destDir: string,
  numbers: ReadonlyMap<number, number>,
): Promise<void> {
  for (const entry of await entriesOf(srcDir)) {
    const { name } = entry;
    const src = join(srcDir, name);
    const dest = join(destDir, name);
    if (entry.isDirectory()) {
      if (existsSync(dest)) await mergeMemoryDir(src, dest);
      else await moveIntoPlace(src, dest);
    } else if (!entry.isFile() || name === WORLDS) {
    } else if (MEMORY_TEXT_FILES.includes(name) || GOALS.test(name)) {
      await mergeFile(src, dest, (ours, theirs) =>
        mergeMemoryMarkdown(ours, renumberWorldHeaders(theirs, numbers)),
      );
    } else if (name.endsWith('.jsonl')) {
      await pauseCompanionWork(destDir, () => mergeLog(src, dest));
    } else if (existsSync(dest)) {
      if (name === KEPT_WORLDS) await copyKept(srcDir, destDir);
      await rm(src);
    } else {
      await moveIntoPlace(src, dest);
    }
  }
}

async function mergeLog(src: string, dest: string): Promise<void> {
  // The summaries count the lines that they cover, and merging moves these lines.
  await restartSummary(dirname(src));
  await restartSummary(dirname(dest));
  await mergeFile(src, dest, mergeJsonlByTs);
}

/** Merges a file into the one at the destination, and deletes it afterwards. */
const mergeFile = (
  src: string,
  dest: string,
  merge: (ours: string, theirs: string) => string,
): Promise<void> =>
  withFileLock(src, async () => {
    const theirs = (await readIfThere(src)) ?? '';
    await mergeInto(dest, (ours) => merge(ours, theirs));
    await rm(src);
  });
