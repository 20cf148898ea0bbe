import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { CallReport } from '#shared/calls';
import type { ChatMessage } from '#shared/chatMessage';
import { type ChatTurnResult, GREETING, type SpeechContext } from '#shared/chatTurn';
import { CodedError } from '#shared/codedError';
import { isUnanswered, useChatStore } from '../../chat/chatStore';
import { useLangStore } from '../../i18n/lang';
import { testKez } from '../../link/testKez';
import { useDataStore } from '../../stores/dataStore';
import { type Share, useSharing } from '../../stores/sharing';
import { useUiStore } from '../../stores/uiStore';
import { useLateError } from '../../stores/useReport';
import { micPreflight } from '../audio/micAccess';
import { startRingtone } from '../audio/sounds';
import type { OnAudible, OnSpeakingChange, SpeechStreamOptions } from '../audio/types';
import type { DictationOptions } from '../hearing/types';
import {
  addParticipant,
  confirmPresence,
  dismissSttFallback,
  endCall,
  interrupt,
  removeParticipant,
  setIntroHold,
  setMuted,
  startCall,
  useVoiceStore,
  writeOnCall,
} from './voiceStore';

vi.mock('../../link/kez', () => import('../../link/testKez'));
vi.mock('../audio/sounds', { spy: true });
vi.mock('../audio/micAccess', { spy: true });

/** Stands in for the audio queue. The test plays each line. */
const speaker = vi.hoisted(() => ({
  lines: [] as { id: string; text: string; options: SpeechStreamOptions }[],
  playing: null as string | null,
  duck: vi.fn(),
  wait: vi.fn(),
  onSpeakingChange: (() => {}) as OnSpeakingChange,
  onAudible: (() => {}) as OnAudible,
}));
vi.mock('../audio/queue', () => ({
  createAudioQueue: (onSpeakingChange: OnSpeakingChange, onAudible: OnAudible) => {
    Object.assign(speaker, { onSpeakingChange, onAudible, lines: [], playing: null });
    return {
      enqueueStream(id: string, text: string, _rate: number, options: SpeechStreamOptions = {}) {
        speaker.lines.push({ id, text, options });
        return { push() {}, end() {}, fail() {} };
      },
      speaking(id?: string) {
        const ids = [speaker.playing, ...speaker.lines.map((line) => line.id)];
        return ids.some((each) => each !== null && (!id || each === id));
      },
      skip: () => new Set(speaker.lines.splice(0).map(({ id }) => id)),
      clear: () => {
        const cut = speaker.playing === null ? [] : [speaker.playing];
        for (const { id } of speaker.lines.splice(0)) cut.push(id);
        endLine();
        return new Set(cut);
      },
      duck: speaker.duck,
      wait: speaker.wait,
      setOutputMuted() {},
      stop() {},
    };
  },
}));
function play(): void {
  const line = speaker.lines.shift();
  if (!line) throw new Error('nobody says anything');
  speaker.playing = line.id;
  speaker.onSpeakingChange(true, line.id, line.text);
  line.options.onTurn?.();
  speaker.onAudible(line.id, line.text);
  line.options.onBegin?.(true);
}
function endLine(): void {
  speaker.playing = null;
  speaker.onSpeakingChange(false, null);
}
const queuedTexts = () => speaker.lines.map(({ text }) => text);

/** Stands in for speech recognition. The test decides what is heard. */
const microphone = vi.hoisted(() => ({
  options: {} as DictationOptions,
  open: vi.fn(),
  dictation: {
    setMuted: vi.fn(),
    setHold: vi.fn(),
    armBargeGrace: vi.fn(),
    speechActive: vi.fn(),
    stop: vi.fn(),
  },
}));
vi.mock('../hearing/dictation', () => ({
  createDictation: async (options: DictationOptions) => {
    microphone.options = options;
    await microphone.open();
    options.onMicReady?.();
    return microphone.dictation;
  },
}));
const hear = (text: string, t0 = Date.now(), db = -20) =>
  microphone.options.onUtterance(text, { t0, t1: 0, db });

const kez = testKez({
  backseatInterrupt: async () => {},
  backseatLineHeard: async () => {},
  chatSend: async () => ({ replies: [] }),
  getConfig: async () => ({}) as never,
  interruptInGame: async () => {},
  permissionsStatus: async () => 'denied',
  voiceCallSetActive: async () => {},
  voiceCutOff: async () => {},
  voiceCompanionTurn: async () => ({ messages: [] }),
  voiceElevenKeyStatus: async () => ({ present: false }),
  voiceGreet: async () => ({ messages: [] }),
  voiceIdleNudge: async () => ({ messages: [] }),
  voiceInputRestedMs: async () => 0,
  voiceObserve: async () => {},
  voiceUnheard: async () => {},
  voiceStt: async () => ({ text: '' }),
  voiceTts: async () => new Uint8Array(1),
  voiceTtsStream: async () => ({ streamId: 'a' }),
});

const [JUK, ORU, MIRA] = ['juk', 'oru', 'mira'];
const state = () => useVoiceStore.getState();
const row = (text: string): ChatMessage => ({
  id: text,
  role: 'companion',
  text,
  ts: 0,
  voice: true,
});

/** Pushes a companion's line from the main process. */
const answer = (characterId: string, text: string, answers?: string, speech: SpeechContext = {}) =>
  kez.push('onChatMessage', { characterId, message: row(text), speech, answers });
const lineSentTo = (characterId: string) =>
  kez.chatSend.mock.calls.findLast(([line]) => line.characterId === characterId)?.[0].id;
const reports = () => kez.voiceCallSetActive.mock.calls.map(([report]) => report);
const after = (ms: number) => vi.advanceTimersByTimeAsync(ms);

beforeEach(() => {
  vi.useFakeTimers({ now: 1_000_000 });
  vi.clearAllMocks();
  microphone.open.mockReset();
  const characters = [JUK, ORU, MIRA].map((id) => ({ id, name: id, metadata: {} }));
  useDataStore.setState({ characters: characters as never, summons: {} });
});
afterEach(() => {
  endCall();
  vi.useRealTimers();
});

/** Starts a call, and waits for its code to load. */
async function dial(characterId: string): Promise<void> {
  void startCall(characterId);
  await vi.dynamicImportSettled();
}

/** Starts a call with these companions, and plays the greeting. */
async function talkTo(...ids: string[]): Promise<void> {
  for (const id of ids) await dial(id);
  await after(50);
  answer(ids[0] ?? '', 'hello', GREETING);
  await after(2400);
  expect(queuedTexts()).toEqual(['hello']);
  play();
  endLine();
  kez.voiceCallSetActive.mockClear();
}

test('a call rings before it connects, and then plays the greeting', async () => {
  await dial(JUK);
  await after(400);
  answer(JUK, 'hey you', GREETING);
  await after(800);
  expect(state().status).toBe('connecting');
  await after(200);
  expect(state()).toMatchObject({ status: 'live', callCharacterId: JUK });
  expect(queuedTexts()).toEqual([]);
  await after(1000);
  expect(queuedTexts()).toEqual(['hey you']);
  play();
  expect(state()).toMatchObject({ speakingId: JUK, lastSpoken: 'hey you' });
  expect(microphone.dictation.setHold).toHaveBeenLastCalledWith(true);
  await after(500);
  endCall();
  const connectedMs = expect.any(Number);
  expect(reports()).toEqual([
    { characterId: JUK, active: true },
    { characterId: JUK, active: true, live: true },
    expect.objectContaining({ reason: 'user_hangup', connectedMs }),
  ] satisfies unknown[] as CallReport[]);
  expect(kez.voiceCutOff).toHaveBeenLastCalledWith({ characterId: JUK, heard: 'hey you' });
  expect(microphone.dictation.stop).toHaveBeenCalled();
});

test('calling a companion updates when she was last met', async () => {
  const met = { id: JUK, name: JUK, metadata: {}, last_chatted: '2027-01-01T00:00:00Z' };
  kez.getCharacter.mockResolvedValueOnce(met as never);
  await dial(JUK);
  await after(0);
  expect(useDataStore.getState().characters).toContainEqual(met);
});

test('a call connects after some seconds even without a greeting', async () => {
  await dial(JUK);
  await after(6200);
  expect(state().status).toBe('connecting');
  await after(200);
  expect(state().status).toBe('live');
});

test('if the greeting fails, the user hears and reads the reason as soon as the call connects', async () => {
  kez.voiceGreet.mockRejectedValueOnce(new Error('INVALID_API_KEY: 401'));
  await dial(JUK);
  await after(1300);
  expect(state().status).toBe('live');
  expect(state().callNotice).toContain("didn't accept your key");
  await after(1000);
  expect(queuedTexts()).toEqual([state().callNotice]);
  endCall();

  // A line that the user writes earlier gets its own answer, or its own reason.
  let fail = (_: Error) => {};
  kez.voiceGreet.mockReturnValueOnce(new Promise((_, reject) => (fail = reject)));
  await dial(JUK);
  void writeOnCall({ text: 'are you there?' });
  fail(new Error('INVALID_API_KEY: 401'));
  await after(0);
  expect(state().callNotice).toBe('');
});

test('hanging up while it rings ends the call, and closes the microphone', async () => {
  microphone.open.mockReturnValue(new Promise(() => {}));
  await dial(JUK);
  await after(700);
  endCall();
  expect(microphone.options.signal?.aborted).toBe(true);
  await after(20_000);
  expect(state().status).toBe('idle');
  expect(reports()).toEqual([
    { characterId: JUK, active: true },
    { characterId: JUK, active: false, reason: 'user_hangup' },
  ]);
});

test('a cancelled call doesn’t ring during the next one', async () => {
  let open = () => {};
  microphone.open.mockReturnValue(new Promise<void>((resolve) => (open = resolve)));
  await dial(JUK);
  endCall();
  microphone.open.mockReturnValue(new Promise(() => {}));
  await dial(ORU);
  open();
  await after(100);
  expect(startRingtone).not.toHaveBeenCalled();
  await after(600);
  expect(startRingtone).toHaveBeenCalledOnce();
});

test('without a microphone, the call ends for every companion and says why', async () => {
  const refusal = new DOMException('no permission', 'NotAllowedError');
  microphone.open.mockReturnValue(
    new Promise((_, reject) => {
      setTimeout(reject, 500, refusal);
    }),
  );
  await dial(JUK);
  await dial(ORU);
  await after(600);
  expect(state()).toMatchObject({ status: 'error', participants: [] });
  expect(state().micBlocked).toEqual({ characterId: JUK, restricted: false, needsRestart: false });
  expect(reports().filter(({ active }) => !active)).toHaveLength(2);
  microphone.open.mockReset();
  await talkTo(ORU);
  expect(state()).toMatchObject({ status: 'live', error: null, micBlocked: null });
});

test('a call whose code can’t be loaded fails, instead of connecting forever', async () => {
  vi.doMock('./call', () => {
    throw new Error('Failed to fetch dynamically imported module');
  });
  await expect(startCall(JUK)).rejects.toThrow();
  expect(state()).toMatchObject({ status: 'error', participants: [] });
  vi.doUnmock('./call');
  await talkTo(JUK);
});

test('a call that fails says why on every screen, until the next call', async () => {
  microphone.open.mockRejectedValueOnce(new DOMException('none', 'NotFoundError'));
  await dial(JUK);
  await after(0);
  expect(useLateError.getState()).toContain('No microphone was found');
  await talkTo(JUK);
  expect(useLateError.getState()).toBeNull();
  endCall();

  // The call's own screen shows it with a button to try again.
  useUiStore.setState({ view: { kind: 'voice-call', characterId: JUK } });
  microphone.open.mockRejectedValueOnce(new DOMException('none', 'NotFoundError'));
  await dial(JUK);
  await after(0);
  expect(state().error).toContain('No microphone was found');
  expect(useLateError.getState()).toBeNull();
  useUiStore.setState({ view: { kind: 'home' } });
});

test('a call that the system blocks also ends for companions added in the meantime', async () => {
  let refuse = (_why: 'blocked') => {};
  vi.mocked(micPreflight).mockReturnValueOnce(new Promise((resolve) => (refuse = resolve)));
  await dial(JUK);
  await dial(ORU);
  refuse('blocked');
  await after(0);
  expect(state()).toMatchObject({ status: 'error', participants: [] });
  expect(reports()).toEqual([
    { characterId: ORU, active: true },
    { characterId: ORU, active: false },
  ]);
});

test('a call goes on without a microphone, and uses the next one that is connected', async () => {
  const mediaDevices = new EventTarget();
  vi.stubGlobal('navigator', { mediaDevices });
  await talkTo(JUK);
  microphone.options.onBargeSuspect?.();
  microphone.options.onMicLost?.();
  expect(speaker.duck).toHaveBeenLastCalledWith(false);
  expect(state().callNotice).toMatch(/^No microphone was found/);
  microphone.open.mockRejectedValueOnce(new DOMException('', 'NotFoundError'));
  for (const _ of ['a headphone', 'a microphone']) {
    mediaDevices.dispatchEvent(new Event('devicechange'));
    await after(10);
  }
  expect(microphone.open).toHaveBeenCalledTimes(3);
  expect(state()).toMatchObject({ status: 'live', callNotice: '' });
  vi.unstubAllGlobals();
});

test('a microphone that is lost without being unplugged is opened again', async () => {
  const mediaDevices = new EventTarget();
  vi.stubGlobal('navigator', { mediaDevices });
  await talkTo(JUK);
  microphone.options.onMicLost?.();
  expect(state().callNotice).toMatch(/^No microphone was found/);
  await after(2000);
  expect(microphone.open).toHaveBeenCalledTimes(2);
  expect(state()).toMatchObject({ status: 'live', callNotice: '' });

  let refuse = (_: Error) => {};
  microphone.open.mockReturnValueOnce(new Promise((_, reject) => (refuse = reject)));
  microphone.options.onMicLost?.();
  await after(2000);
  // A microphone is connected while the old one is still being opened.
  mediaDevices.dispatchEvent(new Event('devicechange'));
  refuse(new DOMException('', 'NotFoundError'));
  await after(10);
  expect(state()).toMatchObject({ status: 'live', callNotice: '' });
  vi.unstubAllGlobals();
});

test('the companion answers the user’s speech aloud, sentence by sentence', async () => {
  await talkTo(JUK);
  hear('how are you?');
  await after(0);
  expect(state().lastHeard).toBe('how are you?');
  const id = lineSentTo(JUK);
  expect(kez.chatSend).toHaveBeenCalledWith({
    characterId: JUK,
    id,
    text: 'how are you?',
    voicePeers: [],
  });
  answer(JUK, 'Fine!', id, { more: true });
  answer(JUK, 'I have been sleeping all day long.', id, { prev: 'Fine!' });
  await after(0);
  expect(queuedTexts()).toEqual(['Fine!', 'I have been sleeping all day long.']);
  expect(kez.voiceTts).toHaveBeenLastCalledWith({ characterId: JUK, text: 'Fine!', more: true });
  expect(kez.voiceTtsStream).toHaveBeenCalledOnce();
});

test('an interrupted companion doesn’t finish her answer', async () => {
  await talkTo(JUK);
  hear('tell me a story');
  await after(0);
  answer(JUK, 'Once upon a time', lineSentTo(JUK));
  interrupt();
  answer(JUK, 'there was a queen', lineSentTo(JUK));
  expect(queuedTexts()).toEqual([]);
});

test('shows what the user writes, and the lines of a companion without a voice, as text', async () => {
  await talkTo(JUK);
  expect(state().readsAlong).toBe(false);
  void writeOnCall({ text: 'are you there?' });
  await after(0);
  expect(kez.chatSend.mock.lastCall?.[0]).toMatchObject({ text: 'are you there?', typed: true });
  kez.voiceTts.mockRejectedValueOnce(new Error('VOICE_DISABLED: this companion has no voice'));
  answer(JUK, 'I am.', lineSentTo(JUK));
  await after(0);
  speaker.lines[0]?.options.onBegin?.(false);
  expect(state()).toMatchObject({
    readsAlong: true,
    speakingId: JUK,
    callNotice: expect.stringContaining('juk has no voice'),
    lines: [
      { text: 'hello' },
      { by: null, text: 'are you there?' },
      { by: JUK, text: 'I am.', isUnheard: true },
    ],
  });
  kez.voiceTts.mockRejectedValueOnce(new Error('VOICE_NOT_CONFIGURED: add your key'));
  answer(JUK, 'Still.', lineSentTo(JUK));
  await after(0);
  speaker.onAudible(JUK, 'What was said before.');
  expect(state().lines.at(-1)).toMatchObject({ isUnheard: false });
  expect(state().callNotice).toBe('');
  speaker.lines.at(-1)?.options.onBegin?.(false);
  expect(state().callNotice).toContain('in Playtime');
});

test('if the network was gone, the voice of a line is requested again at its turn', async () => {
  await talkTo(JUK);
  kez.voiceTts.mockClear();
  kez.voiceTts.mockRejectedValueOnce(new Error('OUT_OF_REACH: VOICE_TTS_FAILED: fetch failed'));
  answer(JUK, 'Still here.');
  await after(5000);
  expect(kez.voiceTts).toHaveBeenCalledOnce();
  play();
  await after(0);
  expect(kez.voiceTts).toHaveBeenCalledTimes(2);
  expect(state().callNotice).toBe('');
});

test('a line waits for the network for a few seconds, but the next one doesn’t', async () => {
  await talkTo(JUK);
  kez.voiceTts.mockClear();
  const lost = new Error('OUT_OF_REACH: VOICE_TTS_FAILED: fetch failed');
  for (let request = 0; request < 5; request++) kez.voiceTts.mockRejectedValueOnce(lost);
  answer(JUK, 'Still here.');
  play();
  await after(5000);
  expect(state().callNotice).toBe('');
  await after(1000);
  expect(state().callNotice).not.toBe('');
  expect(kez.voiceTts).toHaveBeenCalledTimes(3);
  answer(JUK, 'And here.');
  play();
  await after(10_000);
  expect(kez.voiceTts).toHaveBeenCalledTimes(5);
});

test('a line waits as long if its voice was already being made when the network was lost', async () => {
  await talkTo(JUK);
  const lost = new Error('OUT_OF_REACH: VOICE_TTS_FAILED: fetch failed');
  kez.voiceTts.mockImplementationOnce(
    () => new Promise((_, reject) => setTimeout(reject, 2000, lost)),
  );
  kez.voiceTts.mockRejectedValueOnce(lost);
  answer(JUK, 'Still here.');
  play();
  await after(7000);
  kez.voiceTts.mockClear();
  await after(1500);
  expect(kez.voiceTts).toHaveBeenCalledOnce();
  expect(state().callNotice).toBe('');
});

test('a line that waited for a pause is dropped if the user writes', async () => {
  await talkTo(JUK);
  answer(JUK, 'Hello?');
  let released: unknown;
  speaker.wait.mockImplementationOnce(() => {
    released = queuedTexts();
  });
  void writeOnCall({ text: 'no mic' });
  expect(released).toEqual([]);
});

test('a written line is answered before anything that the microphone hears is sent', async () => {
  await talkTo(JUK);
  let reply = (_: ChatTurnResult) => {};
  kez.chatSend.mockReturnValueOnce(new Promise((resolve) => (reply = resolve)));
  void writeOnCall({ text: 'which bread is the best?' });
  const texts = () => kez.chatSend.mock.calls.map(([line]) => line.text);
  hear('hello from the radio');
  hear('and now the weather');
  await after(1000);
  expect(texts()).toEqual(['which bread is the best?']);
  for (const line of ['Rye.', 'With a crust.']) answer(JUK, line, lineSentTo(JUK));
  play();
  reply({ replies: [row('Rye.'), row('With a crust.')] });
  await after(1000);
  expect(queuedTexts()).toEqual(['With a crust.']);
  play();
  endLine();
  await after(0);
  expect(texts()[1]).toBe('hello from the radio and now the weather');
});

test('a line that a game leaves unanswered is sent again on the call when the game ends', async () => {
  const status = { characterId: JUK, game: 'stardew' } as const;
  kez.push('onStatus', { ...status, kind: 'online' });
  await talkTo(JUK);
  kez.chatSend.mockClear();
  kez.chatSend.mockResolvedValueOnce({ replies: [], routed: true });
  hear('good night');
  await after(1000);
  expect(kez.chatSend).toHaveBeenCalledTimes(1);
  kez.push('onStatus', { ...status, kind: 'idle', endReason: 'world_closed' });
  await after(0);
  const [first, second] = kez.chatSend.mock.calls;
  expect(second).toEqual(first);

  kez.push('onStatus', { ...status, kind: 'online' });
  kez.chatSend.mockClear();
  kez.chatSend.mockResolvedValueOnce({ replies: [], routed: true });
  hear('one more round?');
  await after(1000);
  answer(JUK, 'Sure.');
  kez.push('onStatus', { ...status, kind: 'idle', endReason: 'user_stop' });
  await after(0);
  expect(kez.chatSend).toHaveBeenCalledTimes(1);
});

test('an answer that waits while the user speaks again is dropped unheard', async () => {
  await talkTo(JUK);
  hear('tell me a story');
  await after(0);
  const listen = (isListening: boolean) => microphone.options.onListening?.(isListening);
  listen(true);
  answer(JUK, 'Once upon a time', lineSentTo(JUK));
  hear('or a joke');
  speaker.wait.mockImplementationOnce(() => speaker.lines.length > 0 && play());
  listen(false);
  expect(state().lines.at(-1)?.text).toBe('or a joke');
  expect(kez.voiceCutOff).toHaveBeenLastCalledWith({ characterId: JUK, heard: '' });
});

test('while the user keeps talking, no companion is asked or begins to speak', async () => {
  await talkTo(JUK);
  kez.chatSend.mockClear();
  const listen = (isListening: boolean) => microphone.options.onListening?.(isListening);
  listen(true);
  expect(speaker.wait).toHaveBeenLastCalledWith(true);
  hear('and about the oven');
  hear('tell me about bread', Date.now() - 15_000);
  expect(kez.chatSend).not.toHaveBeenCalled();
  listen(false);
  expect(speaker.wait).toHaveBeenLastCalledWith(false);
  expect(kez.chatSend.mock.lastCall?.[0].text).toBe('tell me about bread and about the oven');
  kez.chatSend.mockClear();
  const pause = () => microphone.options.onSpeechActive?.(false);
  listen(true);
  hear('once upon a time');
  pause();
  await after(61_000);
  expect(kez.chatSend).not.toHaveBeenCalled();
  pause();
  expect(kez.chatSend).toHaveBeenCalledOnce();
  expect(speaker.wait).toHaveBeenLastCalledWith(false);
  microphone.options.onSpeechActive?.(true);
  expect(speaker.wait).toHaveBeenLastCalledWith(true);
});

test('a repeated question is answered again, but not sent twice at once', async () => {
  await talkTo(JUK);
  kez.chatSend.mockClear();
  for (let time = 0; time < 4; time++) {
    hear('Can you hear me?');
    await after(100);
  }
  expect(kez.chatSend).toHaveBeenCalledTimes(4);
  kez.chatSend.mockReturnValueOnce(new Promise(() => {}));
  hear('Are you there?');
  hear('Are you there?');
  expect(kez.chatSend).toHaveBeenCalledTimes(5);
  interrupt();
  hear('Are you there?');
  expect(kez.chatSend).toHaveBeenCalledTimes(6);
});

test('after a lost connection, the same line is sent again, until the user hears and reads the reason', async () => {
  await talkTo(JUK);
  kez.chatSend.mockClear();
  kez.chatSend.mockRejectedValue(new Error('OUT_OF_REACH: fetch failed'));
  hear('are you there?');
  await after(1000);
  expect(queuedTexts()).toEqual([]);
  await after(1000);
  expect(queuedTexts()).toHaveLength(1);
  expect(state().reconnecting).toBe(true);
  await after(9000);
  expect(state()).toMatchObject({ reconnecting: false, status: 'live' });
  expect(state().callNotice).toContain('check your connection');
  expect(queuedTexts()).toEqual([state().callNotice]);
  expect(new Set(kez.chatSend.mock.calls.map(([line]) => line.id)).size).toBe(1);
  expect(kez.chatSend).toHaveBeenCalledTimes(4);
  kez.chatSend.mockResolvedValue({ replies: [row('yes')] });
  hear('and now?');
  await after(0);
  expect(state().callNotice).toBe('');
});

test('on a group call, the user hears each reason for missing answers once', async () => {
  await talkTo(JUK, ORU, MIRA);
  kez.chatSend.mockImplementation(async ({ characterId }) => {
    throw new Error(characterId === ORU ? 'LLM_DECLINED: flagged' : 'INVALID_API_KEY: 401');
  });
  const reasons = ["didn't accept your key", 'talk to a person now'];
  for (const line of ['i need help', 'please']) {
    hear(line);
    await after(0);
    expect(queuedTexts()).toEqual(reasons.map((reason) => expect.stringContaining(reason)));
  }
  kez.chatSend.mockResolvedValue({ replies: [] });
});

test('on a group call, one companion has to answer if all others are silent', async () => {
  await talkTo(JUK, ORU);
  kez.chatSend.mockClear();
  hear('i need help');
  await after(0);
  const [first, , again] = kez.chatSend.mock.calls.map(([line]) => line);
  expect(kez.chatSend).toHaveBeenCalledTimes(3);
  expect(again).toEqual({ ...first, isUnanswered: true });
});

test('after the call, the chat waits for the answer to a written line, and says if it fails', async () => {
  vi.stubGlobal('navigator', { onLine: true });
  await talkTo(JUK);
  let fail = (_: Error) => {};
  kez.chatSend.mockReturnValueOnce(new Promise((_, reject) => (fail = reject)));
  void writeOnCall({ text: 'what smells so good?' });
  endCall();
  const chat = () => useChatStore.getState().chats[JUK];
  expect(chat()?.doing).not.toBeNull();
  fail(new Error('INVALID_API_KEY: 401'));
  await after(0);
  expect(kez.chatSend).toHaveBeenCalledOnce();
  expect(chat()?.messages.at(-1)?.text).toContain("didn't accept your key");
  expect(isUnanswered(useChatStore.getState(), JUK)).toBe(true);
});

test('after the call, only the last written line is asked again if the connection is lost', async () => {
  vi.stubGlobal('navigator', { onLine: true });
  await talkTo(JUK);
  const lost = new Error('OUT_OF_REACH: fetch failed');
  kez.chatSend.mockRejectedValueOnce(lost);
  void writeOnCall({ text: 'what smells so good?' });
  await after(0);
  let fail = (_: Error) => {};
  kez.chatSend.mockReturnValueOnce(new Promise((_, reject) => (fail = reject)));
  void writeOnCall({ text: 'is it soup?' });
  endCall();
  const sent = () => kez.chatSend.mock.calls.map(([{ text }]) => text);
  expect(sent()).toEqual(['what smells so good?', 'is it soup?']);
  fail(lost);
  await after(3000);
  expect(sent().slice(2)).toEqual(['is it soup?']);
});

test('if speech recognition fails, the call says that the user can’t be heard', async () => {
  await talkTo(JUK);
  const fail = (error: Error) => microphone.options.onCloudSttFailure?.(error);
  fail(new Error('VOICE_NO_SESSION'));
  expect(state()).toMatchObject({ callNotice: expect.stringContaining('Sign in') });
  expect(state().sttFallbackPrompt).toBe(false);
  fail(new Error('VOICE_STT_FAILED: fetch failed'));
  expect(state().sttFallbackPrompt).toBe(true);
  dismissSttFallback();
  microphone.options.onListening?.(true);
  expect(speaker.wait).toHaveBeenLastCalledWith(false);
  hear('better now?');
  expect(state().callNotice).toBe('');
  fail(new Error('VOICE_STT_FAILED: fetch failed'));
  expect(state()).toMatchObject({ sttFallbackPrompt: false });
  expect(state().callNotice).toContain('you can write');
  await useLangStore.getState().setLang('es');
  expect(state().callNotice).toContain('puedes escribir');
  fail(new Error('OUT_OF_REACH: VOICE_STT_FAILED: fetch failed'));
  expect(state().callNotice).toContain('sin conexión');
  kez.voiceStt.mockRejectedValueOnce(new Error('OUT_OF_REACH: fetch failed'));
  await after(6000);
  expect(state().callNotice).toContain('sin conexión');
  await after(5000);
  expect(state().callNotice).toBe('');
  const asked = kez.voiceStt.mock.calls.length;
  await after(60_000);
  expect(kez.voiceStt).toHaveBeenCalledTimes(asked);
  await useLangStore.getState().setLang('en');
});

test('if recognition on this device fails, the call says so until words are heard', async () => {
  await talkTo(JUK);
  microphone.options.onLocalSttFailure?.();
  expect(state().callNotice).toContain('you can write');
  hear('can you hear me?');
  expect(state().callNotice).toBe('');
});

test('the call says why the recogniser on this device replaces the online one', async () => {
  await talkTo(JUK);
  const replace = (error: Error) => microphone.options.onLocalSttOnly?.(error);
  replace(new CodedError('VOICE_NO_SESSION'));
  expect(state().callNotice).toBe('');
  const cause = new CodedError('VOICE_ELEVEN_QUOTA');
  replace(new CodedError('VOICE_STT_UNAVAILABLE', '', { cause }));
  expect(state().callNotice).toContain('out of credits');
  hear('can you hear me?');
  expect(state().callNotice).toContain('out of credits');
  microphone.options.onCloudSttAnswer?.();
  expect(state().callNotice).toBe('');
});

test('a much quieter voice doesn’t replace the answer to the user, and is heard afterwards', async () => {
  await talkTo(JUK);
  kez.chatSend.mockClear();
  kez.chatSend.mockResolvedValueOnce({ replies: [row('Half past nine.')] });
  hear('what time is it?');
  answer(JUK, 'Half past nine.', lineSentTo(JUK));
  hear('buy now', Date.now(), -30);
  await after(0);
  hear('while stocks last', Date.now(), -32);
  expect(queuedTexts()).toEqual(['Half past nine.']);
  play();
  endLine();
  await after(0);
  expect(kez.chatSend.mock.calls.map(([{ text }]) => text)).toEqual([
    'what time is it?',
    'buy now while stocks last',
  ]);
});

test('a quiet "stop" doesn’t wait for the end of an answer', async () => {
  await talkTo(JUK);
  kez.chatSend.mockReturnValueOnce(new Promise(() => {}));
  hear('tell me a story');
  hear('please stop', Date.now(), -40);
  await after(0);
  expect(kez.chatSend.mock.calls.map(([{ text }]) => text).at(-1)).toBe('please stop');
});

test('calls expect the language of the interface', async () => {
  kez.getConfig.mockResolvedValueOnce({ ui_language: 'ru' } as never);
  await dial(JUK);
  await after(50);
  expect(microphone.options.language).toBe('ru');
});

test('removing a companion from a group call keeps the answers of the others', async () => {
  await talkTo(JUK, ORU);
  hear('good night, Juk. And you?');
  await after(0);
  removeParticipant(JUK);
  answer(ORU, 'I stay up', lineSentTo(ORU));
  answer(JUK, 'zzz', lineSentTo(JUK));
  expect(queuedTexts()).toEqual(['I stay up']);
});

test.each([
  ['talks over her', () => microphone.options.onBargeIn?.(), 'Once upon a time'],
  ['presses a button', () => interrupt(), undefined],
  ['writes', () => void writeOnCall({ to: JUK, text: 'wait' }), undefined],
])('companions know which lines weren’t heard when the user %s', async (_how, cut, cutLine) => {
  await talkTo(JUK, ORU);
  answer(JUK, 'Once upon a time');
  answer(JUK, 'there was a queen');
  answer(ORU, 'Not again!');
  await after(0);
  play();
  const unheard = [
    { characterId: JUK, heard: 'Once upon a time' },
    { characterId: ORU, heard: '' },
  ];
  expect(kez.voiceUnheard).toHaveBeenLastCalledWith(unheard);
  kez.voiceCutOff.mockClear();
  cut();
  expect(kez.voiceCutOff.mock.calls.flat().filter(({ heard }) => heard !== undefined)).toEqual(
    unheard,
  );
  hear('wait');
  await after(0);
  const [line] = kez.chatSend.mock.calls.findLast(([{ characterId }]) => characterId === JUK) ?? [];
  expect(line).toMatchObject({ text: 'wait' });
  expect(line?.interrupted?.line).toBe(cutLine);
});

test('words that begin after an interruption don’t count as said over the companion’s', async () => {
  await talkTo(JUK);
  answer(JUK, 'Once upon a time');
  await after(0);
  play();
  microphone.options.onBargeIn?.();
  await after(5000);
  hear('stop');
  await after(0);
  expect(kez.chatSend.mock.calls[0]?.[0].interrupted).toBeUndefined();
});

test('a nod such as "mm-hm" doesn’t interrupt the companion, unless she has asked something', async () => {
  await talkTo(JUK);
  answer(JUK, 'Once upon a time');
  play();
  expect(microphone.options.isNod?.('mm-hm')).toBe(true);
  hear('mm-hm');
  expect(kez.chatSend).not.toHaveBeenCalled();
  answer(JUK, 'Do you know it?');
  play();
  expect(microphone.options.isNod?.('yes')).toBe(false);
});

test('the others on a call hear what a companion says from her game', async () => {
  await talkTo(JUK, ORU);
  answer(JUK, 'found iron');
  expect(queuedTexts()).toEqual(['found iron']);
  play();
  expect(kez.voiceObserve).toHaveBeenLastCalledWith({
    characterId: ORU,
    from: JUK,
    text: 'found iron',
  });
});

test('on a group call, every companion answers, and then they answer each other', async () => {
  vi.spyOn(Math, 'random').mockReturnValue(0);
  await talkTo(JUK, ORU);
  addParticipant(MIRA);
  expect(kez.voiceObserve).toHaveBeenCalledWith({
    characterId: JUK,
    from: MIRA,
    text: 'just joined the call.',
  });
  await after(0);
  kez.chatSend.mockImplementation(async ({ characterId }) => {
    const text = characterId === ORU ? 'What do you say, Mira?' : '';
    if (!text) return { replies: [] };
    answer(characterId, text, lineSentTo(characterId));
    return { replies: [row(text)] };
  });
  kez.voiceCompanionTurn.mockImplementationOnce(async ({ characterId, id }) => {
    answer(characterId, 'Tea!', id);
    return { messages: [row('Tea!')] };
  });
  hear('tea or coffee?');
  await after(400);
  // Nobody has heard the line yet, so nobody can react to it.
  expect(kez.voiceCompanionTurn).not.toHaveBeenCalled();
  play();
  await after(400);
  const [[heard] = []] = kez.voiceCompanionTurn.mock.calls;
  expect(heard).toEqual({
    characterId: MIRA,
    id: expect.any(String),
    speakerName: ORU,
    depth: 1,
    peers: [JUK, ORU],
  });
  expect(queuedTexts()).toEqual(['Tea!']);
  removeParticipant(JUK);
  expect(state()).toMatchObject({
    status: 'live',
    participants: [ORU, MIRA],
    callCharacterId: ORU,
  });
});

test('a companion who hangs up finishes her goodbye first', async () => {
  await talkTo(JUK);
  kez.chatSend.mockResolvedValueOnce({ replies: [row('Bye!')], endCall: true });
  hear('good night');
  await after(0);
  answer(JUK, 'Bye!', lineSentTo(JUK));
  await after(0);
  play();
  await after(5000);
  expect(state().status).toBe('live');
  endLine();
  await after(600);
  expect(state().status).toBe('live');
  await after(300);
  expect(state().status).toBe('idle');
  expect(reports().at(-1)).toMatchObject({ active: false, reason: 'companion_hangup' });
});

test('a companion who leaves a group call waits for her turn to say goodbye', async () => {
  await talkTo(JUK, ORU);
  kez.chatSend.mockImplementation(async ({ characterId }) => ({
    replies: [row('Bye!')],
    ...(characterId === ORU && { endCall: true }),
  }));
  hear('good night');
  await after(0);
  answer(JUK, 'Wait, I have a story.', lineSentTo(JUK));
  answer(ORU, 'Bye!', lineSentTo(ORU));
  play();
  await after(20_000);
  expect(state().participants).toEqual([JUK, ORU]);
  play();
  await after(2000);
  endLine();
  await after(1000);
  expect(state().participants).toEqual([JUK]);
});

test.each([
  ['stays if she answers', [row('Yellow.')], 'live'],
  ['leaves if she has nothing to add', [], 'idle'],
])('a companion whose goodbye the user interrupts %s', async (_what, replies, status) => {
  await talkTo(JUK);
  kez.chatSend.mockResolvedValueOnce({ replies: [row('Bye!')], endCall: true });
  hear('good night');
  await after(0);
  microphone.options.onListening?.(true);
  await after(20_000);
  expect(state().status).toBe('live');
  kez.chatSend.mockResolvedValueOnce({ replies });
  hear('wait, what was the colour?');
  microphone.options.onListening?.(false);
  await after(20_000);
  expect(state().status).toBe(status);
});

test('if a television keeps talking, a companion who said goodbye leaves after a minute', async () => {
  await talkTo(JUK);
  kez.chatSend.mockResolvedValueOnce({ replies: [row('Bye!')], endCall: true });
  hear('good night');
  await after(0);
  microphone.options.onListening?.(true);
  await after(59_000);
  expect(state().status).toBe('live');
  await after(4000);
  expect(state().status).toBe('idle');
});

test('on a quiet call, the companion speaks first, less and less often', async () => {
  vi.spyOn(Math, 'random').mockReturnValue(0);
  await talkTo(JUK);
  const nudges = () => kez.voiceIdleNudge.mock.calls.length;
  const thinkAndSayNothing = async () => {
    await new Promise((resolve) => setTimeout(resolve, 2500));
    return { messages: [] };
  };
  kez.voiceIdleNudge.mockImplementationOnce(thinkAndSayNothing);
  kez.voiceIdleNudge.mockImplementationOnce(thinkAndSayNothing);
  await after(6000);
  expect(nudges()).toBe(1);
  await after(10_000);
  expect(nudges()).toBe(1);
  await after(3000);
  expect(nudges()).toBe(2);
  kez.voiceIdleNudge.mockImplementationOnce(async ({ characterId, id }) => {
    answer(characterId, 'Did you eat?', id);
    return { messages: [row('Did you eat?')] };
  });
  for (let second = 0; second < 40 && queuedTexts().length === 0; second++) await after(1000);
  expect(queuedTexts()).toEqual(['Did you eat?']);
  play();
  await after(1000);
  endLine();
  await after(6000);
  expect(kez.voiceIdleNudge).toHaveBeenLastCalledWith(
    expect.objectContaining({ awaitingAnswer: true }),
  );
});

test('a call ends after ten quiet minutes, unless the user confirms to be there', async () => {
  await talkTo(JUK);
  await after(600_000);
  expect(state()).toMatchObject({ inactivityPrompt: true });
  confirmPresence();
  expect(state().inactivityPrompt).toBe(false);
  await after(600_000);
  expect(state().inactivitySecondsLeft).toBe(10);
  await after(10_000);
  expect(reports().at(-1)).toMatchObject({ reason: 'inactivity' });
  expect(state().status).toBe('idle');
});

test('a call goes on while the user plays with the companion, and ends once they have left', async () => {
  let playedAt = Date.now();
  kez.voiceInputRestedMs.mockImplementation(async () => Date.now() - playedAt);
  useDataStore.setState({ summons: { [JUK]: { kind: 'online' } } as never });
  await talkTo(JUK);
  for (let minute = 0; minute < 25; minute++) {
    playedAt = Date.now();
    await after(60_000);
    expect(state()).toMatchObject({ status: 'live', inactivityPrompt: false });
  }
  await after(545_000);
  expect(state().inactivityPrompt).toBe(true);
  playedAt = Date.now();
  await after(590_000);
  expect(state()).toMatchObject({ status: 'live', inactivityPrompt: false });
  await after(30_000);
  expect(state().status).toBe('idle');
});

test('a call that was left beside a television ends, whatever is said there', async () => {
  const startedAt = Date.now();
  kez.voiceInputRestedMs.mockImplementation(async () => Date.now() - startedAt);
  await talkTo(JUK);
  const watchFor = async (ms: number) => {
    for (const end = Date.now() + ms; Date.now() < end && state().status === 'live'; ) {
      hear('And now the weather.');
      await after(9000);
    }
  };
  const hours = 3_600_000;
  await watchFor(2.9 * hours);
  expect(state()).toMatchObject({ status: 'live', inactivityPrompt: false });
  useDataStore.setState({ summons: { [JUK]: { kind: 'online' } } as never });
  await watchFor(hours);
  expect(state()).toMatchObject({ status: 'live', inactivityPrompt: false });
  useDataStore.setState({ summons: {} });
  await watchFor(4 * hours);
  expect(state().status).toBe('idle');
  expect(reports().at(-1)).toMatchObject({ reason: 'inactivity' });
  expect(Date.now() - startedAt).toBeLessThan(7 * hours);
});

test('a moved mouse answers whether the user is still there', async () => {
  const rested = kez.voiceInputRestedMs.mockResolvedValue(0);
  await talkTo(JUK);
  for (let minutes = 0; minutes < 181; minutes++) {
    hear('good night');
    await after(60_000);
  }
  expect(state().inactivityPrompt).toBe(false);
  rested.mockResolvedValue(3 * 3_600_000);
  await after(60_000);
  expect(state().inactivityPrompt).toBe(true);
  hear('good night');
  // The user may have to cross the room.
  await after(50_000);
  expect(state()).toMatchObject({ status: 'live', inactivityPrompt: true });
  rested.mockResolvedValue(0);
  await after(2000);
  expect(state()).toMatchObject({ status: 'live', inactivityPrompt: false });
});

test('time spent sharing the screen doesn’t count as quiet minutes', async () => {
  await talkTo(JUK);
  const { stop } = share(JUK);
  await after(1_100_000);
  stop();
  await after(590_000);
  expect(state().inactivityPrompt).toBe(false);
  await after(10_000);
  expect(state().inactivityPrompt).toBe(true);
});

test('after the computer has slept, the call asks whether the user is still there', async () => {
  vi.spyOn(Math, 'random').mockReturnValue(0);
  await talkTo(JUK);
  kez.voiceIdleNudge.mockClear();
  vi.setSystemTime(Date.now() + 8 * 3_600_000);
  await after(1000);
  expect(state()).toMatchObject({ inactivityPrompt: true, inactivitySecondsLeft: 10 });
  expect(kez.voiceIdleNudge).not.toHaveBeenCalled();
  await after(10_000);
  expect(reports().at(-1)).toMatchObject({ reason: 'inactivity' });
  expect(reports().at(-1)?.connectedMs).toBeLessThan(60_000);
});

test('the greeting waits for the introduction on the screen, but only for some seconds', async () => {
  setIntroHold(true);
  await dial(JUK);
  await after(50);
  answer(JUK, 'hello', GREETING);
  await after(4000);
  expect(queuedTexts()).toEqual([]);
  await after(4100);
  expect(queuedTexts()).toEqual(['hello']);
});

test('a muted microphone stays muted through the call', async () => {
  await talkTo(JUK);
  setMuted(true);
  expect(microphone.dictation.setMuted).toHaveBeenLastCalledWith(true);
  microphone.options.onSpeechActive?.(true);
  expect(state().userSpeaking).toBe(false);
  endCall();
  expect(state().muted).toBe(false);
});

/** Shares the screen with a companion. `change` is how much it has changed. */
function share(characterId: string, change = 0) {
  const stop = vi.fn(() => useSharing.setState({ share: null }));
  const watcher = {
    noticeSpeech: vi.fn(),
    hear: vi.fn<Share['watcher']['hear']>(async () => 'spoke'),
    sceneChangeSince: () => change,
    soundDuring: () => ({ envelope: [], transcript: 'the dragon wakes up now' }),
    isTalking: () => false,
    hearsHerself: true,
    soundUnderstood: async () => {},
  };
  const stream = {} as MediaStream;
  useSharing.setState({ share: { characterId, sourceName: 'Game', stream, watcher }, stop });
  return { watcher, stop };
}

test('only the companion who watches the screen hears the user with a picture', async () => {
  await talkTo(JUK, ORU);
  const { watcher } = share(JUK);
  microphone.options.onSpeechActive?.(true);
  expect(watcher.noticeSpeech).toHaveBeenCalled();
  kez.chatSend.mockClear();
  hear('what is that thing');
  microphone.options.onListening?.(false);
  await after(10);
  expect(watcher.hear).toHaveBeenCalledWith(
    'what is that thing',
    expect.objectContaining({ t0: Date.now() - 10 }),
  );
  expect(kez.chatSend.mock.calls.map(([line]) => line.characterId)).toEqual([ORU]);
  void writeOnCall({ to: JUK, text: 'and that?' });
  await after(10);
  expect(watcher.hear).toHaveBeenLastCalledWith('and that?', null);
  watcher.hear.mockResolvedValue(null);
  hear('and this one here');
  await after(10);
  expect(kez.chatSend.mock.calls.map(([line]) => line.characterId)).toEqual([ORU, ORU, JUK]);
});

test.each([
  ['user_hangup', ['good night']],
  ['scope_reset', []],
] as const)(
  'a line written while she watches the screen, just before the call ends (%s)',
  async (reason, sent) => {
    await talkTo(JUK);
    const { watcher } = share(JUK);
    let answer = (_: null) => {};
    watcher.hear.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
    kez.chatSend.mockClear();
    void writeOnCall({ text: 'good night' });
    endCall(reason);
    answer(null);
    await after(0);
    expect(kez.chatSend.mock.calls.map(([{ text }]) => text)).toEqual(sent);
  },
);

test('the sound of the shared screen isn’t taken for the user’s voice', async () => {
  await talkTo(JUK);
  const heard = { text: 'the dragon wakes up', envelope: [], t0: 0, t1: 9, purpose: 'utterance' };
  const isEcho = () => microphone.options.echoCheck?.(heard as never);
  expect(await isEcho()).toBe(false);
  share(JUK);
  expect(await isEcho()).toBe(true);
  expect(microphone.options.shareActive?.()).toBe(true);
});

test('a remark on a past scene is dropped, and each line reports whether it was heard', async () => {
  await talkTo(JUK);
  share(JUK, 0.5);
  const capturedAt = Date.now() - 6000;
  answer(JUK, 'look, a boat', undefined, { ambientCapturedAt: capturedAt, confirmId: 'a' });
  answer(JUK, 'want me to open it?', undefined, { confirmId: 'b' });
  await after(10);
  expect(queuedTexts()).toEqual(['want me to open it?']);
  speaker.lines[0]?.options.onDone?.(true);
  expect(kez.backseatLineHeard.mock.calls.flat()).toEqual([
    { characterId: JUK, confirmId: 'a', completed: false },
    { characterId: JUK, confirmId: 'b', completed: true },
  ]);
  interrupt();
  expect(kez.backseatInterrupt).toHaveBeenCalledWith(JUK);
});

test('a remark on the screen waits for a pause in its speech, an answer doesn’t', async () => {
  await talkTo(JUK);
  share(JUK).watcher.isTalking = () => true;
  answer(JUK, 'oh, a boat', undefined, { isRemark: true });
  answer(JUK, 'yes, I can swim');
  await after(10);
  expect(speaker.lines.map(({ options }) => options.isEarly?.())).toEqual([true, undefined]);
});

test('sharing ends with the call of the companion who watches, for the same reason', async () => {
  await talkTo(JUK, ORU);
  const { stop } = share(ORU);
  removeParticipant(ORU);
  expect(stop).toHaveBeenCalledWith('companion_left');
  const next = share(JUK);
  useSharing.setState({ share: null, starting: JUK });
  endCall('inactivity');
  expect(next.stop).toHaveBeenCalledWith('call_ended:inactivity');
});
