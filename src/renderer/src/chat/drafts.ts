import type { ChatDraft } from '#shared/chatMessage';
import { kez } from '../link/kez';
import { inProfile, profileStore } from '../link/profileStore';

export type Quote = NonNullable<ChatDraft['replyTo']>;

const EMPTY_DRAFT: ChatDraft = { text: '', replyTo: null };

/** Unsent lines, by companion. */
const useDraftStore = profileStore<Record<string, ChatDraft>>({});

export const useDraft = (characterId: string): ChatDraft =>
  useDraftStore((drafts) => drafts[characterId] ?? EMPTY_DRAFT);

export function writeDraft(characterId: string, change: Partial<ChatDraft>): void {
  const { [characterId]: before = EMPTY_DRAFT, ...others } = useDraftStore.getState();
  const draft = { ...before, ...change };
  const drafts = draft.text || draft.replyTo ? { ...others, [characterId]: draft } : others;
  useDraftStore.setState(drafts, true);
  kez.chatKeepDrafts(drafts).catch((error) => console.warn("a draft isn't kept:", error));
}

/** Restores the drafts from the last time that the profile was open. */
export async function loadDrafts(): Promise<void> {
  const stored = await inProfile(kez.chatDrafts()).catch(() => ({}));
  useDraftStore.setState((current) => ({ ...stored, ...current }));
}
