import { readFile } from 'node:fs/promises';
import type { AvatarList } from '#shared/faces/avatarLibrary';
import { getCharacter } from '../../companions/characters';
import { downloadCapped, isSecureUrl } from '../../hosted/transfers';
import { paths } from '../../profile/paths';
import { sniffAvatarImage } from '../../service/imageFacts';
import { loggerFor } from '../../service/log';
import { sha256Of } from '../../service/sha256';
import { ask, refusal } from './service';
import { trackUpload } from './upload';

const CARD_MAX_BYTES = 10 * 1024 * 1024;

/** Refusals after which the service takes the picture later, or has none to take. */
const HARMLESS_REFUSALS = new Set(['card_changed', 'no_card', 'card_conflict', 'busy']);

const logger = loggerFor('avatars');

/** Reads a companion's portrait, if the service can use it as her card picture. */
async function readCard(characterId: string): Promise<Uint8Array | null> {
  const portrait = (await getCharacter(characterId))?.portrait_image;
  const [name] = /^[\w-]+(?=\.png$)/.exec(portrait ?? '') ?? [];
  const bytes = name
    ? await readFile(paths.portraitPath(name))
    : isSecureUrl(portrait) && (await downloadCapped(portrait, CARD_MAX_BYTES));
  return bytes && bytes.length <= CARD_MAX_BYTES && sniffAvatarImage(bytes) ? bytes : null;
}

/** Returns the hash of the card picture if the library doesn't have it yet, otherwise `null`. */
export async function newCard(characterId: string, list: AvatarList): Promise<string | null> {
  const card = await readCard(characterId).catch(() => null);
  const sha256 = card && sha256Of(card);
  return list.avatars.some((avatar) => avatar.source === 'card' && avatar.sha256 === sha256)
    ? null
    : sha256;
}

/** Adds the card picture to the library. The service already has the file. */
export async function commitCard(characterId: string, sha256: string): Promise<boolean> {
  const order = { kind: 'portrait', source: 'card', sha256 };
  const answer = await ask('POST', `${characterId}/commit`, order);
  if (answer.status === 200) {
    trackUpload(characterId, { kind: 'portrait', source: 'card', dedupe: true });
  }
  if (answer.status === 200 || answer.status === 202) return true;
  const error = refusal(answer);
  if (!HARMLESS_REFUSALS.has(error.code)) throw error;
  logger.info(`card row not rebuilt (${error.code})`);
  return false;
}
