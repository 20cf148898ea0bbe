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
  /** The player's own folder of the game, from which the mods come. */
  mcDir: string;
  kezGameDir: string;
  targetMc: string;
  /** What an earlier run has placed. */
  prior: LinkManifest | undefined;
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
 * Brings those of the player's mods along that work there and keep no companion out. Whatever the
 * player has put into that folder stays as it is.
 */
export async function linkMods(stage: Stage): Promise<LinkManifest> {
  const { mcDir, kezGameDir, targetMc, prior, signal, progress } = stage;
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
  const complete = withTheirNeeds(jars);
  const harmless = neededBy(
    complete.filter(({ mod }) => mod.isForClients),
    complete,
  );
  // A world that was built there may hold their blocks.
  const wereThere = complete.filter(({ name }) =>
    prior?.entries.some(({ sourceName }) => sourceName === name),
  );
  const fitting = neededBy([...harmless, ...wereThere], complete);
  for (const jar of jars.filter((jar) => !fitting.includes(jar))) {
    const reason = complete.includes(jar) ? 'for-everybody' : 'missing-mod';
    excluded.push({ name: jar.name, reason });
  }
  updateCounts({ excluded: excluded.length });

  const entries: LinkedMod[] = [];
  for (const jar of fitting) {
    signal.throwIfAborted();
    const { name, path, sha1 } = jar;
    const targetPath = join(target, name);
    const before = prior?.entries.find((entry) => entry.targetPath === targetPath);
    const strategy = await place(jar, targetPath, before);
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

  for (const old of prior?.entries ?? []) {
    const isWanted = entries.some(({ targetPath }) => targetPath === old.targetPath);
    if (!isWanted && dirname(resolve(old.targetPath)) === resolve(target)) await takeAway(old);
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

/** A single mod that lacks another keeps the whole game from starting. */
function withTheirNeeds(jars: readonly Jar[]): readonly Jar[] {
  const there = new Set(jars.flatMap(({ mod }) => mod.provides));
  const complete = jars.filter(({ mod }) => mod.needs.every((id) => there.has(id)));
  return complete.length === jars.length ? complete : withTheirNeeds(complete);
}

/** Returns these mods and all that they need, in the order of `all`. */
function neededBy(jars: readonly Jar[], all: readonly Jar[]): readonly Jar[] {
  const needs = new Set(jars.flatMap(({ mod }) => mod.needs));
  const found = all.filter(
    (jar) => jars.includes(jar) || jar.mod.provides.some((id) => needs.has(id)),
  );
  return found.length === jars.length ? found : neededBy(found, all);
}

const WAYS: [LinkStrategy, (source: string, target: string) => Promise<void>][] = [
  ['link', link],
  ['symlink', symlink],
  ['copy', copyFile],
];

/** Null where the player has put something else there, or where no way works. */
async function place(
  { path, sha1 }: Jar,
  target: string,
  before: LinkedMod | undefined,
): Promise<LinkStrategy | null> {
  const source = await realpath(path);
  if (await isTaken(target)) {
    const placed = await placedBy(source, sha1, target);
    if (placed) return placed;
    if (!before || !(await isStill(before))) return null;
  }
  const unfinished = `${target}.part`;
  for (const [strategy, way] of WAYS) {
    try {
      await rm(unfinished, { force: true });
      await way(source, unfinished);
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

/** How the very jar has come there already, if it has. */
async function placedBy(
  source: string,
  sha1: string,
  target: string,
): Promise<LinkStrategy | null> {
  try {
    const wanted = await stat(source, { bigint: true });
    const there = await stat(target, { bigint: true });
    if (wanted.ino === 0n || wanted.ino !== there.ino || wanted.dev !== there.dev) {
      return sha1Of(await readFile(target)) === sha1 ? 'copy' : null;
    }
    return (await lstat(target)).isSymbolicLink() ? 'symlink' : 'link';
  } catch {
    return null;
  }
}

/** Whether there lies what an earlier run put there, and nothing that the player put in its place. */
async function isStill({ targetPath, strategy, sha1 }: LinkedMod): Promise<boolean> {
  try {
    if ((await lstat(targetPath)).isSymbolicLink()) return strategy === 'symlink';
    return sha1Of(await readFile(targetPath)) === sha1;
  } catch {
    return false;
  }
}

async function takeAway(old: LinkedMod): Promise<void> {
  if (!(await isStill(old))) return;
  await rm(old.targetPath, { force: true }).catch((error) =>
    logger.warn(`wizard: a mod that is no longer wanted stays (${codeOf(error)})`),
  );
}
