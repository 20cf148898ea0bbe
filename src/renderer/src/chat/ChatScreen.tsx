import { useCallback, useEffect, useMemo, useRef, useState, useSyncExternalStore } from 'react';
import type { Character } from '#shared/character';
import { isWritten } from '#shared/chatMessage';
import { useMinuteTick } from '../components/minuteTick';
import { PixelPortrait } from '../components/PixelPortrait';
import { UserFace } from '../components/UserFace';
import { Failure } from '../errors/Failure';
import { useT } from '../i18n/lang';
import { kez } from '../link/kez';
import { useCompanion, useGameStatus } from '../stores/companions';
import { useDataStore } from '../stores/dataStore';
import { usePlayInSight } from '../stores/playing';
import { usePreference } from '../stores/preferences';
import { ChatLog } from './ChatLog';
import styles from './ChatScreen.module.css';
import { ChatSkeleton } from './ChatSkeleton';
import { ChatTopBar } from './ChatTopBar';
import { Composer } from './Composer';
import { chatPreviewFor, closeChat, loadChat, useChat, useChatStore } from './chatStore';
import { faceImage } from './faceImage';
import { GamePane, useGameLayout } from './GamePane';
import type { Role, Speakers } from './MessageRow';
import { type PresenceOf, presenceOf, withPreview } from './Presence';
import { ProfilePanel } from './ProfilePanel';
import { PANES } from './panes';

/** The chat with one companion. */
export default function ChatScreen({ characterId }: { characterId: string }) {
  const t = useT();
  const character = useCompanion(characterId);
  const summon = useGameStatus(characterId);
  const preview = useChatStore((state) => chatPreviewFor(state, characterId));
  const speakers = useSpeakers(character);
  const play = usePlayInSight(characterId);
  const pane = play && PANES[play.game];
  const { card, isOver, openCard, closeCard } = useCard(pane !== undefined);
  const shared = useGameLayout();
  const isChatHidden = pane !== undefined && shared.isChatHidden;
  const unread = useUnread(characterId, isChatHidden);
  useMinuteTick();
  useEffect(() => {
    // Fetch changes from other computers. Without a connection, nothing changes.
    kez.charsOpenPrepare(characterId).catch(() => {});
  }, [characterId]);
  const presence: PresenceOf = character
    ? presenceOf(withPreview(character, preview), summon)
    : { category: 'idle', label: t('Idle') };

  return (
    <div className={styles.screen}>
      <section className={styles.chat}>
        {!(pane && shared.isFull) && (
          <ChatTopBar
            characterId={characterId}
            companion={speakers.companion}
            publicId={character?.public_id}
            presence={presence}
            cardOpen={card === 'companion'}
            onOpenCard={() => openCard('companion')}
          />
        )}
        <div className={styles.column}>
          {pane && <GamePane play={play} pane={pane} shared={shared} unread={unread} />}
          <div className={styles.talk} hidden={isChatHidden}>
            <div className={styles.words}>
              <Conversation
                key={characterId}
                characterId={characterId}
                speakers={speakers}
                onOpenCard={openCard}
              />
            </div>
            {pane && character && <SmallPortrait companion={character} />}
          </div>
        </div>
      </section>
      {card && (
        <ProfilePanel
          card={card}
          speakers={speakers}
          character={character}
          presence={presence}
          isOver={isOver}
          onClose={closeCard}
        />
      )}
    </div>
  );
}

/** The companion's portrait beside the messages, while a game replaces her profile card. */
function SmallPortrait({ companion: { id, name, portrait_image } }: { companion: Character }) {
  const isBusy = useChat(id, (chat) => chat.doing !== null);
  return (
    <PixelPortrait
      seed={id + name}
      portraitImage={portrait_image}
      looksDown={isBusy}
      className={styles.seat}
      aria-hidden
    />
  );
}

/** Whether the companion has written since the chat was hidden. */
function useUnread(characterId: string, isHidden: boolean): boolean {
  const lastId = useChat(
    characterId,
    ({ messages }) => messages.findLast((row) => row.role === 'companion' && isWritten(row))?.id,
  );
  const [seen, setSeen] = useState({ characterId, id: lastId });
  const isOtherChat = seen.characterId !== characterId;
  const isNew = isOtherChat || seen.id !== lastId;
  // The first messages that load aren't new.
  const isSeen = !isHidden || isOtherChat || seen.id === undefined;
  if (isNew && isSeen) setSeen({ characterId, id: lastId });
  return isNew && !isSeen;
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
  // biome-ignore lint/correctness/useExhaustiveDependencies: loads again after the chat was forgotten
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

/** Returns names and faces. They are memoised because every row shows them. */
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

const narrowWindow = matchMedia('(width < 800px)');

/**
 * Returns whose profile card is open. Beside the chat, that choice is saved. Over the chat, as in a
 * narrow window or beside a game, it isn't.
 */
function useCard(isPlaying: boolean) {
  const [side, setSide] = useState<Role>('companion');
  const isNarrow = useSyncExternalStore(
    (listener) => {
      narrowWindow.addEventListener('change', listener);
      return () => narrowWindow.removeEventListener('change', listener);
    },
    () => narrowWindow.matches,
  );
  const besideState = usePreference('chat_panel_hidden');
  const overState = useState(true);
  const isOver = isNarrow || isPlaying;
  const [hidden, setHidden] = isOver ? overState : besideState;
  const card = hidden ? null : side;
  // Every row gets `openCard`, so keep its identity.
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
  return { card, isOver, openCard, closeCard: () => setHidden(true) };
}
