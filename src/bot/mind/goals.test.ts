import { expect, test } from 'vitest';
import { Goals } from './goals';

test('a goal is noted only once, and removed only by its exact text', async () => {
  let kept: string[] = [];
  const { tool } = new Goals([], (goals) => {
    kept = goals.map(({ text }) => text);
  });
  const note = async (input: object) => tool.run({ ...input }, new AbortController().signal);

  await note({ goal: 'build a house', from_player: true });
  await note({ goal: 'a house' });
  await note({ goal: 'a house' });
  expect(kept).toEqual(['(player task) build a house', 'a house']);

  // The model may repeat the tag that it reads.
  await note({ goal: '(player task) build a house', over: true });
  expect(kept).toEqual(['a house']);
  await expect(note({ goal: 'house', over: true })).rejects.toThrow('none of your goals');
});
