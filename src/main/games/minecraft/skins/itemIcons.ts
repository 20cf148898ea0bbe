import { join } from 'node:path';
import { type Entry, openPromise, type ZipFile } from 'yauzl';
import { parseObjectText, textOf } from '#shared/json';
import { readUpTo } from '../../../service/readUpTo';
import { namesIn, pathExists } from '../../machine';
import { vanillaPath } from '../installs/folders';

// The pictures of its items are the game's own. They come out of the version's program in the
// player's game folder, and stay there.

const VERSION_RE = /^(\d{1,2})(?:\.(\d{1,3}))?(?:\.(\d{1,3}))?$/;
const PICTURE_MAX_BYTES = 1024 * 1024;
/** A block shows the side by which players know it; `layer0` is what an item is drawn of. */
const SIDES = ['layer0', 'front', 'all', 'side', 'cross', 'texture', 'top', 'end', 'particle'];
const LONGEST_LINE = 8;

/** A game item's picture as the player's own game has it; null where it can't be had. */
export async function readItemIcon(
  version: string,
  item: string,
  folder = vanillaPath(),
): Promise<Buffer | null> {
  const versions = join(folder, 'versions');
  const best = pickClosestVersion(version, await listVersions(versions));
  const pack = best && (await openPack(join(versions, best, `${best}.jar`)).catch(() => null));
  return pack ? pack.read((files) => findPicture(files, item)).catch(() => null) : null;
}

async function listVersions(folder: string): Promise<string[]> {
  const names = (await namesIn(folder)).filter((name) => VERSION_RE.test(name));
  const hasProgram = await Promise.all(
    names.map((name) => pathExists(join(folder, name, `${name}.jar`))),
  );
  return names.filter((_, i) => hasProgram[i]);
}

const keyOf = (version: string) => {
  const [, major = 0, minor = 0, patch = 0] = VERSION_RE.exec(version) ?? [];
  return Number(major) * 1e6 + Number(minor) * 1e3 + Number(patch);
};

/** The newest that isn't newer than the one asked for; the oldest when all are. */
export function pickClosestVersion(requested: string, available: readonly string[]) {
  const sorted = available.toSorted((a, b) => keyOf(a) - keyOf(b));
  if (requested === 'latest') return sorted.at(-1);
  return sorted.findLast((version) => keyOf(version) <= keyOf(requested)) ?? sorted[0];
}

type ReadFile = (path: string) => Promise<Buffer | null>;

interface Pack {
  read<T>(work: (files: ReadFile) => Promise<T>): Promise<T>;
}

const packs = new Map<string, Promise<Pack>>();

/** Lists a program's files once. It is open only while something is read, so that it can be deleted. */
function openPack(path: string): Promise<Pack> {
  const known = packs.get(path) ?? listPack(path);
  packs.set(path, known);
  known.catch(() => packs.delete(path));
  return known;
}

async function listPack(path: string): Promise<Pack> {
  const entries = new Map<string, Entry>();
  const listing = await openPromise(path);
  for await (const entry of listing.eachEntry()) {
    if (/^assets\/minecraft\/(textures|models)\//.test(entry.fileName)) {
      entries.set(entry.fileName, entry);
    }
  }
  return {
    async read(work) {
      const archive: ZipFile = await openPromise(path, { autoClose: false });
      try {
        return await work(async (name) => {
          const entry = entries.get(`assets/minecraft/${name}`);
          return entry
            ? readUpTo(await archive.openReadStreamPromise(entry), PICTURE_MAX_BYTES)
            : null;
        });
      } finally {
        archive.close();
      }
    },
  };
}

async function findPicture(read: ReadFile, item: string): Promise<Buffer | null> {
  const textures: Record<string, unknown> = {};
  let model = `item/${item}`;
  for (let line = 0; model && line < LONGEST_LINE; line++) {
    const text: Buffer | null =
      (await read(`models/${model}.json`)) ??
      // Newer games have blocks without a model for the hand.
      (line === 0 ? await read(`models/block/${item}.json`) : null);
    const { parent, textures: own } = parseObjectText(text?.toString()) ?? {};
    // What is nearer to the item wins.
    Object.assign(textures, { ...(own as object), ...textures });
    model = plain(textOf(parent));
  }
  for (const side of SIDES) {
    let texture = textOf(textures[side]);
    for (let line = 0; texture.startsWith('#') && line < LONGEST_LINE; line++) {
      texture = textOf(textures[texture.slice(1)]);
    }
    const picture = texture && (await read(`textures/${plain(texture)}.png`));
    if (picture) return picture;
  }
  return null;
}

const plain = (reference: string) => reference.replace(/^minecraft:/, '');
