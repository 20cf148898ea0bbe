import { expect, test } from 'vitest';
import { Vector } from '../../../dev/minecraft/squid';
import { searchPlayer } from './search';
import type { Self } from './self';

test.each([
  ['near her', 0, [150]],
  ['anywhere after their death', Date.now(), [2000, 150]],
])('she looks for the player %s', async (_where, diedAt, expected) => {
  const walks: number[] = [];
  const self = {
    bot: { entity: { position: new Vector(0, 65, 0) } },
    company: { playerLabel: 'Sam', playerName: 'Sam', names: ['Sam'], player: undefined, diedAt },
    landmarks: { spawn: new Vector(150, 65, 0) },
    legs: { near: async ({ x }: { x: number }) => void walks.push(x) },
    places: { all: new Map([["Sam's bed", new Vector(2000, 65, 0)]]) },
  };
  const { signal } = new AbortController();
  expect(await searchPlayer(self as unknown as Self, signal)).toBe(false);
  expect(walks).toEqual(expected);
});
