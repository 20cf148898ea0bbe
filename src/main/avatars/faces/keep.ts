/*
 * Turns the service's answer to an order into stored faces and an outcome for the caller. The
 * answer takes one of three paths: a pack, a cut-out figure or no face. Downloads run outside the
 * lock, while installs, changes to the owners and pruning take turns under it. Each path checks
 * the abort signal under the lock before it changes the owners, so an order aborted by then leaves
 * them as they were.
 */
import { animaPackId } from '#shared/faces/anima';
import { downloadCapped, isSecureUrl } from '../../hosted/transfers';
import { paths } from '../../profile/paths';
import { loggerFor } from '../../service/log';
import { SHA256 } from '../../service/sha256';
import { withFileLock } from '../../storage/fileLock';
import { type FaceAnswer, note, type Order, type Outcome } from './order';
import { facesOf, type OwnFaces, setFacesOf } from './owners';
import { AnimaPackError } from './packError';
import {
  ANIMA_CUTOUT_MAX_BYTES,
  hasCutout,
  hasPack,
  installCutout,
  installPack,
  pruneFaces,
} from './packStore';

const PACK_DOWNLOAD_MAX_BYTES = 60 * 1024 * 1024;
const PRUNE_DELAY_MS = 120_000;

const logger = loggerFor('anima');

/** Runs one task at a time, so that no face is deleted before its owner is stored. */
const runAlone = <T>(work: () => Promise<T>): Promise<T> => withFileLock(paths.animaDir(), work);

/** Deletes unused faces and what a crash left half written. Call it only at the start. */
export const clearUnfinished = () => runAlone(() => pruneFaces({ unfinished: true }));

/** Deletes unused faces after a while, because a view may still be reading one. */
function pruneLater(): void {
  // `unref` keeps the timer from holding the process open. If the program ends first, the files
  // stay until a later prune, such as the one at the start.
  setTimeout(() => void runAlone(pruneFaces).catch(() => {}), PRUNE_DELAY_MS).unref();
}

/** Downloads what the service made, and stores which companion it belongs to. */
export async function keepAnswer(order: Order, answer: FaceAnswer): Promise<Outcome> {
  if (answer.state === 'ready') return keepPack(order, answer);
  if (answer.state === 'no_pack' && answer.cutout) return keepCutout(order, answer);
  return handleNoFace(order, answer);
}

/**
 * The schema of the answer accepts any strings, so both are checked here: the hash becomes part of
 * a file name, and the address is downloaded from.
 */
const isFile = (file: FaceAnswer['pack']): file is NonNullable<typeof file> =>
  file !== undefined && SHA256.test(file.sha256) && isSecureUrl(file.url);

/**
 * Any other error counts as `download`, even one from writing to the disk.
 */
const reasonOf = (error: unknown) => (error instanceof AnimaPackError ? error.code : 'download');

/**
 * Stored with packs and cut-outs alike. `unlessOutdated` later compares the hash, and `keepCutout`
 * also compares the reference.
 */
const lookFields = ({ source }: Order, { portrait_hash }: FaceAnswer) => ({
  portrait_hash,
  portrait_ref: source.ref,
  checked_at: Date.now(),
});

/**
 * A file on the disk takes precedence: even an order that waited for the service is then recorded
 * as `disk`.
 */
const sourceOf = (order: Order, isOnDisk: boolean) => ({
  source: isOnDisk ? 'disk' : order.waited ? 'baked' : 'cloud_cache',
  wait_ms: Date.now() - order.startedAt,
});

async function keepPack(order: Order, answer: FaceAnswer): Promise<Outcome> {
  const { characterId: id, signal } = order;
  const { pack } = answer;
  if (!isFile(pack)) {
    note(order, `failed|bad_reply|${id}`, 'failed', { reason: 'bad_reply' });
    return { stage: 'failed', failure: 'http' };
  }
  const { sha256, url } = pack;
  try {
    const packId = animaPackId(sha256);
    const isOnDisk = await hasPack(packId);
    if (!isOnDisk) order.onStage('downloading');
    const startedAt = Date.now();
    // Runs before the lock is taken, so that a slow download doesn't hold up other tasks.
    const zip = isOnDisk ? undefined : await downloadCapped(url, PACK_DOWNLOAD_MAX_BYTES);
    return await runAlone(async () => {
      signal.throwIfAborted();
      // Megabytes with one decimal: 12,345,678 bytes are rounded to 123 tenths, which gives 12.3.
      const size = zip && { pack_mb: Math.round(zip.length / 100_000) / 10 };
      if (zip) {
        await installPack(zip, sha256);
        logger.info(`pack ${packId} installed (${size?.pack_mb} MB, ${Date.now() - startedAt} ms)`);
      }
      // The order may have been aborted during the install. The new files then have no owner, and
      // a later prune removes them.
      signal.throwIfAborted();
      const before = await facesOf(id);
      // `setFacesOf` replaces both entries, so leaving out `cutout` removes a stored one.
      await setFacesOf(id, { pack: { pack_sha256: sha256, ...lookFields(order, answer) } });
      const props = { from_cache: !order.waited, ...sourceOf(order, isOnDisk), ...size };
      note(order, `ready|${id}|${sha256}`, 'ready', props);
      // An earlier cut-out makes the result new even if the pack is the same, because its entry
      // has just been removed.
      const isNew = before.pack?.pack_sha256 !== sha256 || before.cutout !== undefined;
      if (isNew && (before.pack || before.cutout)) pruneLater();
      return { stage: 'ready', isNew };
    });
  } catch (error) {
    // An abort has to reach the caller as such, and not be recorded as a failed install.
    signal.throwIfAborted();
    const reason = reasonOf(error);
    logger.warn(`install failed (${reason})`);
    note(order, `failed|${reason}|${id}`, 'failed', { reason });
    return { stage: 'failed', failure: 'install' };
  }
}

/** Keeps a face only if it was made from the portrait that the answer is about. */
const unlessOutdated = <T extends { portrait_hash: string | null }>(
  face: T | undefined,
  { portrait_hash }: FaceAnswer,
) => (face?.portrait_hash === portrait_hash ? face : undefined);

/** Stores the figure cut out of the portrait, which is shown if there is no pack. */
async function keepCutout(order: Order, answer: FaceAnswer): Promise<Outcome> {
  const { characterId: id, source, signal } = order;
  const failed = (why: string): Outcome => {
    logger.warn(`cutout failed (${why})`);
    const reason = `cutout_${why}`;
    note(order, `failed|${reason}|${id}`, 'failed', { reason });
    // Without `isNew`, the outcome reports no change, and the stored faces are indeed untouched.
    return { stage: 'unavailable' };
  };
  if (!isFile(answer.cutout)) return failed('bad_reply');
  const { sha256, url } = answer.cutout;
  try {
    const isOnDisk = await hasCutout(sha256);
    const png = isOnDisk ? undefined : await downloadCapped(url, ANIMA_CUTOUT_MAX_BYTES);
    return await runAlone(async () => {
      signal.throwIfAborted();
      if (png) await installCutout(png, sha256);
      signal.throwIfAborted();
      const before = await facesOf(id);
      // If the answer says `b`, a pack made from `b` stays and one made from `a` loses its entry.
      const pack = unlessOutdated(before.pack, answer);
      await setFacesOf(id, { pack, cutout: { sha256, ...lookFields(order, answer) } });
      const size = png && { cutout_kb: Math.round(png.length / 1024) };
      note(order, `cutout|${id}|${sha256}`, 'cutout', { ...sourceOf(order, isOnDisk), ...size });
      const { cutout } = before;
      if (cutout && cutout.sha256 !== sha256) pruneLater();
      // The same picture counts as new if it was stored for a different look.
      const isSame = cutout?.sha256 === sha256 && cutout.portrait_ref === source.ref;
      // `unlessOutdated` returns the same object or `undefined`, so comparing identity is enough
      // to see that the pack was dropped.
      return { stage: 'unavailable', isNew: !isSame || pack !== before.pack };
    });
  } catch (error) {
    signal.throwIfAborted();
    return failed(reasonOf(error));
  }
}

/** Deletes outdated faces if the service has none for this companion. */
async function handleNoFace(order: Order, answer: FaceAnswer): Promise<Outcome> {
  const { characterId: id, signal, startedAt } = order;
  const { state, portrait_hash } = answer;
  // The state `none` is recorded as `failed`, with the reason `not_queued` unless the service gave
  // one.
  const phase = state === 'none' ? 'failed' : state;
  const reason = answer.reason ?? (state === 'none' ? 'not_queued' : undefined);
  note(order, `${phase}|${id}|${portrait_hash}`, phase, {
    reason,
    wait_ms: Date.now() - startedAt,
  });
  return runAlone(async () => {
    signal.throwIfAborted();
    const before = await facesOf(id);
    const kept: OwnFaces = {
      pack: unlessOutdated(before.pack, answer),
      cutout: unlessOutdated(before.cutout, answer),
    };
    // Changes only the index. The files of dropped faces stay until a prune finds them without an
    // owner. Faces from the current portrait are kept even if the state is `failed`.
    await setFacesOf(id, kept);
    const isNew = kept.pack !== before.pack || kept.cutout !== before.cutout;
    return state === 'failed'
      ? { stage: 'failed', failure: 'bake_failed', isNew }
      : { stage: 'unavailable', isNew };
  });
}
