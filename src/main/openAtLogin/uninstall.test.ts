import { beforeEach, expect, test, vi } from 'vitest';
import { removeLoginValueForUninstall } from './uninstall';

/** The command of the Windows login item, or `null` if there is none. */
const registry = vi.hoisted(() => ({ command: null as string | null, deleted: [] as string[] }));
vi.mock('koffi', () => {
  const NOT_FOUND = 2;
  const calls = {
    RegGetValueW(...args: unknown[]) {
      if (registry.command === null) return NOT_FOUND;
      const [text, size] = args.slice(-2) as [Buffer, [number]];
      size[0] = text.write(`${registry.command}\0`, 'utf16le');
      return 0;
    },
    RegDeleteKeyValueW: (_root: number, key: string) => registry.deleted.push(key),
  };
  const func = (declaration: string) =>
    Object.entries(calls).find(([name]) => declaration.includes(name))?.[1];
  return { default: { load: () => ({ func }) } };
});

beforeEach(() => {
  registry.deleted = [];
});

test.each([
  ['"C:\\Users\\Jörg Иванов\\Kez\\Kez.exe" --kezlink-login', true],
  ['"C:\\USERS\\JÖRG Иванов\\Kez\\Kez.exe" --kezlink-login', true],
  ['C:\\Users\\Jörg Иванов\\Kez\\Kez.exe', false],
  ['"C:\\Users\\Jörg Иванов\\Kez 2\\Kez.exe" --kezlink-login', false],
  [null, false],
])('an uninstaller removes the login item %s: %s', (command, isRemoved) => {
  registry.command = command;
  removeLoginValueForUninstall('C:\\Users\\Jörg Иванов\\Kez\\', () => {});
  expect(registry.deleted.map((key) => key.split('\\').at(-2))).toEqual(
    isRemoved ? ['CurrentVersion', 'StartupApproved'] : [],
  );
});
