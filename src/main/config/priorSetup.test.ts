/*
 * Puts one leftover file at a time into a fresh profile folder and checks whether it counts as a
 * sign of an earlier setup. Each table row asks before and after writing, so the answer can come
 * only from that file. The last test lets `loadConfig` repair a settings file instead.
 */
import { mkdir, writeFile } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import { expect, test } from 'vitest';
import { freshUserData } from '../profile/freshUserData';
import { paths } from '../profile/paths';
import { configShowsPriorSetup } from './priorSetup';
import { loadConfig } from './store';

freshUserData();

/**
 * One such line takes 65,028 bytes, so a line after one copy still lies within the 65,536 bytes
 * that are searched, and a line after two copies doesn't.
 */
const padding = `${JSON.stringify({ role: 'system', text: 'x'.repeat(65_000) })}\n`;

async function put(name: string, text: string): Promise<void> {
  const path = join(paths.profileRoot(), name);
  await mkdir(dirname(path), { recursive: true });
  await writeFile(path, text);
}

test.each([
  ['config.corrupt-2020.json', '', true],
  ['config.json.bak', '{ "preferred_name": " " }', false],
  ['config.json.bak', '{ "preferred_name": "Ann", oops', true],
  ['config.before-reset-2020.json', '{ "preferred_name": "Ann" }', true],
  ['memory/a/MEMORY.md', '', true],
  ['memory/a/chat.jsonl', '{"role":"system"}\nnot json\n', false],
  ['memory/a/chat.jsonl', `${padding}{"role":"companion"}\n`, true],
  ['memory/a/chat.jsonl', `${padding.repeat(2)}{"role":"user"}\n`, false],
])('%s with %.40j: prior setup is %s', async (name, text, expected) => {
  expect(await configShowsPriorSetup()).toBe(false);
  await put(name, text);
  expect(await configShowsPriorSetup()).toBe(expected);
});

test('a repair in this run also shows a prior setup', async () => {
  await put('config.json', '{}');
  expect(await configShowsPriorSetup({ scope: 'local' })).toBe(false);
  // The backup's name is blank, so it proves nothing by itself. The answer turns true because the
  // load restores the empty file from it.
  await put('config.json.bak', '{ "preferred_name": "" }');
  await put('config.json', '');
  await loadConfig();
  expect(await configShowsPriorSetup({ scope: 'local' })).toBe(true);
});
