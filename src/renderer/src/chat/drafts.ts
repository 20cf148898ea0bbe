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

/** Appends to the unsent text, for letters that were typed before the chat has opened. */
export function typeIntoDraft(characterId: string, letters: string): void {
  const { text } = draftOf<ChatDraft>(characterId) ?? EMPTY_DRAFT;
  writeDraft(characterId, { text: text + letters });
}
