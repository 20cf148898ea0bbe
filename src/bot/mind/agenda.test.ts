import { expect, test } from 'vitest';
import type { Tool } from '../body';
import { Agenda } from './agenda';
import { Talk } from './talk';

const tool = (name: string, run: Tool['run']): Tool => ({
  name,
  description: '',
  kind: 'deed',
  run,
});

test('a deed comes after nothing that was dropped, though that takes a moment to end', async () => {
  const agenda = new Agenda({ doing() {}, ended() {} });
  const dig = tool('dig', (_input, signal) => {
    return new Promise((_, reject) => {
      signal.addEventListener('abort', () => setTimeout(() => reject(signal.reason), 20));
    });
  });
  const talk = new Talk([]);
  void agenda.add({ tool: dig, input: {}, reply: 1, talk });
  agenda.clear();
  const build = tool('build', () => 'it stands');
  const outcome = await agenda.add({ tool: build, input: {}, reply: 2, talk });
  expect(outcome).toEqual({ text: 'it stands' });
});
