import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { BackseatSource } from '#shared/backseat/session';
import { useVoiceStore } from '../call/controller/voiceStore';
import { testKez } from '../link/testKez';
import { playOf } from '../stores/playing';
import { useSharing } from '../stores/sharing';
import { startCapture } from './capture/capture';
import type { Capture, CaptureOptions } from './capture/types';
import { awaitWindow, share } from './share';
import { showTo } from './showTo';

vi.mock('../link/kez', () => import('../link/testKez'));
vi.mock('./capture/capture', () => ({ startCapture: vi.fn() }));

const kez = testKez({
  backseatStart: async () => ({}) as never,
  backseatEnd: async () => {},
  backseatSources: async () => sources,
  getLlmCapability: async () => ({ vision: 'no', model: 'blind-1', provider: null }),
});

const windowOf = (id: string, name: string): BackseatSource => ({
  id: `window:${id}`,
  name,
  kind: 'window',
  thumbnail: '',
});
const film = windowOf('1', 'A film');
let sources: BackseatSource[];
/** All captures of the page, the latest last. */
let captures: (Capture & { options: CaptureOptions })[];
const endPicture = () => captures.at(-1)?.options.onEnded?.();
const stop = (...reason: Parameters<ReturnType<typeof useSharing.getState>['stop']>) =>
  useSharing.getState().stop(...reason);
const ends = () => kez.backseatEnd.mock.calls;
const state = () => {
  const { share, awaited, starting } = useSharing.getState();
  return share ? share.sourceName : starting ? 'starting' : awaited ? 'awaited' : 'none';
};

beforeEach(() => {
  vi.useFakeTimers();
  sources = [film];
  captures = [];
  vi.mocked(startCapture).mockImplementation(async (_, __, ___, options = {}) => {
    const capture = { options, stop: vi.fn(), noteSpoke: vi.fn() } as never;
    captures.push(capture);
    return capture;
  });
});
afterEach(() => {
  stop('user_stop');
  kez.push('onScopeChanged', { scope: 'local', reason: 'switch' });
  vi.clearAllMocks();
  vi.useRealTimers();
});

test('a companion watches a shared window until the user stops sharing', async () => {
  expect(await share('juk', film)).toBe(true);
  expect(state()).toBe('A film');
  expect(playOf('juk')).toMatchObject({ game: 'backseat', stage: 'on' });
  kez.push('onBackseatLine', { characterId: 'juk', id: '1', text: 'wow', at: 1, quietExtraMs: 9 });
  expect(captures[0]?.noteSpoke).toHaveBeenCalledWith(9);
  await stop('user_stop');
  expect(captures[0]?.stop).toHaveBeenCalled();
  expect(ends()).toEqual([['juk', 'user_stop']]);
  expect(playOf('juk')).toBeUndefined();
});

test('hanging up cancels a share that is still starting', async () => {
  let answer = () => {};
  kez.backseatStart.mockImplementationOnce(
    () =>
      new Promise((resolve) => {
        answer = () => resolve({} as never);
      }),
  );
  const begun = share('juk', film);
  expect(playOf('juk')).toMatchObject({ stage: 'joining' });
  await vi.advanceTimersByTimeAsync(0);
  const stopped = stop('user_hangup');
  answer();
  expect(await begun).toBe(false);
  await stopped;
  expect(captures).toEqual([]);
  expect(ends()).toEqual([['juk', 'user_hangup']]);

  // The user can also hang up while the capture starts.
  let show = (_: Capture) => {};
  vi.mocked(startCapture).mockReturnValueOnce(
    new Promise((resolve) => {
      show = resolve;
    }),
  );
  const shown = share('juk', film);
  await vi.advanceTimersByTimeAsync(0);
  void stop('user_hangup');
  const capture = { stop: vi.fn() };
  show(capture as never);
  expect(await shown).toBe(false);
  expect(capture.stop).toHaveBeenCalled();
  expect(state()).toBe('none');
});

test('only one companion sees the screen', async () => {
  await share('juk', film);
  kez.backseatStart.mockRejectedValueOnce(new Error('LLM_NO_VISION'));
  expect(await share('tamsin', windowOf('2', 'A game'))).toBe(false);
  expect(state()).toBe('A film');
  expect(captures[0]?.stop).not.toHaveBeenCalled();

  await share('tamsin', film);
  expect(captures[0]?.stop).toHaveBeenCalled();
  expect(playOf('juk')).toBeUndefined();
  expect(playOf('tamsin')).toBeDefined();

  // Ending the old share here would end the new one: both belong to the same companion.
  await share('tamsin', windowOf('2', 'A game'));
  expect(ends()).toEqual([]);
  expect(state()).toBe('A game');
});

test.each([
  ['BACKSEAT_MC_SESSION_ACTIVE', 'Your companion is in your Minecraft world right now.'],
  ['LLM_NO_VISION', '(blind-1) does not support vision'],
  ['anything else', 'Could not start sharing.'],
])('says why the companion can’t watch: %s', async (message, text) => {
  kez.backseatStart.mockRejectedValueOnce(new Error(message));
  expect(await share('juk', film)).toBe(false);
  expect(useSharing.getState().error).toContain(text);
  expect(state()).toBe('none');
});

test('if the picture can’t be captured, sharing ends with a message', async () => {
  vi.mocked(startCapture).mockRejectedValueOnce(new DOMException('', 'NotReadableError'));
  expect(await share('juk', film)).toBe(false);
  expect(useSharing.getState().error).toBe('Could not read that window.');
  expect(ends()).toEqual([['juk', 'capture_failed:busy']]);
});

test('sharing resumes if a closed window comes back within five seconds', async () => {
  await share('juk', film);
  sources = [{ ...film, id: 'screen:1', kind: 'screen' }];
  endPicture();
  await vi.advanceTimersByTimeAsync(500);
  expect(captures).toHaveLength(1);
  sources = [windowOf('7', 'A film')];
  await vi.advanceTimersByTimeAsync(1500);
  expect(captures[1]?.options.skipOpening).toBe(true);
  expect(kez.track).toHaveBeenCalledWith(
    'backseat_capture_recovered',
    expect.objectContaining({ match: 'same_name' }),
  );
  sources = [];
  endPicture();
  await vi.advanceTimersByTimeAsync(4999);
  expect(ends()).toEqual([]);
  await vi.advanceTimersByTimeAsync(1);
  expect(ends()).toEqual([['juk', 'capture_lost']]);
  expect(state()).toBe('none');
});

const roblox = { gameId: 'roblox', universeId: 5 };

test('a game’s window is shared once it stays open, and again when it is reopened', async () => {
  awaitWindow('juk', roblox);
  await vi.advanceTimersByTimeAsync(2500);
  expect(state()).toBe('awaited');
  sources = [windowOf('1', 'Roblox - Firefox'), windowOf('2', ' roblox ')];
  await vi.advanceTimersByTimeAsync(2500);
  sources = [];
  await vi.advanceTimersByTimeAsync(1500);
  expect(kez.backseatStart).not.toHaveBeenCalled();
  sources = [windowOf('2', 'Roblox')];
  await vi.advanceTimersByTimeAsync(4000);
  expect(kez.backseatStart.mock.calls[0]?.slice(4)).toEqual([roblox, 'auto_share']);
  expect(state()).toBe('Roblox');
  sources = [];
  endPicture();
  await vi.advanceTimersByTimeAsync(5000);
  expect(useSharing.getState().awaited).toMatchObject({ resumed: true });
  sources = [windowOf('3', 'Roblox')];
  await vi.advanceTimersByTimeAsync(4000);
  expect(kez.backseatStart.mock.calls[1]?.[5]).toBe('auto_resume');
});

test('after three failed attempts, sharing a game is left to the user', async () => {
  kez.backseatStart.mockRejectedValue(new Error('no'));
  sources = [windowOf('2', 'Roblox')];
  awaitWindow('juk', roblox);
  await vi.advanceTimersByTimeAsync(60_000);
  expect(kez.backseatStart).toHaveBeenCalledTimes(3);
  expect(useSharing.getState().awaited).toMatchObject({ stalled: true });
  kez.backseatStart.mockResolvedValue({} as never);
});

test('a window chosen before a call is shared once the companion has answered', async () => {
  const connecting = { participants: ['juk'], status: 'connecting' } as const;
  await showTo('juk', { source: film });
  useVoiceStore.setState(connecting);
  expect(kez.backseatStart).not.toHaveBeenCalled();
  useVoiceStore.setState({ status: 'live' });
  await vi.advanceTimersByTimeAsync(0);
  expect(kez.backseatStart.mock.calls[0]?.[5]).toBe('pending');
  stop('user_hangup');

  // Hanging up before the call connects cancels the share.
  useVoiceStore.setState({ participants: [], status: 'idle' });
  await showTo('juk', { source: film });
  useVoiceStore.setState(connecting);
  useVoiceStore.setState({ participants: [], status: 'idle' });
  useVoiceStore.setState({ participants: ['juk'], status: 'live' });
  await vi.advanceTimersByTimeAsync(0);
  expect(kez.backseatStart).toHaveBeenCalledTimes(1);
});

test('if a call takes too long to connect, it says that the chosen window isn’t shared', async () => {
  const connecting = { participants: ['juk'], status: 'connecting' } as const;
  await showTo('juk', { source: film });
  useVoiceStore.setState(connecting);
  await vi.advanceTimersByTimeAsync(180_000);
  useVoiceStore.setState({ status: 'live' });
  expect(useSharing.getState().error).toBe('Could not start sharing.');
  stop('user_stop');
  expect(useSharing.getState().error).toBeNull();

  // If no call has begun, a much later one has nothing to do with the choice.
  useVoiceStore.setState({ participants: [], status: 'idle' });
  await showTo('juk', { source: film });
  await vi.advanceTimersByTimeAsync(180_000);
  useVoiceStore.setState(connecting);
  useVoiceStore.setState({ status: 'live' });
  expect(useSharing.getState().error).toBeNull();
  expect(kez.backseatStart).not.toHaveBeenCalled();
});

test('a window chosen while the call rings replaces the earlier choice', async () => {
  await showTo('juk', { source: film });
  useVoiceStore.setState({ participants: ['juk'], status: 'connecting' });
  await showTo('juk', { source: windowOf('2', 'A game') });
  useVoiceStore.setState({ status: 'live' });
  await vi.advanceTimersByTimeAsync(0);
  expect(state()).toBe('A game');
  expect(kez.backseatStart).toHaveBeenCalledTimes(1);
});
