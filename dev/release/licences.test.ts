import { join } from 'node:path';
import { expect, test } from 'vitest';
import { licencesOf, mayShip } from './licences';

test.each([
  ['MIT', true],
  ['(GPL-3.0 OR MIT)', true],
  ['Apache-2.0 AND LGPL-3.0-or-later AND MIT', true],
  ['GPL-2.0-or-later', false],
  ['MIT AND GPL-3.0', false],
  [undefined, false],
])('whether %s lets us ship: %s', (licence, may) => {
  expect(mayShip(licence)).toBe(may);
});

test.each(['.', 'packs/minecraft'])('all packages of %s may be shipped', async (folder) => {
  const texts = await licencesOf(join(import.meta.dirname, '../..', folder));
  expect(texts).toContain('Permission is hereby granted');
});
