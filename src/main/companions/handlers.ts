import { z } from 'zod';
import { CharacterSchema } from '#shared/character';
import { IdSchema, withinReason } from '#shared/ipc/arguments';
import { IpcChannel } from '#shared/ipc/contract';
import { handle } from '../ipc/handle';
import { scopedChange, withScopedTurn } from '../profile/barrier';
import { pushTo } from '../windows/push';
import { getCharacter, listCharacters } from './characters';
import { checkCreateQuota } from './creationQuota';
import { keepDraft, readDrafts } from './drafts';
import { forgetDeparted, removeForUser, resetMemoryForCharacter } from './removal';
import { restoreForUser, saveForUser } from './saveForUser';

const SaveOptionsSchema = z.object({
  skipExpansion: z.boolean().optional(),
  expandOnly: z.boolean().optional(),
  expansionRequestId: z.string().optional(),
});

const { chars, drafts } = IpcChannel;
handle(chars.list, [], () => listCharacters());
handle(chars.get, [IdSchema], (id) => getCharacter(id));
handle(
  chars.save,
  [withinReason(CharacterSchema), SaveOptionsSchema.optional()],
  (character, options) =>
    // A change of accounts waits while a companion is stored, but not while a model writes.
    withScopedTurn(() =>
      saveForUser(character, options, (progress) => {
        const requestId = options?.expansionRequestId;
        if (requestId) pushTo('main', chars.expansionProgress, { requestId, ...progress });
      }),
    ),
);
handle(chars.delete, [IdSchema], scopedChange(removeForUser));
handle(chars.restoreDefault, [IdSchema], scopedChange(restoreForUser));
handle(chars.resetMemory, [IdSchema], scopedChange(resetMemoryForCharacter));
handle(chars.forgetDeparted, [], scopedChange(forgetDeparted));
handle(chars.checkCreateQuota, [], checkCreateQuota);

handle(drafts.list, [], readDrafts);
handle(drafts.keep, [z.string().max(256), z.unknown()], scopedChange(keepDraft));
