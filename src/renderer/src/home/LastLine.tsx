import type { ReactNode } from 'react';
import type { ChatPreview } from '#shared/chatMessage';
import { useIsUnanswered } from '../chat/chatStore';
import { useChatDraft } from '../chat/drafts';
import { eventText } from '../chat/eventText';
import { withoutMarks } from '../chat/messageParts';
import { useT } from '../i18n/lang';
import { colon } from '../i18n/sentences';

interface LastLineProps {
  characterId: string;
  name: string;
  preview?: ChatPreview;
  /** The text before the first message. */
  children: ReactNode;
}

/** The last message of a chat, or the user's unsent draft. */
export function LastLine({ characterId, name, preview, children }: LastLineProps) {
  const t = useT();
  const draft = useChatDraft(characterId).text.trim();
  const unanswered = useIsUnanswered(characterId);
  if (draft) return <LineBy by={t('Draft')} text={draft} />;
  if (!preview) return children;
  if (preview.role === 'system') return eventText(t, preview, name);
  const text = withoutMarks(preview.text);
  if (preview.role === 'companion') return <LineBy by={name} text={text} />;
  return <LineBy by={unanswered ? t('Not answered') : t('You')} text={text} />;
}

const LineBy = ({ by, text }: { by: string; text: string }) => (
  <>
    <b>{by + colon()}</b>
    {text}
  </>
);
