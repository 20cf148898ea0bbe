import { z } from 'zod';
import { IdSchema, PictureSchema } from '#shared/ipc/arguments';
import type { PictureUpload } from '#shared/ipc/companions';
import { IpcChannel } from '#shared/ipc/contract';
import type { LocalPeek } from '#shared/localImport';
import { UserPreferencesPatchSchema } from '#shared/preferences';
import { cacheMyCloudCharacters } from '../companions/cloud/localCopies';
import { loadConfig } from '../config/store';
import { handle } from '../ipc/handle';
import { scopedChange } from '../profile/barrier';
import { pathsOf } from '../profile/paths';
import { currentUserId, getActiveScope, SCOPE_LOCAL } from '../profile/scope';
import { logger } from '../service/log';
import { withFileLock } from '../storage/fileLock';
import { leaveAccount } from './import/deletedAccounts';
import { importLocalProfileInto } from './import/importLocalProfile';
import { companionsToMove, localImportPartyFit, peekProfile } from './import/localProfile';
import { markLocalImportOffered, wasLocalImportOffered } from './import/offers';
import { readPreferences, savePreferences } from './preferences';
import { readProfileSetupState } from './setupState';
import { listLocalOnly, markUploadOffered, uploadLocalOnly, wasUploadOffered } from './uploadOffer';
import { backgroundImage, profilePicture } from './userPictures';
import { getUserProfile } from './userProfile';

const ActionSchema = z.enum(['get', 'set']);

const { config, migration, prefs, profile, user } = IpcChannel;
handle(config.profileState, [], readProfileSetupState);
handle(migration.listLocal, [], listLocalOnly);
handle(
  migration.upload,
  [z.array(IdSchema)],
  scopedChange(async (ids) => ({ results: await uploadLocalOnly(ids) })),
);
handle(migration.shown, [ActionSchema], async (action) => {
  if (action === 'set') await markUploadOffered();
  return { shown: action === 'set' || wasUploadOffered() };
});
handle(profile.peekLocal, [], peek);
handle(profile.importFromLocal, [z.array(z.string()).optional()], scopedChange(importInTurn));
handle(profile.importOffered, [ActionSchema], async (action) => {
  const scope = getActiveScope();
  if (action === 'get') return { offered: await wasLocalImportOffered(scope) };
  await markLocalImportOffered(scope).catch((error: Error) =>
    logger.warn(`profile.importOffered set failed: ${error.message}`),
  );
  return { offered: true };
});
handle(profile.leaveAccount, [], scopedChange(leaveAccount));
handle(user.getProfile, [], getUserProfile);
handle(user.applyProfilePicture, [PictureSchema], scopedChange(applied(profilePicture)));
handle(user.removeProfilePicture, [], scopedChange(profilePicture.remove));
handle(user.applyBackground, [PictureSchema], scopedChange(applied(backgroundImage)));
handle(user.removeBackground, [], scopedChange(backgroundImage.remove));
handle(prefs.get, [], readPreferences);
handle(prefs.save, [UserPreferencesPatchSchema], scopedChange(savePreferences));

function applied({ apply }: typeof profilePicture) {
  return ({ bytesBase64 }: PictureUpload) => apply(Buffer.from(bytesBase64, 'base64'));
}

async function peek(): Promise<LocalPeek> {
  const account = currentUserId();
  const found: LocalPeek = await peekProfile(SCOPE_LOCAL);
  if (!account) return found;
  found.leavesOwnModel = await leavesOwnModel(account);
  try {
    const { migratableCharacterIds } = companionsToMove(found);
    return { ...found, party: await localImportPartyFit(account, migratableCharacterIds) };
  } catch (error) {
    logger.warn(`profile.peekLocal party fit failed: ${(error as Error).message}`);
    return found;
  }
}

/** Whether the account uses the hosted service, but the user chose a model before signing in. */
async function leavesOwnModel(account: string): Promise<boolean> {
  const [before, after] = await Promise.all(
    [SCOPE_LOCAL, account].map((scope) => loadConfig({ scope })),
  );
  const isOwn = before?.ai_backend_kind === 'local' && before.ai_backend_kind_source === 'user';
  return isOwn && after?.ai_backend_kind === 'cloud-proxy';
}

/** Imports one call at a time, since two would try to move the same companions. */
async function importInTurn(characterIds?: string[]) {
  const account = currentUserId();
  if (!account) return { imported: [], failed: [], copiedOnboarding: false };
  const result = await withFileLock(pathsOf(SCOPE_LOCAL).profileRoot(), () =>
    importLocalProfileInto(account, { characterIds }),
  );
  // Companions who are back in their account may have changed there and here.
  void cacheMyCloudCharacters(account);
  return result;
}
