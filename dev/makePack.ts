import { createHash } from 'node:crypto';
import { join } from 'node:path';
import { zipSync } from 'fflate';
import type { GameId } from '#shared/games/names';

/** `npm run packs` writes the packs here, and the local cloud serves them. */
export const PACKS_FOLDER = join(import.meta.dirname, '../.cache/packs');

/** The files of a pack by path. */
export type PackFiles = Readonly<Record<string, Uint8Array>>;

const sha256 = (...parts: (string | Uint8Array)[]) => {
  const hash = createHash('sha256');
  for (const part of parts) hash.update(part);
  return hash.digest('hex');
};

/** Packs a game's files. Returns the archive with its entry in the list of packs. */
export function makePack(game: GameId, files: PackFiles, version: string) {
  const paths = Object.keys(files).sort();
  // The name depends only on the content, so that updates can skip unchanged packs.
  const treeHash = sha256(
    ...paths.flatMap((path) => [path, '\0', sha256(files[path] ?? ''), '\0']),
  );
  const bytes = paths.reduce((sum, path) => sum + (files[path]?.length ?? 0), 0);
  const marker = JSON.stringify({ game, treeHash, files: paths.length, bytes });
  const contents = Object.fromEntries(paths.map((path) => [path, files[path] as Uint8Array]));
  const zip = zipSync(
    { 'pack.json': Buffer.from(marker), ...contents },
    { level: 9, mtime: '2026-01-01' },
  );
  return {
    zip,
    entry: {
      game,
      // Packs contain no native code.
      platform: 'any',
      arch: 'any',
      file: `${game}-${version}.zip`,
      sha256: sha256(zip),
      bytes: zip.length,
      treeHash,
    },
  };
}
