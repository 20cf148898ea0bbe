import { createHash } from 'node:crypto';
import { z } from 'zod';
import { CodedError } from '#shared/codedError';
import { msg } from '#shared/i18n/message';
import { logger } from '../../../service/log';
import { request } from '../../../service/request';
import { codeHostUrl, headers, modrinthUrl } from './services';

export type ModLoader = 'fabric' | 'forge';

interface SkinModRelease {
  url: string;
  version: string;
  /** Of the jar, where the service tells it. */
  digest?: { algorithm: 'sha256' | 'sha512'; hex: string };
}

const LOOKUP_MS = 30_000;

const url = z.url({ protocol: /^https?$/ });
/** Becomes a part of the jar's name. */
const version = z.string().regex(/^[\w+-]+(\.[\w+-]+)*$/);

const VersionSchema = z.object({
  loaders: z.array(z.string()),
  game_versions: z.array(z.string()),
  version_number: version,
  files: z
    .array(
      z.object({
        url,
        primary: z.boolean().catch(false),
        hashes: z.object({ sha512: z.string() }).optional().catch(undefined),
      }),
    )
    .min(1),
});

/** The release of the skin mod that fits, from the mods' own exchange or from where it is written. */
export async function chooseRelease(
  loader: ModLoader,
  mcVersion: string,
  signal: AbortSignal,
): Promise<SkinModRelease> {
  try {
    const listed = await findListed(loader, mcVersion, signal);
    if (listed) return listed;
  } catch (error) {
    signal.throwIfAborted();
    logger.warn(`customSkinLoader: Modrinth lookup failed: ${(error as Error).message}`);
  }
  const latest = await findLatest(loader, signal);
  if (latest) return latest;
  throw new Error(msg('There is no skin mod for this version of Minecraft. Pick another.'));
}

async function ask(address: string, signal: AbortSignal): Promise<unknown> {
  const { ok, status, json } = await request(address, { headers, signal, timeoutMs: LOOKUP_MS });
  if (!ok) throw new CodedError('MOD_DOWNLOAD_FAILED', `${new URL(address).host}: ${status}`);
  return json;
}

async function findListed(
  loader: ModLoader,
  mcVersion: string,
  signal: AbortSignal,
): Promise<SkinModRelease | undefined> {
  const answer = await ask(`${modrinthUrl()}/v2/project/customskinloader/version`, signal);
  const fitting = (Array.isArray(answer) ? answer : [])
    .flatMap((entry) => VersionSchema.safeParse(entry).data ?? [])
    .filter(
      ({ loaders, game_versions }) => loaders.includes(loader) && game_versions.includes(mcVersion),
    );
  // From 15 on it reads another kind of settings.
  const chosen =
    fitting.find(({ version_number }) => !(Number.parseInt(version_number, 10) >= 15)) ??
    fitting[0];
  const file = chosen?.files.find(({ primary }) => primary) ?? chosen?.files[0];
  if (!chosen || !file) return undefined;
  const hex = file.hashes?.sha512;
  return {
    url: file.url,
    version: chosen.version_number,
    ...(hex && { digest: { algorithm: 'sha512', hex } }),
  };
}

const ReleaseSchema = z.object({
  assets: z.array(
    z.object({ name: z.string(), browser_download_url: url, digest: z.string().nullish() }),
  ),
});

/** It tells of no version of the game. */
async function findLatest(
  loader: ModLoader,
  signal: AbortSignal,
): Promise<SkinModRelease | undefined> {
  const address = `${codeHostUrl()}/repos/xfl03/MCCustomSkinLoader/releases/latest`;
  const { assets } = ReleaseSchema.parse(await ask(address, signal));
  const kind = loader === 'fabric' ? 'Fabric' : 'Forge';
  const name = new RegExp(`^CustomSkinLoader_${kind}-([\\w+-]+(?:\\.[\\w+-]+)*)\\.jar$`);
  for (const asset of assets) {
    const found = name.exec(asset.name)?.[1];
    if (!found) continue;
    const hex = /^sha256:(.+)$/.exec(asset.digest ?? '')?.[1];
    return {
      url: asset.browser_download_url,
      version: found,
      ...(hex && { digest: { algorithm: 'sha256', hex } }),
    };
  }
  return undefined;
}

export function checkDigest({ digest }: SkinModRelease, jar: Buffer): void {
  if (!digest) return;
  const { algorithm, hex } = digest;
  if (createHash(algorithm).update(jar).digest('hex') !== hex.toLowerCase()) {
    throw new Error(`${algorithm} mismatch`);
  }
}
