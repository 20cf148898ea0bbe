import { expect, test } from 'vitest';
import { cleanGameTitle, compactCount } from './gameTitle';

test.each([
  ['Brookhaven 🏡RP', 'Brookhaven RP'],
  ['[🎃 UPD 24] Blox Fruits', 'Blox Fruits'],
  ['Pet Simulator 99! (BETA)', 'Pet Simulator 99!'],
  ['Escape (with friends)', 'Escape (with friends)'],
  ['【X2】 - Anime Defenders | [NEW]', 'Anime Defenders'],
  ['🔥 [NEW] 🔥', '🔥 [NEW] 🔥'],
])('the game title %s is shown as %s', (raw, title) => {
  expect(cleanGameTitle(raw)).toBe(title);
});

test('large numbers of players are rounded', () => {
  const counts = [999, 1234, 12_345, 1_500_000];
  expect(counts.map(compactCount)).toEqual(['999', '1.2K', '12K', '1.5M']);
});
