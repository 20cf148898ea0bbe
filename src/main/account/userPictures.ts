import { mkdir, rm } from 'node:fs/promises';
import { validatePicture, validatePortrait } from '../companions/portraitCheck';
import { updateConfig } from '../config/store';
import { pathsOf } from '../profile/paths';
import { getActiveScope } from '../profile/scope';
import { writeFileDurable } from '../storage/durable';
import { withFileLock } from '../storage/fileLock';

/** The user's profile picture, which other users can see. */
export const profilePicture = pictureAt('_user', 'profile_picture', validatePortrait);

/** The background image of the window. */
export const backgroundImage = pictureAt('_bg', 'background_image', (bytes) =>
  validatePicture(bytes, { kind: 'BACKGROUND', maxBytes: 4 * 1024 * 1024, maxDim: 4096 }),
);

/**
 * Returns functions for one of the user's own pictures. It is stored beside the companions'
 * portraits, and the settings contain its file name.
 */
function pictureAt(
  slot: string,
  key: 'profile_picture' | 'background_image',
  validate: (bytes: Uint8Array) => unknown,
) {
  return {
    /** Stores the picture unchanged, and returns its file name. */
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
