import type { ChatMessage } from '#shared/chatMessage';
import { draftOf, keepDraft, useDraft } from '../stores/drafts';

export type Quote = NonNullable<ChatMessage['replyTo']>;

/** The unsent text for a companion. */
interface ChatDraft {
  text: string;
  replyTo: Quote | null;
}

const EMPTY_DRAFT: ChatDraft = { text: '', replyTo: null };

export const useChatDraft = (characterId: string): ChatDraft =>
  useDraft<ChatDraft>(characterId) ?? EMPTY_DRAFT;

export function writeDraft(characterId: string, change: Partial<ChatDraft>): void {
  const draft = { ...EMPTY_DRAFT, ...draftOf<ChatDraft>(characterId), ...change };
  keepDraft(characterId, draft.text || draft.replyTo ? draft : null);
}
