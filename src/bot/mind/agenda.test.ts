import { expect, test } from 'vitest';
import type { Tool } from '../body';
import { Agenda } from './agenda';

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
  void agenda.add({ tool: dig, input: {}, reply: 1 });
  agenda.clear();
  const build = tool('build', () => 'it stands');
  expect(await agenda.add({ tool: build, input: {}, reply: 2 })).toEqual({ text: 'it stands' });
});
