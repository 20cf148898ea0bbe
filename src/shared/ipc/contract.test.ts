import { expect, test } from 'vitest';
import { contract, IpcChannel } from './contract';
import { type Entry, methodName } from './entry';

const groups = Object.entries<Record<string, Entry>>(contract);
const entries = groups.flatMap(([group, keys]) =>
  Object.entries(keys).map(([key, entry]) => ({ group, key, entry })),
);

test('holds every channel, each in its group', () => {
  const sizes = groups.map(([group, keys]) => `${group} ${Object.keys(keys).length}`);
  expect(sizes.join(', ')).toBe(
    'world 3, gamedash 5, bot 6, vision 1, chatgpt 8, llm 4, lan 3, chars 21, knowledge 7, ' +
      'config 5, analytics 3, gen 2, prefs 2, chat 6, home 2, chess 11, draw 14, backseat 20, ' +
      'permissions 8, mcdash 5, stardew 6, game 3, dst 7, voice 32, speech 5, avatarLibrary 7, ' +
      'avatar 26, user 5, app 25, window 8, skin 7, wizard 9, auth 23, region 1, sync 3, tos 2, ' +
      'migration 3, profile 3, browse 1, proxy 2, usage 4, feedback 2, recovery 3, facepack 6, ' +
      'kezlink 28',
  );
  const ofKind = (kind: string) => entries.filter(({ entry }) => entry.kind === kind).length;
  expect([ofKind('request'), ofKind('push'), ofKind('send')]).toEqual([285, 66, 6]);
});

test('names every channel by the rule, but for two', () => {
  const names = Object.values<Record<string, string>>(IpcChannel).flatMap(Object.values<string>);
  expect(new Set(names).size).toBe(357);
  expect(names.filter((name) => !/^[a-z]+(-[a-z]+)*:[a-z]+(-[a-z]+)*$/.test(name))).toEqual([
    'bot:log:batch',
    'sync:status:update',
  ]);
  expect(IpcChannel.avatarLibrary.addImage).toBe('avatar-library:add-image');
});

test('gives every channel a method of its own, listeners beginning with "on"', () => {
  const methods = entries.map(({ group, key, entry }) => methodName(group, key, entry));
  expect(new Set(methods).size).toBe(357);
  for (const [i, { entry }] of entries.entries()) {
    expect(/^on[A-Z]/.test(methods[i] ?? ''), methods[i]).toBe(entry.kind === 'push');
  }
});
