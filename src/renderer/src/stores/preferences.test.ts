import { expect, test, vi } from 'vitest';
import { UserConfigSchema } from '#shared/config';
import { testKez } from '../link/testKez';
import { adoptPreferences, savePreferences, usePreferences, useSaveFailure } from './preferences';

vi.mock('../link/kez', () => import('../link/testKez'));
const config = { ...UserConfigSchema.parse({}), read_in: 'local' };
const kez = testKez({ getConfig: async () => config, saveConfig: async () => {} });

test('settings that were never chosen have their defaults', () => {
  adoptPreferences(UserConfigSchema.parse({}));
  expect(usePreferences.getState()).toEqual(usePreferences.getInitialState());
  adoptPreferences(UserConfigSchema.parse({ call_overlay_enabled: true, theme_mode: 'ice' }));
  expect(usePreferences.getState()).toMatchObject({
    theme_mode: 'ice',
    background_opacity: 0.5,
    avatar_mode: 'activity',
  });
});

test('a changed setting shows at once, and is reverted if it can’t be saved', async () => {
  const hidden = () => usePreferences.getState().chat_panel_hidden;
  const change = savePreferences({ chat_panel_hidden: true });
  expect(hidden()).toBe(true);
  await change;
  kez.saveConfig.mockRejectedValueOnce(new Error('ENOSPC'));
  const failing = savePreferences({ chat_panel_hidden: false });
  expect(hidden()).toBe(false);
  await failing;
  expect(hidden()).toBe(true);
  expect(useSaveFailure.getState()).toBe('ENOSPC');
  await savePreferences({ chat_panel_hidden: false });
  expect(hidden()).toBe(false);
  expect(useSaveFailure.getState()).toBeNull();
});
