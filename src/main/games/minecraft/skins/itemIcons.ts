import { join } from 'node:path';
import { type Entry, openPromise, type ZipFile } from 'yauzl';
import { parseObjectText, textOf } from '#shared/json';
import { readUpTo } from '../../../service/readUpTo';
import { namesIn, pathExists } from '../../machine';
import { vanillaPath } from '../installs/folders';

// Item pictures belong to the game, so we don't ship them. We read them from the player's own copy.

const VERSION_RE = /^(\d{1,2})(?:\.(\d{1,3}))?(?:\.(\d{1,3}))?$/;
const PICTURE_MAX_BYTES = 1024 * 1024;
/** Which texture to show for a block or an item, the best known first. */
const SIDES = ['layer0', 'front', 'all', 'side', 'cross', 'texture', 'top', 'end', 'particle'];
const MAX_DEPTH = 8;

/** Returns an item's picture from the player's game, or `null` if that fails. */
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
  const hasJar = await Promise.all(
    names.map((name) => pathExists(join(folder, name, `${name}.jar`))),
  );
  return names.filter((_, i) => hasJar[i]);
}

const keyOf = (version: string) => {
  const [, major = 0, minor = 0, patch = 0] = VERSION_RE.exec(version) ?? [];
  return Number(major) * 1e6 + Number(minor) * 1e3 + Number(patch);
};

/** Returns the newest version up to the requested one, or the oldest one. */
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

/**
 * Lists a jar's files once. The jar is only open during reads, so that the player can delete it.
 */
function openPack(path: string): Promise<Pack> {
  const pack = packs.get(path) ?? listPack(path);
  packs.set(path, pack);
  pack.catch(() => packs.delete(path));
  return pack;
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
  for (let depth = 0; model && depth < MAX_DEPTH; depth++) {
    const text: Buffer | null =
      (await read(`models/${model}.json`)) ??
      // In newer versions, some blocks have no item model.
      (depth === 0 ? await read(`models/block/${item}.json`) : null);
    const { parent, textures: modelTextures } = parseObjectText(text?.toString()) ?? {};
    // Textures of the item override those of its parents.
    Object.assign(textures, { ...(modelTextures as object), ...textures });
    model = withoutNamespace(textOf(parent));
  }
  for (const side of SIDES) {
    let texture = textOf(textures[side]);
    for (let depth = 0; texture.startsWith('#') && depth < MAX_DEPTH; depth++) {
      texture = textOf(textures[texture.slice(1)]);
    }
    const picture = texture && (await read(`textures/${withoutNamespace(texture)}.png`));
    if (picture) return picture;
  }
  return null;
}

const withoutNamespace = (reference: string) => reference.replace(/^minecraft:/, '');
