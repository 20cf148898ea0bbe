import { copyFile, mkdir, open, rm, writeFile } from 'node:fs/promises';
import { basename, join } from 'node:path';
import { openDownload } from '../../service/download';
import { type Feed, isOnWeb, packagesAddress, readFeedText } from './feed';
import type { LocalUpdate } from './ready';

/**
 * Fetches the list of versions into a folder. Returns the folder as a feed for Velopack's library,
 * which follows neither the system's proxy nor its certificates.
 */
export async function fetchList({ address, channel }: Feed, folder: string): Promise<Feed> {
  const name = `releases.${channel}.json`;
  const list = await readFeedText(address, name);
  if (list === undefined) throw new Error(`the feed has no ${name}`);
  await mkdir(folder, { recursive: true });
  await writeFile(join(folder, name), list);
  return { channel, address: folder, fromReleases: false };
}

/**
 * Downloads a package of `size` bytes. Velopack's library must not do this: it replaces the update
 * tool with the one in the package, before the package is verified.
 */
export async function fetchPackage(
  feed: Feed,
  { version, packagePath }: LocalUpdate,
  size: number,
  onPercent: (percent: number) => void,
): Promise<void> {
  const [address, name] = [packagesAddress(feed, version), basename(packagePath)];
  if (!isOnWeb(address)) return copyFile(join(address, name), packagePath);
  const { chunks } = await openDownload({ url: `${address}/${encodeURIComponent(name)}` });
  try {
    const file = await open(packagePath, 'w');
    try {
      let received = 0;
      let reported = 0;
      for await (const chunk of chunks) {
        received += chunk.length;
        if (received > size) throw new Error(`${name} is larger than the feed says`);
        await file.writeFile(chunk);
        const percent = Math.floor((100 * received) / size);
        if (percent > reported) onPercent(percent);
        reported = percent;
      }
    } finally {
      await file.close();
    }
  } catch (error) {
    // The disk may be full.
    await rm(packagePath, { force: true });
    throw error;
  }
}
