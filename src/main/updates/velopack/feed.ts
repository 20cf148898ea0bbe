import { join } from 'node:path';
import { downloadMirrorUrl, releasesUrl } from '../../hosted/hosted';
import { request } from '../../service/request';
import { readIfThere } from '../../storage/files';
import { ciSetting } from './ci';

const TEXT_TIMEOUT_MS = 5000;

export type Channel = 'win' | 'beta';

/** A source of packages. */
export interface Feed {
  channel: Channel;
  /** A web address, or a folder for a rehearsal. */
  address: string;
  /** Whether to download packages from the project's releases, which have a folder per version. */
  fromReleases: boolean;
}

export const isOnWeb = (address: string): boolean => /^https?:\/\//i.test(address);

/** Returns the address of the feed. The move from the older installer uses it too. */
export function feedAddress(): string {
  const address =
    ciSetting('KEZ_VELOPACK_FEED') ?? (downloadMirrorUrl() && `${downloadMirrorUrl()}/velopack`);
  if (!address) throw new Error('this build knows no place for updates');
  return address.replace(/\/+$/, '');
}

/** Returns a file of the feed, or undefined if it doesn't exist. */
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

/** Returns the address of a version's packages. */
export const packagesAddress = ({ address, fromReleases }: Feed, version: string): string =>
  fromReleases ? `${releasesUrl()}/v${version}` : address;
