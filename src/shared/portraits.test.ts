import { expect, test } from 'vitest';
import { portraitRegenCountOf, portraitVersionIndex, portraitVersionsOf } from './portraits';

const id = 'f3b0c442-98fc-4c14-9afb-f4c8996fb924';

test('skips portrait versions that are damaged', () => {
  const portrait_versions = [
    { file: 'a.png', created_at: 't', source: 'ai' },
    { file: 'b.png' },
    null,
  ];
  expect(portraitVersionsOf({ metadata: { portrait_versions } })).toEqual([
    { file: 'a.png', created_at: 't', source: 'upload' },
  ]);
});

test.each([
  [`${id}-V3.PNG`, 3],
  [`${id}-v03.png`, 3],
  [`${id}.png`, null],
  [`x${id}-v1.png`, null],
])('finds the portrait version in the file name %s', (file, index) => {
  expect(portraitVersionIndex(id, file)).toBe(index);
});

test.each([
  [2.7, 2],
  [-1, 0],
  ['3', 0],
])('reads %j regenerations as %i', (portrait_regen_count, count) => {
  expect(portraitRegenCountOf({ metadata: { portrait_regen_count } })).toBe(count);
});
