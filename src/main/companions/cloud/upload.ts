import { readFile } from 'node:fs/promises';
import type { SupabaseClient } from '@supabase/supabase-js';
import type { Character } from '#shared/character';
import { codeOf } from '#shared/codedError';
import { currentSession, getAuthedClient } from '../../hosted/client';
import { isCloudWriteAllowed } from '../../hosted/cloudWrites';
import { Listeners } from '../../service/listeners';
import { logger } from '../../service/log';
import { getCharacter, patchCharacter } from '../characters';
import { requestPortraitThumb } from '../world/thumbnails';
import { hasOwnSkin, type ImageKind, imagePath, uploadCharacterAsset } from './characterImages';
import { upsertCharacter } from './characterRows';

const imagesSent = new Listeners<string>('images in the cloud');
/** Tells whose pictures have just reached the cloud. */
export const onImagesSent = imagesSent.add.bind(imagesSent);

/** An account, with the means to write to its part of the cloud. */
export interface Writer {
  account: string;
  accessToken: string;
  client: SupabaseClient;
}

/** Null while this account may not be written to, or isn't the one that is signed in. */
export async function writerFor(account: string): Promise<Writer | null> {
  const session = (await isCloudWriteAllowed()) ? await currentSession() : null;
  if (session?.userId !== account) return null;
  const { accessToken } = session;
  return { account, accessToken, client: await getAuthedClient(accessToken) };
}

/** Uploads a companion of the account's profile. She counts as uploaded without her images too. */
export async function uploadCompanion(
  character: Character,
  writer: Writer,
): Promise<{ imageFailure?: Error }> {
  const { account, client } = writer;
  const public_id = await upsertCharacter(character, account, client);
  if (public_id && public_id !== character.public_id) {
    const noted = { scope: account, onlyHere: true };
    await patchCharacter(character.id, (it) => ({ ...it, public_id }), noted);
  }
  const kinds: ImageKind[] = hasOwnSkin(character) ? ['skin', 'portrait'] : ['portrait'];
  const sent: ImageKind[] = [];
  let imageFailure: Error | undefined;
  for (const kind of kinds) {
    try {
      if (await uploadImage(kind, character.id, writer)) sent.push(kind);
    } catch (error) {
      imageFailure = error as Error;
      logger.warn(`sync-queue: ${kind} upload for ${character.id} failed: ${imageFailure.message}`);
    }
  }
  if (sent.length > 0) {
    if (character.shared && sent.includes('portrait')) await requestPortraitThumb(character.id);
    // Other devices look for new images when the row is newer than the one they know. Images take
    // long, so she may have been changed by now, or be gone.
    const latest = await getCharacter(character.id, account);
    if (latest) await upsertCharacter(latest, account, client);
    imagesSent.notify(character.id);
  }
  return { imageFailure };
}

async function uploadImage(
  kind: ImageKind,
  characterId: string,
  { account: scope, accessToken, client }: Writer,
): Promise<boolean> {
  const bytes = await readFile(imagePath(kind, characterId, scope)).catch((error) => {
    if (codeOf(error) === 'ENOENT') return null;
    throw error;
  });
  if (!bytes?.length) return false;
  return uploadCharacterAsset({ kind, characterId, bytes, scope, accessToken, client });
}
