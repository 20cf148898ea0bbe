import { appendFile, readFile } from 'node:fs/promises';
import { beforeEach, expect, test } from 'vitest';
import type { ChatMessage } from '#shared/chatMessage';
import { saveCharacter } from '../companions/characters';
import { testCompanion } from '../companions/testCompanion';
import { freshUserData } from '../profile/freshUserData';
import { appendMessage, readBefore, readLast, readRecent, transcriptPath } from './transcript';

freshUserData();
beforeEach(() => saveCharacter(testCompanion({ id: HER })));

const HER = '07d3f8c3-06cd-465e-aadd-a704b22f66c9';
const row = (n: number, more: Partial<ChatMessage> = {}): ChatMessage => ({
  id: `row-${n}`,
  role: n % 2 ? 'companion' : 'user',
  text: `line ${n}`,
  ts: n,
  ...more,
});
const rows = (count: number, more?: Partial<ChatMessage>) =>
  Array.from({ length: count }, (_, n) => row(n, more));
const write = (...lines: string[]) => appendFile(transcriptPath(HER), lines.join(''));
const ids = (messages: ChatMessage[]) => messages.map(({ id }) => id);

test('a companion without a chat has no rows', async () => {
  expect(await readRecent(HER, 200)).toEqual([]);
  expect(await readBefore(HER, 'row-1', 200)).toEqual([]);
  expect(await readLast(HER)).toBeNull();
});

test('pages of a long chat are complete, even with lines longer than a read block', async () => {
  const long = row(700, { text: 'ü'.repeat(100_000) });
  const chat = [...rows(700, { text: 'word '.repeat(60) }), long, row(701)];
  await appendMessage(HER, row(-1));
  await write(...chat.map((it) => `${JSON.stringify(it)}\n`));

  expect(await readRecent(HER, 3)).toEqual(chat.slice(-3));
  expect(await readBefore(HER, 'row-250', 200)).toEqual(chat.slice(50, 250));
  expect(await readBefore(HER, 'row-1', 200)).toEqual([row(-1), chat[0]]);
  expect(await readBefore(HER, 'row--1', 200)).toEqual([]);
  expect(await readBefore(HER, 'row-9999', 200)).toEqual([]);
});

test('damaged lines and empty system rows are skipped', async () => {
  const event = { kind: 'call', durationMs: 1 } as const;
  await appendMessage(HER, row(0));
  await write('\n', '{"id": oops\n', 'null\n', `${JSON.stringify(row(1, { role: 'system' }))}\n`);
  await appendMessage(HER, row(2, { role: 'system', event }));
  await appendMessage(HER, row(3));
  expect(ids(await readRecent(HER, 200))).toEqual(['row-0', 'row-2', 'row-3']);
});

test('a row without a time shows that of the row before', async () => {
  await appendMessage(HER, row(7));
  await write('{"id":"row-8","role":"user","text":"line 8"}\n');
  expect(await readRecent(HER, 200)).toEqual([row(7), row(8, { ts: 7 })]);
  expect(await readLast(HER)).toEqual(row(8, { ts: 0 }));
});

test('a line cut short by a crash doesn’t damage the next one', async () => {
  await appendMessage(HER, row(0));
  await write('{"id":"row-1","role":"comp');
  await appendMessage(HER, row(2));
  expect(ids(await readRecent(HER, 200))).toEqual(['row-0', 'row-2']);
});

test('a row that is sent again is stored once, however long it is', async () => {
  const long = row(0, { text: 'ü'.repeat(20_000) });
  for (const it of [long, row(1), long, row(2)]) await appendMessage(HER, it);
  expect(ids(await readRecent(HER, 200))).toEqual(['row-0', 'row-1', 'row-2']);
});

test('rows are stored in the order in which they were written', async () => {
  await Promise.all(rows(100).map((it) => appendMessage(HER, it)));
  const lines = (await readFile(transcriptPath(HER), 'utf8')).trimEnd().split('\n');
  expect(lines.map((line) => JSON.parse(line))).toEqual(rows(100));
});

test('the preview leaves out lines from a call or the desktop', async () => {
  await appendMessage(HER, row(0, { voice: true }));
  expect(await readLast(HER)).toBeNull();
  await appendMessage(HER, row(1));
  await appendMessage(HER, row(2, { voice: true }));
  await appendMessage(HER, row(3, { desktop: true }));
  expect(await readLast(HER)).toEqual(row(1));
});
