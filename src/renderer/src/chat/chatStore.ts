import { type ChatMessage, type ChatPreview, isWritten } from '#shared/chatMessage';
import type { ChatLine, ChatTurnResult } from '#shared/chatTurn';
import { codeOf } from '#shared/codedError';
import { CHAT_HISTORY_PAGE } from '#shared/limits';
import { isOnCall, onLineLeft, useVoiceStore, writeOnCall } from '../call/controller/voiceStore';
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

/** A message as the chat shows it. */
export interface ShownMessage extends ChatMessage {
  /** Set for rows that aren't in the history. */
  local?: 'sending' | 'in-game' | 'failure';
}

/** How long a computer needs after waking to reconnect to its network. */
const RECONNECT_MS = 3000;

interface Chat {
  /** Oldest first. */
  messages: readonly ShownMessage[];
  /** What the companion is doing with the user's line; `null` if no answer is due. */
  doing: 'reading' | 'typing' | null;
  /** The latest page of the history has loaded. */
  loaded: boolean;
  loading: boolean;
  /** Why loading the history failed. */
  failure: unknown;
  /** The history may have older messages. */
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
  /** By companion. Contains chats that were opened or got a message. */
  chats: Readonly<Record<string, Chat>>;
  /** The last line of each companion's history. */
  previews: Readonly<Record<string, ChatPreview>>;
  /** The newest message by any companion since the window opened, except those spoken on a call. */
  newest: (Pick<ChatMessage, 'id' | 'text'> & { characterId: string }) | null;
}

/** The chats with all companions, as far as they are loaded. */
export const useChatStore = profileStore<ChatState>({ chats: {}, previews: {}, newest: null });
onProfileEnd(() => [...talks.keys()].forEach(endTalk));

export async function loadPreviews(): Promise<void> {
  const previews = await inProfile(kez.chatPreviews()).catch(() => null);
  if (previews) useChatStore.setState({ previews });
}

export const loadChat = (characterId: string) => talkWith(characterId).load();
export const loadOlder = (characterId: string) => talkWith(characterId).loadOlder();

/** Drops all but the latest page of a chat that isn't shown any more. */
export const closeChat = (characterId: string) => talks.get(characterId)?.close();

/** Sends a line to a companion. On a call, she answers it aloud. */
export function sendLine(characterId: string, text: string, replyTo?: Quote) {
  noteChosen(characterId, 'typed');
  return isOnCall(characterId)
    ? writeOnCall({ to: characterId, text, replyTo })
    : talkWith(characterId).send({ id: crypto.randomUUID(), text, replyTo });
}

/** Sends the user's last line again with the same id. Also ends the pause of a ChatGPT plan. */
export async function sendAgain(characterId: string): Promise<void> {
  if (isChatgptPaused()) await clearChatgptLimit();
  const messages = useChatStore.getState().chats[characterId]?.messages ?? [];
  const line = messages.findLast((row) => row.role === 'user' && isWritten(row));
  if (line) await talkWith(characterId).send(line);
}

/** Retries answers that failed without a network. Call it once the network is back. */
export function answerOverdue(): void {
  for (const talk of talks.values()) talk.retryFailed();
}

/** Drops a chat whose history has changed. The next `loadChat` reads it again. */
export function evictLocal(characterId: string): void {
  endTalk(characterId);
  useChatStore.setState(({ chats: { [characterId]: _, ...chats } }) => ({ chats }));
}

/** Deletes everything that the window holds of a chat, after its companion has forgotten it. */
export function forgetChat(characterId: string): void {
  evictLocal(characterId);
  writeDraft(characterId, { text: '', replyTo: null });
  const { newest } = useChatStore.getState();
  if (newest?.characterId === characterId) useChatStore.setState({ newest: null });
}

export const useChat = <T>(characterId: string, pick: (chat: Chat) => T): T =>
  useChatStore(({ chats }) => pick(chats[characterId] ?? NEW_CHAT));

/** Returns the line that represents a chat in lists. */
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

/** Whether the user's last line has no complete answer, and none is under way in the chat. */
export function isUnanswered({ chats, previews }: ChatState, characterId: string): boolean {
  const { messages, doing } = chats[characterId] ?? NEW_CHAT;
  const last: Pick<ShownMessage, 'role' | 'local' | 'inGame'> | undefined =
    messages.findLast((row) => isWritten(row) && row.event?.kind !== 'play') ??
    previews[characterId];
  if (doing || last?.inGame || last?.local === 'in-game') return false;
  return last?.role === 'user' || last?.local === 'failure';
}

/** Whether the chat offers to ask again. On a call, the companion may still answer aloud. */
export function useIsUnanswered(characterId: string): boolean {
  const isCalled = useVoiceStore(({ participants }) => participants.includes(characterId));
  return useChatStore((state) => isUnanswered(state, characterId)) && !isCalled;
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

/** One chat's requests and typing. After `end`, late answers change nothing. */
class Talk {
  private readonly typist = new Typist((line) => this.append(line));
  private turns = 0;
  private isAnswering = false;
  private readingTimer: ReturnType<typeof setTimeout> | undefined;
  /** Repeats a request that failed without a network. */
  private retry: (() => Promise<void>) | undefined;

  constructor(private readonly characterId: string) {}

  private get chat(): Chat {
    return useChatStore.getState().chats[this.characterId] ?? NEW_CHAT;
  }

  private get doing(): Chat['doing'] {
    if (!this.isAnswering && !this.typist.busy) return null;
    return this.readingTimer ? 'reading' : 'typing';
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
    // `close` may have dropped rows while the page loaded: adding it would then leave a gap.
    if (page && this.chat.messages[0]?.id === oldest.id) this.prepend(page);
  }

  close(): void {
    const { messages } = this.chat;
    if (messages.length <= CHAT_HISTORY_PAGE) return;
    this.change({ messages: messages.slice(-CHAT_HISTORY_PAGE), hasOlder: true });
  }

  retryFailed(): void {
    const retry = this.retry;
    this.retry = undefined;
    // If the user is on a call with the companion, a late answer would interrupt it.
    if (!isOnCall(this.characterId)) void retry?.();
  }

  /** Sends the user's line, unless its `answer` is already under way. */
  async send(
    { id, text, replyTo }: Pick<ChatLine, 'id' | 'text' | 'replyTo'>,
    answer?: Promise<ChatTurnResult>,
  ): Promise<void> {
    const { characterId } = this;
    this.retry = undefined;
    const failureId = `local-err-${id}`;
    let pending = answer;
    // Finish the companion's typing, so that her lines are above the new one, as in the history.
    this.typist.hurry();
    // The user is at the end of the chat, so older rows can go.
    if (this.chat.messages.length > 2 * CHAT_HISTORY_PAGE) this.close();
    this.change({ messages: this.chat.messages.filter((row) => row.id !== failureId) });
    this.append({ id, role: 'user', text, replyTo, ts: Date.now(), local: 'sending' });
    try {
      await this.awaitAnswer(async () => {
        const turn = this.turns;
        const ask = () => kez.chatSend({ characterId, id, text, replyTo });
        const sent = pending ?? ask();
        // After a network error, ask again.
        pending = undefined;
        const { replies, routed, streamed } = await sent;
        const isLast = this.chat.messages.at(-1)?.id === id && !this.typist.busy;
        const isTakenByGame = routed && replies.length === 0;
        // Only chess and Draw! set `streamed`. They have answered on their own.
        if (isTakenByGame && streamed) this.markInGame(id);
        const isAnswerDue = isTakenByGame && !streamed && isLast;
        const isDroppedByGame = isAnswerDue && (await isLeftByGame(characterId));
        // Ask again, unless the account has changed or a newer line asks for both.
        return isDroppedByGame && turn === this.turns ? (await ask()).replies : replies;
      }, readingDelayMs(text));
      void refreshCharacter(characterId);
    } catch (error) {
      this.typist.hurry();
      openBlockDialog(codeOf(error) ?? '');
      // A broken connection can also end in a timeout.
      if (isOutOfReach(error) || !navigator.onLine) {
        this.retry = () => this.send({ id, text, replyTo });
      }
      const reason = chatFailureLine(error);
      this.append({
        id: failureId,
        role: 'companion',
        text: reason,
        ts: Date.now(),
        local: 'failure',
      });
    }
  }

  /** Shows a stored message, unless it is already here. */
  receive(row: ChatMessage): void {
    const { messages } = this.chat;
    const shown = messages.find(({ id }) => id === row.id);
    if (shown?.local) {
      this.change({ messages: messages.map((each) => (each === shown ? row : each)) });
    } else if (shown || this.typist.isTyping(row.id)) {
      return;
    } else if (row.role === 'companion' && !row.voice) {
      this.typist.type(row);
      this.change({ doing: this.doing });
    } else {
      // Show the user's lines and those of a call at once, without typing.
      this.typist.hurry();
      this.append(row);
    }
  }

  end(): void {
    this.turns++;
    clearTimeout(this.readingTimer);
    this.typist.stop();
  }

  /** Asks a new companion to greet the user. If that fails, the user writes first. */
  private async greet(): Promise<void> {
    const { characterId } = this;
    const options = greetingOptions(characterId, currentOffers);
    try {
      const greeting = await this.awaitAnswer(
        async () => kez.chatOpened(characterId, await options),
        0,
      );
      greetingResult(characterId, greeting.length > 0);
    } catch (error) {
      if (isOutOfReach(error)) this.retry = () => this.greet();
      greetingResult(characterId, false, 'greeting_failed');
    }
  }

  /**
   * Shows the companion reading and typing until `ask` has answered. The rows arrive as pushes; the
   * answer adds those that were lost. Retries once if the network fails. Rejects with the answer's
   * error, unless a newer line has replaced this one.
   */
  private async awaitAnswer(
    ask: () => Promise<ChatMessage[]>,
    readingMs: number,
  ): Promise<ChatMessage[]> {
    const turn = ++this.turns;
    this.isAnswering = true;
    this.startReading(readingMs);
    try {
      const answer = await ask().catch(async (error) => {
        if (!isOutOfReach(error)) throw error;
        await new Promise((resolve) => setTimeout(resolve, RECONNECT_MS));
        if (turn !== this.turns || isOnCall(this.characterId)) throw error;
        return ask();
      });
      for (const row of answer) this.receive(row);
      return answer;
    } catch (error) {
      if (turn === this.turns && codeOf(error) !== 'CHAT_ABORTED') throw error;
      return [];
    } finally {
      if (turn === this.turns) this.isAnswering = false;
      this.change({ doing: this.doing });
    }
  }

  /** Shows the companion as reading for this long before she types. */
  private startReading(ms: number): void {
    const done = () => {
      this.readingTimer = undefined;
      this.change({ doing: this.doing });
    };
    clearTimeout(this.readingTimer);
    this.readingTimer = ms > 0 ? setTimeout(done, ms) : undefined;
    this.typist.pause(ms);
    this.change({ doing: this.doing });
  }

  private append(row: ShownMessage): void {
    const { messages } = this.chat;
    if (messages.some(({ id }) => id === row.id)) return;
    this.change({ messages: [...messages, row], doing: this.doing });
    if (row.role !== 'companion' || !isWritten(row)) return;
    // The call speaks it.
    if (row.voice && isOnCall(this.characterId)) return;
    const { id, text } = row;
    useChatStore.setState({ newest: { id, text, characterId: this.characterId } });
  }

  private markInGame(id: string): void {
    const { messages } = this.chat;
    this.change({
      messages: messages.map((row) => (row.id === id ? { ...row, local: 'in-game' } : row)),
    });
  }

  /** Adds a page of the history above the current rows, without duplicates. */
  private prepend(page: ChatMessage[]): void {
    const ids = new Set(page.map(({ id }) => id));
    const messages = [...page, ...this.chat.messages.filter(({ id }) => !ids.has(id))];
    this.change({ messages, hasOlder: page.length >= CHAT_HISTORY_PAGE });
  }
}

// After the call, the chat shows the answer, or why it failed.
onLineLeft(({ characterId, answer, ...line }) => void talkWith(characterId).send(line, answer));

kez.onChatMessage(({ characterId, message }) => {
  // Spoken lines never show in the chat, and a long call has many.
  if (isWritten(message)) talkWith(characterId).receive(message);
});
