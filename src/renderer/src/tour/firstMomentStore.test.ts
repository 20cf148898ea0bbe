import { beforeEach, expect, test, vi } from 'vitest';
import type { ChatMessage } from '#shared/chatMessage';
import { endCall, startCall } from '../call/controller/voiceStore';
import { loadChat, sendLine } from '../chat/chatStore';
import { runFirstMomentAction } from '../chat/offers';
import { testKez } from '../link/testKez';
import { useDataStore } from '../stores/dataStore';
import { useUiStore } from '../stores/uiStore';
import {
  armFirstMoment,
  enterFirstMoment,
  markShown,
  useFirstMomentStore,
} from './firstMomentStore';

vi.mock('../link/kez', () => import('../link/testKez'));
// With nothing to play, a call is offered first.
vi.mock('#shared/games/catalogue', async (original) => ({
  ...(await original<object>()),
  isAvailable: () => false,
  canWatch: () => false,
}));
const hello: ChatMessage = { id: 'a', role: 'companion', text: 'hey', ts: 1 };
const kez = testKez({ chatSend: async () => ({ replies: [] }), getCharacter: async () => null });

const events = () => kez.track.mock.calls;
const status = () => useFirstMomentStore.getState().status;

beforeEach(() => {
  kez.push('onScopeChanged', { scope: 'b', reason: 'switch' });
  kez.track.mockClear();
  kez.chatOpened.mockClear();
  kez.chatHistory.mockResolvedValue([]);
  kez.chatOpened.mockResolvedValue([hello]);
  armFirstMoment('mira');
});

test('a companion who was just met offers activities, and choosing the call starts it', async () => {
  await loadChat('other');
  await loadChat('mira');
  expect(kez.chatOpened.mock.calls).toEqual([
    ['other', undefined],
    ['mira', { firstMoment: { primary: 'call' } }],
  ]);
  markShown();
  markShown();
  runFirstMomentAction('mira', 'call');
  runFirstMomentAction('mira', 'dismiss');
  expect(useUiStore.getState().view).toEqual({ kind: 'voice-call', characterId: 'mira' });
  const offered = { minecraft_offered: false, backseat_offered: false, companion: 'generated' };
  expect(events()).toEqual([
    ['first_moment_shown', { primary: 'call', ...offered }],
    [
      'first_moment_action',
      { action: 'call', primary: 'call', ms_since_shown: expect.any(Number) },
    ],
  ]);
  expect(enterFirstMoment()).toBe(false);
});

test('a call that the user starts ends the offers', async () => {
  await loadChat('mira');
  void startCall('mira');
  endCall();
  expect(status()).toBe('done');
});

test('writing to the companion ends the offers', async () => {
  await loadChat('mira');
  await sendLine('other', 'hi');
  expect(status()).toBe('ready');
  await sendLine('mira', 'hi');
  expect(status()).toBe('done');
  expect(events()).toEqual([
    ['first_moment_action', { action: 'typed', primary: 'call', ms_since_shown: null }],
  ]);
});

test.each<[string, () => unknown]>([
  ['history', () => kez.chatHistory.mockResolvedValue([hello])],
  ['no_greeting', () => kez.chatOpened.mockResolvedValue([])],
  ['greeting_failed', () => kez.chatOpened.mockRejectedValue(new Error('LLM_TIMEOUT'))],
  [
    'typed_first',
    () =>
      kez.chatOpened.mockImplementation(async () => {
        await sendLine('mira', 'hi');
        return [hello];
      }),
  ],
  ['no_companion', enterFirstMoment],
])('nothing is offered after "%s"', async (reason, happen) => {
  happen();
  await loadChat('mira');
  expect(status()).toBe('failed');
  expect(events()).toEqual([['first_moment_fallback', { reason }]]);
});

test('a user who has seen the offers and left isn’t taken back to the chat', async () => {
  useDataStore.setState({ characters: [{ id: 'mira' }] as never });
  await loadChat('mira');
  markShown();
  useUiStore.getState().navigate({ kind: 'home' });
  expect(enterFirstMoment()).toBe(false);
  expect(useUiStore.getState().view).toEqual({ kind: 'home' });
});

test('after the tour, the first chat opens', () => {
  useDataStore.setState({ characters: [{ id: 'mira' }] as never });
  expect(enterFirstMoment()).toBe(true);
  expect(useUiStore.getState().view).toEqual({ kind: 'chat', characterId: 'mira' });
});
