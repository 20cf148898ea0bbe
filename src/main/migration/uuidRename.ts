import { randomUUID } from 'node:crypto';
import { existsSync } from 'node:fs';
import { mkdir, readdir, rm } from 'node:fs/promises';
import { basename, join } from 'node:path';
import { DEFAULT_CHARACTER_UUIDS } from '#shared/builtIns';
import { companionsHaveIds } from '../companions/legacyShape';
import { paths } from '../profile/paths';
import { SCOPE_UUID_RE } from '../profile/scope';
import { logger } from '../service/log';
import { writeFileDurable } from '../storage/durable';
import { readObject, writeJson } from '../storage/files';
import { moveMissing } from './partition';

const BUILT_IN_IDS = new Map<unknown, string>(Object.entries(DEFAULT_CHARACTER_UUIDS));
const DATA_URL_RE = /^data:image\/(png|jpe?g|webp);base64,/i;

interface Renamed {
  oldSlug: string;
  newId: string;
}

/**
 * Replaces the short names of companions from older builds by ids, once, in every profile.
 * Companions that can't be read or moved are left for the next start.
 */
export async function runUuidRenameMigration(): Promise<void> {
  const profilesAreFilled = existsSync(paths.partitionMarkerPath());
  if (companionsHaveIds() || !profilesAreFilled) return;
  const entries: Renamed[] = [];
  const failures: string[] = [];
  for (const folder of await readdir(paths.profilesDir())) {
    const profile = join(paths.profilesDir(), folder);
    const newIds = new Map(BUILT_IN_IDS);
    for (const oldSlug of await slugsIn(profile)) {
      try {
        const newId = await renameCompanion(profile, oldSlug);
        if (newId) {
          newIds.set(oldSlug, newId);
          entries.push({ oldSlug, newId });
        }
      } catch (error) {
        failures.push(`${oldSlug}: ${(error as Error).message}`);
      }
    }
    await changeIds(join(profile, 'characters/index.json'), 'order', (ids) =>
      ids.filter((id) => existsSync(join(profile, 'characters', `${id}.json`))),
    );
    // Also rename deleted built-in companions, so that they don't come back.
    await changeIds(join(profile, 'defaults-seeded.json'), 'ids', (ids) =>
      ids.map((id) => newIds.get(id) ?? id),
    );
  }
  if (failures.length > 0) throw new Error(`left for the next start: ${failures.join('; ')}`);
  await writeJson(paths.migrationManifestPath(), { migratedAt: new Date().toISOString(), entries });
  logger.info(`uuid-rename: completed: ${entries.length} entries`);
}

async function slugsIn(profile: string): Promise<string[]> {
  const folder = join(profile, 'characters');
  if (!existsSync(folder)) return [];
  return (await readdir(folder))
    .filter((file) => file.endsWith('.json') && file !== 'index.json')
    .map((file) => basename(file, '.json'))
    .filter((id) => !SCOPE_UUID_RE.test(id));
}

/** Returns the new id, or `null` if the file is damaged. Can continue an interrupted attempt. */
async function renameCompanion(profile: string, slug: string): Promise<string | null> {
  const at = (folder: string, name: string) => join(profile, folder, name);
  const oldPath = at('characters', `${slug}.json`);
  const record = await readObject(oldPath);
  if (!record) {
    logger.warn(`uuid-rename: skipping ${slug}: ${oldPath} is damaged`);
    return null;
  }

  const id = BUILT_IN_IDS.get(slug) ?? (isId(record.id) ? record.id : randomUUID());
  // Save the id in the old file first, so that another attempt uses the same one.
  await writeJson(oldPath, { ...record, id });
  const portrait_image = await portraitInFile(record.portrait_image, at('portraits', ''), id);
  for (const [folder, extension] of [
    ['skins', '.png'],
    ['memory', ''],
    ['knowledge', ''],
  ] as const) {
    const source = at(folder, slug + extension);
    if (existsSync(source)) await moveMissing(source, at(folder, id + extension));
  }
  await changeIds(at('characters', 'index.json'), 'order', (ids) =>
    ids.map((it) => (it === slug ? id : it)),
  );
  const renamed = { shared: true, metadata: {}, ...record, id, slug, portrait_image };
  await writeJson(at('characters', `${id}.json`), renamed);
  await rm(oldPath, { force: true });
  logger.info(`uuid-rename: renamed ${slug} → ${id}`);
  return id;
}

const isId = (value: unknown): value is string =>
  typeof value === 'string' && SCOPE_UUID_RE.test(value);

/** Moves a portrait from the record, where the first builds stored it, into a file. */
async function portraitInFile(portrait: unknown, folder: string, id: string): Promise<unknown> {
  if (typeof portrait !== 'string' || !DATA_URL_RE.test(portrait)) return portrait;
  await mkdir(folder, { recursive: true });
  const bytes = Buffer.from(portrait.slice(portrait.indexOf(',') + 1), 'base64');
  await writeFileDurable(join(folder, `${id}.png`), bytes);
  return `${id}.png`;
}

async function changeIds(
  path: string,
  key: string,
  change: (ids: unknown[]) => unknown[],
): Promise<void> {
  const list = await readObject(path);
  const ids = list?.[key];
  if (Array.isArray(ids)) await writeJson(path, { version: 1, ...list, [key]: change(ids) });
}
