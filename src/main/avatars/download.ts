import { cloudAvatarOf } from '#shared/character';
import { AVATAR_ZIP_MAX_BYTES, type AvatarManifest } from '#shared/faces/storedAvatar';
import { getCharacter } from '../companions/characters';
import { isSecureUrl } from '../hosted/transfers';
import { readUpTo } from '../service/readUpTo';
import { getAvatarManifest, importAvatarZip } from './store';

const TIMEOUT_MS = 180_000;

/** Downloads the avatar that a companion came with. */
export async function downloadAvatar(characterId: string): Promise<AvatarManifest> {
  const character = await getCharacter(characterId);
  const url = character && cloudAvatarOf(character)?.url;
  if (!isSecureUrl(url)) throw new Error('character has no cloud avatar');
  const expected = await getAvatarManifest(characterId);
  const response = await fetch(url, { signal: AbortSignal.timeout(TIMEOUT_MS) });
  if (!response.ok) throw new Error(`avatar download failed: ${response.status}`);
  const zip = await readUpTo(response.body ?? [], AVATAR_ZIP_MAX_BYTES);
  if (!zip) throw new Error('avatar zip too large');
  return importAvatarZip(characterId, zip, { expected });
}
