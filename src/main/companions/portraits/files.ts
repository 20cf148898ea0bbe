import { readdir, rm } from 'node:fs/promises';
import { join } from 'node:path';
import { portraitVersionIndex } from '#shared/portraits';
import { logger } from '../../service/log';

/** Deletes a companion's portrait, its versions and downloads, and the note about its upload. */
export async function removePortraits(folder: string, id: string): Promise<void> {
  const files = await readdir(folder).catch(() => []);
  const own = files.filter(
    (file) =>
      file === `${id}.png` ||
      file === `${id}.png.uploaded.json` ||
      file.startsWith(`${id}@`) ||
      portraitVersionIndex(id, file) !== null,
  );
  for (const file of own) {
    await rm(join(folder, file), { force: true }).catch((error) =>
      logger.warn(`portrait unlink ${file}: ${error.message}`),
    );
  }
}
