import { z } from 'zod';
import { IpcChannel } from '#shared/ipc/contract';
import { SPEECH_PACK_IDS } from '#shared/voice/packs';
import { handle } from '../ipc/handle';
import { pushToAll } from '../windows/push';
import { onPackStates } from './packs/packStates';
import { downloadPack, packStatus, removePack } from './packs/packs';

const PackSchema = z.object({ packId: z.enum(SPEECH_PACK_IDS) });

const { speech } = IpcChannel;

onPackStates((packs) => pushToAll(speech.packState, { packs }));

handle(speech.packStatus, [], async () => ({ packs: await packStatus() }));
handle(speech.packDownload, [PackSchema], ({ packId }) => downloadPack(packId));
handle(speech.packRemove, [PackSchema], ({ packId }) => removePack(packId));
