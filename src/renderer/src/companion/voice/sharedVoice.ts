import { useEffect, useState } from 'react';
import type { PoolVoice } from '#shared/voice/voices';
import { kez } from '../../link/kez';

/** Returns the stored choice if the voice is still offered. */
export const validSharedVoice = (stored: string | null, pool: readonly PoolVoice[]) =>
  stored && pool.some(({ id }) => id === stored) ? stored : null;

export const effectiveSharedVoice = (
  stored: string | null,
  defaultId: string | null,
  pool: readonly PoolVoice[],
): string | null => validSharedVoice(stored, pool) ?? defaultId;

export const poolVoiceLabel = (id: string | null, pool: readonly PoolVoice[]): string | null =>
  pool.find((voice) => voice.id === id)?.label ?? null;

/** Returns the voices that can replace one of the user's own, and the most similar one. */
export function useSharedVoiceInfo(characterId: string, ownGender?: string) {
  const [pool, setPool] = useState<PoolVoice[]>([]);
  const [defaultId, setDefaultId] = useState<string | null>(null);
  useEffect(() => {
    kez.voiceListVoices().then(setPool, () => {});
  }, []);
  useEffect(() => {
    let isCancelled = false;
    setDefaultId(null);
    kez.voiceSharedDefault({ characterId, ...(ownGender && { ownGender }) }).then(
      ({ voiceId }) => isCancelled || setDefaultId(voiceId),
      () => {},
    );
    return () => {
      isCancelled = true;
    };
  }, [characterId, ownGender]);
  return { pool, defaultId };
}
