import type { UpdateManager } from 'velopack';
import { releasesUrl } from '../../hosted/hosted';
import { type Feed, isOnWeb } from './feed';

/** What we ask of Velopack's library. */
export type Library = Pick<UpdateManager, 'checkForUpdatesAsync' | 'downloadUpdateAsync'>;

/**
 * The library brings native code, which is loaded only for whoever looks for updates. Its `VelopackApp`
 * is never run: it would give the program another name among the windows of the system.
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
