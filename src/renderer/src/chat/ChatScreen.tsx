import { useCallback, useEffect, useMemo, useRef, useState, useSyncExternalStore } from 'react';
import type { Character } from '#shared/character';
import { useMinuteTick } from '../components/minuteTick';
import { PixelPortrait } from '../components/PixelPortrait';
import { UserFace } from '../components/UserFace';
import { Failure } from '../errors/Failure';
import { useT } from '../i18n/lang';
import { kez } from '../link/kez';
import { useCompanion } from '../stores/companions';
import { useDataStore } from '../stores/dataStore';
import { usePreference } from '../stores/preferences';
import { ChatLog } from './ChatLog';
import styles from './ChatScreen.module.css';
import { ChatSkeleton } from './ChatSkeleton';
import { ChatTopBar } from './ChatTopBar';
import { Composer } from './Composer';
import { chatPreviewFor, closeChat, loadChat, useChat, useChatStore } from './chatStore';
import { faceImage } from './faceImage';
import type { Role, Speakers } from './MessageRow';
import { type PresenceOf, presenceOf, withPreview } from './Presence';
import { ProfilePanel } from './ProfilePanel';

/** The written talk with one companion. */
export default function ChatScreen({ characterId }: { characterId: string }) {
  const t = useT();
  const character = useCompanion(characterId);
  const summon = useDataStore(({ summons }) => summons[characterId]);
  const preview = useChatStore((state) => chatPreviewFor(state, characterId));
  const speakers = useSpeakers(character);
  const { card, openCard, closeCard } = useCard();
  useMinuteTick();
  useEffect(() => {
    // Another computer may have changed her since; without a connection she stays as she is.
    kez.charsOpenPrepare(characterId).catch(() => {});
  }, [characterId]);
  const presence: PresenceOf = character
    ? presenceOf(withPreview(character, preview), summon)
    : { category: 'idle', label: t('Idle') };

  return (
    <div className={styles.screen}>
      <section className={styles.chat}>
        <ChatTopBar
          characterId={characterId}
          companion={speakers.companion}
          publicId={character?.public_id}
          presence={presence}
          cardOpen={card === 'companion'}
          onOpenCard={() => openCard('companion')}
        />
        <Conversation
          key={characterId}
          characterId={characterId}
          speakers={speakers}
          onOpenCard={openCard}
        />
      </section>
      {card && (
        <ProfilePanel
          card={card}
          speakers={speakers}
          character={character}
          presence={presence}
          onClose={closeCard}
        />
      )}
    </div>
  );
}

interface ConversationProps {
  characterId: string;
  speakers: Speakers;
  onOpenCard: (role: Role) => void;
}

function Conversation({ characterId, speakers, onOpenCard }: ConversationProps) {
  const t = useT();
  const list = useRef<HTMLDivElement>(null);
  const loaded = useChat(characterId, (chat) => chat.loaded);
  const failure = useChat(characterId, (chat) => chat.failure);
  // biome-ignore lint/correctness/useExhaustiveDependencies: again once the chat was forgotten
  useEffect(() => {
    void loadChat(characterId);
    return () => closeChat(characterId);
  }, [characterId, loaded]);

  const fallback = t("This conversation couldn't be loaded.");
  return (
    <>
      {failure ? (
        <Failure error={failure} fallback={fallback} onRetry={() => loadChat(characterId)} />
      ) : loaded ? (
        <ChatLog
          list={list}
          characterId={characterId}
          speakers={speakers}
          onOpenCard={onOpenCard}
        />
      ) : (
        <ChatSkeleton />
      )}
      <Composer
        list={list}
        characterId={characterId}
        speakers={speakers}
        disabled={failure !== null}
      />
    </>
  );
}

/** Names and faces, the same objects as long as they look the same: every row shows them. */
function useSpeakers(character?: Character): Speakers {
  const t = useT();
  const userName = useDataStore((state) => state.userName) || t('You');
  const userPicture = useDataStore((state) => state.userPicture);
  const { id = '', name = t('Companion'), portrait_image = null } = character ?? {};
  return useMemo(() => {
    const seed = id + name;
    const portrait = (
      <PixelPortrait
        seed={seed}
        portraitImage={portrait_image}
        fallbackImage={faceImage(seed)}
        size={34}
        round
        aria-hidden
      />
    );
    return {
      user: { name: userName, face: <UserFace picture={userPicture} size={34} /> },
      companion: { name, face: id ? portrait : <UserFace picture={null} size={34} /> },
    };
  }, [userName, userPicture, id, name, portrait_image]);
}

const narrow = matchMedia('(width < 800px)');

/**
 * Whose card stands beside the chat. That there is one outlives the program; where there is no room
 * for both, it lies over the chat for as long as somebody wants to see it.
 */
function useCard() {
  const [side, setSide] = useState<Role>('companion');
  const isNarrow = useSyncExternalStore(
    (listener) => {
      narrow.addEventListener('change', listener);
      return () => narrow.removeEventListener('change', listener);
    },
    () => narrow.matches,
  );
  const beside = usePreference('chat_panel_hidden');
  const over = useState(true);
  const [hidden, setHidden] = isNarrow ? over : beside;
  const card = hidden ? null : side;
  // Every row holds `openCard`, which therefore stays the same function.
  const shown = useRef(card);
  useEffect(() => {
    shown.current = card;
  });
  const openCard = useCallback(
    (role: Role) => {
      setSide(role);
      setHidden(shown.current === role);
    },
    [setHidden],
  );
  return { card, openCard, closeCard: () => setHidden(true) };
}
