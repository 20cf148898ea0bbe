import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { ChatgptStatus } from '#shared/chatgpt';
import type { ChatMessage, ChatPreview } from '#shared/chatMessage';
import type { ChatTurnResult } from '#shared/chatTurn';
import type { BotStatus } from '#shared/ipc/games/bots';
import { CHAT_HISTORY_PAGE } from '#shared/limits';
import { useChatgptStore } from '../chatgpt/chatgptStore';
import { testKez } from '../link/testKez';
import { draftOf } from '../stores/drafts';
import { clearPlay, setPlay } from '../stores/playing';
import {
  answerOverdue,
  chatPreviewFor,
  closeChat,
  forgetChat,
  isUnanswered,
  loadChat,
  loadOlder,
  loadPreviews,
  sendAgain,
  sendLine,
  useChatStore,
} from './chatStore';
import { writeDraft } from './drafts';

vi.mock('../link/kez', () => import('../link/testKez'));
const kez = testKez({ chatOpened: async () => [], listCharacters: async () => [] });

const JUK = 'juk';
const chat = () => useChatStore.getState().chats[JUK];
const unanswered = () => isUnanswered(useChatStore.getState(), JUK);
const shown = () => chat()?.messages.map(({ text }) => text);

const companionRow = (text: string): ChatMessage => ({ id: text, role: 'companion', text, ts: 0 });
const pushLines = (...lines: string[]) => {
  for (const line of lines)
    kez.push('onChatMessage', { characterId: JUK, message: companionRow(line) });
};

const openAnotherProfile = () => kez.push('onScopeChanged', { scope: 'b', reason: 'switch' });

/** A promise that the test settles. */
function deferred<T>() {
  const settle = {} as { resolve: (value: T) => void; reject: (error: Error) => void };
  const promise = new Promise<T>((resolve, reject) => Object.assign(settle, { resolve, reject }));
  return { promise, ...settle };
}

function pendingTurn() {
  const turn = deferred<ChatTurnResult>();
  kez.chatSend.mockReturnValueOnce(turn.promise);
  return turn;
}

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('navigator', { onLine: true });
  openAnotherProfile();
  kez.chatHistory.mockResolvedValue([]);
});
afterEach(() => vi.useRealTimers());

test('a reply appears line by line, without duplicates, and then the companion stops typing', async () => {
  const turn = pendingTurn();
  void sendLine(JUK, 'hi');
  await vi.advanceTimersByTimeAsync(300);
  expect(chat()?.doing).toBe('typing');
  pushLines('a', 'b');
  // The push of "c" was lost.
  turn.resolve({ replies: ['a', 'b', 'c'].map(companionRow), streamed: true });
  await vi.advanceTimersByTimeAsync(500);
  expect(shown()).toEqual(['hi', 'a']);
  expect(chat()?.doing).toBe('typing');
  await vi.advanceTimersByTimeAsync(1000);
  expect(shown()).toEqual(['hi', 'a', 'b', 'c']);
  expect(chat()?.doing).toBeNull();
});

test('the companion reads a line before she types, even if the model is fast', async () => {
  const turn = pendingTurn();
  void sendLine(JUK, 'forty characters take her so long to read');
  pushLines('a');
  turn.resolve({ replies: [companionRow('a')], streamed: true });
  await vi.advanceTimersByTimeAsync(1600);
  expect(chat()?.doing).toBe('reading');
  await vi.advanceTimersByTimeAsync(100);
  expect(chat()?.doing).toBe('typing');
  await vi.advanceTimersByTimeAsync(300);
  expect(chat()?.messages).toHaveLength(1);
  await vi.advanceTimersByTimeAsync(200);
  expect(chat()?.messages).toHaveLength(2);
});

test('a sent line is marked as sending until it is stored, and takes over the stored time', async () => {
  pendingTurn();
  void sendLine(JUK, 'hi');
  const [sent] = chat()?.messages ?? [];
  expect(sent?.local).toBe('sending');
  const stored = { id: sent?.id ?? '', role: 'user', text: 'hi', ts: 1 } as const;
  kez.push('onChatMessage', { characterId: JUK, message: stored });
  expect(chat()?.messages).toEqual([stored]);
});

test('an answer without text also ends the typing', async () => {
  pendingTurn().resolve({ replies: [] });
  await sendLine(JUK, 'hi');
  await vi.runAllTimersAsync();
  expect(chat()?.doing).toBeNull();
});

const pushGameStatus = (status: Partial<BotStatus>) =>
  kez.push('onStatus', { characterId: JUK, game: 'stardew', kind: 'online', ...status });

test('a line that a game takes stays open for a while, and then counts as unanswered', async () => {
  pushGameStatus({});
  pendingTurn().resolve({ replies: [], routed: true });
  void sendLine(JUK, 'dig there');
  await vi.advanceTimersByTimeAsync(9000);
  expect([chat()?.doing, unanswered()]).toEqual(['typing', false]);
  pushLines('found iron');
  await vi.advanceTimersByTimeAsync(3000);
  expect([chat()?.doing, shown()]).toEqual([null, ['dig there', 'found iron']]);

  const turn = pendingTurn();
  void sendLine(JUK, 'and there?');
  pushLines('nothing');
  turn.resolve({ replies: [], routed: true });
  await vi.advanceTimersByTimeAsync(5000);
  expect(chat()?.doing).toBeNull();

  pendingTurn().resolve({ replies: [], routed: true });
  void sendLine(JUK, 'come up');
  await vi.advanceTimersByTimeAsync(50_000);
  expect([chat()?.doing, unanswered()]).toEqual([null, true]);
});

test('a line answered on the page of Draw! isn’t sent again when the game ends', async () => {
  const draw = { characterId: JUK, game: 'draw', end() {} };
  setPlay({ ...draw, stage: 'on' });
  kez.chatSend.mockClear();
  pendingTurn().resolve({ replies: [], streamed: true, routed: true });
  await sendLine(JUK, 'a boat?');
  await vi.advanceTimersByTimeAsync(3000);
  expect([chat()?.doing, unanswered()]).toEqual([null, false]);
  clearPlay(draw);
  await vi.advanceTimersByTimeAsync(0);
  expect(kez.chatSend).toHaveBeenCalledTimes(1);
});

test('a line that a game leaves unanswered is answered in the chat', async () => {
  pushGameStatus({ paused: true });
  pendingTurn().resolve({ replies: [], routed: true });
  void sendLine(JUK, 'good night');
  // While she is paused, there is no time limit for her answer.
  await vi.advanceTimersByTimeAsync(100_000);
  expect(chat()?.doing).toBe('typing');
  const answer = pendingTurn();
  pushGameStatus({ kind: 'error', error: 'BOT_CRASH', midSession: true });
  await vi.advanceTimersByTimeAsync(0);
  const [first, second] = kez.chatSend.mock.calls.slice(-2);
  expect(second).toEqual(first);
  answer.reject(new Error('LLM_NO_CREDIT: empty'));
  await vi.advanceTimersByTimeAsync(0);
  const event = { kind: 'play', game: 'Stardew Valley', durationMs: 9 } as const;
  const played: ChatMessage = { id: 'p', role: 'system', text: 'You played.', ts: 0, event };
  kez.push('onChatMessage', { characterId: JUK, message: played });
  expect(unanswered()).toBe(true);
});

test('a line that a game leaves unanswered isn’t sent from another profile', async () => {
  pushGameStatus({});
  kez.chatSend.mockClear();
  pendingTurn().resolve({ replies: [], routed: true });
  void sendLine(JUK, 'good night');
  await vi.advanceTimersByTimeAsync(1000);
  openAnotherProfile();
  await vi.advanceTimersByTimeAsync(1000);
  expect(kez.chatSend).toHaveBeenCalledTimes(1);
});

test('lines that the companion is still typing appear above a line sent afterwards', async () => {
  const first = pendingTurn();
  const second = pendingTurn();
  void sendLine(JUK, 'one');
  pushLines('a', 'b');
  void sendLine(JUK, 'two');
  expect(shown()).toEqual(['one', 'a', 'b', 'two']);
  first.reject(new Error('CHAT_ABORTED'));
  await vi.advanceTimersByTimeAsync(3000);
  expect(chat()?.doing).toBe('typing');
  second.resolve({ replies: [companionRow('c')] });
  await vi.runAllTimersAsync();
  expect(shown()).toEqual(['one', 'a', 'b', 'two', 'c']);
});

test('an unanswered line can be sent again under the same id', async () => {
  kez.chatSend.mockRejectedValueOnce(new Error('LLM_TIMEOUT: too late'));
  await sendLine(JUK, 'hi');
  expect(shown()).toEqual(['hi', expect.stringContaining('took too long')]);
  expect(unanswered()).toBe(true);
  expect(chatPreviewFor(useChatStore.getState(), JUK)?.text).toBe('hi');

  pendingTurn().resolve({ replies: [companionRow('a')] });
  await sendAgain(JUK);
  await vi.runAllTimersAsync();
  expect(shown()).toEqual(['hi', 'a']);
  expect(unanswered()).toBe(false);
  const [line, again] = kez.chatSend.mock.calls.slice(-2);
  expect(again).toEqual(line);
});

test('a line cut off by a lost network is sent again once the network is back', async () => {
  const lost = new Error('OUT_OF_REACH: fetch failed');
  kez.chatOpened.mockRejectedValueOnce(lost).mockRejectedValueOnce(lost);
  void loadChat(JUK);
  await vi.runAllTimersAsync();
  kez.chatOpened.mockResolvedValueOnce([companionRow('hello')]);
  answerOverdue();
  await vi.runAllTimersAsync();

  kez.chatSend.mockClear();
  kez.chatSend.mockRejectedValueOnce(lost);
  pendingTurn().resolve({ replies: [companionRow('a')] });
  void sendLine(JUK, 'a short sleep');
  await vi.runAllTimersAsync();
  expect(shown()).toEqual(['hello', 'a short sleep', 'a']);

  kez.chatSend.mockRejectedValueOnce(lost).mockRejectedValueOnce(lost);
  void sendLine(JUK, 'a hotel');
  await vi.runAllTimersAsync();
  expect(shown()?.at(-1)).toContain('check your connection');
  pendingTurn().resolve({ replies: [companionRow('b')] });
  answerOverdue();
  answerOverdue();
  await vi.runAllTimersAsync();
  expect(shown()).toEqual(['hello', 'a short sleep', 'a', 'a hotel', 'b']);
  expect(kez.chatSend).toHaveBeenCalledTimes(5);

  vi.stubGlobal('navigator', { onLine: false });
  kez.chatSend.mockRejectedValueOnce(new Error('LLM_TIMEOUT: the model did not answer'));
  void sendLine(JUK, 'a tunnel');
  await vi.runAllTimersAsync();
  expect(shown()?.at(-1)).toContain('took too long');
  pendingTurn().resolve({ replies: [companionRow('c')] });
  answerOverdue();
  await vi.runAllTimersAsync();
  expect(shown()?.slice(-2)).toEqual(['a tunnel', 'c']);
});

test('an unanswered line from before a restart can be sent again', async () => {
  const line = {
    id: 'b',
    text: 'still there?',
    replyTo: { role: 'companion', text: 'a' },
  } as const;
  const row = { ...line, role: 'user', ts: 1 } as const;
  kez.chatPreviews.mockResolvedValueOnce({ [JUK]: row });
  await loadPreviews();
  expect(unanswered()).toBe(true);
  kez.chatHistory.mockResolvedValueOnce([companionRow('a'), row]);
  await loadChat(JUK);
  expect(unanswered()).toBe(true);
  pendingTurn();
  void sendAgain(JUK);
  expect(unanswered()).toBe(false);
  expect(kez.chatSend).toHaveBeenLastCalledWith({ characterId: JUK, ...line });
});

test('a line that Draw! has answered stays answered after a restart', async () => {
  const row: ChatMessage = { id: 'b', role: 'user', text: 'a boat?', ts: 1, inGame: true };
  kez.chatPreviews.mockResolvedValueOnce({ [JUK]: row });
  await loadPreviews();
  expect(unanswered()).toBe(false);
  kez.chatHistory.mockResolvedValueOnce([companionRow('a'), row]);
  await loadChat(JUK);
  expect(unanswered()).toBe(false);
});

test('sending a line again ends the pause of a limited ChatGPT plan', async () => {
  const status = { usageLimited: false } as ChatgptStatus;
  kez.chatgptClearLimit.mockResolvedValue(status);
  useChatgptStore.setState({ status: { ...status, usageLimited: true } });
  pendingTurn().resolve({ replies: [] });
  await sendLine(JUK, 'hi');
  expect(kez.chatgptClearLimit).not.toHaveBeenCalled();
  pendingTurn().resolve({ replies: [] });
  await sendAgain(JUK);
  expect(kez.chatgptClearLimit).toHaveBeenCalledOnce();
});

test('a line sent while the history loads appears once', async () => {
  const history = deferred<ChatMessage[]>();
  kez.chatHistory.mockReturnValueOnce(history.promise);
  const loading = loadChat(JUK);
  pendingTurn();
  void sendLine(JUK, 'hi');
  const stored = {
    ...companionRow('hi'),
    role: 'user' as const,
    id: chat()?.messages[0]?.id ?? '',
  };
  history.resolve([companionRow('earlier'), stored]);
  await loading;
  expect(shown()).toEqual(['earlier', 'hi']);
});

test('an open chat keeps only its latest rows, and can load the older ones again', async () => {
  kez.chatSend.mockResolvedValue({ replies: [], streamed: true });
  for (let i = 0; i < 3 * CHAT_HISTORY_PAGE; i++) await sendLine(JUK, `${i}`);
  expect(chat()?.messages.length).toBeLessThanOrEqual(2 * CHAT_HISTORY_PAGE + 1);
  expect(chat()?.hasOlder).toBe(true);
});

test('forgetting a chat removes its draft and its latest message from the window', async () => {
  writeDraft('mira', { text: 'between us' });
  useChatStore.setState({ newest: { id: 'a', text: 'our secret', characterId: 'mira' } });
  forgetChat('mira');
  expect(draftOf('mira')).toBeNull();
  expect(useChatStore.getState().newest).toBeNull();
});

test('a reply for one profile doesn’t appear in the next', async () => {
  const turn = pendingTurn();
  void sendLine(JUK, 'hi');
  pushLines('a');
  openAnotherProfile();
  turn.resolve({ replies: [companionRow('a'), companionRow('b')] });
  await vi.runAllTimersAsync();
  expect(chat()).toBeUndefined();
});

test('previews of one profile do not show in the next', async () => {
  const previews = deferred<Record<string, ChatPreview>>();
  kez.chatPreviews.mockReturnValueOnce(previews.promise);
  void loadPreviews();
  openAnotherProfile();
  previews.resolve({ [JUK]: companionRow('a') });
  await vi.runAllTimersAsync();
  expect(chatPreviewFor(useChatStore.getState(), JUK)).toBeUndefined();
});

test('an older page that comes once its chat has closed leaves no gap', async () => {
  const rows = Array.from({ length: 3 * CHAT_HISTORY_PAGE }, (_, i) => companionRow(`${i}`));
  kez.chatHistory.mockResolvedValueOnce(rows.slice(-CHAT_HISTORY_PAGE));
  await loadChat(JUK);
  kez.chatHistoryBefore.mockImplementation(async (_, beforeId) =>
    rows.slice(Number(beforeId) - CHAT_HISTORY_PAGE, Number(beforeId)),
  );
  await loadOlder(JUK);
  const loading = loadOlder(JUK);
  closeChat(JUK);
  await loading;
  expect(shown()).toEqual(rows.slice(-CHAT_HISTORY_PAGE).map(({ text }) => text));
});
