import { mkdir, readFile, rm, symlink, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { beforeEach, expect, test } from 'vitest';
import { freshUserData } from '../profile/freshUserData';
import { userDataRoot } from '../profile/scope';
import { fileTroubles } from '../storage/troubles';
import { appendMemory, humanizeMemoryStamps, type MemoryPlace, readNotes } from './log';

freshUserData();

let memory: string;
beforeEach(() => {
  memory = join(userDataRoot(), 'MEMORY.md');
});

const at = (minute: number) => new Date(Date.UTC(2025, 4, 1, 9, minute));
const note = (text: string, minute = 0, place?: MemoryPlace) =>
  appendMemory(memory, text, at(minute), place);
const body = async () => (await readFile(memory, 'utf8')).split('forget().\n\n')[1];

test('a note becomes one line, in the archive too', async () => {
  expect(await note('likes\n  tea', 0, { section: 'app' })).toBe(1);
  expect(await note(' \n ')).toBe(0);
  expect(await body()).toBe('- [2025-05-01T09:00:00.000Z] likes tea\n');
  const archive = await readFile(join(userDataRoot(), 'MEMORY.archive.md'), 'utf8');
  expect(archive.endsWith('recovery only.\n\n- [2025-05-01T09:00:00.000Z] likes tea\n')).toBe(true);
});

test('the same note is kept once within ten minutes', async () => {
  expect(await Promise.all([note('Likes tea!'), note('likes  tea')])).toEqual([1, 0]);
  expect(await note('likes tea', 10)).toBe(0);
  expect(await note('likes tea', 11)).toBe(1);
});

test('notes are stored under the world where they were made', async () => {
  await writeFile(memory, '# Memory\n\n## World 2 — Home\n- [2025-01-01] compacted');
  await note('a', 0, { world: { num: 2 } });
  await note('b', 1, { world: { num: 3, label: 'Farm', game: 'Stardew Valley' } });
  await note('c', 2, { section: 'app' });
  await note('c', 3, { world: { num: 4, game: 'Minecraft' } });
  await note('d', 4, { world: { num: 4, game: 'Minecraft' } });
  expect((await readFile(memory, 'utf8')).replace(/T09:0(\d):00.000Z/g, ' $1')).toBe(`# Memory

## World 2 — Home
- [2025-01-01] compacted
- [2025-05-01 0] a

## World 3 — Farm (Stardew Valley)
- [2025-05-01 1] b

## In the app (texting, calls and minigames, outside any game world)
- [2025-05-01 2] c

## World 4 (Minecraft)
- [2025-05-01 4] d
`);
});

test('a note is kept even if the archive can’t be written', async () => {
  await mkdir(join(userDataRoot(), 'MEMORY.archive.md'));
  expect(await note('likes tea')).toBe(1);
});

test('a file that can’t be read is reported, and no note replaces it', async () => {
  // Reading this link fails, but a new file could replace it.
  await symlink(memory, memory);
  expect(await readNotes(memory)).toBe('');
  expect(fileTroubles()).toEqual([memory]);
  await expect(note('likes tea')).rejects.toThrow('ELOOP');

  await rm(memory);
  await note('likes tea');
  expect(await readNotes(memory)).toContain('likes tea');
  expect(fileTroubles()).toEqual([]);
});

test('prompts show when a note was made', () => {
  const local = new Date(2025, 2, 5, 9, 7).toISOString();
  const rest = '- [2025-05-01] b\n- [9999-99-99T99:99Z] c\n- d [2025-05-01T09:00:00Z] e';
  expect(humanizeMemoryStamps(`- [${local}] a\n${rest}`)).toBe(`- [5 Mar 2025, 09:07] a\n${rest}`);
});
