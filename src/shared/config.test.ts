import { expect, test } from 'vitest';
import { type UserConfig, UserConfigSchema } from './config';

type Key = keyof UserConfig;
const check = (key: Key, value: unknown) => UserConfigSchema.shape[key].safeParse(value);

test('reads a missing key alone with the same default as in the whole record', () => {
  const defaults = UserConfigSchema.parse({});
  for (const key of Object.keys(UserConfigSchema.shape) as Key[])
    expect(check(key, undefined).data, key).toEqual(defaults[key]);
});

const looks = { gender: 'x', hairColor: '', eyeColor: '', pantsColor: '' };
const numbers = { skin: 0, hair: 0, shirt: 0, pants: 0, accessory: -1 };
test.each<[Key, unknown, unknown]>([
  ['theme_mode', 'dark', 'midnight'],
  ['theme_mode', 'light', 'ice'],
  ['vision_mode', 'passive', 'continuous'],
  ['vision_mode', 'active', 'continuous'],
  ['profile_picture', '_user.png', '_user.png'],
  ['tutorial_state', null, null],
  ['kezlink_moved_in', null, null],
  ['spend_alert_usd', 100_000, 100_000],
  ['avatar_overlay', { size: 48 }, { size: 48 }],
  ['dst_survivor', { a: { prefab: 'wendy' } }, { a: { prefab: 'wendy', source: 'auto' } }],
  [
    'stardew_appearance',
    { a: { ...looks, ...numbers, later: 1 } },
    { a: { ...looks, ...numbers, source: 'auto' } },
  ],
])('reads %s %j as %j', (key, value, read) => {
  expect(check(key, value)).toEqual({ success: true, data: read });
});

test.each<[Key, unknown]>([
  ['mc_username', null],
  ['theme_mode', 'Dark'],
  ['theme_mode', 'constructor'],
  ['vision_mode', 'always'],
  ['profile_picture', 'data:image/png;base64,AA=='],
  ['spend_alert_usd', 0],
  ['spend_alert_usd', 100_001],
  ['avatar_prefs', { a: { frame: 'circle' }, b: { frame: 'hexagon' } }],
  ['fish_voice_overrides', { a: { id: 'A'.repeat(32), name: '' } }],
  ['fish_voice_overrides', { a: { id: 'a'.repeat(31), name: '' } }],
  ['avatar_overlay', { width: 48 }],
  ['avatar_overlay', { size: 1025 }],
  ['avatar_captions', { x: 1 }],
  ['schema_version', 1.5],
  ['schema_version', -1],
  ['added_world_ids', ['not-an-id']],
])('refuses %s %j', (key, value) => {
  expect(check(key, value).success).toBe(false);
});
