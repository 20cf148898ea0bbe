import { useShallow } from 'zustand/react/shallow';
import type { Character } from '#shared/character';
import type { ChatPreview } from '#shared/chatMessage';
import { MAX_COMPANION_SLOTS } from '#shared/limits';
import { chatPreviewFor, useChatStore } from '../chat/chatStore';
import { type PresenceOf, presenceOf, withPreview } from '../chat/Presence';
import { useMinuteTick } from '../components/minuteTick';
import { useDataStore } from '../stores/dataStore';
import { useHomeCompanions } from '../stores/party';

export interface PartyMember {
  companion: Character;
  /** The last message of the companion's chat. */
  preview?: ChatPreview;
  presence: PresenceOf;
}

/** Returns the companions on the home screen with their status, updated every minute. */
export function useParty(): PartyMember[] {
  const companions = useHomeCompanions().slice(0, MAX_COMPANION_SLOTS);
  const summons = useDataStore((state) => state.summons);
  const previews = useChatStore(
    useShallow((state) => companions.map(({ id }) => chatPreviewFor(state, id))),
  );
  useMinuteTick();
  return companions.map((companion, i) => {
    const preview = previews[i];
    const presence = presenceOf(withPreview(companion, preview), summons[companion.id]);
    return { companion, preview, presence };
  });
}
