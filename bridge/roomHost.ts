import { contextBridge, ipcRenderer } from 'electron';
import type { AvatarMethod } from '#shared/entrance/avatarCalls';
import { KEZLINK_HOST_CHANNELS, kezRoomHost, type RoomKez, roomAvatar } from '#shared/ipc/roomHost';
import { buildMethods } from './api';

const channels = { kezlinkHost: KEZLINK_HOST_CHANNELS };
const { call, ...pushes } = buildMethods(ipcRenderer, { kezlinkHost: roomAvatar }, channels);

/** Passes a call on to the main process, which allows it only for this companion. */
const relay =
  (method: AvatarMethod) =>
  (...args: unknown[]): Promise<never> =>
    call(method, args as string[]) as Promise<never>;

const kez: RoomKez = {
  ...pushes,
  avatarGet: relay('avatarGet'),
  avatarModelFiles: relay('avatarModelFiles'),
  facepackForCharacter: relay('facepackForCharacter'),
  facepackManifest: relay('facepackManifest'),
  facepackFile: relay('facepackFile'),
  // Ignore failures: this is only for analytics.
  kezlinkAnimaShown: (id, kind) => void call('avatarShown', [id, kind]).catch(() => {}),
  kezlinkAnimaCutout: relay('animaCutout'),
};

contextBridge.exposeInMainWorld(
  'kezRoomHost',
  buildMethods(ipcRenderer, { kezlinkHost: kezRoomHost }, channels),
);
contextBridge.exposeInMainWorld('kez', kez);
