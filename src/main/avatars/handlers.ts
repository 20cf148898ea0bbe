/*
 * Connects the avatar IPC channels to the store of imported models and to the download. Imports,
 * removals and accessory changes run as scoped changes, while the two reads go straight to the
 * store. Changes that the store reports are pushed to the windows, whichever call caused them.
 */
import { z } from 'zod';
import { AVATAR_ZIP_MAX_BYTES } from '#shared/faces/storedAvatar';
import { IdSchema } from '#shared/ipc/arguments';
import { IpcChannel } from '#shared/ipc/contract';
import { handle } from '../ipc/handle';
import { scopedChange, withScopedTurn } from '../profile/barrier';
import { pushToAll } from '../windows/push';
import { downloadAvatar } from './download';
import { modelRemoved } from './library/changes';
import {
  getAvatarManifest,
  importAvatarZip,
  onStoredAvatarChanged,
  readAvatarModelFiles,
  removeAvatar,
  setAvatarAccessory,
} from './store';

const ZipSchema = z
  .custom<Uint8Array>((value) => value instanceof Uint8Array, 'avatar import expects zip bytes')
  .refine(({ length }) => length <= AVATAR_ZIP_MAX_BYTES, 'avatar zip too large');

const AccessorySchema = z.object({
  characterId: IdSchema,
  name: z.string().min(1).max(256),
  on: z.boolean(),
});

const { avatar } = IpcChannel;
handle(
  avatar.import,
  [IdSchema, ZipSchema],
  scopedChange((id, zip) => importAvatarZip(id, zip)),
);
// A change of accounts doesn't wait for the download, only for the writing.
handle(avatar.download, [IdSchema], (id) => withScopedTurn(() => downloadAvatar(id)));
handle(avatar.get, [IdSchema], (id) => getAvatarManifest(id));
handle(
  avatar.remove,
  [IdSchema],
  scopedChange(async (id) => {
    // The removed model's manifest says which library avatar it belonged to. Without that link
    // there is nothing to tell the library, and the removal ends here.
    const library = (await removeAvatar(id))?.library;
    // The page needn't wait for the hosted library.
    if (library) modelRemoved(id, library).catch(() => {});
  }),
);
handle(avatar.modelFiles, [IdSchema], (id) => readAvatarModelFiles(id));
handle(
  avatar.setAccessory,
  [AccessorySchema],
  scopedChange(({ characterId, name, on }) => setAvatarAccessory(characterId, name, on)),
);

onStoredAvatarChanged((change) => pushToAll(avatar.manifestState, change));
