import { once } from 'node:events';
import { Worker } from 'node:worker_threads';
import { characterToSkin, type MadeSkin, type SkinSource, type SkinVariant } from 'mosaicer';
import type { Character } from '#shared/character';
import { isRecord } from '#shared/json';
import { errorName, loggerFor } from '../../service/log';

const MAX_PAINTING_MS = 60_000;

/** Returns slim arms for female characters, as in the game. */
export function skinVariantOf({ metadata }: Pick<Character, 'metadata'>): SkinVariant {
  const { lorewright_sheet: sheet } = metadata;
  return isRecord(sheet) && sheet.gender === 'female' ? 'slim' : 'classic';
}

/** Creates a skin in a thread, because the main process is busy with calls and games. */
export async function makeSkin(picture: Uint8Array, source: SkinSource): Promise<MadeSkin> {
  const thread = new Worker(new URL('./skinThread.js', import.meta.url), {
    workerData: { picture, source },
  });
  try {
    const signal = AbortSignal.timeout(MAX_PAINTING_MS);
    const [{ valid, skin }] = await once(thread, 'message', { signal });
    return { valid, skin: Buffer.from(skin) };
  } catch (error) {
    if (errorName(error) === 'AbortError') throw new Error('painting took too long');
    // Without a thread, it blocks the main process only for a moment.
    loggerFor('kez/skins').warn(`a skin is made without a thread: ${errorName(error)}`);
    return characterToSkin(picture, source);
  } finally {
    void thread.terminate();
  }
}

/** Returns a simple skin that is painted from a picture alone. */
export const paintFallbackSkin = async (picture: Uint8Array, variant: SkinVariant) =>
  (await makeSkin(picture, { branch: 'fallback', variant })).skin;
