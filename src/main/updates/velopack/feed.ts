import { join } from 'node:path';
import { downloadMirrorUrl, releasesUrl } from '../../hosted/hosted';
import { request } from '../../service/request';
import { readIfThere } from '../../storage/files';
import { ciSetting } from './ci';

const TEXT_TIMEOUT_MS = 5000;

export type Channel = 'win' | 'beta';

/** A place with packages, and what is said of them. */
export interface Feed {
  channel: Channel;
  /** A web address or, for a rehearsal, a folder. */
  address: string;
  /** Packages come from the project's releases, in a folder for each version. */
  fromReleases: boolean;
}

export const isOnWeb = (address: string): boolean => /^https?:\/\//i.test(address);

/** Where updates are announced: also for those that are moved here from an older installer. */
export function feedAddress(): string {
  const address =
    ciSetting('KEZ_VELOPACK_FEED') ?? (downloadMirrorUrl() && `${downloadMirrorUrl()}/velopack`);
  if (!address) throw new Error('this build knows no place for updates');
  return address.replace(/\/+$/, '');
}

/** A text of the feed; undefined where it has none of that name. */
export async function readFeedText(address: string, name: string): Promise<string | undefined> {
  if (!isOnWeb(address)) return readIfThere(join(address, name));
  const answer = await request(`${address}/${encodeURIComponent(name)}`, {
    timeoutMs: TEXT_TIMEOUT_MS,
    headers: { 'cache-control': 'no-cache' },
  });
  if (answer.status === 404) return undefined;
  if (!answer.ok) throw new Error(`HTTP ${answer.status}`);
  return answer.text;
}

/** Where the packages of a version lie. */
export const packagesAddress = ({ address, fromReleases }: Feed, version: string): string =>
  fromReleases ? `${releasesUrl()}/v${version}` : address;
