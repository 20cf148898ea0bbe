import { mkdir, readdir, rm, rmdir, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { beforeEach, expect, test, vi } from 'vitest';
import { saveCharacter } from '../companions/characters';
import { deleteCharacter } from '../companions/removal';
import { testCompanion } from '../companions/testCompanion';
import { updateConfig } from '../config/store';
import { callWithFallback } from '../llm/callWithFallback';
import type { ModelResult } from '../models/types';
import { freshUserData } from '../profile/freshUserData';
import { paths } from '../profile/paths';
import { compactKnowledge } from './compact';
import {
  addKnowledgeEntry,
  deleteKnowledgeEntry,
  listKnowledge,
  readKnowledgeEntry,
  readKnowledgeForPrompt,
  updateKnowledgeEntry,
} from './store';

vi.mock('../llm/callWithFallback');
freshUserData();

let her: string;
beforeEach(async () => {
  her = (await saveCharacter(testCompanion())).id;
});

const add = (title: string, content = title) => addKnowledgeEntry(her, { title, content });
const knowledge = () => readKnowledgeForPrompt(her, { userName: 'Ana', charName: 'Mira' });
const titles = async () => (await listKnowledge(her)).map(({ title }) => title);
const reply = (text: string, stopReason = 'end_turn') => ({ text, stopReason }) as ModelResult;

test('texts can be added, changed and deleted, and a prompt contains all of them', async () => {
  const [, about] = await Promise.all([add('Tea'), add(' About\n me ', 'Born in May')]);
  expect(await titles()).toEqual(['Tea', 'About me']);
  await updateKnowledgeEntry(her, about.id, { content: 'Born in June, like {{user}}' });
  expect(await knowledge()).toBe('### Tea\nTea\n\n### About me\nBorn in June, like Ana');
  expect((await readKnowledgeEntry(her, about.id))?.meta.bytes).toBe(27);

  await deleteKnowledgeEntry(her, about.id);
  await deleteKnowledgeEntry(her, about.id);
  expect(await readKnowledgeEntry(her, about.id)).toBeNull();
  await expect(updateKnowledgeEntry(her, about.id, {})).rejects.toThrow('entry not found');
  await expect(add('x', ' \u200B')).rejects.toThrow('no readable text');
});

test("a text that can't be deleted stays in the list", async () => {
  const { id } = await add('Secret');
  const file = join(paths.knowledgeDir(her), `${id}.md`);
  await rm(file);
  await mkdir(file);
  await expect(deleteKnowledgeEntry(her, id)).rejects.toThrow();
  expect(await titles()).toEqual(['Secret']);
  await rmdir(file);
  await deleteKnowledgeEntry(her, id);
  expect(await titles()).toEqual([]);
});

test('a companion can have twenty texts, and a prompt contains 48 KB of them', async () => {
  await Promise.all(Array.from({ length: 20 }, (_, i) => add(`${i}`, 'a'.repeat(4096))));
  await expect(add('one more')).rejects.toThrow('limited to 20 entries');
  const prompt = await knowledge();
  expect(prompt).toHaveLength(48 * 1024);
  expect(prompt).toMatch(/size limit\]$/);
});

test('a damaged or missing list loses no text', async () => {
  const { id } = await add('Drinks', '# Tea\nNo sugar');
  const folder = paths.knowledgeDir(her);
  await writeFile(join(folder, 'index.json'), '{"version":1,"entr');
  expect(await titles()).toEqual(['Tea']);
  expect(await readdir(folder)).toContainEqual(expect.stringMatching(/^index\.json\.unreadable-/));
  await add('Coffee');
  expect(await titles()).toEqual(['Tea', 'Coffee']);
  await rm(join(folder, 'index.json'));
  await deleteKnowledgeEntry(her, id);
  expect(await titles()).toEqual(['Coffee']);
});

test('compacting keeps texts that were changed or added while it ran', async () => {
  await add('Tea');
  const changed = await add('Work');
  vi.mocked(callWithFallback).mockResolvedValueOnce(reply('- half', 'max_tokens'));
  await expect(compactKnowledge(her)).rejects.toThrow('too long');
  vi.mocked(callWithFallback).mockResolvedValueOnce(reply("I can't help with personal data."));
  await expect(compactKnowledge(her)).rejects.toThrow('no text');
  expect(await titles()).toEqual(['Tea', 'Work']);

  vi.mocked(callWithFallback).mockImplementationOnce(async () => {
    await updateKnowledgeEntry(her, changed.id, { content: 'A new job' });
    await add('Pets');
    return reply('- likes tea');
  });
  expect(await compactKnowledge(her)).toMatchObject({ source: 'compacted', bytes: 11 });
  expect(await titles()).toEqual(['Compacted knowledge', 'Work', 'Pets']);
  expect(await knowledge()).toContain('- likes tea\n\n### Work\nA new job');
});

test('compacting gives a local model only as much as it can read, and keeps the rest', async () => {
  await updateConfig((config) => ({ ...config, ai_backend_kind: 'local', provider: 'ollama' }));
  for (const title of ['Tea', 'Work', 'Pets']) await add(title, title.padEnd(40_000, '.'));
  vi.mocked(callWithFallback).mockResolvedValueOnce(reply('Here is the compacted document:'));
  await expect(compactKnowledge(her)).rejects.toThrow('no text');
  vi.mocked(callWithFallback).mockResolvedValueOnce(reply('- likes tea'.padEnd(900, '.')));
  await compactKnowledge(her);
  expect(await titles()).toEqual(['Compacted knowledge', 'Work', 'Pets']);
});

test('compacting doesn’t restore texts of a deleted companion', async () => {
  await add('Tea');
  vi.mocked(callWithFallback).mockImplementationOnce(async () => {
    await deleteCharacter(her);
    return reply('- likes tea');
  });
  await expect(compactKnowledge(her)).rejects.toThrow('Character not found');
  await expect(readdir(paths.knowledgeDir(her))).rejects.toThrow('ENOENT');
});
