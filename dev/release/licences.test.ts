import { join } from 'node:path';
import { expect, test } from 'vitest';
import { isAllowed, licencesOf } from './licences';

test.each([
  ['MIT', true],
  ['(GPL-3.0 OR MIT)', true],
  ['Apache-2.0 AND LGPL-3.0-or-later AND MIT', true],
  ['GPL-2.0-or-later', false],
  ['MIT AND GPL-3.0', false],
  [undefined, false],
])('%s allows distribution: %s', (licence, may) => {
  expect(isAllowed(licence)).toBe(may);
});

const ROOT = join(import.meta.dirname, '../..');

test('all packages allow distribution, and each has its licence text', async () => {
  // Uses the native packages of this system, which are a sample of a release's.
  const texts = await licencesOf([ROOT, join(ROOT, 'packs/minecraft')], process.platform);
  expect(texts).toContain('GNU LESSER GENERAL PUBLIC LICENSE');
  expect(texts).toMatch(/^minecraft-data .*\nMIT\n\nCopyright .*\n\nPermission is hereby granted/m);
});
