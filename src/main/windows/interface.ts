import { readFile } from 'node:fs/promises';
import { extname, join, sep } from 'node:path';
import { type CustomScheme, protocol } from 'electron';
import { lookup } from 'mrmime';
import { CLOUD_PICTURE } from '#shared/pages';
import { logger } from '../service/log';

const SCHEME = 'kez-page';
const FOLDER = join(import.meta.dirname, '../renderer');

/** Where the interface's page is. A page that comes from a file could read the user's others. */
export const INTERFACE_URL = `${SCHEME}://interface/index.html`;

export const INTERFACE_SCHEME: CustomScheme = {
  scheme: SCHEME,
  privileges: { standard: true, secure: true, supportFetchAPI: true, codeCache: true },
};

/**
 * Answers for the interface's files. `picture` answers for one from the cloud, by its address there;
 * `models` is where the recogniser comes from, and development runs may have popup sites without
 * https.
 */
export function serveInterface(
  popupSites: string[],
  picture: (address: string) => Promise<Response>,
  models: string[],
): void {
  const policy = [
    "default-src 'none'",
    // The speech recogniser, the pitch shifter and Live2D's runtime are compiled code.
    "script-src 'self' 'wasm-unsafe-eval'",
    "style-src 'self' 'unsafe-inline'",
    "font-src 'self'",
    // The skins that companions wear in games come from a server of this program, and the pictures
    // of what there is to play in Roblox from Roblox's.
    "img-src 'self' data: blob: kez-portrait: kez-room: http://127.0.0.1:* https://*.rbxcdn.com",
    "media-src 'self' blob: kez-clip:",
    "worker-src 'self'",
    ["connect-src 'self' blob: kez-room:", ...models].join(' '),
    // Links in a popup must get as far as its guard, which opens them outside.
    ['frame-src https:', ...popupSites].join(' '),
    "base-uri 'none'",
    "form-action 'none'",
  ].join('; ');

  protocol.handle(SCHEME, async ({ url }) => {
    const { pathname, searchParams } = new URL(url);
    if (pathname === `/${CLOUD_PICTURE}`) return picture(searchParams.get('from') ?? '');
    const file = fileOf(url);
    if (!file) return Response.error();
    try {
      const type = lookup(extname(file)) ?? 'application/octet-stream';
      const headers = { 'Content-Type': type, 'Content-Security-Policy': policy };
      return new Response(new Uint8Array(await readFile(file)), { headers });
    } catch (error) {
      logger.warn(`the interface lacks a file: ${(error as Error).message}`);
      return Response.error();
    }
  });
}

/** The file at an address of the interface; none outside its folder has one. */
export function fileOf(url: string): string | undefined {
  const file = join(FOLDER, decodeURIComponent(new URL(url).pathname));
  return file.startsWith(FOLDER + sep) ? file : undefined;
}
