import { expect, test } from 'vitest';
import { contract, IpcChannel } from './contract';
import { type Entry, methodName } from './entry';

const groups = Object.entries<Record<string, Entry>>(contract);
const entries = groups.flatMap(([group, keys]) =>
  Object.entries(keys).map(([key, entry]) => ({ group, key, entry })),
);

test('names every channel in the form "group:action", with two exceptions', () => {
  const names = Object.values<Record<string, string>>(IpcChannel).flatMap(Object.values<string>);
  expect(new Set(names).size).toBe(names.length);
  expect(names.filter((name) => !/^[a-z]+(-[a-z]+)*:[a-z]+(-[a-z]+)*$/.test(name))).toEqual([
    'bot:log:batch',
    'sync:status:update',
  ]);
  expect(IpcChannel.avatarLibrary.addImage).toBe('avatar-library:add-image');
});

test('gives every channel its own method, which begins with "on" only for listeners', () => {
  const methods = entries.map(({ group, key, entry }) => methodName(group, key, entry));
  expect(new Set(methods).size).toBe(methods.length);
  for (const [i, { entry }] of entries.entries()) {
    expect(/^on[A-Z]/.test(methods[i] ?? ''), methods[i]).toBe(entry.kind === 'push');
  }
});
