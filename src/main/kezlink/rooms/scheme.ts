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

/** Answers for the pictures of all packs, to the pages of this process. */
export function registerKezlinkProtocol(): void {
  servePictures(async (pack, path) => {
    const { packPicture } = await import('./packs');
    return packPicture(pack, path);
  });
}

type Find = (pack: string, path: string) => Promise<string | null>;

/** Answers each address with the file that `find` has for that picture of a pack. */
export function servePictures(find: Find): void {
  // Pages read the pixels back.
  const anyOrigin = { 'Access-Control-Allow-Origin': '*' };
  protocol.handle(KEZLINK_ROOM_SCHEME, async ({ url }) => {
    try {
      const { hostname, pathname } = new URL(url);
      const file = await find(hostname, decodeURIComponent(pathname.slice(1)));
      if (file) {
        const headers = {
          ...anyOrigin,
          'Content-Type': lookup(extname(file)) ?? 'application/octet-stream',
          // A changed pack has new addresses.
          'Cache-Control': 'max-age=31536000, immutable',
        };
        return new Response(new Uint8Array(await readFile(file)), { headers });
      }
    } catch {
      // The address is damaged, or the file has vanished meanwhile.
    }
    return new Response('not found', { status: 404, headers: anyOrigin });
  });
}
