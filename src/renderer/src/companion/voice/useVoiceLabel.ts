import { useEffect, useState } from 'react';
import type { Character } from '#shared/character';
import { libraryVoiceOf, NO_VOICE_ID, ownVoiceOf, sharedVoiceIdOf } from '#shared/voice/choice';
import type { PoolVoice } from '#shared/voice/voices';
import { useT } from '../../i18n/lang';
import { kez } from '../../link/kez';
import { poolVoiceLabel } from './sharedVoice';

/** Returns the name of a companion's voice. With `borrowed`, of the one that other users hear. */
export function useVoiceLabel({ metadata }: Character, borrowed = false): string {
  const t = useT();
  const [pool, setPool] = useState<PoolVoice[]>([]);
  useEffect(() => {
    kez.voiceListVoices().then(setPool, () => {});
  }, []);
  const { voiceId } = metadata;
  const ownVoice = ownVoiceOf(metadata);
  const inPool = (id: string | null) => poolVoiceLabel(id, pool) ?? t('A Kez voice');
  if (voiceId === NO_VOICE_ID) return t('No voice');
  if (borrowed && ownVoice) return inPool(sharedVoiceIdOf(metadata));
  if (typeof voiceId !== 'string') return t('Auto');
  return ownVoice?.name ?? libraryVoiceOf(metadata)?.name ?? inPool(voiceId);
}
