import { readFile } from 'node:fs/promises';
import { extname, join, sep } from 'node:path';
import { type CustomScheme, protocol } from 'electron';
import { lookup } from 'mrmime';
import { logger } from '../service/log';

const SCHEME = 'kez-page';
const FOLDER = join(import.meta.dirname, '../renderer');

/** Where the interface's page is. A page that comes from a file could read the user's others. */
export const INTERFACE_URL = `${SCHEME}://interface/index.html`;

export const INTERFACE_SCHEME: CustomScheme = {
  scheme: SCHEME,
  privileges: { standard: true, secure: true, supportFetchAPI: true, codeCache: true },
};

interface Options {
  /** Answers for pictures, by the first part of their address. */
  pictures: Readonly<Record<string, (address: URL) => Promise<Response>>>;
  /** Development runs may have some without https. */
  popupSites?: readonly string[];
  /** Where the speech recogniser comes from. */
  models?: readonly string[];
}

/** Answers for the interface's files, and for the pictures that it can't fetch by itself. */
export function serveInterface({ pictures, popupSites = [], models = [] }: Options): void {
  const policy = [
    "default-src 'none'",
    // The speech recogniser, the pitch shifter and Live2D's runtime are compiled code.
    "script-src 'self' 'wasm-unsafe-eval'",
    "style-src 'self' 'unsafe-inline'",
    "font-src 'self'",
    // Roblox has pictures of what there is to play.
    "img-src 'self' data: blob: kez-portrait: kez-room: https://*.rbxcdn.com",
    "media-src 'self' blob: kez-clip:",
    "worker-src 'self'",
    ["connect-src 'self' blob: kez-room:", ...models].join(' '),
    // Links in a popup must get as far as its guard, which opens them outside.
    ['frame-src https:', ...popupSites].join(' '),
    "base-uri 'none'",
    "form-action 'none'",
  ].join('; ');

  protocol.handle(SCHEME, async ({ url }) => {
    const address = new URL(url);
    const [, folder = ''] = address.pathname.split('/');
    if (Object.hasOwn(pictures, folder)) return pictures[folder]?.(address) ?? Response.error();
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
