import { randomUUID } from 'node:crypto';
import { stat } from 'node:fs/promises';
import { beforeEach, expect, test, vi } from 'vitest';
import { saveCharacter } from '../companions/characters';
import { testCompanion } from '../companions/testCompanion';
import { buildLlmProvider } from '../llm/provider';
import type { ModelProvider, ModelRequest, ModelResult } from '../models/types';
import { freshUserData } from '../profile/freshUserData';
import { notesIn, paths } from '../profile/paths';
import { sendChatMessage } from './chatTurn';

vi.mock('../llm/provider');
freshUserData();

const FIRST_WEEK = 'Sam has a dog called Biscuit';
const EVENINGS = 45;

/** The requests to the model, in order. */
const asked: { job: 'talk' | 'fold' | 'compact'; text: string }[] = [];
let evening = 0;

beforeEach(() => {
  asked.length = 0;
  vi.mocked(buildLlmProvider).mockResolvedValue({
    call: answer,
  } as Partial<ModelProvider> as never);
});

/** Plays the model. It notes a long line each evening, and condenses texts without adding any. */
async function answer(request: ModelRequest): Promise<ModelResult> {
  const system = JSON.stringify(request.system);
  const text = system + JSON.stringify(request.messages);
  const result = (text: string, toolUses: ModelResult['toolUses'] = []): ModelResult => ({
    text,
    toolUses,
    content: [],
    usage: { input_tokens: 0, output_tokens: 0 },
    stopReason: 'end_turn',
  });
  if (system.includes('You compact the long-term memory')) {
    asked.push({ job: 'compact', text });
    const notes = String(request.messages[0]?.content).match(/^- \[.*/gm) ?? [];
    const told = notes.filter((note, i) => note.includes(FIRST_WEEK) || i % 3 === 0);
    return result(told.map((note) => note.slice(0, 700)).join('\n'));
  }
  if (system.includes('You keep a running summary')) {
    asked.push({ job: 'fold', text });
    return result(
      '<summary>We talk most evenings, and build a wall in the garden together.</summary>',
    );
  }
  asked.push({ job: 'talk', text });
  const note =
    evening === 1 ? FIRST_WEEK : `evening ${evening}: ${'we built a wall. '.repeat(100)}`;
  await request.onTextDelta?.('oh nice\ngo on\ntell me more');
  return result('', [{ id: 'a', name: 'remember', input: { text: note } }]);
}

test('facts from the first week stay in every prompt for three months', async () => {
  const { id: characterId } = await saveCharacter(testCompanion());
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 0, 1, 20) });
  for (evening = 1; evening <= EVENINGS; evening++) {
    await sendChatMessage({ characterId, id: randomUUID(), text: `evening ${evening}` }, () => {});
    vi.setSystemTime(Date.now() + 2 * 24 * 60 * 60_000);
  }
  vi.useRealTimers();
  const talks = asked.filter(({ job }) => job === 'talk').slice(1);
  expect(talks).toHaveLength(EVENINGS - 1);
  expect(talks.filter(({ text }) => !text.includes(FIRST_WEEK))).toEqual([]);
  expect(asked.map(({ job }) => job)).toEqual(expect.arrayContaining(['fold', 'compact']));
  // The prompt is no longer than in the first weeks.
  expect(Math.max(...talks.map(({ text }) => text.length))).toBeLessThan(80_000);
  expect((await stat(notesIn(paths.memoryDir(characterId)))).size).toBeLessThan(40_000);
});
