import { expect, test } from 'vitest';
import { parseObjectText } from '#shared/json';
import { extractIdentityKeys, keysBeforeDamage } from './damaged';
import { DEFAULT_CONFIG, serializeConfig } from './format';

test('a truncated text yields every key before the cut, and no wrong value', () => {
  const text = serializeConfig({
    ...DEFAULT_CONFIG,
    preferred_name: 'Ann "the\u00e9" }, {',
    provider_config: { openai: { model: 'x', tags: ['a', 'b'] } },
    chess_elo_offsets: { a: -40, b: 125 },
    total_playtime_ms: 5000,
  });
  const whole = parseObjectText(text) ?? {};
  const ends = Object.keys(whole).map((key) => {
    const value = JSON.stringify(whole[key], null, 2).replaceAll('\n', '\n  ');
    const member = `\n  "${key}": ${value}`;
    expect(text).toContain(member);
    // A number counts as complete only if another character follows.
    return text.indexOf(member) + member.length + (typeof whole[key] === 'number' ? 1 : 0);
  });
  for (let cut = 0; cut < text.lastIndexOf('}'); cut++) {
    const read = keysBeforeDamage(text.slice(0, cut));
    expect(whole).toMatchObject(read);
    expect(Object.keys(read)).toHaveLength(ends.filter((end) => end <= cut).length);
  }
});

test('a large text is parsed quickly', () => {
  const looks = JSON.stringify(Array.from({ length: 100_000 }, (_, i) => i));
  expect(keysBeforeDamage(`{"preferred_name":"Ann","looks":${looks.slice(0, -1)}`)).toEqual({
    preferred_name: 'Ann',
  });
});

test.each([
  ['"preferred_name" :\n "A\\u006en", "mc_username": "cut o', { preferred_name: 'Ann' }],
  [
    '"total_playtime_ms": 5000\n}, "analytics_opt_out": true',
    { total_playtime_ms: 5000, analytics_opt_out: true },
  ],
  ['"total_playtime_ms": 5000', {}],
  ['"total_playtime_ms": -5, "has_been_welcomed": truest, "provider": "\\x"', {}],
  [
    '"added_world_ids": ["a",\n "b"], "added_default_ids": [1], "removed_default_ids": ["c"',
    { added_world_ids: ['a', 'b'] },
  ],
])('finds the user’s identity in %j', (text, found) => {
  expect(extractIdentityKeys(`\0\0{ ${text}`)).toEqual(found);
});
