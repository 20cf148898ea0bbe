import { z } from 'zod';
import { IpcChannel } from '#shared/ipc/contract';
import type { RoomState } from '#shared/rooms/state';
import { handle } from '../ipc/handle';
import { scopedChange } from '../profile/barrier';
import { pushToAll } from '../windows/push';
import { kezlinkAvailability } from './availability';
import { devPacksDir, listPacks, publicPack } from './rooms/packs';
import { getRoomPayload, onRoomChange, setRoomState } from './rooms/rooms';

const { kezlink } = IpcChannel;

/** What isn't the id of a companion is refused by whoever looks for her room. */
const IdSchema = z.string('KEZLINK_BAD_ID');
const RoomSchema = z.object({ characterId: IdSchema, state: z.custom<RoomState>() });

handle(kezlink.availability, [], kezlinkAvailability);
handle(kezlink.devInfo, [], () => {
  const packsDir = devPacksDir();
  return { enabled: packsDir !== null, packsDir };
});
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

onRoomChange((characterId) => pushToAll(kezlink.roomChanged, characterId));
