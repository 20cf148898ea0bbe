import { createContext, type FocusEvent, memo, type ReactNode, useContext, useState } from 'react';
import type { ChatMessage } from '#shared/chatMessage';
import type { PlayedGame } from '../chess/replays';
import { Button } from '../components/Button';
import { CopyIcon, GamepadIcon, PhoneIcon, ReplyIcon } from '../components/icons';
import { TextButton } from '../components/TextButton';
import { useT } from '../i18n/lang';
import { commaList } from '../i18n/sentences';
import { ClipCard } from './ClipCard';
import type { ShownMessage } from './chatStore';
import { dayKey, fmtDay, fmtTime, fmtTimestamp } from './dates';
import { eventText } from './eventText';
import styles from './MessageRow.module.css';
import { MessageText } from './MessageText';
import { withoutMarks } from './messageParts';

export type Role = 'user' | 'companion';

/** The names and faces of both sides. */
export type Speakers = Readonly<Record<Role, { name: string; face: ReactNode }>>;

/** Shared by all rows, so keep its identity while nothing in it changes. */
export interface RowTools {
  speakers: Speakers;
  onCopy: (message: ChatMessage) => void;
  onReply: (message: ChatMessage) => void;
  onReplay: (game: PlayedGame) => void;
  onOpenCard: (role: Role) => void;
}

interface MessageRowProps {
  message: ShownMessage;
  before?: ChatMessage;
  tools: RowTools;
}

/** The id of the message that was copied last. */
export const CopiedId = createContext<string | undefined>(undefined);

/** One message. The first of several by the same speaker has a name and a time. */
export const MessageRow = memo(function MessageRow({ message, before, tools }: MessageRowProps) {
  const { role, replyTo, text, ts, local, clip } = message;
  const t = useT();
  const [isHovered, setHovered] = useState(false);
  const { focused, ...focusProps } = useRowFocus();
  const newDay = !before || dayKey(before.ts) !== dayKey(ts);
  const day = newDay && <time className={styles.day}>{fmtDay(ts)}</time>;
  // Links and buttons join the tab order only while their row has the focus.
  const tabIndex = focused ? 0 : -1;
  const { speakers, onOpenCard } = tools;
  if (role === 'system') {
    const description = eventText(t, message, speakers.companion.name);
    return (
      <article {...focusProps} className={styles.row} aria-label={description}>
        {day}
        <Event {...message} text={description} tabIndex={tabIndex} onReplay={tools.onReplay} />
      </article>
    );
  }

  const { name, face } = speakers[role];
  const textId = `text-${message.id}`;
  const isFirst = newDay || role !== before?.role || replyTo !== undefined;
  const time = (
    <time className={styles.time} dateTime={new Date(ts).toISOString()} data-tip={fmtTimestamp(ts)}>
      {fmtTime(ts)}
    </time>
  );
  return (
    <article
      {...focusProps}
      className={styles.row}
      data-first={isFirst || undefined}
      aria-label={commaList(name, fmtTime(ts))}
      aria-describedby={textId}
      onPointerEnter={() => setHovered(true)}
      onPointerLeave={() => setHovered(false)}
    >
      {day}
      <div className={styles.line} data-sending={local === 'sending' || undefined}>
        {replyTo && (
          <div className={styles.quote}>
            {speakers[replyTo.role].face}
            <b>{speakers[replyTo.role].name}</b>
            <span>{withoutMarks(replyTo.text)}</span>
          </div>
        )}
        <div className={styles.side}>{isFirst ? face : time}</div>
        <div>
          {isFirst && (
            <header className={styles.header}>
              <button type="button" tabIndex={tabIndex} onClick={() => onOpenCard(role)}>
                {name}
              </button>
              {time}
            </header>
          )}
          <MessageText id={textId} text={text} tabIndex={tabIndex} />
          {clip && <ClipCard clip={clip} line={text} tabIndex={tabIndex} />}
        </div>
        {(isHovered || focused) && <Actions message={message} tools={tools} />}
      </div>
    </article>
  );
});

/** Makes a row focusable, and returns whether it has the keyboard focus. */
function useRowFocus() {
  const [focused, setFocused] = useState(false);
  return {
    focused,
    tabIndex: -1,
    onFocus: ({ target }: FocusEvent) => setFocused(target.matches(':focus-visible')),
    onBlur: ({ currentTarget, relatedTarget }: FocusEvent) => {
      if (!currentTarget.contains(relatedTarget)) setFocused(false);
    },
  };
}

function Actions({ message, tools: { onCopy, onReply } }: MessageRowProps) {
  const t = useT();
  const copied = useContext(CopiedId) === message.id;
  return (
    <div className={styles.actions}>
      <Button
        kind="quiet"
        size="sm"
        icon={<CopyIcon size={14} />}
        aria-label={t('Copy message')}
        title={copied ? t('Copied') : t('Copy')}
        onClick={() => onCopy(message)}
      />
      <Button
        kind="quiet"
        size="sm"
        icon={<ReplyIcon size={14} />}
        aria-label={t('Reply')}
        onClick={() => onReply(message)}
      />
    </div>
  );
}

interface EventProps extends ChatMessage {
  tabIndex: number;
  onReplay: RowTools['onReplay'];
}

/** An event between the messages: a game or a call. */
function Event({ event, text, tabIndex, onReplay }: EventProps) {
  const t = useT();
  const chess = event?.kind === 'play' ? event.chess : undefined;
  return (
    <p className={styles.event}>
      {event?.kind === 'play' && <GamepadIcon size={14} single />}
      {event?.kind === 'call' && <PhoneIcon size={13} />}
      {text}
      {chess && chess.moves.length > 0 && (
        <TextButton tabIndex={tabIndex} onClick={() => onReplay(chess)}>
          {t('Watch replay')}
        </TextButton>
      )}
    </p>
  );
}
