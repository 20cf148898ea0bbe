import { expect, test, vi } from 'vitest';
import { removeLoginValueForUninstall } from './uninstall';

const run = vi.hoisted(() => vi.fn());
vi.mock('execa', () => ({ execaSync: run }));

test.each([
  ['"C:\\Users\\Ann Lee\\Kez\\Kez.exe" --kezlink-login', ['query', 'delete', 'delete']],
  ['C:\\USERS\\ANN LEE\\Kez\\Kez.exe', ['query']],
  ['"C:\\Users\\Ann Lee\\Kez 2\\Kez.exe" --kezlink-login', ['query']],
  [null, ['query']],
])('an uninstaller that finds the login item %s asks to %j', (data, actions) => {
  const asked: unknown[] = [];
  const stdout = `\r\nHKEY_CURRENT_USER\\...\\Run\r\n    KezRazodAdad    REG_SZ    ${data}\r\n`;
  run.mockImplementation((_file: string, [action]: string[]) => {
    asked.push(action);
    return { failed: data === null, stdout };
  });
  removeLoginValueForUninstall('C:\\Users\\Ann Lee\\Kez\\', () => {});
  expect(asked).toEqual(actions);
});
