import { parseRoomManifest } from '#shared/rooms/manifest';
import cozy from '../../resources/kezlink-packs/cozy/manifest.json?url';

const packs = cozy.slice(0, cozy.lastIndexOf('cozy/'));

/** Reads a furniture pack from its folder. */
export async function readPack(id: string) {
  const manifest = parseRoomManifest(await (await fetch(`${packs}${id}/manifest.json`)).json());
  if (!manifest) throw new Error(`The manifest of ${id} is refused.`);
  const resolveUrl = (path: string) =>
    packs + (path.startsWith('_shared/') ? path : `${id}/${path}`);
  return { manifest, resolveUrl };
}
