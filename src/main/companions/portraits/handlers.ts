import { z } from 'zod';
import { IdSchema, PictureSchema } from '#shared/ipc/arguments';
import { IpcChannel } from '#shared/ipc/contract';
import { portraitVersionIndex } from '#shared/portraits';
import { handle } from '../../ipc/handle';
import { scopedChange } from '../../profile/barrier';
import { logger } from '../../service/log';
import { regeneratePortrait } from './regenerate';
import {
  applyPortrait,
  getPortraitVersions,
  removePortrait,
  selectPortraitVersion,
} from './versions';

const ChoiceSchema = z
  .object({ characterId: IdSchema, file: z.string().min(1).max(80) })
  .refine(
    ({ characterId, file }) =>
      file.toLowerCase() === `${characterId.toLowerCase()}.png` ||
      portraitVersionIndex(characterId, file) !== null,
    'Unknown portrait version.',
  );

const { chars } = IpcChannel;
handle(
  chars.applyPortrait,
  [PictureSchema.extend({ characterId: IdSchema })],
  scopedChange(({ characterId, bytesBase64 }) =>
    applyPortrait(characterId, Buffer.from(bytesBase64, 'base64')),
  ),
);
handle(chars.removePortrait, [IdSchema], scopedChange(removePortrait));
handle(chars.portraitVersions, [IdSchema], (id) => getPortraitVersions(id));
handle(
  chars.portraitSelect,
  [ChoiceSchema],
  scopedChange(({ characterId, file }) => selectPortraitVersion(characterId, file)),
);
handle(chars.portraitRegenerate, [IdSchema], (id) =>
  regeneratePortrait(id).catch(({ message }: Error) => {
    logger.warn(`chars:portrait-regenerate unexpected throw: ${message}`);
    return { ok: false, code: 'generation_failed', message } as const;
  }),
);
