import { mkdir, writeFile, rm } from 'node:fs/promises';
import { mkdtempSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'vitest';
import { CharacterSchema } from '#shared/character';
import { _setUserDataOverride } from '/work/main/src/main/profile/scope';
import { paths } from '/work/main/src/main/profile/paths';
import { readRecent, readBefore, readLast, transcriptPath, appendMessage } from '/work/main/src/main/companions/transcript';
import { readChatContext, foldIfDue } from '/work/main/src/main/companions/continuity';
import { listCharacters, saveCharacter } from '/work/main/src/main/companions/characters';
const idOf = (n: number) => `00000000-0000-4000-8000-${String(n).padStart(12, '0')}`;
async function time(label: string, fn: () => Promise<unknown>, runs = 50) {
  for (let i = 0; i < 10; i++) await fn();
  const t = []; for (let i = 0; i < runs; i++) { const a = performance.now(); await fn(); t.push(performance.now() - a); }
  t.sort((a, b) => a - b); console.log(label, 'median', t[runs >> 1]!.toFixed(3), 'ms');
}
test('measure', async () => {
  const root = mkdtempSync(join(tmpdir(), 'kez-m-')); _setUserDataOverride(root);
  for (const [n, count] of [[1, 200], [2, 200_000]] as const) {
    await mkdir(paths.memoryDir(idOf(n)), { recursive: true });
    await writeFile(transcriptPath(idOf(n)), Array.from({ length: count }, (_, i) => JSON.stringify({ id: `aaaaaaaa-0000-4000-8000-${String(i).padStart(12, '0')}`, role: i % 2 ? 'companion' : 'user', text: 'some words that people say '.repeat(1 + i % 5), ts: i }) + '\n').join(''));
  }
  for (const [n, count] of [[1, 200], [2, 200_000]] as const) {
    await time(`history ${count}`, () => readRecent(idOf(n), 200));
    await time(`preview ${count}`, () => readLast(idOf(n)));
    await time(`context ${count}`, () => readChatContext(idOf(n)));
    await time(`before-top ${count}`, () => readBefore(idOf(n), `aaaaaaaa-0000-4000-8000-${String(100).padStart(12, '0')}`, 200), 10);
    await time(`append ${count}`, () => appendMessage(idOf(n), { id: String(Math.random()), role: 'user', text: 'x', ts: 1 }));
  }
  for (let i = 10; i < 13; i++) await saveCharacter(CharacterSchema.parse({ id: idOf(i), name: 'x', created: 'x', persona: { source: 'x', expanded: 'long text '.repeat(400) } }));
  await time('list 3', listCharacters);
  for (let i = 13; i < 310; i++) await saveCharacter(CharacterSchema.parse({ id: idOf(i), name: 'x', created: 'x', persona: { source: 'x', expanded: 'long text '.repeat(400) } }));
  await time('list 300', listCharacters);
  await rm(root, { recursive: true });
}, 120_000);
