import { EventEmitter } from 'node:events';
import { expect, test, vi } from 'vitest';
import type { KezRoomHost, RoomKez } from '#shared/ipc/roomHost';

const { ipc, exposed } = vi.hoisted(() => ({
  ipc: { send: vi.fn(), invoke: vi.fn(), on: vi.fn(), removeListener: vi.fn() },
  exposed: {} as Record<string, unknown>,
}));
vi.mock('electron', () => ({
  ipcRenderer: ipc,
  contextBridge: {
    exposeInMainWorld: (name: string, api: unknown) => Object.assign(exposed, { [name]: api }),
  },
}));
const host = new EventEmitter();
ipc.on.mockImplementation((channel, listener) => host.on(channel, listener));
ipc.removeListener.mockImplementation((channel, listener) => host.off(channel, listener));
await import('./roomHost');
const { kezRoomHost: room, kez } = exposed as { kezRoomHost: KezRoomHost; kez: RoomKez };

const box = { x: 1, y: 2, w: 3, h: 4 };

test('sends the host only valid values', () => {
  const calls: unknown[] = [
    room.setDock(Array(10).fill({ ...box, id: 'edit', more: 1 })),
    room.setDock({} as never),
    room.setBox(null),
    room.setBox({ ...box, w: 'wide' as never }),
    room.arrived({ played: 1, kind: 'x'.repeat(30) } as never),
    room.ready(),
  ];
  expect(calls).toHaveLength(ipc.send.mock.calls.length);
  expect(ipc.send.mock.calls).toEqual([
    ['kezlink-host:dock', Array(8).fill({ ...box, id: 'edit' })],
    ['kezlink-host:dock', null],
    ['kezlink-host:box', null],
    ['kezlink-host:box', { ...box, w: 0 }],
    ['kezlink-host:arrived', { played: false, reduced: false, kind: null }],
    ['kezlink-host:ready'],
  ]);
});

test('passes valid values from the host to each listener until it is removed', () => {
  const heard: unknown[] = [];
  const stop = room.onLevel((level) => heard.push(level));
  room.onBusy((busy) => heard.push(busy));
  kez.onAvatarOverlayCursor((cursor) => heard.push(cursor));
  for (const level of [1.7, -0.2, 'loud']) host.emit('kezlink-host:level', {}, level);
  stop();
  host.emit('kezlink-host:level', {}, 1);
  host.emit('kezlink-host:busy', {}, 1);
  host.emit('kezlink-host:cursor', {});
  expect(heard).toEqual([1, 0, 0, false, { x: 0, y: 0 }]);
});

test('forwards calls for the figure of the companion to the host', async () => {
  ipc.invoke.mockResolvedValueOnce(null).mockRejectedValueOnce(new Error('late'));
  expect(await kez.facepackFile('pack', 'c/base.webp')).toBeNull();
  kez.kezlinkAnimaShown('her', 'rig');
  expect(ipc.invoke.mock.calls).toEqual([
    ['kezlink-host:call', 'facepackFile', ['pack', 'c/base.webp']],
    ['kezlink-host:call', 'avatarShown', ['her', 'rig']],
  ]);
});
