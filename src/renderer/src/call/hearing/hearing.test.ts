import { afterEach, expect, test, vi } from 'vitest';
import { micEchoCheck } from './echoCheck';
import { createInterruptStats } from './interruptStats';
import { hasSpokenWord, isBargeWord, isJunkTranscript } from './junk';
import { isNod } from './nods';
import { createVoiceReplyClock } from './replyClock';
import { sttPolicy } from './sttPolicy';

afterEach(() => void vi.useRealTimers());

test.each([
  ['', true, false],
  ['[music playing]', true, false],
  ['...', true, false],
  ['Thank you.', false, true],
  ['thank you so much', false, true],
  ['you', true, false],
  ['aaa', true, false],
  ['ok', false, true],
  ['stop', false, true],
  ['好的', false, true],
  ['不不不', false, true],
  ['네네네', false, true],
  ['停。', false, true],
  ['人', false, false],
  ['ご視聴ありがとうございました。', true, true],
  ['[laughs] a', false, false],
  ['（音楽）', true, false],
  ['【掌声】', true, false],
  ['[музыка]', true, false],
  ['(Música)', true, false],
  ['(risate) sì', false, true],
])('%j is junk: %s, contains a word: %s', (text, junk, word) => {
  expect([isJunkTranscript(text), hasSpokenWord(text)]).toEqual([junk, word]);
  expect(isBargeWord(text)).toBe(word && !junk);
});

test.each([
  [null, ['none', 'whisper', false, true]],
  [{ ai_backend_kind: 'cloud-proxy', stt_local_fallback: true }, ['eager', 'whisper', true, true]],
  [{ ai_backend_kind: 'cloud-proxy', ui_language: 'zh' }, ['none', 'sensevoice', false, true]],
  [{ ai_backend_kind: 'local' }, ['eager', 'whisper', false, true]],
  [{ ai_backend_kind: 'local', stt_engine: 'whisper' }, ['eager', 'whisper', false, false]],
  [{ ai_backend_kind: 'local', stt_engine: 'sensevoice' }, ['eager', 'sensevoice', false, false]],
  [
    { ai_backend_kind: 'local', stt_engine: 'sensevoice', ui_language: 'ja' },
    ['eager', 'sensevoice', false, false],
  ],
  [
    { ai_backend_kind: 'local', stt_engine: 'sensevoice', ui_language: 'ru' },
    ['eager', 'whisper', false, false],
  ],
] as const)('the settings %j lead to the recognisers %j', (config, recognisers) => {
  expect(Object.values(sttPolicy(config, { sensevoiceReady: true }))).toEqual(recognisers);
});

test.each([
  ['Do you want tea or coffee?', 'I want tea', 2900, false],
  ['你今天想喝茶还是咖啡？', '我想喝茶', 2800, false],
  ['友だちと映画を見に行ったでしょ、とってもよかった', 'ちょっと待って', 1000, false],
  ['今日は友達と一緒に映画を見に行ったんだけど', '一緒に映画を見に行ったん', 1000, true],
  ['Shall we go to the beach?', 'go to the beach', 1000, true],
  ['Shall we go to the beach?', 'what a lovely idea', 1000, false],
])('after the line "%s", hearing "%s" from %i ms on is an echo: %s', (line, text, t0, isEcho) => {
  const heard = { text, t0, t1: t0 + 1500, envelope: [], purpose: 'utterance' } as const;
  expect(micEchoCheck(heard, [{ text: line, t0: 0, t1: 3000 }])).toBe(isEcho);
});

test('a companion is told only of the interruptions since she joined', () => {
  const stats = createInterruptStats();
  stats.note('cuts');
  stats.join('juk');
  stats.note('cuts');
  stats.note('ducks');
  expect(stats.take('juk')).toMatchObject({ cuts: 1, ducks: 1, manual: 0 });
});

test.each([
  ['mm-hm', true],
  ['Uh-huh, yeah.', true],
  ['Oh, wow!', true],
  ['угу', true],
  ['嗯嗯', true],
  ['huh?', false],
  ['no', false],
  ['yeah but why', false],
])('"%s" is a nod that lets the companion go on: %s', (text, letsGoOn) => {
  expect(isNod(text)).toBe(letsGoOn);
});

test('measures the time until the first sound of an answer', () => {
  vi.useFakeTimers({ now: 0 });
  const report = vi.fn();
  const clock = createVoiceReplyClock(report, Date.now);
  clock.utterance(1, 'app');
  vi.advanceTimersByTime(900);
  clock.lineQueued();
  clock.settled(1);
  vi.advanceTimersByTime(300);
  clock.audible();
  clock.audible();
  clock.utterance(2, 'app');
  clock.settled(2);
  vi.advanceTimersByTime(1500);
  clock.utterance(3, 'in_game');
  clock.failed(3);
  clock.utterance(4, 'app');
  clock.lineQueued();
  vi.advanceTimersByTime(45_000);
  expect(report.mock.calls.map(([{ turn, ms, outcome }]) => [turn, ms, outcome])).toEqual([
    [1, 1200, 'replied'],
    [2, 1500, 'silent'],
    [3, 0, 'aborted'],
    [4, 45_000, 'error'],
  ]);
});
