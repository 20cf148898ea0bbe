import { EventEmitter } from 'node:events';
import type { IpcRenderer } from 'electron';
import { expect, test, vi } from 'vitest';
import { buildApi } from './api';

function page() {
  const invoke = vi.fn(async (..._wire: unknown[]): Promise<unknown> => undefined);
  const send = vi.fn((..._wire: unknown[]) => undefined);
  const ipc = Object.assign(new EventEmitter(), { invoke, send });
  const kez = buildApi(ipc as unknown as IpcRenderer, 'linux');
  const methods = kez as unknown as Record<string, (...args: unknown[]) => unknown>;
  return { ipc, invoke, send, kez, methods };
}

test.each<[method: string, args: unknown[], wire: unknown[]]>([
  ['summon', ['c'], ['bot:summon', { characterId: 'c', game: 'minecraft' }]],
  ['summon', ['c', 'stardew'], ['bot:summon', { characterId: 'c', game: 'stardew' }]],
  ['voiceGreet', ['c'], ['voice:greet', { characterId: 'c', peers: [] }]],
  ['kezlinkHostStop', [], ['kezlink:host-stop', null]],
  ['startMinecraft', [], ['wizard:start-minecraft', {}]],
  ['voiceListOwnVoices', [], ['voice:own-list', {}]],
  ['chatgptSignIn', [], ['chatgpt:sign-in', {}]],
  ['chessStart', ['c'], ['chess:start', { characterId: 'c' }]],
  ['avatarOverlayLevel', ['c', 0.5], ['avatar:overlay-level', { id: 'c', level: 0.5 }]],
  [
    'avatarLibraryList',
    ['c', { sync: 'yes', fresh: true }],
    ['avatar-library:list', { characterId: 'c', sync: false, fresh: true }],
  ],
  [
    'avatarLibrarySetFlags',
    ['c', 'a', { is_public: true }],
    ['avatar-library:set-flags', { characterId: 'c', avatarId: 'a', is_public: true }],
  ],
  [
    'backseatStart',
    ['c', 's', 'Screen', 'voice', '', 'picker'],
    [
      'backseat:start',
      {
        characterId: 'c',
        sourceId: 's',
        sourceName: 'Screen',
        mode: 'voice',
        trigger: 'picker',
      },
    ],
  ],
  ['knowledgeUpdate', ['c', 'e', {}], ['knowledge:update', 'c', 'e', {}]],
  ['windowClose', ['the click'], ['window:close']],
  ['kezlinkVoice', ['c', 1], ['kezlink:voice', { characterId: 'c', speaking: false }]],
  ['track', ['opened', { n: 1 }], ['analytics:track', { event: 'opened', props: { n: 1 } }]],
])('%s(%j) sends %j', (method, args, wire) => {
  const { invoke, send, methods } = page();
  methods[method]?.(...args);
  expect([...invoke.mock.calls, ...send.mock.calls]).toEqual([wire]);
});

test('rejects a call with the error message of the handler', async () => {
  const { invoke, kez } = page();
  invoke.mockRejectedValue(new Error("Error invoking remote method 'a:b': Error: LOCKED: later"));
  await expect(kez.getVersion()).rejects.toThrow(/^LOCKED: later$/);
});

test('calls each listener until it is removed', () => {
  const { ipc, kez } = page();
  const heard: unknown[] = [];
  const stop = kez.onChatMessage((message) => heard.push(['first', message]));
  kez.onChatMessage((message) => heard.push(['second', message]));
  kez.onScopeEnding((...args) => heard.push(args));
  ipc.emit('chat:message', {}, 1);
  stop();
  ipc.emit('chat:message', {}, 2);
  ipc.emit('app:scope-ending', {}, 'anything');
  expect(heard).toEqual([['first', 1], ['second', 1], ['second', 2], []]);
});
