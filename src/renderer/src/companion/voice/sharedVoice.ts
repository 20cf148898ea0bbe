import { useEffect, useState } from 'react';
import type { PoolVoice } from '#shared/voice/voices';
import { kez } from '../../link/kez';

/** A choice counts as long as the voice can still be had. */
export const validSharedVoice = (stored: string | null, pool: readonly PoolVoice[]) =>
  stored && pool.some(({ id }) => id === stored) ? stored : null;

export const effectiveSharedVoice = (
  stored: string | null,
  defaultId: string | null,
  pool: readonly PoolVoice[],
): string | null => validSharedVoice(stored, pool) ?? defaultId;

export const poolVoiceLabel = (id: string | null, pool: readonly PoolVoice[]): string | null =>
  pool.find((voice) => voice.id === id)?.label ?? null;

/** The voices that stand in for one of the user's own, and which of them is closest. */
export function useSharedVoiceInfo(characterId: string, ownGender?: string) {
  const [pool, setPool] = useState<PoolVoice[]>([]);
  const [defaultId, setDefaultId] = useState<string | null>(null);
  useEffect(() => {
    kez.voiceListVoices().then(setPool, () => {});
  }, []);
  useEffect(() => {
    let isOver = false;
    setDefaultId(null);
    kez.voiceSharedDefault({ characterId, ...(ownGender && { ownGender }) }).then(
      ({ voiceId }) => isOver || setDefaultId(voiceId),
      () => {},
    );
    return () => {
      isOver = true;
    };
  }, [characterId, ownGender]);
  return { pool, defaultId };
}
