import { createHash } from 'node:crypto';
import {
  copyFile,
  link,
  lstat,
  mkdir,
  readdir,
  readFile,
  realpath,
  rm,
  stat,
  symlink,
} from 'node:fs/promises';
import { dirname, join, resolve } from 'node:path';
import { codeOf } from '#shared/codedError';
import type {
  ExcludedMod,
  LinkedMod,
  LinkManifest,
  LinkStrategy,
  WizardProgressEvent,
} from '#shared/minecraft/wizard';
import { logger } from '../../../service/log';
import { renameWithRetry } from '../../../storage/durable';
import { isSkinModJar } from '../installs/skinMod';
import { type FabricMod, readFabricMod, suits } from './fabricMod';

type LinkCounts = Omit<
  Extract<WizardProgressEvent, { stage: 'mods-linking' }>,
  'installId' | 'stage'
>;

interface Stage {
  /** The player's own game folder, the source of the mods. */
  mcDir: string;
  kezGameDir: string;
  targetMc: string;
  /** What an earlier run has added. */
  previous: LinkManifest | undefined;
  signal: AbortSignal;
  progress: (counts: LinkCounts) => void;
}

interface Jar {
  name: string;
  path: string;
  sha1: string;
  mod: FabricMod;
}

/**
 * Adds the player's mods that work there and keep no companion out. The player's files in that
 * folder stay.
 */
export async function linkMods(stage: Stage): Promise<LinkManifest> {
  const { mcDir, kezGameDir, targetMc, previous, signal, progress } = stage;
  const source = join(mcDir, 'mods');
  const target = join(kezGameDir, 'mods');
  const counts: LinkCounts = { scanned: 0, linked: 0, excluded: 0, totalEstimate: null };
  const updateCounts = (change: Partial<LinkCounts>) => progress(Object.assign(counts, change));
  updateCounts({});
  await mkdir(target, { recursive: true });
  const names = (await jarsIn(source)).filter((name) => !isSkinModJar(name));
  updateCounts({ totalEstimate: names.length });

  const jars: Jar[] = [];
  const excluded: ExcludedMod[] = [];
  for (const name of names) {
    signal.throwIfAborted();
    const jar = await readJar(join(source, name), name, targetMc);
    if ('reason' in jar) excluded.push(jar);
    else jars.push(jar);
    updateCounts({ scanned: counts.scanned + 1, excluded: excluded.length });
  }
  const complete = withoutMissingMods(jars);
  const harmless = withRequiredMods(
    complete.filter(({ mod }) => mod.isForClients),
    complete,
  );
  // Keep mods from earlier runs: a world may contain their blocks.
  const addedBefore = complete.filter(({ name }) =>
    previous?.entries.some(({ sourceName }) => sourceName === name),
  );
  const wanted = withRequiredMods([...harmless, ...addedBefore], complete);
  for (const jar of jars.filter((jar) => !wanted.includes(jar))) {
    const reason = complete.includes(jar) ? 'for-everybody' : 'missing-mod';
    excluded.push({ name: jar.name, reason });
  }
  updateCounts({ excluded: excluded.length });

  const entries: LinkedMod[] = [];
  for (const jar of wanted) {
    signal.throwIfAborted();
    const { name, path, sha1 } = jar;
    const targetPath = join(target, name);
    const previousEntry = previous?.entries.find((entry) => entry.targetPath === targetPath);
    const strategy = await addMod(jar, targetPath, previousEntry);
    if (!strategy) continue;
    const linkedAt = new Date().toISOString();
    entries.push({
      sourceName: name,
      sourcePath: path,
      targetPath,
      strategy,
      linkedAt,
      sha1,
      isHarmless: harmless.includes(jar),
    });
    updateCounts({ linked: entries.length });
  }

  for (const entry of previous?.entries ?? []) {
    const isWanted = entries.some(({ targetPath }) => targetPath === entry.targetPath);
    if (!isWanted && dirname(resolve(entry.targetPath)) === resolve(target)) await removeMod(entry);
  }
  return { targetMc, entries, excluded };
}

async function jarsIn(folder: string): Promise<string[]> {
  try {
    return (await readdir(folder)).filter((name) => /\.jar$/i.test(name));
  } catch (error) {
    if (codeOf(error) === 'ENOENT') return [];
    throw error;
  }
}

async function readJar(path: string, name: string, targetMc: string): Promise<Jar | ExcludedMod> {
  const bytes = await readFile(path).catch(() => null);
  const mod = bytes ? await readFabricMod(bytes) : 'read-error';
  if (!bytes || typeof mod === 'string') return { name, reason: mod as ExcludedMod['reason'] };
  if (!suits(mod.minecraft, targetMc)) {
    return { name, reason: 'mc-version-mismatch', declaredMc: mod.minecraft.join(' || ') };
  }
  return { name, path, sha1: sha1Of(bytes), mod };
}

const sha1Of = (bytes: Buffer) => createHash('sha1').update(bytes).digest('hex');

/** Removes mods that lack a required one: each would keep the game from starting. */
function withoutMissingMods(jars: readonly Jar[]): readonly Jar[] {
  const provided = new Set(jars.flatMap(({ mod }) => mod.provides));
  const complete = jars.filter(({ mod }) => mod.needs.every((id) => provided.has(id)));
  return complete.length === jars.length ? complete : withoutMissingMods(complete);
}

/** Returns these mods and all that they require, in the order of `all`. */
function withRequiredMods(jars: readonly Jar[], all: readonly Jar[]): readonly Jar[] {
  const needs = new Set(jars.flatMap(({ mod }) => mod.needs));
  const found = all.filter(
    (jar) => jars.includes(jar) || jar.mod.provides.some((id) => needs.has(id)),
  );
  return found.length === jars.length ? found : withRequiredMods(found, all);
}

const STRATEGIES: [LinkStrategy, (source: string, target: string) => Promise<void>][] = [
  ['link', link],
  ['symlink', symlink],
  ['copy', copyFile],
];

/**
 * Puts a mod into the folder, by a link if possible. Returns `null` if the player has another file
 * there, or if all strategies fail.
 */
async function addMod(
  { path, sha1 }: Jar,
  target: string,
  previousEntry: LinkedMod | undefined,
): Promise<LinkStrategy | null> {
  const source = await realpath(path);
  if (await isTaken(target)) {
    const existingStrategy = await strategyOf(source, sha1, target);
    if (existingStrategy) return existingStrategy;
    if (!previousEntry || !(await isUnchanged(previousEntry))) return null;
  }
  const unfinished = `${target}.part`;
  for (const [strategy, apply] of STRATEGIES) {
    try {
      await rm(unfinished, { force: true });
      await apply(source, unfinished);
      await renameWithRetry(unfinished, target);
      return strategy;
    } catch (error) {
      logger.warn(`wizard: a mod can't come along by ${strategy} (${codeOf(error)})`);
    }
  }
  await rm(unfinished, { force: true }).catch(() => {});
  return null;
}

const isTaken = (path: string): Promise<boolean> =>
  lstat(path).then(
    () => true,
    (error) => codeOf(error) !== 'ENOENT',
  );

/** Returns how this jar was already added, or `null` if it wasn't. */
async function strategyOf(
  source: string,
  sha1: string,
  target: string,
): Promise<LinkStrategy | null> {
  try {
    const sourceStat = await stat(source, { bigint: true });
    const targetStat = await stat(target, { bigint: true });
    if (
      sourceStat.ino === 0n ||
      sourceStat.ino !== targetStat.ino ||
      sourceStat.dev !== targetStat.dev
    ) {
      return sha1Of(await readFile(target)) === sha1 ? 'copy' : null;
    }
    return (await lstat(target)).isSymbolicLink() ? 'symlink' : 'link';
  } catch {
    return null;
  }
}

/** Whether the file is still the one that an earlier run added. */
async function isUnchanged({ targetPath, strategy, sha1 }: LinkedMod): Promise<boolean> {
  try {
    if ((await lstat(targetPath)).isSymbolicLink()) return strategy === 'symlink';
    return sha1Of(await readFile(targetPath)) === sha1;
  } catch {
    return false;
  }
}

async function removeMod(entry: LinkedMod): Promise<void> {
  if (!(await isUnchanged(entry))) return;
  await rm(entry.targetPath, { force: true }).catch((error) =>
    logger.warn(`wizard: a mod that is no longer wanted stays (${codeOf(error)})`),
  );
}
