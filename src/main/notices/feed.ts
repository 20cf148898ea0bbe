import { app } from 'electron';
import { isRecord } from '#shared/json';
import { productSiteUrl } from '../hosted/hosted';
import { request } from '../service/request';

const NOTICES_FETCH_TIMEOUT_MS = 5000;

/** Returns the feed, or `null` if it can't be fetched. */
export async function fetchFeed(): Promise<{ popup?: unknown } | null> {
  const site = productSiteUrl();
  const url = devFeedOverride() ?? (site && new URL('/notices.json', site).href);
  if (!url) return null;
  try {
    const { ok, json } = await request(url, { timeoutMs: NOTICES_FETCH_TIMEOUT_MS });
    return ok && isRecord(json) ? json : null;
  } catch {
    return null;
  }
}

/** Returns the sites whose pages may be shown as popups. */
export const popupOrigins = (): string[] =>
  [productSiteUrl(), devFeedOverride()].flatMap((url) => (url ? new URL(url).origin : []));

/** Returns the feed that a development run may set. */
function devFeedOverride(): string | undefined {
  const url = process.env.KEZ_NOTICES_URL;
  if (app.isPackaged || !url || !URL.canParse(url)) return undefined;
  const { protocol, href } = new URL(url);
  return /^https?:$/.test(protocol) ? href : undefined;
}
