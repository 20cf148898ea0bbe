import { execFileSync } from 'node:child_process';
import { expect, test, vi } from 'vitest';
import { removeLoginValueForUninstall } from './uninstall';

vi.mock('node:child_process', { spy: true });

test.each([
  ['"C:\\Users\\Ann Lee\\Kez\\Kez.exe" --kezlink-login', ['query', 'delete', 'delete']],
  ['C:\\USERS\\ANN LEE\\Kez\\Kez.exe', ['query']],
  ['"C:\\Users\\Ann Lee\\Kez 2\\Kez.exe" --kezlink-login', ['query']],
  [null, ['query']],
])('an uninstaller that finds the login item %s asks to %j', (data, actions) => {
  const asked: unknown[] = [];
  vi.mocked(execFileSync).mockImplementation((_file, args) => {
    asked.push(args?.[0]);
    if (data === null) throw new Error('no such value');
    return `\r\nHKEY_CURRENT_USER\\...\\Run\r\n    KezRazodAdad    REG_SZ    ${data}\r\n\r\n`;
  });
  removeLoginValueForUninstall('C:\\Users\\Ann Lee\\Kez\\', () => {});
  expect(asked).toEqual(actions);
});
