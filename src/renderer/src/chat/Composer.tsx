import {
  type KeyboardEvent,
  type RefObject,
  useEffect,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import { CHAT_TEXT_MAX } from '#shared/limits';
import { CallTalk } from '../call/screens/CallTalk';
import { ChatgptPlanBadge } from '../chatgpt/ChatgptPlanBadge';
import { Button } from '../components/Button';
import { isEnter } from '../components/enterKey';
import { CloseIcon, ReplyIcon, SendIcon } from '../components/icons';
import { useT } from '../i18n/lang';
import { useUiStore } from '../stores/uiStore';
import styles from './Composer.module.css';
import { sendLine, useChat } from './chatStore';
import { useChatDraft, writeDraft } from './drafts';
import type { Speakers } from './MessageRow';
import { withoutMarks } from './messageParts';

/** Show how many characters are left from here on. */
const SHOW_LEFT_FROM = 200;

/** Whether the user pastes or drags a picture or another file. */
const hasFile = ({ types }: DataTransfer) =>
  types.includes('Files') && !types.includes('text/plain');

interface ComposerProps {
  characterId: string;
  speakers: Speakers;
  /** The messages above, which Page Up and Page Down scroll. */
  list: RefObject<HTMLElement | null>;
  /** The chat couldn't be loaded, so nothing can be sent. */
  disabled: boolean;
}

export function Composer({ characterId, speakers, list, disabled }: ComposerProps) {
  const t = useT();
  const { text: draft, replyTo } = useChatDraft(characterId);
  const field = useRef<HTMLTextAreaElement>(null);
  const { name } = speakers.companion;
  const messages = useChat(characterId, (chat) => chat.messages);
  const typed = useMemo(
    () => new Set(messages.flatMap((row) => (row.typed ? row.text : []))),
    [messages],
  );

  const view = useUiStore((state) => state.view);
  // Continue after a draft: browsers put the cursor before it.
  // biome-ignore lint/correctness/useExhaustiveDependencies: only when the chat is opened
  useLayoutEffect(() => field.current?.setSelectionRange(draft.length, draft.length), [view]);
  // Focus before the paint: screen readers may not announce a later focus.
  // biome-ignore lint/correctness/useExhaustiveDependencies: also runs when a quote changes or the chat is opened again
  useLayoutEffect(() => field.current?.focus(), [replyTo, view]);
  useEffect(() => {
    // Disabling the field has removed the focus.
    if (!disabled && document.activeElement === document.body) field.current?.focus();
  }, [disabled]);

  const [hasTriedPicture, setHasTriedPicture] = useState(false);
  useEffect(() => {
    const onDrag = (event: DragEvent) => {
      const { dataTransfer, defaultPrevented } = event;
      // If the event is prevented, a dialog accepts the file.
      if (defaultPrevented || !dataTransfer || !hasFile(dataTransfer)) return;
      event.preventDefault();
      if (event.type === 'drop') setHasTriedPicture(true);
    };
    window.addEventListener('dragover', onDrag);
    window.addEventListener('drop', onDrag);
    return () => {
      window.removeEventListener('dragover', onDrag);
      window.removeEventListener('drop', onDrag);
    };
  }, []);
  const text = draft.trim();
  const left = CHAT_TEXT_MAX - text.length;
  const submit = () => {
    if (!text || left < 0) return;
    writeDraft(characterId, { text: '', replyTo: null });
    void sendLine(characterId, text, replyTo ?? undefined);
    field.current?.focus();
  };
  const onKeyDown = (event: KeyboardEvent) => {
    const page = { PageUp: -1, PageDown: 1 }[event.key];
    if (page) list.current?.scrollBy({ top: page * 0.9 * list.current.clientHeight });
    else if (isEnter(event) && !event.shiftKey) submit();
    else if (event.key === 'Escape' && replyTo) writeDraft(characterId, { replyTo: null });
    else return;
    event.preventDefault();
  };

  return (
    <div className={styles.composer}>
      <CallTalk characterId={characterId} typed={typed} />
      {replyTo && (
        <div className={styles.reply}>
          <ReplyIcon size={14} />
          <b>{speakers[replyTo.role].name}</b>
          <span>{withoutMarks(replyTo.text)}</span>
          <Button
            kind="quiet"
            size="sm"
            icon={<CloseIcon size={14} />}
            aria-label={t('Cancel reply')}
            onClick={() => writeDraft(characterId, { replyTo: null })}
          />
        </div>
      )}
      <div className={styles.field} data-talk="" data-tutorial="composer">
        <textarea
          data-focus-home=""
          ref={field}
          rows={1}
          value={draft}
          disabled={disabled}
          aria-invalid={left < 0 || undefined}
          placeholder={t('Message {name}…', { name })}
          aria-label={t('Message {name}', { name })}
          onChange={(event) => {
            setHasTriedPicture(false);
            writeDraft(characterId, { text: event.target.value });
          }}
          onPaste={({ clipboardData }) => setHasTriedPicture(hasFile(clipboardData))}
          onKeyDown={onKeyDown}
        />
        {text && !disabled && (
          <Button
            className={styles.send}
            disabled={left < 0}
            icon={<SendIcon size={16} />}
            aria-label={t('Send')}
            onClick={submit}
          />
        )}
      </div>
      <div className={styles.below}>
        <ChatgptPlanBadge />
        {hasTriedPicture && <span role="status">{t("You can't send pictures yet.")}</span>}
        {left <= SHOW_LEFT_FROM && (
          <span className={styles.left} role="status" data-over={left < 0 || undefined}>
            {left < 0
              ? t('{n, plural, one {# character too many} other {# characters too many}}', {
                  n: -left,
                })
              : t('{n, plural, one {# character left} other {# characters left}}', { n: left })}
          </span>
        )}
      </div>
    </div>
  );
}
