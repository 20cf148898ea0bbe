import { mkdir, readFile, writeFile } from 'node:fs/promises';
import { beforeEach, expect, test, vi } from 'vitest';
import { notePlaying } from '../companions/playing';
import { callWithFallback } from '../llm/callWithFallback';
import { appendMemory } from '../memory/log';
import type { ModelResult } from '../models/types';
import { freshUserData } from '../profile/freshUserData';
import { notesIn, paths } from '../profile/paths';
import { maybeCompactChatMemory } from './memoryCompaction';

vi.mock('../llm/callWithFallback');
freshUserData();

const HER = '07d3f8c3-06cd-465e-aadd-a704b22f66c9';
const path = () => notesIn(paths.memoryDir(HER));
const read = () => readFile(path(), 'utf8');
const note = (text: string, size = 900) => `- [2025-05-01T09:00:00.000Z] ${text.padEnd(size, '.')}`;
const notes = (name: string, count: number) =>
  Array.from({ length: count }, (_, i) => note(`${name} ${i}`));
const put = (...lines: string[]) => writeFile(path(), `# Memory\n\n${lines.join('\n')}\n`);
/** A note for each chunk of notes, as long as the model is asked for. */
const SHORT = `- [2025-05-01] short${'.'.repeat(2000)}`;
const answer = (text: string, stopReason = 'end_turn') => ({ text, stopReason }) as ModelResult;
const given = () =>
  vi.mocked(callWithFallback).mock.calls.map(([{ messages }]) => String(messages[0]?.content));

beforeEach(async () => {
  await mkdir(paths.memoryDir(HER), { recursive: true });
  vi.mocked(callWithFallback)
    .mockReset()
    .mockResolvedValue(answer(`Here you are:\n${SHORT}`));
});

test('notes are shortened once they reach 32 KB, and the model reads every part', async () => {
  await put(...notes('a', 34));
  expect(await maybeCompactChatMemory(HER)).toBe(false);
  await put('written by hand', ...notes('a', 40));
  expect(await maybeCompactChatMemory(HER)).toBe(true);
  expect(given()).toHaveLength(4);
  expect(given().join('\n')).toMatch(/written by hand.*a 0\..*a 39\./s);
  // The model dates notes by their stamps, which must be in the user's time.
  expect(given().join('\n')).toMatch(/- \[1 May 2025, \d\d:00\] a 0/);
  expect(await read()).toMatch(/forget\(\)\.\n\n(- \[2025-05-01\] short\.+\n){4}$/);
});

test('two sections of notes about one world are merged at the later place', async () => {
  await put(note('old'), '## World 2 — Home', ...notes('a', 3), '## In the app', note('b'));
  await writeFile(path(), `${await read()}\n## World 2 — Farm\n${notes('c', 33).join('\n')}\n`);
  vi.mocked(callWithFallback).mockRejectedValue(new Error('no answer'));
  expect(await maybeCompactChatMemory(HER)).toBe(true);
  expect((await read()).match(/^## .*/gm)).toEqual(['## In the app', '## World 2 — Farm']);
  expect((await read()).match(/^- /gm)).toHaveLength(38);
});

test.each<[string, () => ModelResult | Promise<ModelResult>]>([
  ['breaks off', () => answer(SHORT, 'max_tokens')],
  ['answers without a note', () => answer('I can’t do that.')],
  ['loses nearly everything', () => answer('- [2025-05-01] We are friends and talk a lot.')],
  ['fails', () => Promise.reject(new Error('no answer'))],
])('no note is lost if the model %s, and it is asked again after new ones', async (_, reply) => {
  await put(...notes('a', 40));
  const before = await read();
  vi.mocked(callWithFallback).mockImplementation(async () => reply());
  expect(await maybeCompactChatMemory(HER)).toBe(false);
  expect(await read()).toBe(before);
  const calls = given().length;
  await maybeCompactChatMemory(HER);
  expect(given()).toHaveLength(calls);
  await appendMemory(path(), '.'.repeat(2000));
  await maybeCompactChatMemory(HER);
  expect(given().length).toBeGreaterThan(calls);
});

test('notes added during the shortening are kept, and a game postpones it', async () => {
  await put(...notes('a', 40));
  const leave = notePlaying(HER, 'chess');
  expect(await maybeCompactChatMemory(HER)).toBe(false);
  leave();
  expect(given()).toEqual([]);
  vi.mocked(callWithFallback).mockImplementationOnce(async () => {
    await appendMemory(path(), 'likes tea');
    return answer(SHORT);
  });
  expect(await maybeCompactChatMemory(HER)).toBe(true);
  expect(await read()).toMatch(/(- \[2025-05-01\] short\.+\n){4}- \[.{24}\] likes tea\n$/);
});

test('the shortening is dropped if older notes have changed while it ran', async () => {
  await put(...notes('a', 40));
  vi.mocked(callWithFallback).mockImplementationOnce(async () => {
    await put(...notes('b', 40));
    return answer(SHORT);
  });
  expect(await maybeCompactChatMemory(HER)).toBe(false);
  expect(await read()).toContain('b 39');
});

test('notes that were shortened before are only shortened again once they fill half of the file', async () => {
  const earlier = (count: number) =>
    Array.from({ length: count }, (_, i) => `- [2025-03-01] ${`old ${i}`.padEnd(900, '.')}`);
  await put(...earlier(12), ...notes('new', 28));
  expect(await maybeCompactChatMemory(HER)).toBe(true);
  expect(given().join('\n')).toMatch(/^(?!.*old).*new 0\..*new 27\./s);
  expect(await read()).toMatch(/old 0\..*old 11\.+\n(- \[2025-05-01\] short\.+\n)+$/s);

  vi.mocked(callWithFallback).mockClear();
  await put(...earlier(24), ...notes('new', 16));
  expect(await maybeCompactChatMemory(HER)).toBe(true);
  expect(given().join('\n')).toMatch(/^(?!.*new).*old 0\..*old 23\./s);
  expect(await read()).toMatch(/(- \[2025-05-01\] short\.+\n)+.*new 0\..*new 15\.+\n$/s);
});
