/*
 * Carries out what a user changes in a companion's avatar library: adding portraits and models,
 * setting flags, deleting, and picking an avatar for this user alone. Changes to the hosted
 * library go through `changeLibrary`, which turns failures into error codes and ends with a
 * refreshing `follow`, so the result holds the state after the change. A pick is stored in the
 * local config instead. Work runs in scoped turns, and these may nest, as when `modelRemoved`
 * calls `setPick`.
 */
import { net } from 'electron';
import { effectiveAvatar, type LibraryResult, publicAvatars } from '#shared/faces/avatarLibrary';
import type { AvatarLibraryLink } from '#shared/faces/storedAvatar';
import { updateConfig } from '../../config/store';
import { assertScopedTurn, withScopedTurn } from '../../profile/barrier';
import { avatarImageProblem, MAX_PORTRAIT_SIDE, sniffAvatarImage } from '../../service/imageFacts';
import { sha256Of } from '../../service/sha256';
import { capture } from '../../telemetry/analytics';
import { getAvatarManifest, setAvatarLibraryLink, zipStoredAvatar } from '../store';
import { follow, pickOf } from './follow';
import { knownList, outdateList, readList } from './lists';
import { ignoreIfReplaced } from './localModel';
import { change, codeOfFailure, LibraryError } from './service';
import { skipAvatar, unskipAvatar } from './skipped';
import { upload } from './upload';

/** Changes a library, and resolves to its new state or to an error code. */
const changeLibrary = (
  operation: Parameters<typeof codeOfFailure>[0],
  characterId: string,
  work: () => Promise<unknown>,
): Promise<LibraryResult> =>
  withScopedTurn(async () => {
    // Being offline is answered before the work starts, so the known list stays valid.
    if (!net.isOnline()) return { ok: false, error: 'offline' };
    try {
      await work();
    } catch (error) {
      // The work may have failed after the service had already changed something, so the known
      // list can't be relied on any more.
      outdateList(characterId);
      return { ok: false, error: codeOfFailure(operation, error) };
    }
    return { ok: true, view: await follow(characterId, 'refresh') };
  });

/**
 * Checks a picture before sending it. The size limit comes from the list as last read; if none is
 * known, only the checks of the image itself apply.
 */
export const addPortrait = (characterId: string, bytes: Uint8Array, name?: string) =>
  changeLibrary('upload', characterId, async () => {
    const type = sniffAvatarImage(bytes);
    const problem = avatarImageProblem(bytes, MAX_PORTRAIT_SIDE);
    const { max_image_bytes = Infinity } = knownList(characterId)?.limits ?? {};
    // Comes before the check of the format, so an image with too many pixels is reported as too
    // big and not as bad content.
    if (problem === 'image_too_large' || bytes.length > max_image_bytes) {
      throw new LibraryError('too_big');
    }
    if (!type || problem) throw new LibraryError('bad_content');
    await upload(characterId, { kind: 'portrait', bytes, mime: `image/${type}`, name });
  });

/** Adds the model that was just imported to the library, and makes it everybody's default. */
export const addLocalModel = (characterId: string) =>
  changeLibrary('upload', characterId, async () => {
    // Ownership, the default and the hashes compared below all have to be current, so a remembered
    // list won't do.
    const list = await readList(characterId, { fresh: true });
    if (!list) throw new LibraryError('not_found');
    if (!list.is_owner) throw new LibraryError('forbidden');
    const stored = await getAvatarManifest(characterId);
    if (!stored) throw new LibraryError('import_failed');
    // A linked model is in the library already. Nothing is sent, and the call still succeeds with
    // a refreshed view.
    if (stored.library) return;
    const bytes = await zipStoredAvatar(characterId);
    if (!bytes) throw new LibraryError('import_failed');

    const kind = stored.kind ?? 'live2d';
    // The hash is that of the zip made from the stored files, not of the file the user imported.
    const sha256 = sha256Of(bytes);
    // The same kind and hash mean that the library has this model. It is then reused without an
    // upload, so the size limit doesn't matter, and it is made the default unless it is already.
    const existing = list.avatars.find((each) => each.kind === kind && each.sha256 === sha256);
    if (!existing && bytes.length > (list.limits?.max_zip_bytes ?? Infinity)) {
      throw new LibraryError('too_big');
    }
    if (existing && existing.id !== list.default_id) {
      await change('PATCH', `${characterId}/${existing.id}`, { is_default: true });
    }
    const { id, rev } =
      existing ??
      (await upload(characterId, {
        kind,
        bytes,
        mime: 'application/zip',
        name: stored.name,
        makeDefault: true,
      }));
    // Without an id there is nothing to link to. The upload still counts as a success.
    if (!id) return;
    const link = { avatarId: id, rev: rev ?? (await revOf(characterId, id)) };
    // The upload takes time, and another model may be stored meanwhile. `expected` ties the link
    // to the model that was zipped, so that the new one isn't linked to the wrong avatar.
    await setAvatarLibraryLink(characterId, link, { expected: stored }).catch(ignoreIfReplaced);
  });

/**
 * Looks up the revision when the upload's answer has none. The list has to be fresh, since an
 * older one can't contain the new avatar.
 */
async function revOf(characterId: string, avatarId: string): Promise<string> {
  const list = await readList(characterId, { fresh: true });
  const listed = list?.avatars.find(({ id }) => id === avatarId);
  if (!listed) throw new LibraryError('server');
  return listed.rev;
}

export const setFlags = (
  characterId: string,
  avatarId: string,
  flags: { is_public?: boolean; is_default?: boolean },
) =>
  changeLibrary('flags', characterId, async () => {
    // Has to be read before the request, while the list still names the old default. The pick is
    // left out, because this is about what the owner shows to others.
    const before = effectiveAvatar(knownList(characterId), null);
    await change('PATCH', `${characterId}/${avatarId}`, flags);
    const list = await readList(characterId, { fresh: true });
    const kind = list?.avatars.find(({ id }) => id === avatarId)?.kind;
    // Compares with `undefined` because `false` is a change too: it makes the avatar private.
    if (list && flags.is_public !== undefined) {
      capture('avatar_visibility_changed', {
        character_id: characterId,
        kind,
        to: flags.is_public ? 'public' : 'private',
        character_public: list.character_public,
        public_count: publicAvatars(list).length,
      });
    }
    if (flags.is_default) {
      // The user may have removed this model here before, which marks it as skipped. Making it the
      // default lifts that.
      await unskipAvatar(avatarId);
      trackDefaultChange(characterId, { kind, by: 'owner', from_kind: before?.kind });
    }
  });

const trackDefaultChange = (characterId: string, props: object) =>
  capture('avatar_default_changed', { character_id: characterId, ...props });

export const removeFromLibrary = (characterId: string, avatarId: string) =>
  changeLibrary('delete', characterId, () => change('DELETE', `${characterId}/${avatarId}`));

/** Chooses which avatar this user sees. `null` leaves that to the owner. */
export const setPick = (characterId: string, avatarId: string | null): Promise<LibraryResult> =>
  withScopedTurn(async () => {
    // An unreadable list counts as none. Picking an avatar then fails with `not_found`, but `null`
    // can still clear the pick.
    const list = await readList(characterId).catch(() => null);
    const picked = list?.avatars.find(({ id }) => id === avatarId);
    if (avatarId && !picked) return { ok: false, error: 'not_found' };
    // Needs the old pick, so it has to run before `storePick`.
    const before = effectiveAvatar(list, await pickOf(characterId));
    if (avatarId) await unskipAvatar(avatarId);
    await storePick(characterId, avatarId);
    const after = effectiveAvatar(list, avatarId);
    // Picking the avatar that is shown anyway, such as the owner's default, is stored but not
    // reported as a change.
    if (after && after.id !== before?.id) {
      trackDefaultChange(characterId, { kind: after.kind, by: 'viewer', from_kind: before?.kind });
    }
    return { ok: true, view: await follow(characterId, 'refresh') };
  });

/**
 * Replaces or drops the pick and keeps the companion's other preferences. With `null`, `{
 * avatar_id: 'x' }` becomes `{}` and the companion's entry disappears, while an entry with further
 * fields stays without its `avatar_id`.
 */
function storePick(characterId: string, avatar_id: string | null): Promise<unknown> {
  assertScopedTurn();
  return updateConfig((config) => {
    const { [characterId]: prefs = {}, ...others } = config.avatar_prefs ?? {};
    const { avatar_id: _, ...shown } = prefs;
    const next = { ...shown, ...(avatar_id && { avatar_id }) };
    const isEmpty = Object.keys(next).length === 0;
    return { ...config, avatar_prefs: isEmpty ? others : { ...others, [characterId]: next } };
  });
}

/** Removes a model from the library after the user removed it here, or picks a portrait instead. */
export const modelRemoved = (characterId: string, { avatarId, rev }: AvatarLibraryLink) =>
  withScopedTurn(async (): Promise<LibraryResult> => {
    // Comes first, so that the removal is remembered even if the list can't be read or the library
    // refuses the change.
    await skipAvatar({ id: avatarId, rev });
    const list = await readList(characterId).catch(() => null);
    // An owner deletes the avatar for everybody. Other users can't, so they get the first portrait
    // of the list as their own pick, or `not_found` if there is none.
    if (list?.is_owner) return removeFromLibrary(characterId, avatarId);
    const portrait = list?.avatars.find(({ kind }) => kind === 'portrait');
    if (!portrait) return { ok: false, error: 'not_found' };
    return setPick(characterId, portrait.id);
  });
