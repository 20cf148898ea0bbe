import { createHash } from 'node:crypto';
import { cp, readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { GAME_IDS } from '#shared/games/names';
import { PACKS_FOLDER } from '../makePack';
import type { Release } from './feed';

/**
 * Publishes the game packs. Returns the digest of their list, which contains the digests of all
 * packs. The program accepts no others.
 */
export async function publishGamePacks({ folder, version }: Release): Promise<string> {
  await import('../packs');
  const list = await readFile(join(PACKS_FOLDER, `game-packs-${version}.json`));
  const { packs } = JSON.parse(list.toString()) as { packs: { game: string }[] };
  if (packs.length < GAME_IDS.length) throw new Error('A release needs the packs of all games.');
  const channel = version.includes('-') ? 'beta' : 'stable';
  await cp(PACKS_FOLDER, join(folder, 'updates', channel), { recursive: true });
  return createHash('sha256').update(list).digest('hex');
}
