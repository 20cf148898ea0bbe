import { expect, test } from 'vitest';
import { mergeJsonlByTs, mergeMemoryMarkdown } from './mergeTexts';
import { mergeWorldRegistries, parseRegistry, renumberWorldHeaders } from './worldRegistry';

const lines = (...all: string[]) => all.map((line) => `${line}\n`).join('');

test.each([
  ['a note in common', '# M\n\n- one\n', '# M\n\n- one  \n- two\n', '# M\n\n- one\n- two\n'],
  ['no notes yet', '', '# M\n- one\n', '# M\n- one\n'],
  ['CRLF', '- one\n', '- one\r\n- two\r\n', '- one\n- two\n'],
  [
    'notes before a section',
    '# M\n- one\n\n## World 1\n- dug\n',
    '# M\n- two\n\n## World 1\n- dug\n- built\n\n## World 2\n- dug\n',
    '# M\n- one\n\n- two\n\n## World 1\n- dug\n\n## World 1\n- built\n',
  ],
])(
  'memories with %s are merged, and merging again changes nothing',
  (_what, target, local, merged) => {
    expect(mergeMemoryMarkdown(target, local)).toBe(merged);
    expect(mergeMemoryMarkdown(merged, local)).toBe(merged);
  },
);

test('two logs are merged by time', () => {
  const target = lines('torn', '{"ts":1}', '{"ts":5}', 'after 5');
  const local = lines('{"ts":1}', '{"ts":3}', '{"ts":"7"}', '{"ts":9}');
  const merged = lines(
    'torn',
    '{"ts":1}',
    '{"ts":3}',
    '{"ts":"7"}',
    '{"ts":5}',
    'after 5',
    '{"ts":9}',
  );
  expect(mergeJsonlByTs(target, local)).toBe(merged);
  expect(mergeJsonlByTs(merged, local)).toBe(merged);
  expect(mergeJsonlByTs('', '')).toBe('');
});

test('different worlds stay separate, and the same world is merged', () => {
  const target = parseRegistry(
    '{"worlds":[{"num":5,"fingerprint":"sea","firstSeen":3,"lastSeen":4,"seed":1},{"num":2,"fingerprint":"ice"}]}',
  );
  const local = parseRegistry(
    '{"worlds":[{"num":2,"fingerprint":"sea","firstSeen":1,"lastSeen":2,"label":"Sea"},{"num":1,"fingerprint":"new"},{"num":3},null]}',
  );
  const { registry, numbers } = mergeWorldRegistries(target, local, 7, [1, 2, 7, 7]);
  expect(registry).toEqual({
    version: 1,
    worlds: [
      { num: 5, fingerprint: 'sea', firstSeen: 1, lastSeen: 4, seed: 1, label: 'Sea' },
      { num: 2, fingerprint: 'ice' },
      { num: 8, fingerprint: 'new' },
      { num: 9, fingerprint: 'unregistered-local-world:7', label: 'World 9' },
    ],
  });
  const text = '## World 2 — Sea\n- World 2\n## World 7\n## World 12\n## Worldly\n';
  expect(renumberWorldHeaders(text, numbers)).toBe(
    '## World 5 — Sea\n- World 2\n## World 9\n## World 12\n## Worldly\n',
  );
  expect(mergeWorldRegistries(registry, local, 9, [7]).registry).toEqual(registry);
  expect(() => parseRegistry('{"worlds": [')).toThrow('damaged');
});
