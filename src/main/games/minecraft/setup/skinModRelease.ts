import { createHash } from 'node:crypto';
import { z } from 'zod';
import { CodedError } from '#shared/codedError';
import { msg } from '#shared/i18n/message';
import { logger } from '../../../service/log';
import { request } from '../../../service/request';
import { codeHostUrl, headers, modrinthUrl } from './services';

interface SkinModRelease {
  url: string;
  version: string;
  /** The jar's digest, if the service lists it. */
  digest?: { algorithm: 'sha256' | 'sha512'; hex: string };
}

const LOOKUP_MS = 30_000;

const url = z.url({ protocol: /^https?$/ });
/** Becomes part of a file name, so allow only safe characters. */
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

export const noSkinMod = () =>
  new Error(msg('There is no skin mod for this version of Minecraft. Pick another.'));

/** Releases from 15 on ignore the settings for companions' skins. */
const readsOurSettings = (version: string) => !(Number.parseInt(version, 10) >= 15);

/** Finds a fitting release of the skin mod, on Modrinth or among its author's releases. */
export async function chooseRelease(
  mcVersion: string,
  signal: AbortSignal,
): Promise<SkinModRelease> {
  try {
    const release = await findOnModrinth(mcVersion, signal);
    if (release) return release;
  } catch (error) {
    signal.throwIfAborted();
    logger.warn(`customSkinLoader: Modrinth lookup failed: ${(error as Error).message}`);
  }
  const latest = await findLatestRelease(signal);
  if (latest) return latest;
  throw noSkinMod();
}

async function ask(address: string, signal: AbortSignal): Promise<unknown> {
  const { ok, status, json } = await request(address, { headers, signal, timeoutMs: LOOKUP_MS });
  if (!ok) throw new CodedError('MOD_DOWNLOAD_FAILED', `${new URL(address).host}: ${status}`);
  return json;
}

async function findOnModrinth(
  mcVersion: string,
  signal: AbortSignal,
): Promise<SkinModRelease | undefined> {
  const answer = await ask(`${modrinthUrl()}/v2/project/customskinloader/version`, signal);
  const chosen = (Array.isArray(answer) ? answer : [])
    .flatMap((entry) => VersionSchema.safeParse(entry).data ?? [])
    .find(
      ({ loaders, game_versions, version_number }) =>
        loaders.includes('fabric') &&
        game_versions.includes(mcVersion) &&
        readsOurSettings(version_number),
    );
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

/** Finds the author's latest release, whose page doesn't name the supported versions. */
async function findLatestRelease(signal: AbortSignal): Promise<SkinModRelease | undefined> {
  const address = `${codeHostUrl()}/repos/xfl03/MCCustomSkinLoader/releases/latest`;
  const { assets } = ReleaseSchema.parse(await ask(address, signal));
  const name = /^CustomSkinLoader_Fabric-([\w+-]+(?:\.[\w+-]+)*)\.jar$/;
  for (const asset of assets) {
    const found = name.exec(asset.name)?.[1];
    if (!found || !readsOurSettings(found)) continue;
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
