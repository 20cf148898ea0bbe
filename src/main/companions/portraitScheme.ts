import { readFile } from 'node:fs/promises';
import { setTimeout as sleep } from 'node:timers/promises';
import { type CustomScheme, protocol } from 'electron';
import { codeOf } from '#shared/codedError';
import { paths } from '../profile/paths';

const SAFE_FILE_RE = /^([A-Za-z0-9_-]+)\.png$/i;
/** A portrait may be requested while it is still being written. */
const PORTRAIT_READ_RETRIES = 12;
const PORTRAIT_READ_RETRY_DELAY_MS = 60;

const ANY_ORIGIN = { 'Access-Control-Allow-Origin': '*' };

export const PORTRAIT_SCHEME: CustomScheme = {
  scheme: 'kez-portrait',
  privileges: {
    standard: true,
    secure: true,
    supportFetchAPI: true,
    corsEnabled: true,
    stream: true,
  },
};

/** Serves "kez-portrait://local/NAME.png" from the active profile's portraits. */
export function registerPortraitProtocol(): void {
  protocol.handle(PORTRAIT_SCHEME.scheme, ({ url }) => servePortrait(url));
}

export async function servePortrait(url: string): Promise<Response> {
  const name = SAFE_FILE_RE.exec(fileNameOf(url))?.[1];
  if (!name) return new Response('bad request', { status: 400, headers: ANY_ORIGIN });
  try {
    const bytes = await readPortraitWithRetry(paths.portraitPath(name));
    // A new portrait has the same address, so it must not be cached.
    const headers = {
      ...ANY_ORIGIN,
      'Content-Type': 'image/png',
      'Cache-Control': 'no-cache, no-store, must-revalidate',
    };
    return new Response(new Uint8Array(bytes), { headers });
  } catch {
    return new Response('not found', { status: 404, headers: ANY_ORIGIN });
  }
}

function fileNameOf(url: string): string {
  try {
    return decodeURIComponent(new URL(url).pathname).split('/').at(-1) ?? '';
  } catch {
    return '';
  }
}

async function readPortraitWithRetry(path: string): Promise<Buffer> {
  for (let retries = PORTRAIT_READ_RETRIES; ; retries--) {
    try {
      return await readFile(path);
    } catch (error) {
      if (codeOf(error) !== 'ENOENT' || retries === 0) throw error;
    }
    await sleep(PORTRAIT_READ_RETRY_DELAY_MS);
  }
}
