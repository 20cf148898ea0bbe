import { isRecord } from '#shared/json';
import { type ApplyMode, normalizeApply } from '#shared/versions';
import { productSiteUrl } from '../hosted/hosted';
import { request } from '../service/request';
import { updaterLog } from './log';

const VERSION_FETCH_TIMEOUT_MS = 5000;

/** The site's rules for its latest version. The engine decides whether there is one. */
interface VersionPolicy {
  changelog?: string;
  apply: ApplyMode;
  /** The page for a manual download. */
  downloadUrl?: string;
  minSupported?: unknown;
}

export async function fetchPolicy(prereleases: boolean): Promise<VersionPolicy> {
  const policy = prereleases ? await read('/version-beta.json') : null;
  if (prereleases && !policy) {
    updaterLog.info('updater: no beta policy feed, falling back to version.json');
  }
  const { changelog, notes, apply, downloadUrl, minSupported } =
    policy ?? (await read('/version.json')) ?? {};
  return {
    changelog: textOf(changelog) ?? textOf(notes),
    apply: normalizeApply(apply),
    downloadUrl: textOf(downloadUrl) ?? productSiteUrl(),
    minSupported,
  };
}

const textOf = (value: unknown) => (typeof value === 'string' ? value : undefined);

async function read(path: string): Promise<Record<string, unknown> | null> {
  const site = productSiteUrl();
  if (!site) return null;
  try {
    const url = new URL(path, site).href;
    const { ok, json } = await request(url, { timeoutMs: VERSION_FETCH_TIMEOUT_MS });
    return ok && isRecord(json) && typeof json.version === 'string' ? json : null;
  } catch {
    return null;
  }
}
