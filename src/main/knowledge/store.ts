import { randomUUID } from 'node:crypto';
import { mkdir, readdir, rm, stat } from 'node:fs/promises';
import { basename, join } from 'node:path';
import { z } from 'zod';
import { msg } from '#shared/i18n/message';
import type { KnowledgeEntry, KnowledgeEntryMeta, KnowledgePatch } from '#shared/knowledge';
import {
  KNOWLEDGE_MAX_ENTRIES,
  KNOWLEDGE_PROMPT_BUDGET_BYTES,
  KNOWLEDGE_TITLE_MAX,
} from '#shared/limits';
import { emptyIfMissing } from '../companions/characters';
import { assertCompanionExists } from '../companions/liveWork';
import { paths } from '../profile/paths';
import { writeFileDurable } from '../storage/durable';
import { readIfThere } from '../storage/files';
import { record } from '../storage/record';
import { fillPersonaPlaceholders, type PersonaNames } from '../talk/personaPlaceholders';
import { capKnowledgeText, toKnowledgeText, toKnowledgeTitle } from './cleanText';

const KnowledgeEntryMetaSchema = z.object({
  id: z.guid(),
  title: z.string().min(1).max(KNOWLEDGE_TITLE_MAX),
  bytes: z.int().min(0),
  added: z.string(),
  source: z.enum(['upload', 'text', 'compacted']),
});

const ManifestSchema = z.object({
  version: z.literal(1).default(1),
  /** Missing if the file was damaged or lost. */
  entries: z.array(KnowledgeEntryMetaSchema).optional(),
});

const manifestIn = (folder: string) =>
  record(() => join(folder, 'index.json'), ManifestSchema, { precious: true });

/** Lists the texts in a folder whose index is lost. Their titles are lost too. */
async function findTexts(folder: string): Promise<KnowledgeEntryMeta[]> {
  const files = await readdir(folder).catch(emptyIfMissing);
  const ids = files
    .filter((file) => file.endsWith('.md'))
    .map((file) => basename(file, '.md'))
    .filter((id) => z.guid().safeParse(id).success);
  const found = ids.map(async (id) => {
    const path = join(folder, `${id}.md`);
    const text = (await readIfThere(path).catch(() => undefined)) ?? '';
    const [firstLine = ''] = text.split('\n');
    const { mtime } = await stat(path);
    return {
      id,
      title: toKnowledgeTitle(firstLine.replace(/^[#*\s-]+/, '')),
      bytes: Buffer.byteLength(text),
      added: mtime.toISOString(),
      source: 'text' as const,
    };
  });
  return (await Promise.all(found)).sort((a, b) => a.added.localeCompare(b.added));
}

/** Writes the index of a folder again if it is damaged or missing. */
export async function restoreIndex(folder: string): Promise<void> {
  await manifestIn(folder).change(async ({ entries, ...rest }) => ({
    ...rest,
    entries: entries ?? (await findTexts(folder)),
  }));
}

/** The knowledge of one companion in the open profile. */
export function knowledgeOf(characterId: string) {
  const folder = paths.knowledgeDir(characterId);
  const memoryDir = paths.memoryDir(characterId);
  const manifest = manifestIn(folder);
  const textPath = (id: string) => join(folder, `${id}.md`);
  return {
    list: async () => (await manifest.read()).entries ?? findTexts(folder),
    readText: (id: string) => readIfThere(textPath(id)),
    writeText: (id: string, text: string) => writeFileDurable(textPath(id), text),
    removeText: (id: string) => rm(textPath(id), { force: true }),
    /** Runs one change after another. Rejects if the companion was deleted. */
    async change(change: (entries: KnowledgeEntryMeta[]) => Promise<KnowledgeEntryMeta[]>) {
      const { entries = [] } = await manifest.change(async ({ entries, ...rest }) => {
        assertCompanionExists(memoryDir);
        await mkdir(folder, { recursive: true });
        return { ...rest, entries: await change(entries ?? (await findTexts(folder))) };
      });
      return entries;
    },
  };
}

export const listKnowledge = (characterId: string) => knowledgeOf(characterId).list();

/** Returns `null` if the entry is missing or unreadable. */
export async function readKnowledgeEntry(
  characterId: string,
  entryId: string,
): Promise<KnowledgeEntry | null> {
  const knowledge = knowledgeOf(characterId);
  const meta = (await knowledge.list()).find(({ id }) => id === entryId);
  const content = meta && (await knowledge.readText(entryId).catch(() => undefined));
  return meta && content !== undefined ? { meta, content } : null;
}

type NewEntry = { title: string; content: string; source?: KnowledgeEntryMeta['source'] };

export async function addKnowledgeEntry(
  characterId: string,
  { title, content, source = 'text' }: NewEntry,
): Promise<KnowledgeEntryMeta> {
  const knowledge = knowledgeOf(characterId);
  const text = readable(content);
  const meta = newEntry(toKnowledgeTitle(title), text, source);
  await knowledge.change(async (entries) => {
    if (entries.length >= KNOWLEDGE_MAX_ENTRIES) {
      throw new Error('Knowledge is limited to 20 entries. Delete or compact some first.');
    }
    await knowledge.writeText(meta.id, text);
    return [...entries, meta];
  });
  return meta;
}

export async function updateKnowledgeEntry(
  characterId: string,
  entryId: string,
  { title, content }: KnowledgePatch,
): Promise<KnowledgeEntryMeta> {
  const knowledge = knowledgeOf(characterId);
  const text = content === undefined ? undefined : readable(content);
  const change = {
    ...(title !== undefined && { title: toKnowledgeTitle(title) }),
    ...(text !== undefined && { bytes: Buffer.byteLength(text) }),
  };
  const entries = await knowledge.change(async (entries) => {
    if (!entries.some(({ id }) => id === entryId)) throw notFound();
    if (text !== undefined) await knowledge.writeText(entryId, text);
    return entries.map((entry) => (entry.id === entryId ? { ...entry, ...change } : entry));
  });
  const updated = entries.find(({ id }) => id === entryId);
  if (!updated) throw notFound();
  return updated;
}

export async function deleteKnowledgeEntry(characterId: string, entryId: string): Promise<void> {
  const knowledge = knowledgeOf(characterId);
  await knowledge.change(async (entries) => {
    // Remove the text first. If that fails, the entry stays visible, and the user can try again.
    await knowledge.removeText(entryId);
    return entries.filter(({ id }) => id !== entryId);
  });
}

export const newEntry = (
  title: string,
  text: string,
  source: KnowledgeEntryMeta['source'],
): KnowledgeEntryMeta => ({
  id: randomUUID(),
  title,
  bytes: Buffer.byteLength(text),
  added: new Date().toISOString(),
  source,
});

function readable(content: string): string {
  const text = toKnowledgeText(content);
  if (!text) throw new Error(msg('This entry has no readable text.'));
  return text;
}

const notFound = () => new Error(msg('Knowledge entry not found.'));

/** Formats an entry for the model. */
export const asSection = ({ title }: KnowledgeEntryMeta, text: string): string =>
  `### ${title}\n${text.trim()}`;

/** Returns a companion's knowledge for a prompt: all readable entries, cut off at `maxBytes`. */
export async function readKnowledgeForPrompt(
  characterId: string,
  names: PersonaNames,
  maxBytes = KNOWLEDGE_PROMPT_BUDGET_BYTES,
): Promise<string> {
  const knowledge = knowledgeOf(characterId);
  const entries = await knowledge.list().catch(() => []);
  const sections = entries.map(async (entry) => {
    const text = await knowledge.readText(entry.id).catch(() => undefined);
    return text === undefined ? [] : [asSection(entry, text)];
  });
  const text = (await Promise.all(sections)).flat().join('\n\n');
  return capKnowledgeText(fillPersonaPlaceholders(text, names), maxBytes);
}
