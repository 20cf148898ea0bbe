import { type ChatMessage, type ChatPreview, isWritten } from '#shared/chatMessage';
import type { ChatLine } from '#shared/chatTurn';
import { codeOf } from '#shared/codedError';
import { CHAT_HISTORY_PAGE } from '#shared/limits';
import { isOnCall, writeOnCall } from '../call/controller/voiceStore';
import { clearChatgptLimit, isChatgptPaused, openBlockDialog } from '../chatgpt/chatgptStore';
import { chatFailureLine, isOutOfReach } from '../errors/failureLine';
import { kez } from '../link/kez';
import { inProfile, onProfileEnd, profileStore } from '../link/profileStore';
import { refreshCharacter } from '../stores/dataStore';
import { isLeftByGame } from '../stores/gameAnswer';
import { greetingOptions, greetingResult, noteChosen } from '../tour/firstMomentStore';
import { type Quote, writeDraft } from './drafts';
import { currentOffers } from './offers';
import { readingDelayMs, Typist } from './typist';

/** A row as the chat shows it. */
export interface ShownMessage extends ChatMessage {
  /** Not in the history: a line on its way, one for a game, or a failure. */
  local?: 'sending' | 'in-game' | 'failure';
}

/** What a computer takes to be in its network again once it wakes. */
const BACK_AFTER_MS = 3000;

interface Chat {
  /** Oldest first. */
  messages: readonly ShownMessage[];
  /** What she does about the user's line; null while nothing is to come. */
  doing: 'reading' | 'typing' | null;
  /** The latest page of the history is here. */
  loaded: boolean;
  loading: boolean;
  /** Why it could not be read. */
  failure: unknown;
  /** The history may go on above the first message. */
  hasOlder: boolean;
  loadingOlder: boolean;
}

const NEW_CHAT: Chat = {
  messages: [],
  doing: null,
  loaded: false,
  loading: false,
  failure: null,
  hasOlder: false,
  loadingOlder: false,
};

interface ChatState {
  /** By companion, as far as a chat was opened or she wrote. */
  chats: Readonly<Record<string, Chat>>;
  /** The last line of each companion's history. */
  previews: Readonly<Record<string, ChatPreview>>;
  /** What a companion has written last while the window is open. */
  newest: (Pick<ChatMessage, 'id' | 'text'> & { characterId: string }) | null;
}

/** All that was said to and by the companions, as far as it was read. */
export const useChatStore = profileStore<ChatState>({ chats: {}, previews: {}, newest: null });
onProfileEnd(() => [...talks.keys()].forEach(endTalk));

export async function loadPreviews(): Promise<void> {
  const previews = await inProfile(kez.chatPreviews()).catch(() => null);
  if (previews) useChatStore.setState({ previews });
}

export const loadChat = (characterId: string) => talkWith(characterId).load();
export const loadOlder = (characterId: string) => talkWith(characterId).loadOlder();

/** Keeps no more than the latest page of a chat that nobody looks at. */
export const closeChat = (characterId: string) => talks.get(characterId)?.close();

/** Writes to a companion. On a call the line is part of that, and she answers it aloud. */
export function sendLine(characterId: string, text: string, replyTo?: Quote) {
  noteChosen(characterId, 'typed');
  return isOnCall(characterId)
    ? writeOnCall({ to: characterId, text, replyTo })
    : talkWith(characterId).send({ id: crypto.randomUUID(), text, replyTo });
}

/** Sends the user's last line once more, as the same line; a ChatGPT plan that pauses tries again too. */
export async function sendAgain(characterId: string): Promise<void> {
  if (isChatgptPaused()) await clearChatgptLimit();
  const messages = useChatStore.getState().chats[characterId]?.messages ?? [];
  const line = messages.findLast((row) => row.role === 'user' && isWritten(row));
  if (line) await talkWith(characterId).send(line);
}

/** Once the network is back, whoever couldn't answer without it does. */
export function answerOverdue(): void {
  for (const talk of talks.values()) talk.sayOverdue();
}

/** Forgets a chat whose history has changed; the next `loadChat` reads it anew. */
export function evictLocal(characterId: string): void {
  endTalk(characterId);
  useChatStore.setState(({ chats: { [characterId]: _, ...chats } }) => ({ chats }));
}

/** Drops all that the window has of a chat that its companion forgets. */
export function forgetChat(characterId: string): void {
  evictLocal(characterId);
  writeDraft(characterId, { text: '', replyTo: null });
  const { newest } = useChatStore.getState();
  if (newest?.characterId === characterId) useChatStore.setState({ newest: null });
}

export const useChat = <T>(characterId: string, pick: (chat: Chat) => T): T =>
  useChatStore(({ chats }) => pick(chats[characterId] ?? NEW_CHAT));

/** The line that stands for a chat in lists. */
export function chatPreviewFor(
  { chats, previews }: ChatState,
  characterId: string,
): ChatPreview | undefined {
  const messages = chats[characterId]?.messages ?? [];
  if (messages.length === 0) return previews[characterId];
  return messages.findLast(
    (row) => isWritten(row) && row.local !== 'failure' && (row.role !== 'system' || row.event),
  );
}

/** The user had the last word, or her answer broke off, and nothing more is to come. */
export function isUnanswered({ chats, previews }: ChatState, characterId: string): boolean {
  const { messages, doing } = chats[characterId] ?? NEW_CHAT;
  const last: Pick<ShownMessage, 'role' | 'local'> | undefined =
    messages.findLast((row) => isWritten(row) && row.event?.kind !== 'play') ??
    previews[characterId];
  if (doing || last?.local === 'in-game') return false;
  return last?.role === 'user' || last?.local === 'failure';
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
  private readonly typist = new Typist((line) => this.append(line));
  private turns = 0;
  /** An answer is under way. */
  private answering = false;
  private reading: ReturnType<typeof setTimeout> | undefined;
  /** Has her say what she couldn't for want of a network. */
  private overdue: (() => Promise<void>) | undefined;

  constructor(private readonly characterId: string) {}

  private get chat(): Chat {
    return useChatStore.getState().chats[this.characterId] ?? NEW_CHAT;
  }

  private get doing(): Chat['doing'] {
    if (!this.answering && !this.typist.busy) return null;
    return this.reading ? 'reading' : 'typing';
  }

  change(change: Partial<Chat>): void {
    if (talks.get(this.characterId) !== this) return;
    const chat = { ...this.chat, ...change };
    useChatStore.setState(({ chats }) => ({ chats: { ...chats, [this.characterId]: chat } }));
  }

  async load(): Promise<void> {
    if (this.chat.loaded || this.chat.loading) return;
    this.change({ loading: true, failure: null });
    try {
      const page = await kez.chatHistory(this.characterId);
      this.change({ loaded: true, loading: false });
      this.prepend(page);
      if (page.length > 0) greetingResult(this.characterId, false, 'history');
      else if (this.turns === 0) await this.greet();
    } catch (failure) {
      this.change({ loading: false, failure });
    }
  }

  async loadOlder(): Promise<void> {
    const { messages, hasOlder, loadingOlder } = this.chat;
    const [oldest] = messages;
    if (!oldest || !hasOlder || loadingOlder) return;
    this.change({ loadingOlder: true });
    const page = await kez.chatHistoryBefore(this.characterId, oldest.id).catch(() => null);
    this.change({ loadingOlder: false });
    // The chat may have been closed meanwhile, and the page no longer fit.
    if (page && this.chat.messages[0]?.id === oldest.id) this.prepend(page);
  }

  close(): void {
    const { messages } = this.chat;
    if (messages.length <= CHAT_HISTORY_PAGE) return;
    this.change({ messages: messages.slice(-CHAT_HISTORY_PAGE), hasOlder: true });
  }

  sayOverdue(): void {
    const say = this.overdue;
    this.overdue = undefined;
    // Whoever has called her since went on without that answer. It would cut short what she says there.
    if (!isOnCall(this.characterId)) void say?.();
  }

  async send({ id, text, replyTo }: Omit<ChatLine, 'characterId'>): Promise<void> {
    const { characterId } = this;
    this.overdue = undefined;
    const failureId = `local-err-${id}`;
    // What she said before stands above the new line, as it does in the history.
    this.typist.hurry();
    // Who writes looks at the end. A chat that stays open for weeks must not keep every row.
    if (this.chat.messages.length > 2 * CHAT_HISTORY_PAGE) this.close();
    this.change({ messages: this.chat.messages.filter((row) => row.id !== failureId) });
    this.append({ id, role: 'user', text, replyTo, ts: Date.now(), local: 'sending' });
    try {
      await this.hearOut(async () => {
        const turn = this.turns;
        const ask = () => kez.chatSend({ characterId, id, text, replyTo });
        const { replies, routed, streamed } = await ask();
        const isLast = this.chat.messages.at(-1)?.id === id && !this.typist.busy;
        const isHeardInGame = routed && replies.length === 0;
        // Chess has answered in the chat, and Draw! on its own page.
        if (isHeardInGame && streamed) this.markInGame(id);
        const isToCome = isHeardInGame && !streamed && isLast;
        const isLeft = isToCome && (await isLeftByGame(characterId));
        // Skip it if the account has changed, or a newer line asks for both.
        return isLeft && turn === this.turns ? (await ask()).replies : replies;
      }, readingDelayMs(text));
      void refreshCharacter(characterId);
    } catch (error) {
      this.typist.hurry();
      openBlockDialog(codeOf(error) ?? '');
      // A connection that breaks off may fall silent instead.
      if (isOutOfReach(error) || !navigator.onLine) {
        this.overdue = () => this.send({ id, text, replyTo });
      }
      const why = chatFailureLine(error);
      this.append({
        id: failureId,
        role: 'companion',
        text: why,
        ts: Date.now(),
        local: 'failure',
      });
    }
  }

  /** Shows a row that joined the history, unless it stands here already. */
  hear(row: ChatMessage): void {
    const { messages } = this.chat;
    const shown = messages.find(({ id }) => id === row.id);
    if (shown?.local) {
      this.change({ messages: messages.map((each) => (each === shown ? row : each)) });
    } else if (shown || this.typist.isTyping(row.id)) {
      return;
    } else if (row.role === 'companion') {
      this.typist.type(row);
      this.change({ doing: this.doing });
    } else {
      this.typist.hurry();
      this.append(row);
    }
  }

  end(): void {
    this.turns++;
    clearTimeout(this.reading);
    this.typist.stop();
  }

  /** The first words of somebody new. Without them the user begins. */
  private async greet(): Promise<void> {
    const { characterId } = this;
    const options = greetingOptions(characterId, currentOffers);
    try {
      const greeting = await this.hearOut(
        async () => kez.chatOpened(characterId, await options),
        0,
      );
      greetingResult(characterId, greeting.length > 0);
    } catch (error) {
      if (isOutOfReach(error)) this.overdue = () => this.greet();
      greetingResult(characterId, false, 'greeting_failed');
    }
  }

  /**
   * Has her read and type while an answer is under way. Its rows came as pushes, each on its own;
   * the whole answer only brings those whose push was lost. Fails with the answer, unless a newer
   * line has taken its place. One that the network cuts off is asked for once more.
   */
  private async hearOut(
    ask: () => Promise<ChatMessage[]>,
    readingMs: number,
  ): Promise<ChatMessage[]> {
    const turn = ++this.turns;
    this.answering = true;
    this.read(readingMs);
    try {
      const answer = await ask().catch(async (error) => {
        if (!isOutOfReach(error)) throw error;
        await new Promise((resolve) => setTimeout(resolve, BACK_AFTER_MS));
        if (turn !== this.turns || isOnCall(this.characterId)) throw error;
        return ask();
      });
      for (const row of answer) this.hear(row);
      return answer;
    } catch (error) {
      if (turn === this.turns && codeOf(error) !== 'CHAT_ABORTED') throw error;
      return [];
    } finally {
      if (turn === this.turns) this.answering = false;
      this.change({ doing: this.doing });
    }
  }

  /** Whatever she answers, she reads first. */
  private read(ms: number): void {
    const done = () => {
      this.reading = undefined;
      this.change({ doing: this.doing });
    };
    clearTimeout(this.reading);
    this.reading = ms > 0 ? setTimeout(done, ms) : undefined;
    this.typist.rest(ms);
    this.change({ doing: this.doing });
  }

  private append(row: ShownMessage): void {
    const { messages } = this.chat;
    if (messages.some(({ id }) => id === row.id)) return;
    this.change({ messages: [...messages, row], doing: this.doing });
    if (row.role !== 'companion' || !isWritten(row)) return;
    const { id, text } = row;
    useChatStore.setState({ newest: { id, text, characterId: this.characterId } });
  }

  private markInGame(id: string): void {
    const { messages } = this.chat;
    this.change({
      messages: messages.map((row) => (row.id === id ? { ...row, local: 'in-game' } : row)),
    });
  }

  /** Puts a page of the history before the rows that are here; a row of both stands in the page. */
  private prepend(page: ChatMessage[]): void {
    const ids = new Set(page.map(({ id }) => id));
    const messages = [...page, ...this.chat.messages.filter(({ id }) => !ids.has(id))];
    this.change({ messages, hasOlder: page.length >= CHAT_HISTORY_PAGE });
  }
}

kez.onChatMessage(({ characterId, message }) => {
  // A long call would fill the chat with rows that never show in it.
  if (isWritten(message)) talkWith(characterId).hear(message);
});
