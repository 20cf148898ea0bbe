import { net } from 'electron';
import type { AvatarList } from '#shared/faces/avatarLibrary';
import { onProfileEnd } from '../../service/endings';
import { parseAvatarList } from './format';
import { ask, LibraryError, refusal } from './service';

const LIST_TTL_MS = 60_000;

/** The last list of each companion; `null` for those without a library. */
const known = new Map<string, { list: AvatarList | null; at: number }>();
onProfileEnd('avatar libraries', () => known.clear());

export const knownList = (characterId: string) => known.get(characterId)?.list ?? null;

/** Makes the next reader ask the service again. */
export function outdateList(characterId: string): void {
  const last = known.get(characterId);
  if (last) last.at = 0;
}

/**
 * Returns a companion's library. A list that is less than a minute old is reused unless `fresh`.
 */
export async function readList(
  characterId: string,
  { fresh = false } = {},
): Promise<AvatarList | null> {
  const last = known.get(characterId);
  if (last && !fresh && Date.now() - last.at < LIST_TTL_MS) return last.list;
  if (!net.isOnline()) {
    if (last) return last.list;
    throw new LibraryError('offline');
  }
  const answer = await ask('GET', characterId);
  const isNone = answer.status === 404 || answer.status === 403;
  if (!isNone && answer.status !== 200) throw refusal(answer);
  const list = isNone ? null : parseAvatarList(answer.body);
  known.set(characterId, { list, at: Date.now() });
  return list;
}
