import { createHash } from 'node:crypto';
import { stat } from 'node:fs/promises';
import { CodedError } from '#shared/codedError';
import { paths } from '../../profile/paths';
import { download } from '../../service/download';
import { loggerFor } from '../../service/log';
import { writeFileDurable } from '../../storage/durable';

/**
 * A file that knows how people of each strength move. She plays by her own habits without it, so one
 * that has no address is never missed.
 */
const MODEL = {
  url: process.env.KEZ_CHESS_MODEL_URL || process.env.KEZ_BUILD_CHESS_MODEL_URL,
  sha256: process.env.KEZ_CHESS_MODEL_SHA256 || process.env.KEZ_BUILD_CHESS_MODEL_SHA256,
  bytes: Number(
    process.env.KEZ_CHESS_MODEL_BYTES || process.env.KEZ_BUILD_CHESS_MODEL_BYTES || 21_130_791,
  ),
};
const CONNECT_MS = 20_000;
const ATTEMPTS = 3;

const log = loggerFor('kez/chess');

let downloading: Promise<string> | undefined;

const isHere = async (): Promise<boolean> =>
  (await stat(paths.chessModelPath()).catch(() => null))?.size === MODEL.bytes;

/** Whether a game can begin at once. */
export const modelReady = async (): Promise<boolean> => !MODEL.url || (await isHere());

/** The path of the file, downloaded first where it isn't here; undefined where there is none. */
export async function ensureModel(progress: (pct: number) => void): Promise<string | undefined> {
  if (!MODEL.url) return undefined;
  if (await isHere()) return paths.chessModelPath();
  downloading ??= fetchModel(MODEL.url, progress).finally(() => {
    downloading = undefined;
  });
  return downloading;
}

async function fetchModel(url: string, progress: (pct: number) => void): Promise<string> {
  const path = paths.chessModelPath();
  const sources = Array.from({ length: ATTEMPTS }, () => ({ url, connectMs: CONNECT_MS }));
  try {
    const file = await download(sources, MODEL.bytes, {
      log,
      progress: (received) => progress(Math.min(99, Math.floor((received * 100) / MODEL.bytes))),
      check(bytes, host) {
        const digest = createHash('sha256').update(bytes).digest('hex');
        if (digest !== MODEL.sha256) throw new Error(`another file than expected from ${host}`);
      },
    });
    await writeFileDurable(path, file);
  } catch (error) {
    throw new CodedError('CHESS_MODEL_DOWNLOAD_FAILED', (error as Error).message, { cause: error });
  }
  progress(100);
  return path;
}
