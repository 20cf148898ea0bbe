import { beforeEach, describe, expect, test, vi } from 'vitest';
import { Ear } from './ear';
import type { EchoQuestion, Span, Transcribe } from './types';

const FRAME_MS = 128;
const QUIET = 0.001;
const VOICE = 0.1;
/** A companion's voice from the speakers. */
const ECHO = 0.025;

let heard: string;
const transcribe = vi.fn<Transcribe>();
const echoCheck = vi.fn<(heard: EchoQuestion) => Promise<boolean>>();
const events: string[] = [];
const onDirectDone = vi.fn();
/** The start time of each utterance. */
const startTimes: number[] = [];
let ear: Ear;
/** How loud the words were that the companion is answering. */
let answeredDb: number | null;
let isListening: boolean;
/** When the user spoke, if that differs from the utterance. */
let userSpan: Span | null;

beforeEach(() => {
  vi.useFakeTimers();
  vi.clearAllMocks();
  heard = 'what a day';
  transcribe.mockImplementation(async () => heard);
  echoCheck.mockImplementation(async ({ text }) => text.startsWith('her own'));
  events.length = 0;
  startTimes.length = 0;
  answeredDb = null;
  userSpan = null;
  ear = new Ear({
    userSpan: () => userSpan,
    answeredDb: () => answeredDb,
    transcribe,
    echoCheck,
    onUtterance: (text, { t0 }) => {
      events.push(`said ${text}`);
      startTimes.push(t0);
    },
    isNod: (text) => text === 'yeah',
    isStop: (text) => text === 'stop talking',
    startsWithRing: true,
    onDirectDone,
    onBargeSuspect: () => events.push('ducked'),
    onBargeIn: () => events.push('cut'),
    onBargeAbort: (reason) => events.push(reason),
    onWhisper: () => events.push('too quiet'),
    onDrowned: (isDrowned) => events.push(isDrowned ? 'drowned' : 'audible'),
    onListening: (on) => {
      isListening = on;
    },
  });
});

async function hear(frames: number, loudness: number, direct?: number): Promise<void> {
  for (let i = 0; i < frames; i++) {
    await vi.advanceTimersByTimeAsync(FRAME_MS);
    const sound = (rms: number) => new Float32Array(2048).fill(rms);
    ear.hear(sound(loudness), direct === undefined ? undefined : sound(direct));
  }
  await vi.advanceTimersByTimeAsync(0);
}

/** Simulates a user who talks for long, with a short pause every three seconds. */
async function talk(frames: number): Promise<void> {
  for (let frame = 1; frame <= frames; frame++) await hear(1, frame % 25 ? VOICE : 0.02);
}

/** Simulates a companion who has been speaking for a while. */
async function companionSpeaks(): Promise<void> {
  ear.setHold(true);
  ear.armBargeGrace();
  await hear(20, 0.015);
}

const secondsOf = (call: number) => (transcribe.mock.calls[call]?.[0].length ?? 0) / 16_000;

test('an utterance is recognised after a short pause, from its first sound on', async () => {
  await hear(5, QUIET);
  await hear(10, VOICE);
  expect(ear.speechActive).toBe(true);
  await hear(2, QUIET);
  expect(events).toEqual(['said what a day']);
  expect(ear.speechActive).toBe(false);
  // Includes two frames before the speech and two of silence.
  expect(secondsOf(0)).toBeCloseTo(14 * 0.128);
  await hear(10, QUIET);
  expect(transcribe).toHaveBeenCalledOnce();
});

test('a transcript that arrives late is passed on once the user is silent', async () => {
  let answer = (_text: string) => {};
  transcribe.mockImplementationOnce(() => new Promise((resolve) => (answer = resolve)));
  await hear(8, VOICE);
  await hear(6, QUIET);
  expect(ear.speechActive).toBe(false);
  answer('late but true');
  await hear(1, QUIET);
  expect(events).toEqual(['said late but true']);
  expect(transcribe).toHaveBeenCalledOnce();
});

test('a slow recogniser isn’t asked at each pause', async () => {
  transcribe.mockImplementationOnce(() => new Promise(() => {}));
  for (let i = 0; i < 5; i++) {
    await hear(8, VOICE);
    await hear(3, QUIET);
  }
  expect(transcribe).toHaveBeenCalledOnce();
  await hear(2, QUIET);
  expect(events).toEqual(['said what a day']);
});

test('a cough isn’t recognised, and long speech is cut after 15 seconds', async () => {
  ear.armBargeGrace();
  await hear(1, VOICE);
  ear.armBargeGrace();
  expect(transcribe).not.toHaveBeenCalled();
  await talk(125);
  expect(secondsOf(0)).toBeCloseTo(118 * 0.128);
  expect(ear.speechActive).toBe(true);
});

test('long talk is cut between two words', async () => {
  await talk(110);
  await hear(1, 0.02);
  await hear(20, VOICE);
  await hear(5, QUIET);
  expect(secondsOf(0)).toBeCloseTo(111 * 0.128);
  expect(secondsOf(1)).toBeCloseTo(22 * 0.128);
  expect((startTimes[1] ?? 0) - (startTimes[0] ?? 0)).toBe(111 * FRAME_MS);
});

test('silence after long speech isn’t recognised as another utterance', async () => {
  transcribe.mockReturnValue(new Promise(() => {}));
  await talk(114);
  await hear(1, 0);
  await hear(12, QUIET);
  expect(transcribe).toHaveBeenCalledOnce();
});

test('a steady noise counts as silence after a few seconds, but the user is heard over it', async () => {
  const street = async (times: number) => {
    for (let time = 0; time < times; time++) {
      for (const loudness of [0.02, 0.03, 0.04, 0.03]) await hear(1, loudness);
    }
  };
  heard = '';
  await street(10);
  expect(ear.speechActive).toBe(false);
  // While the companion speaks, the browser filters out the noise.
  ear.setHold(true);
  await hear(10, QUIET);
  ear.setHold(false);
  await street(40);
  expect(transcribe).toHaveBeenCalledOnce();
  heard = 'good night';
  await hear(8, 0.15);
  await street(3);
  expect(events).toEqual(['said good night']);
});

test('muting discards an utterance that has begun', async () => {
  await hear(8, VOICE);
  ear.setMuted(true);
  await hear(8, VOICE);
  ear.setMuted(false);
  await hear(8, QUIET);
  expect(events).toEqual([]);
  expect(transcribe).not.toHaveBeenCalled();
});

test('after a short mute, it is still known when the user spoke', async () => {
  await hear(4, QUIET);
  ear.setMuted(true);
  await hear(16, QUIET);
  ear.setMuted(false);
  const begun = Date.now();
  await hear(8, VOICE);
  await hear(5, QUIET);
  expect(Math.abs((startTimes[0] ?? 0) - begun)).toBeLessThan(300);
});

test('the companion’s own voice doesn’t interrupt her', async () => {
  ear.setHold(true);
  ear.armBargeGrace();
  await hear(40, ECHO);
  expect(events).toEqual([]);
});

test('talking over the companion stops her once a word is certain, and is heard from its first sound', async () => {
  await companionSpeaks();
  heard = 'wait a moment';
  await hear(1, VOICE);
  expect(events).toEqual(['ducked']);
  await hear(4, VOICE);
  expect(events).toEqual(['ducked', 'cut']);
  ear.setHold(false);
  heard = 'wait a moment I have a question';
  await hear(8, VOICE);
  await hear(3, QUIET);
  expect(events.at(-1)).toBe('said wait a moment I have a question');
});

test('an interruption that repeats the companion’s own words is heard', async () => {
  await companionSpeaks();
  heard = 'in this very';
  await hear(5, VOICE);
  ear.setHold(false);
  heard = 'her own words in this very house';
  await hear(8, VOICE);
  await hear(3, QUIET);
  expect(events).toEqual(['ducked', 'cut', 'said her own words in this very house']);
});

test('a single quick word is enough to interrupt the companion', async () => {
  await companionSpeaks();
  heard = 'stop';
  await hear(2, VOICE);
  await hear(3, QUIET);
  expect(events).toEqual(['ducked', 'cut', 'said stop']);
  expect(transcribe.mock.calls[0]?.[1]).toEqual({ burst: true });
});

test.each([
  ['no_voice', 'a slammed door', 1, 'nothing'],
  ['no_word', 'a laugh', 4, ''],
  ['echo', 'her own words', 4, 'her own words come back'],
])('the companion goes on (%s) after %s', async (reason, _what, frames, text) => {
  await companionSpeaks();
  heard = text;
  await hear(frames, VOICE);
  await hear(4, QUIET);
  expect(events).toEqual(['ducked', reason]);
});

test.each([
  ['two seconds', 16, ['ducked', 'cut']],
  ['too long, so that she goes on', 33, ['ducked', 'no_word', 'cut']],
])(
  'an interrupting sentence is heard whole, though recognising it takes %s',
  async (_time, frames, until) => {
    await companionSpeaks();
    let answer = (_text: string) => {};
    transcribe.mockImplementation(() => new Promise((resolve) => (answer = resolve)));
    await hear(frames, VOICE);
    answer('no wait');
    await hear(1, QUIET);
    expect(events).toEqual(until);
    ear.setHold(false);
    await hear(4, VOICE);
    await hear(5, QUIET);
    answer('no wait I meant the other one');
    await hear(1, QUIET);
    expect(events).toEqual([...until, 'said no wait I meant the other one']);
    expect(secondsOf(transcribe.mock.calls.length - 1)).toBeGreaterThan((frames + 4) * 0.128);
  },
);

test('a short sentence stops the companion at its first words, before all of it is recognised', async () => {
  await companionSpeaks();
  const answers: ((text: string) => void)[] = [];
  transcribe.mockImplementation(() => new Promise((resolve) => answers.push(resolve)));
  await hear(1, VOICE);
  await hear(1, QUIET);
  await hear(12, VOICE);
  await hear(6, QUIET);
  // All frames since the one before the first loud one.
  expect(secondsOf(1)).toBeCloseTo(20 * 0.128);
  answers[0]?.('no what');
  await hear(1, QUIET);
  expect(events).toEqual(['ducked', 'cut']);
  ear.setHold(false);
  await hear(30, QUIET);
  answers[1]?.('no what happened then');
  await hear(1, QUIET);
  expect(events).toEqual(['ducked', 'cut', 'said no what happened then']);
});

test('a beginning without a word is recognised again with the sound that follows', async () => {
  await companionSpeaks();
  let answer = (_text: string) => {};
  transcribe.mockImplementationOnce(() => new Promise((resolve) => (answer = resolve)));
  await hear(8, VOICE);
  answer('');
  await hear(1, VOICE);
  expect(secondsOf(1)).toBeCloseTo(10 * 0.128);
  expect(events).toEqual(['ducked', 'cut']);
});

test('a nod such as "yeah" doesn’t stop the companion, but a sentence that begins with one does', async () => {
  await companionSpeaks();
  heard = 'yeah';
  await hear(4, VOICE);
  await hear(5, QUIET);
  expect(events).toEqual(['ducked', 'no_word']);
  await hear(8, QUIET);
  await hear(5, VOICE);
  heard = 'yeah but why';
  await hear(4, VOICE);
  expect(events.slice(2)).toEqual(['ducked', 'cut']);
});

test.each([
  ['stop', 'cut'],
  ['once', 'echo'],
])('"%s", heard as the companion begins to speak: %s', async (word, outcome) => {
  echoCheck.mockImplementation(async ({ text, purpose }) => {
    return purpose === 'first word' && text === 'once';
  });
  ear.setHold(true);
  ear.armBargeGrace();
  heard = word;
  await hear(2, VOICE);
  await hear(3, QUIET);
  expect(events.slice(0, 2)).toEqual(['ducked', outcome]);
});

test('if the user and the companion begin together, the user is heard from the first sound', async () => {
  ear.setHold(true);
  ear.armBargeGrace();
  await hear(3, 0.018);
  heard = 'hold on';
  await hear(8, VOICE);
  await hear(5, QUIET);
  expect(events.at(-1)).toBe('said hold on');
  // Includes two frames before the companion paused and two of silence.
  expect(secondsOf(transcribe.mock.calls.length - 1)).toBeCloseTo(12 * 0.128);
});

describe('while the browser still learns to cancel the companion’s echo', () => {
  beforeEach(async () => {
    ear.setHold(true);
    ear.armBargeGrace();
    heard = 'stop';
  });

  test.each([
    ['headphones', QUIET],
    ['speakers', ECHO],
  ])('a short word of the user is heard over %s', async (_where, echo) => {
    await hear(8, QUIET, echo);
    await hear(1, QUIET, VOICE);
    await hear(6, QUIET, QUIET);
    expect(events).toEqual(['ducked', 'cut', 'said stop']);
  });

  test('what the user says between two lines isn’t taken for the companion’s echo', async () => {
    await hear(8, QUIET, ECHO);
    ear.setHold(false);
    await hear(8, VOICE, VOICE);
    await hear(6, QUIET, QUIET);
    ear.setHold(true);
    ear.armBargeGrace();
    await hear(8, QUIET, ECHO);
    await hear(1, QUIET, VOICE);
    await hear(6, QUIET, QUIET);
    expect(events).toEqual(['said stop', 'ducked', 'cut', 'said stop']);
  });

  test('the companion’s voice doesn’t interrupt her, even if it gets through for a moment', async () => {
    for (let word = 0; word < 3; word++) {
      await hear(4, QUIET, VOICE);
      await hear(2, VOICE, VOICE);
      await hear(2, QUIET, QUIET);
    }
    expect(events).toEqual([]);
  });

  test('after a noise, only what the browser lets through can interrupt the companion', async () => {
    await hear(8, QUIET, QUIET);
    heard = '';
    await hear(1, QUIET, VOICE);
    await hear(8, QUIET, QUIET);
    expect(events).toEqual(['ducked', 'no_word']);
    await hear(8, QUIET, VOICE);
    expect(events).toHaveLength(2);
  });

  test('the direct sound is no longer recorded once the browser has learnt enough', async () => {
    await hear(90, QUIET, QUIET);
    expect(onDirectDone).not.toHaveBeenCalled();
    await hear(10, QUIET, QUIET);
    expect(onDirectDone).toHaveBeenCalledOnce();
  });
});

test.each([
  ['headphones', 'the user', 0.001, VOICE, ['ducked', 'cut']],
  ['speakers', 'the user', 0.003, VOICE, ['ducked', 'cut']],
  ['speakers', 'the companion', 0.003, ECHO, []],
])('over %s, the ringtone shows that %s speaks first', async (_where, _who, ring, voice, until) => {
  await hear(10, QUIET, ring);
  ear.setHold(true);
  ear.armBargeGrace();
  await hear(5, QUIET, voice);
  expect(events).toEqual(until);
});

describe('while a television talks without a pause', () => {
  async function television(frames: number): Promise<void> {
    for (let frame = 1; frame <= frames; frame++) await hear(1, frame % 10 ? VOICE / 3 : 0.005);
  }

  test('the user’s question is recognised alone, and soon', async () => {
    await television(30);
    await hear(15, VOICE);
    await television(28);
    expect(events).toHaveLength(2);
    expect(secondsOf(transcribe.mock.calls.length - 1)).toBeCloseTo(21 * 0.128);
    expect(isListening).toBe(true);
    answeredDb = -20;
    await television(1);
    expect(isListening).toBe(false);
    await hear(2, VOICE);
    expect(isListening).toBe(true);
  });

  test('a companion goes on, but the user can still interrupt her', async () => {
    answeredDb = -20;
    await companionSpeaks();
    await television(20);
    expect(events).not.toContain('ducked');
    expect(events).not.toContain('cut');
    await hear(8, VOICE);
    expect(events).toContain('cut');
  });
});

test('the user’s words are recognised without those of a film before them', async () => {
  await hear(20, VOICE / 3);
  const t0 = Date.now();
  await hear(10, VOICE);
  userSpan = { t0, t1: Date.now() };
  await hear(5, QUIET);
  // Includes three frames before the words, and the pause after them.
  expect(secondsOf(0)).toBeCloseTo(15 * 0.128);
  expect(events).toEqual(['said what a day']);
  expect(Math.abs((startTimes[0] ?? 0) - t0)).toBeLessThan(600);
});

test.each([
  ['what a day', 12, false],
  ['stop talking', 12, true],
  ['stop talking', 3, true],
  ['what a day', 1, false],
  ['stop talking', 1, true],
])('a much quieter "%s" of %i frames interrupts a companion: %s', async (text, frames, isCut) => {
  answeredDb = -8;
  heard = text;
  ear.setHold(true);
  ear.armBargeGrace();
  await hear(20, QUIET);
  await hear(frames, 0.08);
  await hear(6, QUIET);
  expect(events.includes('cut')).toBe(isCut);
});

test('"stop" also counts if the user first spoke too quietly to interrupt a companion', async () => {
  answeredDb = -8;
  heard = 'please';
  await companionSpeaks();
  await hear(5, 0.08);
  heard = 'stop talking';
  await hear(2, 0.08);
  await hear(1, 0.3);
  await hear(6, QUIET);
  expect(events).toContain('cut');
});

describe('music', () => {
  const song = async (loudness: number) => {
    for (let frame = 0; frame < 200; frame++) await hear(1, loudness * (frame % 3 ? 1 : 0.7));
  };

  test('is reported once it has become too loud for the user’s voice', async () => {
    await hear(10, VOICE);
    await hear(6, QUIET);
    events.length = 0;
    await song(VOICE / 5);
    expect(events).not.toContain('drowned');
    await song(VOICE / 2);
    expect(events.filter((event) => event === 'drowned')).toHaveLength(1);
    await hear(100, QUIET);
    expect(events.at(-1)).toBe('audible');
  });

  test.each([
    [VOICE / 3, false],
    [VOICE, true],
  ])(
    'with words and a loudness of %d, before the user speaks, is reported: %s',
    async (loudness, isReported) => {
      await song(loudness);
      expect(events).toContain('said what a day');
      expect(events.includes('drowned')).toBe(isReported);
    },
  );
});

test('reports once that somebody speaks too quietly for the microphone', async () => {
  await hear(100, 0.006);
  expect(events).toEqual([]);
  for (let word = 0; word < 40; word++) {
    await hear(4, 0.006);
    await hear(2, QUIET);
  }
  expect(events).toEqual(['too quiet']);
});

test('typing keeps a companion from answering only until it turns out to be no words', async () => {
  answeredDb = -20;
  heard = '';
  await hear(24, VOICE);
  await hear(1, VOICE);
  expect(isListening).toBe(false);
  await hear(6, QUIET);
  heard = 'never mind';
  await hear(8, VOICE);
  expect(isListening).toBe(false);
  await hear(3, QUIET);
  expect(events).toEqual(['said never mind']);
  await hear(4, VOICE);
  expect(isListening).toBe(true);
});
