import { EventEmitter } from 'node:events';
import type { AutoUpdater, FeedURLOptions } from 'electron';
import { raise } from './events';
import { named } from './lacking';
import { quit, relaunch } from './lifecycle';

let feed: FeedURLOptions = { url: '' };

const events = new EventEmitter();

/** The updater of macOS, except that it never replaces the program. */
export const autoUpdater = named(
  'autoUpdater',
  Object.assign(events, {
    setFeedURL(options) {
      feed = options;
    },
    getFeedURL: () => feed.url,
    checkForUpdates() {
      fetchUpdate().then(
        (url) => raise(events, 'update-downloaded', {}, '', '', new Date(), url),
        (error) => events.emit('error', error),
      );
    },
    quitAndInstall() {
      events.emit('before-quit-for-update');
      relaunch();
      quit();
    },
  } satisfies Partial<AutoUpdater>),
);

async function fetchUpdate(): Promise<string> {
  const { url, headers } = feed;
  const offer = await fetch(url, { headers });
  const { url: archive }: { url: string } = await offer.json();
  const response = await fetch(archive, { headers });
  if (!response.ok) throw new Error(`The update can't be had: ${response.status}`);
  await response.arrayBuffer();
  return archive;
}
