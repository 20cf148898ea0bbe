import { AVATAR_ZIP_MAX_BYTES } from '#shared/faces/storedAvatar';
import { msg } from '#shared/i18n/message';

/** What the user is told of an archive that gives no model. */
export const MODEL_REFUSALS = {
  not_zip: msg('That file is not a .zip archive.'),
  too_big: msg('That archive is too large.'),
  import_failed: msg(
    'Could not read that model. It needs a .model3.json with its .moc3 and textures, or a rig.json with its layer images.',
  ),
};

/** Why an archive can't be a model, as far as that is seen from outside. */
export function archiveRefusal(file: File): 'not_zip' | 'too_big' | null {
  if (!/\.zip$/i.test(file.name)) return 'not_zip';
  return file.size > AVATAR_ZIP_MAX_BYTES ? 'too_big' : null;
}
