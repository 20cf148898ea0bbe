import type { ChatMessage } from '#shared/chatMessage';
import { profileStore } from '../link/profileStore';
import { useDataStore } from '../stores/dataStore';

export type Quote = NonNullable<ChatMessage['replyTo']>;

interface Draft {
  text: string;
  replyTo: Quote | null;
}

const NOTHING: Draft = { text: '', replyTo: null };

/** What the user has begun to write, by companion. */
const useDraftStore = profileStore<Record<string, Draft>>({});

export const useDraft = (characterId: string): Draft =>
  useDraftStore((drafts) => drafts[characterId] ?? NOTHING);

export function writeDraft(characterId: string, change: Partial<Draft>): void {
  const { [characterId]: before = NOTHING, ...others } = useDraftStore.getState();
  const draft = { ...before, ...change };
  const drafts = draft.text || draft.replyTo ? { ...others, [characterId]: draft } : others;
  useDraftStore.setState(drafts, true);
  localStorage.setItem(storageKey(), JSON.stringify(drafts));
}

/** Brings back what was half-written when the open profile was left. */
export function loadDrafts(): void {
  const kept = localStorage.getItem(storageKey());
  if (kept) useDraftStore.setState(JSON.parse(kept), true);
}

const storageKey = () => `kez.drafts.${useDataStore.getState().scope}`;
