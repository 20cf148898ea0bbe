import { expect, test } from 'vitest';
import { type UserConfig, UserConfigSchema } from '#shared/config';
import { MAIN_OWNED_KEYS, RENDERER_SETTABLE_KEYS } from '#shared/configOwners';
import { beginScopeSwitch } from '../profile/barrier';
import { freshUserData } from '../profile/freshUserData';
import { getActiveScope, SCOPE_LOCAL, setActiveScope } from '../profile/scope';
import { keepMainAvatarPicks, saveConfigFromRenderer } from './ownership';
import { loadConfig, updateConfig } from './store';

const account = '0f8fad5b-d9cb-469f-a165-70867728950e';

freshUserData();

test('every key has one owner', () => {
  const owned = [...RENDERER_SETTABLE_KEYS, ...MAIN_OWNED_KEYS];
  expect(owned.sort()).toEqual(UserConfigSchema.keyof().options.sort());
});

test('a page changes its own keys and no others', async () => {
  const stored = { background_opacity: 0.3, theme_mode: 'ice', chat_language: 'en' } as const;
  await updateConfig((config) => ({ ...config, ...stored }));
  const sent = { preferred_name: 'Ann', chat_language: 'ja', total_playtime_backfilled: true };
  await saveConfigFromRenderer(sent, getActiveScope());
  await expect(saveConfigFromRenderer({ theme_mode: 'loud' }, getActiveScope())).rejects.toThrow();
  expect(await loadConfig()).toMatchObject({
    preferred_name: 'Ann',
    theme_mode: 'ice',
    background_opacity: 0.3,
    chat_language: 'en',
    total_playtime_backfilled: false,
  });
});

test('settings that a page read in one profile are never saved in another', async () => {
  const record = { ...(await loadConfig()), preferred_name: 'Ann' };
  const endSwitch = beginScopeSwitch();
  await expect(saveConfigFromRenderer(record, SCOPE_LOCAL)).rejects.toThrow('ACCOUNT_SWITCHING');
  setActiveScope(account);
  endSwitch();
  await expect(saveConfigFromRenderer(record, SCOPE_LOCAL)).rejects.toThrow('ACCOUNT_SWITCHING');
  expect((await loadConfig()).preferred_name).toBe('');

  setActiveScope(SCOPE_LOCAL);
  const save = saveConfigFromRenderer(record, SCOPE_LOCAL);
  setActiveScope(account);
  await save;
  expect((await loadConfig()).preferred_name).toBe('');
  setActiveScope(SCOPE_LOCAL);
  expect((await loadConfig()).preferred_name).toBe('Ann');
});

type Prefs = UserConfig['avatar_prefs'];

test.each<{ disk: Prefs; incoming: Prefs; merged: Prefs }>([
  {
    disk: { a: { avatar_id: 'y' }, b: { avatar_id: 'z', tab: 'live2d' } },
    incoming: { a: { frame: 'square', avatar_id: 'x' } },
    merged: { a: { frame: 'square', avatar_id: 'y' }, b: { avatar_id: 'z' } },
  },
  { disk: { a: { always_bright: true } }, incoming: { a: {} }, merged: {} },
  { disk: { a: { avatar_id: 'y' } }, incoming: undefined, merged: { a: { avatar_id: 'y' } } },
  { disk: undefined, incoming: { a: { avatar_id: 'x' } }, merged: {} },
])('saving $incoming over $disk keeps the chosen avatars', ({ disk, incoming, merged }) => {
  expect(keepMainAvatarPicks(disk, incoming)).toEqual(merged);
});
