import { mkdir, rm } from 'node:fs/promises';
import { validatePicture, validatePortrait } from '../companions/portraitCheck';
import { updateConfig } from '../config/store';
import { pathsOf } from '../profile/paths';
import { getActiveScope } from '../profile/scope';
import { writeFileDurable } from '../storage/durable';
import { withFileLock } from '../storage/fileLock';

/** What the user sees of themselves, and shows others. */
export const profilePicture = pictureAt('_user', 'profile_picture', validatePortrait);

/** What shows through the window's colours. */
export const backgroundImage = pictureAt('_bg', 'background_image', (bytes) =>
  validatePicture(bytes, { kind: 'BACKGROUND', maxBytes: 4 * 1024 * 1024, maxDim: 4096 }),
);

/**
 * A picture of the user's own among the portraits, where companions have theirs under their ids. The
 * settings name it while it is there.
 */
function pictureAt(
  slot: string,
  key: 'profile_picture' | 'background_image',
  validate: (bytes: Uint8Array) => unknown,
) {
  return {
    /** Stores the picture as it is; the answer is what the settings call it. */
    async apply(bytes: Uint8Array): Promise<string> {
      validate(bytes);
      const scope = getActiveScope();
      const { portraitPath, portraitsDir } = pathsOf(scope);
      const path = portraitPath(slot);
      const file = `${slot}.png`;
      await mkdir(portraitsDir(), { recursive: true });
      await withFileLock(path, () => writeFileDurable(path, bytes));
      await updateConfig((config) => ({ ...config, [key]: file }), { scope });
      return file;
    },
    async remove(): Promise<void> {
      const scope = getActiveScope();
      const path = pathsOf(scope).portraitPath(slot);
      await withFileLock(path, () => rm(path, { force: true }));
      await updateConfig((config) => ({ ...config, [key]: null }), { scope });
    },
  };
}
