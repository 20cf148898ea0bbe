/*
 * Tests how `parseAvatarList` treats damaged avatars and how it finds a default when the service
 * names none that is listed.
 */
import { expect, test } from 'vitest';
import { parseAvatarList } from './format';

const id = (n: number) => `0f8fad5b-d9cb-469f-a165-70867728950${n}`;
const rev = 'a'.repeat(16);
/**
 * Gives each avatar an id by its position, so `id(1)` below means the second one, and fields that
 * make it valid unless the test replaces them.
 */
const parse = (avatars: object[], more = {}) =>
  parseAvatarList({
    character_id: id(0),
    avatars: avatars.map((avatar, i) => ({ id: id(i), kind: 'portrait', rev, ...avatar })),
    ...more,
  });
const defaultOf = (...args: Parameters<typeof parse>) => parse(...args)?.default_id;

test('drops only the invalid avatars of a list', () => {
  const kept = parse([
    { id: 'one' },
    { kind: 'statue' },
    { sha256: 'ABC' },
    { rev: 'short' },
    { rev: 'short', sha256: 'b'.repeat(64), sort_order: 2, url: 'http://elsewhere.test/a.png' },
    { sha256: null, sort_order: 1, name: 'x'.repeat(100), is_public: 'yes' },
  ]);
  // The last two survive, swapped by `sort_order`. The fifth has a bad `rev` and takes its hash
  // instead.
  expect(kept?.avatars).toMatchObject([
    { id: id(5), rev, name: 'x'.repeat(80), is_public: false, moderation: 'pending' },
    { id: id(4), rev: 'b'.repeat(64), url: undefined },
  ]);
  expect(parseAvatarList({ avatars: [] })).toBeNull();
});

test('picks a default avatar if the service names none that exists', () => {
  const clean = { moderation: 'clean' };
  const late = { ...clean, created_at: '2026-02-01T00:00:00+02:00' };
  const early = { ...clean, created_at: '2026-01-31T21:00:00Z' };
  expect(defaultOf([{}, {}], { default_id: id(1) })).toBe(id(1));
  // `id(7)` isn't listed. `late` is 22:00 UTC and `early` 21:00, so `early` wins.
  expect(defaultOf([late, early, {}], { default_id: id(7) })).toBe(id(1));
  expect(defaultOf([early, { source: 'card' }])).toBe(id(1));
  expect(defaultOf([{ source: 'card' }, { is_default: true }])).toBe(id(1));
  expect(defaultOf([{}])).toBeNull();
});
