import { expect, test } from 'vitest';
import { obtain } from './obtain';
import type { Survivor } from './survivor';

test.each([
  [0, 0, 3, 3],
  [1, 0, 2, 3],
  [2, 0, 0, 1],
  [0, 1, 0, 1],
  [0, 2, 1, 3],
])(
  'with %i ropes in her bag and %i around, she makes %i to have %i',
  async (before, lying, made, count) => {
    let ropes = before;
    const deeds: string[] = [];
    const survivor = {
      sight: { count: () => ropes, around: Array(lying).fill({ p: 'rope' }) },
      do: async (kind: string) => {
        deeds.push(kind);
        ropes += kind === 'gather' ? lying : 1;
        return kind === 'gather' ? `gathered ${lying} rope` : 'built rope';
      },
    };
    await obtain(survivor as unknown as Survivor, 'rope', count, new AbortController().signal);
    expect(ropes).toBe(Math.max(before, count));
    expect(deeds.filter((kind) => kind === 'build')).toHaveLength(made);
  },
);
