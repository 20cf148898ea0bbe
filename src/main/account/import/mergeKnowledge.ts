import { existsSync } from 'node:fs';
import { rm } from 'node:fs/promises';
import { join } from 'node:path';
import { z } from 'zod';
import { parseObjectText } from '#shared/json';
import { restoreIndex } from '../../knowledge/store';
import { SCOPE_UUID_RE } from '../../profile/scope';
import { readIfThere } from '../../storage/files';
import { mergeInto, moveIfFree, moveIntoPlace } from './moving';

const MANIFEST = 'index.json';
/** The id is part of a file name, so it must be a UUID. */
const EntrySchema = z.looseObject({ id: z.string().regex(SCOPE_UUID_RE) });
type Entry = z.infer<typeof EntrySchema>;

/**
 * Parses the list of documents. Throws if it is damaged, since the documents would be lost without
 * it.
 */
export function parseManifest(raw: string | undefined): Entry[] {
  const stored = raw === undefined ? {} : parseObjectText(raw);
  if (!stored) throw new Error('the list of documents is damaged');
  const { entries } = stored;
  return Array.isArray(entries)
    ? entries.flatMap((entry) => EntrySchema.safeParse(entry).data ?? [])
    : [];
}

/** Moves a companion's documents to the destination, and merges the lists. */
export async function mergeKnowledgeDir(srcDir: string, destDir: string): Promise<void> {
  if (!existsSync(srcDir) || (await moveIfFree(srcDir, destDir))) return;
  await Promise.all([srcDir, destDir].map(restoreIndex));
  const sourceEntries = parseManifest(await readIfThere(join(srcDir, MANIFEST)));
  const destEntries = parseManifest(await readIfThere(join(destDir, MANIFEST)));
  const known = new Set(destEntries.map(({ id }) => id));
  const added: Entry[] = [];
  for (const entry of sourceEntries.filter(({ id }) => !known.has(id))) {
    const src = join(srcDir, `${entry.id}.md`);
    const dest = join(destDir, `${entry.id}.md`);
    if (!existsSync(dest)) {
      if (!existsSync(src)) continue;
      await moveIntoPlace(src, dest);
    }
    added.push(entry);
  }
  if (added.length > 0) {
    await mergeInto(join(destDir, MANIFEST), (current) => {
      const entries = parseManifest(current || undefined);
      const ids = new Set(entries.map(({ id }) => id));
      const missing = added.filter(({ id }) => !ids.has(id));
      return JSON.stringify({ version: 1, entries: [...entries, ...missing] }, null, 2);
    });
  }
  await rm(srcDir, { recursive: true, force: true });
}
