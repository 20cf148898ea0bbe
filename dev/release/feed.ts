import { createHash } from 'node:crypto';
import { mkdir, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { windowsPackageName } from '#shared/windowsPackage';
import { signRelease, type UpdateKey } from './sign';

export interface Release {
  /** The folder to copy onto the download host. */
  folder: string;
  version: string;
  key: UpdateKey;
}

const digest = (algorithm: string, data: Uint8Array, as: 'hex' | 'base64' = 'hex') =>
  createHash(algorithm).update(data).digest(as);

/** Returns the update channels of a version. Users of trial versions also get all others. */
const channelsOf = (version: string, stable: string) =>
  version.includes('-') ? ['beta'] : [stable, 'beta'];

/** Adds a package to the feed for installed copies on Windows. */
export async function publishForWindows(release: Release, data: Uint8Array): Promise<void> {
  const { version, key } = release;
  const folder = join(release.folder, 'velopack');
  const name = windowsPackageName(version);
  await mkdir(folder, { recursive: true });
  await writeFile(join(folder, name), data);
  await signRelease(join(folder, name), version, key);
  const asset = {
    PackageId: 'Kez',
    Version: version,
    Type: 'Full',
    FileName: name,
    SHA1: digest('sha1', data).toUpperCase(),
    SHA256: digest('sha256', data).toUpperCase(),
    Size: data.length,
    NotesMarkdown: '',
    NotesHtml: '',
  };
  for (const channel of channelsOf(version, 'win')) {
    await writeFile(join(folder, `releases.${channel}.json`), JSON.stringify({ Assets: [asset] }));
    // Some hosts answer with 403 if this file is missing. Copies would then wait for it forever.
    const rule = { version, percent: 100 };
    await writeFile(join(folder, `rollout.${channel}.json`), JSON.stringify(rule));
  }
}

/** Publishes the setup program for copies of the older installer, which update through it. */
export async function publishSetup(release: Release, data: Uint8Array): Promise<void> {
  const { version, key } = release;
  const folder = join(release.folder, 'velopack');
  const [tag, file] = [`v${version}`, `Kez-${version}-setup.exe`];
  await mkdir(join(folder, 'setup', tag), { recursive: true });
  await writeFile(join(folder, 'setup', tag, file), data);
  const signature = await signRelease(join(folder, 'setup', tag, file), version, key);
  const about = { version, tag, file, size: data.length };
  const manifest = { ...about, sha256: digest('sha256', data), signature };
  for (const channel of channelsOf(version, 'win')) {
    await writeFile(join(folder, `setup.${channel}.json`), JSON.stringify(manifest));
  }
}

/** The first version of the kernel in each macOS. Installed copies compare this, not macOS's own. */
const MAC_KERNELS: Readonly<Record<string, string>> = {
  '13.0': '22.0.0',
  '14.0': '23.0.0',
  '15.0': '24.0.0',
  '26.0': '25.0.0',
};

/**
 * Returns the oldest kernel on which a program for Macs runs, by its `Info.plist`. Throws if it
 * isn't known, because a wrong one would end the updates of every copy.
 */
export function oldestKernelOf(infoPlist: string): string {
  const [, system = 'nothing'] =
    /<key>LSMinimumSystemVersion<\/key>\s*<string>([^<]*)/.exec(infoPlist) ?? [];
  const kernel = MAC_KERNELS[system];
  if (!kernel) throw new Error(`Electron needs macOS ${system}, whose kernel is not in feed.ts.`);
  return kernel;
}

/**
 * Adds archives of the program, by name, to the feed for installed copies on Macs. Those with an
 * older kernel than `minimumSystemVersion` stay at their version.
 */
export async function publishForMac(
  release: Release,
  archives: Readonly<Record<string, Uint8Array>>,
  minimumSystemVersion?: string,
): Promise<void> {
  const { version, key } = release;
  const folder = join(release.folder, 'updates');
  await mkdir(folder, { recursive: true });
  const files = [];
  for (const [url, data] of Object.entries(archives)) {
    await writeFile(join(folder, url), data);
    // Put the signature into the feed: copies check it before they download the version.
    const signature = await signRelease(join(folder, url), version, key);
    files.push({ url, sha512: digest('sha512', data, 'base64'), size: data.length, signature });
  }
  const releaseDate = new Date().toISOString();
  const { url: path, sha512 } = files[0] ?? {};
  const list = { version, minimumSystemVersion, files, path, sha512, releaseDate };
  for (const channel of channelsOf(version, 'latest')) {
    // JSON is valid YAML.
    await writeFile(join(folder, `${channel}-mac.yml`), JSON.stringify(list, null, 2));
  }
}
