import type { ChatDraft } from '#shared/chatMessage';
import { kez } from '../link/kez';
import { inProfile, profileStore } from '../link/profileStore';

export type Quote = NonNullable<ChatDraft['replyTo']>;

const NOTHING: ChatDraft = { text: '', replyTo: null };

/** What the user has begun to write, by companion. */
const useDraftStore = profileStore<Record<string, ChatDraft>>({});

export const useDraft = (characterId: string): ChatDraft =>
  useDraftStore((drafts) => drafts[characterId] ?? NOTHING);

export function writeDraft(characterId: string, change: Partial<ChatDraft>): void {
  const { [characterId]: before = NOTHING, ...others } = useDraftStore.getState();
  const draft = { ...before, ...change };
  const drafts = draft.text || draft.replyTo ? { ...others, [characterId]: draft } : others;
  useDraftStore.setState(drafts, true);
  kez.chatKeepDrafts(drafts).catch((error) => console.warn("a draft isn't kept:", error));
}

/** Brings back what was half-written when the open profile was left. */
export async function loadDrafts(): Promise<void> {
  const kept = await inProfile(kez.chatDrafts()).catch(() => ({}));
  useDraftStore.setState((begun) => ({ ...kept, ...begun }));
}
