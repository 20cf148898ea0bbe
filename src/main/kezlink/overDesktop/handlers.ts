import { z } from 'zod';
import { IdSchema } from '#shared/ipc/arguments';
import { IpcChannel } from '#shared/ipc/contract';
import {
  EDITOR_OPENED_FROM,
  KEZLINK_STAGE_PURPOSES,
  MINIMIZE_SURFACES,
  OFFER_VIAS,
} from '#shared/rooms/stage';
import { handle } from '../../ipc/handle';
import { offerDecorateTogether } from './decorateOffer';
import { handleStage } from './stageFlow';

const purpose = z.enum(KEZLINK_STAGE_PURPOSES);
const RequestSchema = z.discriminatedUnion('action', [
  z.object({
    action: z.literal('enter'),
    purpose,
    characterId: IdSchema,
    openedFrom: z.enum(EDITOR_OPENED_FROM).optional(),
  }),
  z.object({ action: z.literal('exit'), reveal: z.boolean() }),
  z.object({ action: z.literal('reveal'), purpose, characterId: IdSchema }),
  z.object({
    action: z.literal('minimize_others'),
    surface: z.enum(MINIMIZE_SURFACES),
    reveal: z.boolean().optional(),
  }),
]);

const { kezlink } = IpcChannel;

handle(kezlink.stage, [RequestSchema], (request, page) => handleStage(page, request));
handle(
  kezlink.offer,
  [z.object({ characterId: IdSchema, via: z.enum(OFFER_VIAS) })],
  async ({ characterId, via }) => ({ shown: await offerDecorateTogether(characterId, via) }),
);
