import { mkdtemp, readFile, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join, normalize } from 'node:path';
import { Hono } from 'hono';
import { publishForMac, publishForWindows } from '../release/feed';
import { newUpdateKey } from '../release/sign';
import { type ProgramFiles, packForWindows } from '../release/windowsPackage';
import { MIRROR_PATH } from './speechPacks';

/** The web site's information on the latest version. */
interface Policy {
  version: string;
  changelog?: string;
  apply?: 'now' | 'on-restart';
  minSupported?: string;
  downloadUrl?: string;
}

const POLICIES = [
  ['/version.json', 'stable'],
  ['/version-beta.json', 'beta'],
] as const;

/** New versions of the program: the feeds of the download host, and the files on the web site. */
export class Releases {
  /** The key that signs these versions. The program accepts it if its build has none. */
  readonly key = newUpdateKey();
  /**
   * `version.json` and `version-beta.json` of the web site. Neither exists until a test sets it.
   */
  readonly policies: { stable?: Policy; beta?: Policy } = {};
  private folder?: Promise<string>;

  /**
   * Publishes a signed version for Windows and macOS, with the test's files as its program. Returns
   * the folder, in which a test can damage a feed.
   */
  async publish(
    version: string,
    files: ProgramFiles = { 'Kez.exe': Buffer.from(version) },
  ): Promise<string> {
    this.folder ??= mkdtemp(join(tmpdir(), 'kez-releases-'));
    const folder = await this.folder;
    const release = { folder, version, key: this.key };
    const data = await packForWindows(files, version);
    await publishForWindows(release, data);
    await publishForMac(release, {
      [`Kez-${version}-mac-x64.zip`]: data,
      [`Kez-${version}-mac-arm64.zip`]: data,
    });
    return folder;
  }

  routes(): Hono {
    const app = new Hono();
    for (const [path, channel] of POLICIES) {
      app.get(path, (c) => {
        const policy = this.policies[channel];
        return policy ? c.json(policy) : c.notFound();
      });
    }
    app.get(`${MIRROR_PATH}/:feed{updates|velopack}/:file{.+}`, async (c, next) => {
      const path = normalize(join('/', c.req.param('feed'), c.req.param('file')));
      const file = this.folder && (await readFile(join(await this.folder, path)).catch(() => null));
      return file ? new Response(file) : next();
    });
    return app;
  }

  async close(): Promise<void> {
    if (this.folder) await rm(await this.folder, { recursive: true, force: true });
  }
}
