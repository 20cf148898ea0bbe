import { app } from 'electron';
import { z } from 'zod';
import type { GameId } from '#shared/games/names';
import { parseText } from '#shared/json';
import { downloadMirrorUrl, releasesUrl } from '../../hosted/hosted';
import type { Source } from '../../service/download';
import { loggerFor } from '../../service/log';
import { request } from '../../service/request';
import { sha256Of } from '../../service/sha256';

const log = loggerFor('kez/game-packs');

const MIRROR_CONNECT_MS = 8000;
const Digest = z.string().regex(/^[0-9a-f]{64}$/);

const EntrySchema = z.object({
  game: z.string().min(1),
  platform: z.string().min(1),
  arch: z.string().min(1),
  /** A file name without a path. */
  file: z.string().regex(/^(?!\.{1,2}$)[^/\\]+$/),
  sha256: Digest,
  bytes: z.int().positive(),
  /** A hash of the unpacked files. Versions with the same files share it. */
  treeHash: Digest,
});
export type PackEntry = z.infer<typeof EntrySchema>;

const PackListSchema = z.object({
  version: z.string().min(1),
  packs: z.array(EntrySchema),
});

const packListName = (version: string) => `game-packs-${version}.json`;

/** Returns the addresses of a file of this version's release. */
export function sourcesOf(file: string): Source[] {
  const version = app.getVersion();
  const channel = version.includes('-') ? 'beta' : 'stable';
  const [mirror, releases] = [downloadMirrorUrl(), releasesUrl()];
  return [
    ...(mirror
      ? [{ url: `${mirror}/updates/${channel}/${file}`, connectMs: MIRROR_CONNECT_MS }]
      : []),
    ...(releases ? [{ url: `${releases}/v${version}/${file}` }] : []),
  ];
}

/** Packs contain code, so a release only accepts the list that it was built with. */
function isTrustedList(text: string): boolean {
  const digest = process.env.KEZ_BUILD_PACKS_SHA256;
  return digest ? sha256Of(Buffer.from(text)) === digest : !app.isPackaged;
}

/** Finds the game's pack for this system in the release of this version. */
export async function findPack(game: GameId, signal?: AbortSignal): Promise<PackEntry> {
  const name = packListName(app.getVersion());
  const { packs } = await fetchList(name, signal);
  const findFor = (platform: string, arch: string) =>
    packs.find(
      (entry) => entry.game === game && entry.platform === platform && entry.arch === arch,
    );
  const { platform, arch } = process;
  const entry = findFor(platform, arch) ?? findFor('any', 'any');
  if (!entry) throw new Error(`no ${game} pack for ${platform}-${arch} in ${name}`);
  return entry;
}

async function fetchList(name: string, signal?: AbortSignal) {
  let failure = 'no sources';
  for (const { url, connectMs } of sourcesOf(name)) {
    try {
      const answer = await request(url, { signal, timeoutMs: connectMs });
      if (!answer.ok) throw new Error(`HTTP ${answer.status} from ${new URL(url).host}`);
      if (!isTrustedList(answer.text)) throw new Error('it is not the list of this release');
      return PackListSchema.parse(parseText(answer.text));
    } catch (error) {
      signal?.throwIfAborted();
      failure = (error as Error).message;
      log.warn(`manifest failed from ${url}: ${failure}`);
    }
  }
  throw new Error(`manifest unavailable: ${failure}`);
}
