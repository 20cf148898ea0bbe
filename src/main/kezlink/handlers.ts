import { z } from 'zod';
import { IpcChannel } from '#shared/ipc/contract';
import type { RoomState } from '#shared/rooms/state';
import { updateConfig } from '../config/store';
import { handle, listen } from '../ipc/handle';
import { scopedChange } from '../profile/barrier';
import { pushToAll } from '../windows/push';
import { kezlinkAvailability } from './availability';
import { openKezlinkPreview } from './preview';
import { devPacksDir, listPacks, publicPack } from './rooms/packs';
import { getRoomPayload, onRoomChange, setRoomState } from './rooms/rooms';
import { sendKezlinkVoice } from './session/live';
import { startKezlinkHost, stopKezlinkHost } from './session/start';
import { kezlinkHostStatus } from './session/status';

const { kezlink } = IpcChannel;

/** Any text: the functions for rooms refuse invalid ids themselves. */
const IdSchema = z.string('KEZLINK_BAD_ID');
const RoomSchema = z.object({ characterId: IdSchema, state: z.custom<RoomState>() });

handle(kezlink.availability, [], kezlinkAvailability);
handle(kezlink.devInfo, [], () => {
  const packsDir = devPacksDir();
  return { enabled: packsDir !== null, packsDir };
});
handle(kezlink.openPreview, [], openKezlinkPreview);
handle(kezlink.packs, [], async () => (await listPacks()).map(publicPack));
handle(kezlink.roomGet, [IdSchema], (id) => getRoomPayload(id));
handle(
  kezlink.roomSet,
  [RoomSchema],
  scopedChange(async ({ characterId, state }) => {
    await setRoomState(characterId, state);
    return getRoomPayload(characterId);
  }),
);

const StartSchema = z
  .object({
    firstRoom: z.boolean().optional().catch(undefined),
    entrance: z.literal('first_link').optional().catch(undefined),
  })
  .optional()
  .catch(undefined);
const StopSchema = z
  .object({ reason: z.literal('link_failed').optional() })
  .nullable()
  .catch(null);

handle(kezlink.hostStart, [IdSchema, StartSchema], startKezlinkHost);
handle(kezlink.hostStop, [StopSchema], (options) => stopKezlinkHost(options?.reason));
handle(kezlink.hostStatus, [], kezlinkHostStatus);
handle(kezlink.setIdleLines, [z.boolean('KEZLINK_BAD_ARG')], async (on) => {
  await updateConfig((config) => ({ ...config, kezlink_deafened: !on }));
  return on;
});
listen(
  kezlink.voice,
  [z.object({ characterId: IdSchema, speaking: z.boolean() })],
  ({ characterId, speaking }, page) => sendKezlinkVoice(characterId, speaking, page),
);

onRoomChange((characterId) => pushToAll(kezlink.roomChanged, characterId));
