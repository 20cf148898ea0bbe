import type { Character } from '#shared/character';
import { useT } from '../../i18n/lang';
import { useDataStore } from '../../stores/dataStore';
import type { VoiceState } from '../controller/state';
import { useVoiceStore } from '../controller/voiceStore';

/** A companion on the call. `character` is missing if she was deleted. */
export interface Caller {
  id: string;
  name: string;
  character?: Character;
}

export function useCallers(ids: readonly string[]): Caller[] {
  const t = useT();
  const characters = useDataStore((state) => state.characters);
  return ids.map((id) => {
    const character = characters.find((c) => c.id === id);
    return { id, name: character?.name ?? t('Companion'), character };
  });
}

/** Whether there is a call, or one is being connected. */
export const isInCall = ({ status, participants }: VoiceState): boolean =>
  participants.length > 0 && (status === 'live' || status === 'connecting');

export const useIsInCall = (): boolean => useVoiceStore(isInCall);
