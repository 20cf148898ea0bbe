import { existsSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test, vi } from 'vitest';
import { freshUserData } from '../profile/freshUserData';
import { userDataRoot } from '../profile/scope';
import { cleanupLegacyTraySettings } from './traySettings';

freshUserData();

const file = (name: string) => join(userDataRoot(), name);
const execPath = 'C:\\Kez\\Kez.exe';
const registered = '{"login_item_registered":true}';
const MAC_ITEM = { openAtLogin: false };
const WINDOWS_ITEM = { openAtLogin: false, path: execPath, args: ['--hidden'] };

test.each<[NodeJS.Platform, boolean, string, string, object | null]>([
  ['win32', true, registered, '{}', WINDOWS_ITEM],
  ['win32', false, registered, '{}', null],
  ['win32', true, '{}', '{}', null],
  ['win32', true, 'no JSON', '{}', null],
  ['darwin', true, registered, '{}', MAC_ITEM],
  ['darwin', true, registered, '{"open_at_login":true}', null],
  ['linux', true, registered, '{}', null],
])(
  'removes the tray settings and its own login item (%s, packaged %s, %s, %s)',
  (platform, isPackaged, tray, openAtLogin, removed) => {
    writeFileSync(file('tray-settings.json'), tray);
    writeFileSync(file('open-at-login.json'), openAtLogin);
    const setLoginItemSettings = vi.fn();
    cleanupLegacyTraySettings({ isPackaged, setLoginItemSettings }, { platform, execPath });
    expect(setLoginItemSettings.mock.calls).toEqual(removed ? [[removed]] : []);
    expect(existsSync(file('tray-settings.json'))).toBe(false);
  },
);

test('keeps the tray settings for another attempt if the login item can’t be removed', () => {
  writeFileSync(file('tray-settings.json'), registered);
  const setLoginItemSettings = () => {
    throw new Error('refused');
  };
  const items = { isPackaged: true, setLoginItemSettings };
  cleanupLegacyTraySettings(items, { platform: 'win32', execPath });
  expect(existsSync(file('tray-settings.json'))).toBe(true);
});
