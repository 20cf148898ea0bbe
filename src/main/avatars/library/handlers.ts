/*
 * Connects the avatar library's IPC channels to the functions that read and change a library. The
 * schemas check the shape of the arguments, while limits on size are checked in the handlers.
 * Expected failures come back as a `LibraryResult` with an error code, which a page can show,
 * instead of a rejected call.
 */
import { z } from 'zod';
import { LIBRARY_IMAGE_MAX_BYTES, type LibraryResult } from '#shared/faces/avatarLibrary';
import { AVATAR_ZIP_MAX_BYTES } from '#shared/faces/storedAvatar';
import { IdSchema } from '#shared/ipc/arguments';
import { IpcChannel } from '#shared/ipc/contract';
import { handle } from '../../ipc/handle';
import { withScopedTurn } from '../../profile/barrier';
import { importAvatarZip } from '../store';
import { addLocalModel, addPortrait, removeFromLibrary, setFlags, setPick } from './changes';
import { syncLibrary, viewLibrary } from './follow';

/**
 * Checks only the type. The length is left to the handlers, which answer `too_big`.
 */
const BytesSchema = z.custom<Uint8Array>((value) => value instanceof Uint8Array, 'bytes');
const ListSchema = z.object({
  characterId: IdSchema,
  sync: z.boolean().optional(),
  fresh: z.boolean().optional(),
});
const ImageSchema = z.object({
  characterId: IdSchema,
  bytes: BytesSchema,
  name: z.string().max(80).nullable(),
});
const ModelSchema = z.object({ characterId: IdSchema, zip: BytesSchema });
const AvatarSchema = z.object({ characterId: IdSchema, avatarId: z.guid() });
const FlagsSchema = AvatarSchema.extend({
  is_public: z.boolean().optional(),
  is_default: z.boolean().optional(),
});
const PickSchema = z.object({ characterId: IdSchema, avatarId: z.guid().nullable() });

const refused = (error: string): LibraryResult => ({ ok: false, error });

const { avatarLibrary } = IpcChannel;
// `sync` may change the library and the stored model, while `viewLibrary` only reads. With `sync`
// the list is always read anew, so `fresh` has no effect then.
handle(avatarLibrary.list, [ListSchema], ({ characterId, sync, fresh }) =>
  sync ? syncLibrary(characterId) : viewLibrary(characterId, { fresh }),
);
handle(avatarLibrary.addImage, [ImageSchema], async ({ characterId, bytes, name }) =>
  bytes.length > LIBRARY_IMAGE_MAX_BYTES
    ? refused('too_big')
    : addPortrait(characterId, bytes, name ?? undefined),
);
// Importing and uploading share one turn, because `addLocalModel` takes the model from the store
// and not from `zip`. If the upload fails, the imported model stays stored here.
handle(avatarLibrary.addModel, [ModelSchema], ({ characterId, zip }) =>
  withScopedTurn(async () => {
    if (zip.length > AVATAR_ZIP_MAX_BYTES) return refused('too_big');
    try {
      await importAvatarZip(characterId, zip);
    } catch {
      return refused('import_failed');
    }
    return addLocalModel(characterId);
  }),
);
// Flags that the page leaves out stay `undefined`, which `setFlags` tells apart from `false`.
handle(avatarLibrary.setFlags, [FlagsSchema], ({ characterId, avatarId, ...flags }) =>
  setFlags(characterId, avatarId, flags),
);
handle(avatarLibrary.remove, [AvatarSchema], ({ characterId, avatarId }) =>
  removeFromLibrary(characterId, avatarId),
);
// An `avatarId` of `null` clears the user's pick, so the owner's default applies again.
handle(avatarLibrary.pick, [PickSchema], ({ characterId, avatarId }) =>
  setPick(characterId, avatarId),
);
