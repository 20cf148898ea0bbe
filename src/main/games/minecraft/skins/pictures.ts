import { MINECRAFT_PICTURE } from '#shared/pages';
import { readSkinPng } from '../../../companions/skins/store';
import { readItemIcon } from './itemIcons';

const SKIN_PATH = /^\/skins\/(\w{1,16})\.png(?:\?(.*))?$/;
const ITEM_PATH =
  /^\/mcassets\/(latest|\d{1,2}(?:\.\d{1,3}){0,2})\/item\/([a-z0-9_]{1,64})\.png(?:\?|$)/;

export const isSkinPath = (path: string): boolean => SKIN_PATH.test(path);

interface Picture {
  png: Buffer;
  caching: string;
}

/** Returns the skin or item picture at a path, or `null`. */
export async function readPicture(path: string): Promise<Picture | null> {
  const [, username, query] = SKIN_PATH.exec(path) ?? [];
  if (username) {
    const png = await readSkinPng(username, new URLSearchParams(query).get('sha'));
    return png && { png, caching: 'no-store' };
  }
  const [, version, item] = ITEM_PATH.exec(path) ?? [];
  const png = version && item ? await readItemIcon(version, item) : null;
  return png && { png, caching: 'public, max-age=31536000, immutable' };
}

/** Answers our own pages. Browsers block their requests to local servers. */
export async function serveMinecraftPicture({ pathname, search }: URL): Promise<Response> {
  const picture = await readPicture(pathname.replace(`/${MINECRAFT_PICTURE}`, '') + search);
  if (!picture) return new Response('not found', { status: 404 });
  const headers = { 'Content-Type': 'image/png', 'Cache-Control': picture.caching };
  return new Response(new Uint8Array(picture.png), { headers });
}
