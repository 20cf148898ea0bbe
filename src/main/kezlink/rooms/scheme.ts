import { readFile } from 'node:fs/promises';
import { extname } from 'node:path';
import { type CustomScheme, protocol } from 'electron';
import { lookup } from 'mrmime';
import { KEZLINK_ROOM_SCHEME } from '#shared/rooms/pack';

export const KEZLINK_SCHEME_PRIVILEGES: CustomScheme = {
  scheme: KEZLINK_ROOM_SCHEME,
  privileges: {
    standard: true,
    secure: true,
    supportFetchAPI: true,
    corsEnabled: true,
    stream: true,
  },
};

/** Serves the pictures of all packs to the pages of this process. */
export function registerKezlinkProtocol(): void {
  servePictures(async (pack, path) => {
    const { packPicture } = await import('./packs');
    return packPicture(pack, path);
  });
}

type FindPicture = (pack: string, path: string) => Promise<string | null>;

/** Serves the files that `find` returns for the pictures of packs. */
export function servePictures(find: FindPicture): void {
  // Allow every origin, because pages read the pixels.
  const anyOrigin = { 'Access-Control-Allow-Origin': '*' };
  protocol.handle(KEZLINK_ROOM_SCHEME, async ({ url }) => {
    try {
      const { hostname, pathname } = new URL(url);
      const file = await find(hostname, decodeURIComponent(pathname.slice(1)));
      if (file) {
        const headers = {
          ...anyOrigin,
          'Content-Type': lookup(extname(file)) ?? 'application/octet-stream',
          // The address changes with the pack.
          'Cache-Control': 'max-age=31536000, immutable',
        };
        return new Response(new Uint8Array(await readFile(file)), { headers });
      }
    } catch {
      // The address is invalid, or the file was deleted in the meantime.
    }
    return new Response('not found', { status: 404, headers: anyOrigin });
  });
}
