import type { UpdateManager } from 'velopack';
import { releasesUrl } from '../../hosted/hosted';
import { type Feed, isOnWeb } from './feed';

/** The only method of Velopack's library that is used here. */
export type Library = Pick<UpdateManager, 'checkForUpdatesAsync'>;

/**
 * Opens the library. It has native code, so it is loaded only to look for updates. Don't run its
 * `VelopackApp`, which would change the program's identity in Windows.
 */
export async function openLibrary({ address, channel, fromReleases }: Feed): Promise<Library> {
  const { FileSource, GithubSource, HttpSource, UpdateManager } = await import('velopack');
  const sourceOf = () => {
    if (fromReleases) {
      const repository = releasesUrl()?.replace(/\/releases\/download\/*$/, '') ?? '';
      return new GithubSource(repository, undefined, channel === 'beta');
    }
    return isOnWeb(address) ? new HttpSource(address) : new FileSource(address);
  };
  return new UpdateManager(sourceOf(), {
    AllowVersionDowngrade: false,
    ExplicitChannel: channel,
    MaximumDeltasBeforeFallback: 10,
  });
}
