import { homedir, userInfo } from 'node:os';
import { expect, test } from 'vitest';
import { redact } from './redact';

const STRIPPED = '[chat/prompt content stripped]';

test.each([
  ['key sk-ant-api03-abc', 'key [redacted]'],
  ['got sk-proj-abcdefghijklmnop123', 'got [redacted]'],
  ['a task-oriented-description-here', 'a task-oriented-description-here'],
  ['jwt eyJhbGciOi.eyJzdWIi.c2ln-_', 'jwt [redacted]'],
  ['Authorization: Bearer abc.def-123', 'Authorization: Bearer [redacted]'],
  ['{"api_key": "my own", "a": 1}', '{"api_key": [redacted], "a": 1}'],
  ['?token=abc&x=1', '?token=[redacted]&x=1'],
  ['monkey: banana', 'monkey: banana'],
  ['FISH_AUDIO_TOKEN=abc end', 'FISH_AUDIO_TOKEN=[redacted] end'],
  ['mail ann.lee+x@mail.example.com now', 'mail [email] now'],
  [`open ${homedir()}/x`, 'open ~/x'],
  ['C:\\Users\\Ann Lee\\AppData', '~\\AppData'],
  ['"C:\\\\Users\\\\ann\\\\x"', '"~\\\\x"'],
  ['at /home/ann/kez/a.js:3', 'at ~/kez/a.js:3'],
  [`by ${userInfo().username}.`, 'by [user].'],
  ['10.0.0.5 127.0.0.53 0.0.0.0 v1.2.3.4 1.2.3.4.5', '[ip] 127.0.0.53 0.0.0.0 v1.2.3.4 1.2.3.4.5'],
  ['fe80::1%en0 at 12:34:56', '[ip] at 12:34:56'],
  ['[12:00:01] [main] <ann_99> hi', '[12:00:01] [main] <[player]> hi'],
  ['ab joined the game', '[player] joined the game'],
  ['UUID of player ann is 0123456789abcdef0123456789abcdef', 'UUID of player [player] is [uuid]'],
])('redacts %j to %j', (text, clean) => {
  expect(redact(text)).toBe(clean);
});

test('a name is replaced as a whole word; the bot’s comes before the player’s', () => {
  const names = { botName: 'Juk', playerNames: ['juk', ' Zoë ', 'al', null] };
  expect(redact('Juk saw ZOË, al and Zoëlle', names)).toBe('[bot] saw [player], al and Zoëlle');
});

test('chat lines are removed from a bot’s log, even from a block whose beginning is missing', () => {
  const edge = (tag: string, word: string) => `[12:00:00.001] [${tag}] ${word}`;
  const block = (tag: string) => [edge(tag, 'begin'), 'inside', edge(tag, 'end')];
  expect(redact(['a', ...block('say'), 'b'].join('\n'))).toBe(`a\n${STRIPPED}\nb`);
  expect(redact(block('tool').join('\n'))).toBe(block('tool').join('\n'));
  expect(redact(['hello', 'you', edge('chat->', 'end'), 'c'].join('\n'))).toBe(`${STRIPPED}\nc`);
  expect(redact('x [think] I wonder\ny')).toBe(`${STRIPPED}\ny`);
});

test('redacts every text quickly', () => {
  const start = performance.now();
  for (const piece of ['a@', 'eyJ-', 'key ', '_KEY', 'A_', '1.', 'a:', '/home/', '<a>', 'x.']) {
    redact(piece.repeat(16_384 / piece.length));
  }
  expect(performance.now() - start).toBeLessThan(2000);
});
