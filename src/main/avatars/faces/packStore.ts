/*
 * Stores packs as folders and cut-out figures as PNG files, under names derived from the hash of
 * the download. Content is checked in memory, written to a temporary path and then renamed, so a
 * final name appears only once the content is complete. Owners are kept apart from the files, in
 * `owners.ts`, and pruning compares the two. A caller must therefore store the owner before the
 * next prune, or the new face is deleted.
 */
import { randomBytes } from 'node:crypto';
import { mkdir, readdir, rm, stat, writeFile } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import { animaPackId, isAnimaPackId } from '#shared/faces/anima';
import { paths } from '../../profile/paths';
import { avatarImageProblem, MAX_PORTRAIT_SIDE, sniffAvatarImage } from '../../service/imageFacts';
import { logger } from '../../service/log';
import { sha256Of } from '../../service/sha256';
import { renameWithRetry } from '../../storage/durable';
import { MANIFEST_NAME } from './manifest';
import { facesInUse, facesOf } from './owners';
import { AnimaPackError } from './packError';
import { ANIMA_FILE_MAX_BYTES, unpackPack } from './unpackPack';

export const ANIMA_CUTOUT_MAX_BYTES = ANIMA_FILE_MAX_BYTES;

const packsDir = () => join(paths.animaDir(), 'packs');
const cutoutsDir = () => join(paths.animaDir(), 'cutouts');
export const packDir = (id: string) => join(packsDir(), id);
export const cutoutPath = (sha256: string) => join(cutoutsDir(), `${sha256}.png`);

const isFile = async (path: string): Promise<boolean> =>
  (await stat(path).catch(() => undefined))?.isFile() === true;

/**
 * The manifest can stand for the whole pack, because the folder gets its final name only after all
 * files are written.
 */
export const hasPack = async (id: string): Promise<boolean> =>
  isAnimaPackId(id) && isFile(join(packDir(id), MANIFEST_NAME));
export const hasCutout = (sha256: string): Promise<boolean> => isFile(cutoutPath(sha256));

/** Returns the pack that was made for a companion, if it is still on the disk. */
export async function packIdFor(characterId: string): Promise<string | null> {
  const { pack } = await facesOf(characterId);
  const id = pack && animaPackId(pack.pack_sha256);
  // An entry in the index can outlive its files, and then the companion counts as having no pack.
  return id && (await hasPack(id)) ? id : null;
}

function checkHash(bytes: Uint8Array, sha256: string): void {
  if (sha256Of(bytes) !== sha256) throw new AnimaPackError('hash_mismatch');
}

/** Stores the pack in an archive, after checking all its files. */
export async function installPack(zip: Uint8Array, sha256: string): Promise<string> {
  // Has to come first: the id is derived from the hash, so a wrong hash would store these bytes
  // under another pack's name.
  checkHash(zip, sha256);
  const id = animaPackId(sha256);
  if (await hasPack(id)) return id;
  // Throws before anything is written, so a refused archive leaves the disk unchanged.
  const files = await unpackPack(zip);
  await writeThenMove(
    packDir(id),
    join(packsDir(), `.tmp-${id}-${randomSuffix()}`),
    async (folder) => {
      for (const [path, bytes] of files) {
        // With the first file, this also creates the temporary folder itself.
        await mkdir(dirname(join(folder, path)), { recursive: true });
        // `flush` forces the bytes to the disk before the rename gives them their final name.
        await writeFile(join(folder, path), bytes, { flush: true });
      }
    },
  );
  return id;
}

/** Stores a figure that was cut out of a portrait. */
export async function installCutout(png: Uint8Array, sha256: string): Promise<void> {
  checkHash(png, sha256);
  if (png.length > ANIMA_CUTOUT_MAX_BYTES) throw new AnimaPackError('too_big');
  if (sniffAvatarImage(png) !== 'png' || avatarImageProblem(png, MAX_PORTRAIT_SIDE)) {
    throw new AnimaPackError('bad_image');
  }
  if (await hasCutout(sha256)) return;
  // Lies in the same folder as the final file, so that the rename stays within one file system.
  const temporary = join(cutoutsDir(), `.tmp-${sha256.slice(0, 16)}-${randomSuffix()}`);
  await writeThenMove(cutoutPath(sha256), temporary, async (file) => {
    await mkdir(cutoutsDir(), { recursive: true });
    await writeFile(file, png, { flush: true });
  });
}

/**
 * Eight hex digits keep two installs of the same face from writing to the same temporary path.
 */
const randomSuffix = () => randomBytes(4).toString('hex');

/** Writes to a temporary path first, so that an interrupted write leaves nothing half done. */
async function writeThenMove(
  path: string,
  temporary: string,
  write: (temporary: string) => Promise<void>,
): Promise<void> {
  try {
    await write(temporary);
    await renameWithRetry(temporary, path);
  } catch (error) {
    // A failed cleanup is ignored, so that it doesn't hide the first error.
    await rm(temporary, { recursive: true, force: true }).catch(() => {});
    // Another call may have stored the same file.
    if (!(await stat(path).catch(() => undefined))) throw error;
  }
}

/**
 * Deletes the faces that no companion has. `unfinished` also deletes interrupted downloads. Use it
 * only at the start, when none is running.
 */
export async function pruneFaces({ unfinished = false } = {}): Promise<void> {
  // `facesInUse` doesn't tell packs from cut-outs, so each hash adds both names it could have.
  const kept = new Set(
    (await facesInUse()).flatMap((sha256) => [animaPackId(sha256), `${sha256}.png`]),
  );
  for (const folder of [packsDir(), cutoutsDir()]) {
    for (const name of await readdir(folder).catch(() => [])) {
      const isOurs = isAnimaPackId(name) || /^[0-9a-f]{64}\.png$/.test(name);
      const isUnfinished = unfinished && name.startsWith('.tmp-');
      // An ordinary prune skips `.tmp-an-1`, as it fits neither pattern, but deletes a pack or
      // cut-out that isn't in `kept`. Other unknown names stay in both modes.
      if (!isUnfinished && (!isOurs || kept.has(name))) continue;
      // One file that can't be deleted doesn't stop the rest, and the next prune tries it again.
      await rm(join(folder, name), { recursive: true, force: true }).catch((error) =>
        logger.warn(`an old face could not be cleared away yet: ${error.message}`),
      );
    }
  }
}
