import type { ChatMessage, ChatPreview } from '#shared/chatMessage';
import type { ChatLine } from '#shared/chatTurn';
import { codeOf } from '#shared/codedError';
import { CHAT_HISTORY_PAGE } from '#shared/limits';
import { kez } from '../link/kez';
import { inProfile, profileStore } from '../link/profileStore';
import { refreshCharacter } from '../stores/dataStore';
import { chatFailureLine } from './failureLine';
import { readingDelayMs, Typist } from './typist';

export type Quote = NonNullable<ChatMessage['replyTo']>;

interface Chat {
  /** Oldest first. */
  messages: readonly ChatMessage[];
  /** She is typing. */
  awaiting: boolean;
  /** The latest page of the history is here. */
  loaded: boolean;
  loading: boolean;
  /** Why it could not be read. */
  failure: unknown;
  /** The history may go on above the first message. */
  hasOlder: boolean;
  loadingOlder: boolean;
  /** The user's last line, while it could not be answered. */
  unanswered: ChatLine | null;
  draft: string;
  replyTo: Quote | null;
}

const NEW_CHAT: Chat = {
  messages: [],
  awaiting: false,
  loaded: false,
  loading: false,
  failure: null,
  hasOlder: false,
  loadingOlder: false,
  unanswered: null,
  draft: '',
  replyTo: null,
};

interface ChatState {
  /** By companion, as far as a chat was opened or she wrote. */
  chats: Readonly<Record<string, Chat>>;
  /** The last line of each companion's history. */
  previews: Readonly<Record<string, ChatPreview>>;
}

/** All that was said to and by the companions, as far as it was read. */
export const useChatStore = profileStore<ChatState>(
  { chats: {}, previews: {} },
  { onEnding: () => [...talks.keys()].forEach(endTalk) },
);

export async function loadPreviews(): Promise<void> {
  const previews = await inProfile(kez.chatPreviews()).catch(() => null);
  if (previews) useChatStore.setState({ previews });
}

export const loadChat = (characterId: string) => talkWith(characterId).load();
export const loadOlder = (characterId: string) => talkWith(characterId).loadOlder();

/** Keeps no more than the latest page of a chat that nobody looks at. */
export const closeChat = (characterId: string) => talks.get(characterId)?.close();

export const sendLine = (characterId: string, text: string, replyTo?: Quote) =>
  talkWith(characterId).send({ characterId, id: crypto.randomUUID(), text, replyTo });

/** Sends the unanswered line once more. */
export async function sendAgain(characterId: string): Promise<void> {
  const line = useChatStore.getState().chats[characterId]?.unanswered;
  if (line) await talkWith(characterId).send(line);
}

export const writeDraft = (characterId: string, draft: Partial<Pick<Chat, 'draft' | 'replyTo'>>) =>
  talkWith(characterId).change(draft);

/** Forgets a chat whose history has changed; the next `loadChat` reads it anew. */
export function evictLocal(characterId: string): void {
  endTalk(characterId);
  useChatStore.setState(({ chats: { [characterId]: _, ...chats } }) => ({ chats }));
}

export const useChat = <T>(characterId: string, pick: (chat: Chat) => T): T =>
  useChatStore(({ chats }) => pick(chats[characterId] ?? NEW_CHAT));

/** What is said on a call or on the desktop stays out of the written chat. */
export const isWritten = ({ voice, desktop }: ChatMessage) => !voice && !desktop;

/** The line that stands for a chat in lists. */
export function chatPreviewFor(
  { chats, previews }: Pick<ChatState, 'chats' | 'previews'>,
  characterId: string,
): ChatPreview | undefined {
  const messages = chats[characterId]?.messages ?? [];
  if (messages.length === 0) return previews[characterId];
  return messages.findLast((row) => isWritten(row) && (row.role !== 'system' || row.event));
}

const talks = new Map<string, Talk>();

function talkWith(characterId: string): Talk {
  const talk = talks.get(characterId) ?? new Talk(characterId);
  talks.set(characterId, talk);
  return talk;
}

function endTalk(characterId: string): void {
  talks.get(characterId)?.end();
  talks.delete(characterId);
}

/** What goes on in one chat. Once it has ended, answers that still arrive change nothing. */
class Talk {
  readonly #typist = new Typist((line) => this.#append(line));
  /** An answer is under way, and she has read the line that it is for. */
  #answering = false;
  #turns = 0;
  #reading: ReturnType<typeof setTimeout> | undefined;

  constructor(private readonly characterId: string) {}

  get #chat(): Chat {
    return useChatStore.getState().chats[this.characterId] ?? NEW_CHAT;
  }

  get #isTyping(): boolean {
    return this.#answering || this.#typist.busy;
  }

  change(change: Partial<Chat>): void {
    if (talks.get(this.characterId) !== this) return;
    const chat = { ...this.#chat, ...change };
    useChatStore.setState(({ chats }) => ({ chats: { ...chats, [this.characterId]: chat } }));
  }

  async load(): Promise<void> {
    if (this.#chat.loaded || this.#chat.loading) return;
    this.change({ loading: true, failure: null });
    try {
      const page = await kez.chatHistory(this.characterId);
      this.change({ loaded: true, loading: false });
      this.#prepend(page);
      if (page.length === 0 && this.#turns === 0) await this.#greet();
    } catch (failure) {
      this.change({ loading: false, failure });
    }
  }

  async loadOlder(): Promise<void> {
    const { messages, hasOlder, loadingOlder } = this.#chat;
    const [oldest] = messages;
    if (!oldest || !hasOlder || loadingOlder) return;
    this.change({ loadingOlder: true });
    const page = await kez.chatHistoryBefore(this.characterId, oldest.id).catch(() => null);
    this.change({ loadingOlder: false });
    // The chat may have been closed meanwhile, and the page no longer fit.
    if (page && this.#chat.messages[0]?.id === oldest.id) this.#prepend(page);
  }

  close(): void {
    const { messages } = this.#chat;
    if (messages.length <= CHAT_HISTORY_PAGE) return;
    this.change({ messages: messages.slice(-CHAT_HISTORY_PAGE), hasOlder: true });
  }

  async send(line: ChatLine): Promise<void> {
    const { characterId, ...said } = line;
    const failureId = `local-err-${line.id}`;
    // What she said before stands above the new line, as it does in the history.
    this.#typist.hurry();
    // Who writes looks at the end. A chat that stays open for weeks must not keep every row.
    if (this.#chat.messages.length > 2 * CHAT_HISTORY_PAGE) this.close();
    this.change({
      messages: this.#chat.messages.filter(({ id }) => id !== failureId),
      unanswered: null,
    });
    this.#append({ ...said, role: 'user', ts: Date.now() });
    try {
      await this.#hearOut(
        kez.chatSend(line).then(({ replies }) => replies),
        readingDelayMs(line.text),
      );
      void refreshCharacter(characterId);
    } catch (error) {
      this.#typist.hurry();
      const text = chatFailureLine(error);
      this.#append({ id: failureId, role: 'companion', text, ts: Date.now() });
      this.change({ unanswered: line });
    }
  }

  /** Shows a row that joined the history, unless it stands here already. */
  hear(row: ChatMessage): void {
    if (this.#typist.isTyping(row.id) || this.#chat.messages.some(({ id }) => id === row.id)) {
      return;
    }
    if (row.role === 'companion') {
      this.#typist.type(row);
      this.change({ awaiting: true });
    } else {
      this.#typist.hurry();
      this.#append(row);
    }
  }

  end(): void {
    clearTimeout(this.#reading);
    this.#typist.stop();
  }

  /** The first words of somebody new. Without them the user begins. */
  #greet = () => this.#hearOut(kez.chatOpened(this.characterId), 0).catch(() => {});

  /**
   * Has her type while an answer is under way. Its rows came as pushes, each on its own; the whole
   * answer only brings those whose push was lost. Fails with the answer, unless a newer line has
   * taken its place.
   */
  async #hearOut(answer: Promise<ChatMessage[]>, readingMs: number): Promise<void> {
    const turn = ++this.#turns;
    this.#setAnswering(readingMs === 0);
    if (readingMs) this.#reading = setTimeout(() => this.#setAnswering(true), readingMs);
    try {
      for (const row of await answer) this.hear(row);
    } catch (error) {
      if (turn === this.#turns && codeOf(error) !== 'CHAT_ABORTED') throw error;
    } finally {
      if (turn === this.#turns) this.#setAnswering(false);
    }
  }

  #setAnswering(answering: boolean): void {
    clearTimeout(this.#reading);
    this.#answering = answering;
    this.change({ awaiting: this.#isTyping });
  }

  #append(row: ChatMessage): void {
    const { messages } = this.#chat;
    if (messages.some(({ id }) => id === row.id)) return;
    this.change({ messages: [...messages, row], awaiting: this.#isTyping });
  }

  /** Puts a page of the history before the rows that are here; a row of both stands in the page. */
  #prepend(page: ChatMessage[]): void {
    const ids = new Set(page.map(({ id }) => id));
    const messages = [...page, ...this.#chat.messages.filter(({ id }) => !ids.has(id))];
    this.change({ messages, hasOlder: page.length >= CHAT_HISTORY_PAGE });
  }
}

kez.onChatMessage(({ characterId, message }) => talkWith(characterId).hear(message));
