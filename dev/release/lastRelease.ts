import type { ReleaseStatement } from '#shared/releaseSignature';
import { readSigned, type UpdateKey } from './sign';

/**
 * Throws if installed copies would refuse a release with this key, or with this publisher of its
 * Windows programs. Compares them with the release on the download host.
 */
export async function checkLastRelease(
  host: string,
  key: UpdateKey,
  publisher?: string,
): Promise<void> {
  const [forWindows, forMac] = [await windowsSignature(host), await macSignature(host)];
  if (!forWindows && !forMac) {
    console.log(
      `${host} has no release yet. Copies that look for updates elsewhere won't find it.`,
    );
  }
  for (const signature of [forWindows, forMac].filter((it) => it !== undefined)) {
    const last = readSigned(signature, key);
    if (!last) {
      throw new Error('Installed copies would refuse this release: KEZ_UPDATE_SECRET has changed.');
    }
    if (signature === forWindows && publisher !== undefined) checkPublisher(last, publisher);
  }
}

function checkPublisher({ version, publisher: last }: ReleaseStatement, publisher: string): void {
  if (!last || last === publisher) return;
  const name = publisher ? `"${publisher}"` : 'nobody';
  throw new Error(
    `Installed copies would refuse this release: ${version} is signed by "${last}", and this by ${name}.`,
  );
}

// The beta channel always has the latest version.

async function windowsSignature(host: string): Promise<string | undefined> {
  const list = await read(`${host}/velopack/releases.beta.json`);
  return list && read(`${host}/velopack/${JSON.parse(list).Assets[0].FileName}.sig`);
}

async function macSignature(host: string): Promise<string | undefined> {
  const list = await read(`${host}/updates/beta-mac.yml`);
  return list && JSON.parse(list).files[0].signature;
}

/** Returns a file of the download host, or undefined if it doesn't exist. */
async function read(url: string): Promise<string | undefined> {
  const answer = await fetch(url, { cache: 'no-store' }).catch(({ cause }: Error) => {
    throw new Error(
      `${url} can't be reached, where installed copies would look for updates: ${cause}`,
    );
  });
  // If a file is missing, some hosts answer with 403 or with a web page.
  const isPage = answer.headers.get('content-type')?.startsWith('text/html');
  if (answer.ok && !isPage) return answer.text();
  if (answer.status < 500) return undefined;
  throw new Error(`${url}: HTTP ${answer.status}`);
}
