import { type RefObject, useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { type ChatMessage, isWritten } from '#shared/chatMessage';
import { openReplay, type PlayedGame } from '../chess/replays';
import { Button } from '../components/Button';
import { ArrowIcon } from '../components/icons';
import { useT } from '../i18n/lang';
import { useGameStatus } from '../stores/companions';
import styles from './ChatLog.module.css';
import { loadOlder, sendAgain, useChat, useIsUnanswered } from './chatStore';
import { type Quote, writeDraft } from './drafts';
import { FirstMomentCard } from './FirstMomentCard';
import { joinCode } from './joinCode';
import { MessageList } from './MessageList';
import { CopiedId, type Role, type RowTools, type Speakers } from './MessageRow';

/** Load older lines when the user scrolls this close to the top. */
const LOAD_OLDER_THRESHOLD_PX = 120;
const SCROLLBAR_LINGERS_MS = 700;
const COPIED_MS = 1200;
/** After this time, the typing line says that it takes longer. */
const LATE_MS = 8000;

interface ChatLogProps {
  /** The scrolling element. */
  list: RefObject<HTMLDivElement | null>;
  characterId: string;
  speakers: Speakers;
  onOpenCard: (role: Role) => void;
}

/**
 * The messages of a chat. The scroll position counts from the bottom, so older lines don't move the
 * view.
 */
export function ChatLog({ list, characterId, speakers, onOpenCard }: ChatLogProps) {
  const t = useT();
  const messages = useChat(characterId, (chat) => chat.messages);
  const doing = useChat(characterId, (chat) => chat.doing);
  const unanswered = useIsUnanswered(characterId);
  const rows = useMemo(() => joinCode(messages.filter(isWritten)), [messages]);
  const { isScrolledUp, hasMissed, onScroll } = useScrolling(list, characterId, messages);
  const { copiedId, onCopy } = useCopy();
  const tools = useMemo<RowTools>(() => {
    const onReply = ({ role, text }: ChatMessage) => {
      const replyTo: Quote = { role: role === 'user' ? role : 'companion', text };
      writeDraft(characterId, { replyTo });
    };
    const onReplay = (game: PlayedGame) => openReplay(characterId, game);
    return { speakers, onCopy, onReply, onReplay, onOpenCard };
  }, [characterId, speakers, onCopy, onOpenCard]);
  const { name } = speakers.companion;
  const isPaused = useGameStatus(characterId)?.paused;

  return (
    <div className={styles.log}>
      <div ref={list} className={styles.scroller} onScroll={onScroll}>
        <div className={styles.talk}>
          {rows.length === 0 && !doing && (
            <p className={styles.empty}>
              {t('This is the beginning of your conversation with {name}. Say hi.', { name })}
            </p>
          )}
          <CopiedId value={copiedId}>
            {rows.length > 0 && (
              // Redraw all times after a change of the time zone.
              <MessageList key={new Date().getTimezoneOffset()} rows={rows} tools={tools} />
            )}
          </CopiedId>
          {unanswered && (
            <p className={styles.again}>
              {rows.findLast(({ event }) => !event)?.role === 'user' && t('Not answered')}
              <Button kind="soft" size="sm" onClick={() => sendAgain(characterId)}>
                {t('Try again')}
              </Button>
            </p>
          )}
          <FirstMomentCard characterId={characterId} name={name} />
        </div>
      </div>
      {isScrolledUp && (
        <Button
          kind={hasMissed ? 'primary' : 'secondary'}
          className={styles.toEnd}
          icon={<ArrowIcon dir="down" />}
          aria-label={t('Go to the latest messages')}
          onClick={() => list.current?.scrollTo({ top: 0 })}
        />
      )}
      <div className={styles.status}>
        <p role="status" className={isPaused ? '' : styles.typing}>
          {doing === 'typing' &&
            (isPaused ? (
              t('{name} is paused, and answers once you press Pause again.', { name })
            ) : (
              <Typing key={messages.at(-1)?.id} name={name} />
            ))}
        </p>
        <p role="status">{copiedId && t('Copied to clipboard')}</p>
      </div>
    </div>
  );
}

function Typing({ name }: { name: string }) {
  const t = useT();
  const [isLate, setLate] = useState(false);
  useEffect(() => {
    const timer = setTimeout(setLate, LATE_MS, true);
    return () => clearTimeout(timer);
  }, []);
  return isLate
    ? t('{name} is taking longer than usual…', { name })
    : t('{name} is typing…', { name });
}

function useScrolling(
  list: ChatLogProps['list'],
  characterId: string,
  messages: readonly ChatMessage[],
) {
  const [isScrolledUp, setScrolledUp] = useState(false);
  const lastId = messages.at(-1)?.id;
  const [seenId, setSeenId] = useState(lastId);
  if (!isScrolledUp && seenId !== lastId) setSeenId(lastId);
  const fade = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(fade.current), []);

  // biome-ignore lint/correctness/useExhaustiveDependencies: `list` is a ref and never changes
  const loadOlderNearTop = useCallback(() => {
    if (!list.current) return;
    const { scrollHeight, clientHeight, scrollTop } = list.current;
    if (scrollHeight - clientHeight + scrollTop > LOAD_OLDER_THRESHOLD_PX) return;
    void loadOlder(characterId);
  }, [characterId]);

  // One page may be too short to fill the view.
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs again after each change of `messages`
  useEffect(loadOlderNearTop, [loadOlderNearTop, messages]);

  const ownId = messages.findLast(({ role }) => role === 'user')?.id;
  // biome-ignore lint/correctness/useExhaustiveDependencies: scrolls to the end when the user sends a line
  useEffect(() => void list.current?.scrollTo({ top: 0 }), [ownId]);

  const onScroll = () => {
    const { current } = list;
    if (!current) return;
    setScrolledUp(-current.scrollTop > current.clientHeight / 2);
    current.dataset.scrolling = '';
    clearTimeout(fade.current);
    fade.current = setTimeout(() => delete current.dataset.scrolling, SCROLLBAR_LINGERS_MS);
    loadOlderNearTop();
  };
  return { isScrolledUp, hasMissed: lastId !== seenId, onScroll };
}

function useCopy() {
  const [copiedId, setCopiedId] = useState<string>();
  useEffect(() => {
    if (!copiedId) return;
    const timer = setTimeout(setCopiedId, COPIED_MS);
    return () => clearTimeout(timer);
  }, [copiedId]);
  const onCopy = useCallback(({ id, text }: ChatMessage) => {
    navigator.clipboard.writeText(text).then(
      () => setCopiedId(id),
      () => {},
    );
  }, []);
  return { copiedId, onCopy };
}
