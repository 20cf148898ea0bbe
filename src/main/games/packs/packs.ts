import { existsSync } from 'node:fs';
import { mkdir, readdir, rm } from 'node:fs/promises';
import { join, resolve } from 'node:path';
import { app } from 'electron';
import { z } from 'zod';
import { CodedError } from '#shared/codedError';
import type { GameId } from '#shared/games/names';
import { GAME_PACKS } from '#shared/games/packs';
import type { GamePackState } from '#shared/ipc/games/bots';
import { paths } from '../../profile/paths';
import { download } from '../../service/download';
import { Listeners } from '../../service/listeners';
import { loggerFor } from '../../service/log';
import { pause } from '../../service/pause';
import { sha256Of } from '../../service/sha256';
import { unlessAborted } from '../../service/unlessAborted';
import { renameWithRetry } from '../../storage/durable';
import { readObject, writeJson } from '../../storage/files';
import { findPack, type PackEntry, sourcesOf } from './manifest';
import { missingPayload, treeProblem, unpackPack } from './unpack';

// Each game's files are an optional download for each version of Kez. A development run uses those
// in the repository.

const log = loggerFor('kez/game-packs');

const InstalledSchema = z.object({
  game: z.string(),
  version: z.string(),
  treeHash: z.string(),
  platform: z.string().optional(),
  arch: z.string().optional(),
  installedAt: z.string().optional(),
});
type Installed = z.infer<typeof InstalledSchema>;

const configuredDir = () => process.env.KEZ_GAME_PACKS_DIR;
const isDownloaded = () => app.isPackaged || Boolean(configuredDir());
const packsDir = () => resolve(configuredDir() || paths.gamePacksDir());
const developmentDir = (game: GameId) => join(app.getAppPath(), 'packs', game);
/** The file that npm writes after installing all packages. */
const INSTALLED_PACKAGES = 'node_modules/.package-lock.json';
const INSTALL_MS = 180_000;
const CHECK_EVERY_MS = 500;
const folderOf = (game: GameId, version = app.getVersion()) => join(packsDir(), game, version);
const recordOf = (game: GameId) => join(packsDir(), game, 'installed.json');

const live = new Map<GameId, GamePackState>();

interface Job {
  root: Promise<string>;
  /** How many callers wait for it. Without any, it is cancelled. */
  waiting: number;
  cancellation: AbortController;
}
const jobs = new Map<GameId, Job>();

const changed = new Listeners<{ game: GameId; state: GamePackState }>('game packs');
export const onGamePackState = changed.add.bind(changed);

function publish(game: GameId, state: GamePackState): void {
  live.set(game, state);
  changed.notify({ game, state });
}

/** Returns the current state, without a download. */
export async function getPackState(game: GameId): Promise<GamePackState> {
  if (!isDownloaded()) return { kind: 'ready', root: developmentDir(game) };
  const current = live.get(game);
  if (current?.kind === 'downloading' || current?.kind === 'error') return current;
  const installed = await readInstalled(game);
  return installed?.version === app.getVersion()
    ? { kind: 'ready', root: folderOf(game) }
    : { kind: 'missing' };
}

/** Returns the folder with a game's files, after downloading them if necessary. */
export async function ensurePack(
  game: GameId,
  { signal }: { signal?: AbortSignal } = {},
): Promise<string> {
  if (!isDownloaded()) return developmentPack(game, signal);
  const running = jobs.get(game);
  const job = running && !running.cancellation.signal.aborted ? running : startJob(game, running);
  job.waiting++;
  try {
    return await (signal ? unlessAborted(job.root, signal) : job.root);
  } finally {
    job.waiting--;
    if (job.waiting === 0) job.cancellation.abort();
  }
}

/** Waits for the libraries, which the first `npm start` installs after opening the window. */
async function developmentPack(
  game: GameId,
  signal = new AbortController().signal,
): Promise<string> {
  const root = developmentDir(game);
  const isInstalled = () =>
    !existsSync(join(root, 'package-lock.json')) || existsSync(join(root, INSTALLED_PACKAGES));
  for (let ms = 0; !isInstalled(); ms += CHECK_EVERY_MS) {
    if (ms >= INSTALL_MS) {
      throw new CodedError('GAME_PACK_DOWNLOAD_FAILED', `run "npm ci" in packs/${game}`);
    }
    await pause(CHECK_EVERY_MS, signal);
  }
  return root;
}

/** Starts a download after the previous one has ended: both write to the same folder. */
function startJob(game: GameId, previous?: Job): Job {
  const cancellation = new AbortController();
  const start = () => install(game, cancellation.signal);
  const job = {
    root: previous ? previous.root.then(start, start) : start(),
    waiting: 0,
    cancellation,
  };
  jobs.set(game, job);
  const removeJob = () => {
    if (jobs.get(game) === job) jobs.delete(game);
  };
  job.root.then(removeJob, removeJob);
  return job;
}

/** Returns the installed pack, or `null` if it is missing or incomplete. */
async function readInstalled(game: GameId): Promise<Installed | null> {
  const { data } = InstalledSchema.safeParse(await readObject(recordOf(game)).catch(() => null));
  if (data?.game !== game) return null;
  const missing = await missingPayload(folderOf(game, data.version), game);
  if (missing.length === 0) return data;
  log.warn(
    `installed ${game} ${data.version} is missing ${missing.join(', ')}; will download again`,
  );
  return null;
}

/** Returns the installed pack, or `null` if files are missing or damaged. */
async function readIntact(game: GameId): Promise<Installed | null> {
  const installed = await readInstalled(game);
  const problem = installed && (await treeProblem(folderOf(game, installed.version), game));
  if (!problem) return installed;
  log.warn(`installed ${game} ${installed.version} ${problem}; will download again`);
  return null;
}

async function install(game: GameId, signal: AbortSignal): Promise<string> {
  const root = folderOf(game);
  const installed = await readIntact(game);
  try {
    if (installed?.version !== app.getVersion()) {
      publish(game, { kind: 'downloading', received: 0, total: GAME_PACKS[game].bytes });
      const entry = await findPack(game, signal);
      if (!(await reuseInstalled(game, installed, entry))) await downloadPack(game, entry, signal);
      const { treeHash, platform, arch } = entry;
      const version = app.getVersion();
      const installedAt = new Date().toISOString();
      await writeJson(recordOf(game), { game, version, treeHash, platform, arch, installedAt });
      await removeOthers(game);
    }
    publish(game, { kind: 'ready', root });
    return root;
  } catch (error) {
    if (signal.aborted) {
      publish(game, { kind: 'missing' });
      throw error;
    }
    const { message } = error as Error;
    publish(game, { kind: 'error', error: 'GAME_PACK_DOWNLOAD_FAILED', message });
    throw new CodedError('GAME_PACK_DOWNLOAD_FAILED', message, { cause: error });
  }
}

/** Renames the installed pack if the new version has the same files. */
async function reuseInstalled(
  game: GameId,
  installed: Installed | null,
  { treeHash }: PackEntry,
): Promise<boolean> {
  if (installed?.treeHash !== treeHash) return false;
  const oldFolder = folderOf(game, installed.version);
  await rm(folderOf(game), { recursive: true, force: true });
  await renameWithRetry(oldFolder, folderOf(game));
  return true;
}

async function downloadPack(game: GameId, entry: PackEntry, signal: AbortSignal): Promise<void> {
  const { file, bytes: total, sha256 } = entry;
  const zip = await download(sourcesOf(file), total, {
    log,
    signal,
    progress: (received) => publish(game, { kind: 'downloading', received, total }),
    check: (content, host) => {
      if (sha256Of(content) !== sha256) throw new Error(`sha256 mismatch from ${host}`);
    },
  });
  await mkdir(join(packsDir(), game), { recursive: true });
  await unpackPack(zip, entry, folderOf(game));
}

async function removeOthers(game: GameId): Promise<void> {
  const folder = join(packsDir(), game);
  const kept = [app.getVersion(), 'installed.json'];
  for (const name of await readdir(folder)) {
    if (kept.includes(name)) continue;
    await rm(join(folder, name), { recursive: true, force: true }).catch(() => {});
  }
}
