import { z } from 'zod';
import {
  ANIMA_TRIGGERS,
  type AnimaShownKind,
  type AnimaTrigger,
  isAnimaShownKind,
} from '#shared/faces/anima';
import { IpcChannel } from '#shared/ipc/contract';
import { noteAnimaShown, prepareAnima, readAnimaCutout } from '../avatars/faces/bake';
import { animaStatus } from '../avatars/faces/status';
import { handle, listen } from '../ipc/handle';
import { kezlinkEnabled } from './availability';

const { kezlink } = IpcChannel;

const IdSchema = z.guid('KEZLINK_BAD_ID');
const PrepareSchema = z.object({
  characterId: IdSchema,
  trigger: z.enum(ANIMA_TRIGGERS).catch('editor' satisfies AnimaTrigger),
});

handle(kezlink.animaPrepare, [PrepareSchema], ({ characterId, trigger }) => {
  if (kezlinkEnabled()) prepareAnima(characterId, trigger);
  return animaStatus(characterId);
});
handle(kezlink.animaStatus, [IdSchema], (id) => animaStatus(id));
handle(kezlink.animaCutout, [z.string()], (id) =>
  IdSchema.safeParse(id).success ? readAnimaCutout(id) : null,
);
listen(
  kezlink.animaShown,
  [z.object({ characterId: IdSchema, kind: z.custom<AnimaShownKind>(isAnimaShownKind) })],
  ({ characterId, kind }) => noteAnimaShown(characterId, kind, 'editor'),
);
