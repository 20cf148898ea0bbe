import { createHash } from 'node:crypto';
import { mkdir, stat } from 'node:fs/promises';
import { basename, dirname } from 'node:path';
import { CodedError } from '#shared/codedError';
import { downloadMirrorUrl } from '../../hosted/hosted';
import { getRegionStatus } from '../../hosted/region';
import { paths } from '../../profile/paths';
import { DownloadError, download, type Source } from '../../service/download';
import { loggerFor } from '../../service/log';
import { writeFileDurable } from '../../storage/durable';

/** Predicts how people of each strength move. Without its address, companions play without it. */
const modelFile = () => ({
  url: process.env.KEZ_CHESS_MODEL_URL || process.env.KEZ_BUILD_CHESS_MODEL_URL,
  sha256: process.env.KEZ_CHESS_MODEL_SHA256 || process.env.KEZ_BUILD_CHESS_MODEL_SHA256,
  bytes: Number(
    process.env.KEZ_CHESS_MODEL_BYTES || process.env.KEZ_BUILD_CHESS_MODEL_BYTES || 21_130_791,
  ),
});
const CONNECT_MS = 20_000;
/** The pause before the next source, in case the network failed briefly. */
const PAUSE_MS = 2000;

const log = loggerFor('kez/chess');

/** No source delivered the model, or it couldn't be saved. */
export class ModelDownloadError extends CodedError {
  constructor(
    readonly kind: DownloadError['kind'] | 'disk' | 'network',
    cause: unknown,
  ) {
    super('CHESS_MODEL_DOWNLOAD_FAILED', (cause as Error).message, { cause });
  }
}

let downloading: Promise<string> | undefined;

const isDownloaded = async (): Promise<boolean> =>
  (await stat(paths.chessModelPath()).catch(() => null))?.size === modelFile().bytes;

/** Whether a game can begin without a download. */
export const modelReady = async (): Promise<boolean> => !modelFile().url || (await isDownloaded());

/** Returns the model's path, after a download if necessary. `undefined` if no model is set. */
export async function ensureModel(progress: (pct: number) => void): Promise<string | undefined> {
  const { url } = modelFile();
  if (!url) return undefined;
  if (await isDownloaded()) return paths.chessModelPath();
  downloading ??= fetchModel(url, progress).finally(() => {
    downloading = undefined;
  });
  return downloading;
}

/** Returns the sources in order. In regions that block our servers, the mirror comes first. */
async function sourcesOf(origin: string): Promise<Source[]> {
  const base = downloadMirrorUrl();
  const mirror = base ? `${base}/chess/${basename(paths.chessModelPath())}` : origin;
  const region = await getRegionStatus().catch(() => null);
  const urls = region?.blocked ? [mirror, origin, mirror] : [origin, mirror, origin];
  return urls.map((url) => ({ url, connectMs: CONNECT_MS }));
}

async function fetchModel(url: string, progress: (pct: number) => void): Promise<string> {
  const path = paths.chessModelPath();
  const { bytes, sha256 } = modelFile();
  const file = await download(await sourcesOf(url), bytes, {
    log,
    pauseMs: PAUSE_MS,
    progress: (received) => progress(Math.min(99, Math.floor((received * 100) / bytes))),
    check(file, host) {
      const digest = createHash('sha256').update(file).digest('hex');
      if (digest !== sha256) throw new Error(`another file than expected from ${host}`);
    },
  }).catch((error) => {
    const kind = error instanceof DownloadError ? error.kind : 'network';
    throw new ModelDownloadError(kind, error);
  });
  try {
    await mkdir(dirname(path), { recursive: true });
    await writeFileDurable(path, file);
  } catch (error) {
    throw new ModelDownloadError('disk', error);
  }
  progress(100);
  return path;
}
