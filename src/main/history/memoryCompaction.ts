import { getCharacter } from '../companions/characters';
import { runForCompanion } from '../companions/liveWork';
import { resolvePersonaText } from '../companions/personaText';
import { isPlaying } from '../companions/playing';
import { CONDENSING_MODEL, callWithFallback } from '../llm/callWithFallback';
import { buildCompactionSystem, buildCompactionUserText } from '../memory/compactionPrompt';
import { humanizeMemoryStamps, MEMORY_HEADER } from '../memory/log';
import { chunkNotes, mergeSections, type Section, sectionsOf } from '../memory/sections';
import { notesIn, paths } from '../profile/paths';
import { logger, loggerFor } from '../service/log';
import { writeFileDurable } from '../storage/durable';
import { withFileLock } from '../storage/fileLock';
import { readIfThere } from '../storage/files';
import { canReplace } from '../talk/canReplace';

/** Notes are shortened from this size on. Below it, prompts hold them all. */
export const CHAT_COMPACTION_TRIGGER_BYTES = 32 * 1024;
const COMPACTION_TIMEOUT_MS = 120_000;
const COMPACTION_MAX_TOKENS = 8000;
const COMPACTION_CHUNK_BYTES = 10 * 1024;
/** Fewer notes than this aren't worth asking a model. */
const COMPACT_SEGMENT_MIN = 4;
/** The prompt asks for a third of the notes' length. Much less loses most of them. */
const MIN_RESULT = 1 / 10;
/** How much a file must grow after a pass that could shorten nothing. */
const PLATEAU_REGROW_BYTES = 1024;

const log = loggerFor('kez/compact');

const running = new Set<string>();
/** The size of each file in which the last pass found nothing to shorten. */
const futileAt = new Map<string, number>();

/**
 * Shortens a companion's notes once there are many. Resolves to whether it did, and never rejects.
 * It waits for a model, so run it in the background.
 */
export async function maybeCompactChatMemory(characterId: string): Promise<boolean> {
  const folder = paths.memoryDir(characterId);
  if (running.has(folder)) return false;
  running.add(folder);
  try {
    // Stops when another account opens: its model must not read these notes.
    return await runForCompanion(characterId, 'memory compaction', ({ signal }) =>
      compactIfDue(characterId, notesIn(folder), signal),
    );
  } catch (error) {
    const { message } = error as Error;
    logger.warn(`chat memory compaction failed for ${characterId}: ${message}`);
    return false;
  } finally {
    running.delete(folder);
  }
}

async function compactIfDue(characterId: string, path: string, signal: AbortSignal) {
  const before = await readIfThere(path);
  const size = Buffer.byteLength(before ?? '');
  const triggerSize = Math.max(
    CHAT_COMPACTION_TRIGGER_BYTES,
    (futileAt.get(path) ?? 0) + PLATEAU_REGROW_BYTES,
  );
  if (before === undefined || size < triggerSize || isPlaying(characterId)) return false;

  const character = await getCharacter(characterId).catch(() => null);
  const persona = await resolvePersonaText(characterId, character?.persona.expanded ?? '');
  const sections = sectionsOf(before);
  const merged = mergeSections(sections);
  const count = countNotes(merged);
  if (count < COMPACT_SEGMENT_MIN) return false;

  // Shortening everything each time would soon leave nothing of the earliest notes.
  const all = merged.flatMap(({ notes }) => notes);
  const isEarlierDue = bytesOf(all.filter(isShortened)) > bytesOf(all) / 2;
  const system = buildCompactionSystem(persona);
  const shorter: Section[] = [];
  for (const { header, notes } of merged) {
    const earlier = notes.filter(isShortened);
    const recent = notes.filter((note) => !isShortened(note));
    const compacted: string[] = [];
    for (const chunk of chunkNotes(isEarlierDue ? earlier : recent, COMPACTION_CHUNK_BYTES)) {
      compacted.push(...(await shorten(chunk, system, signal)));
      if (signal.aborted) return false;
    }
    const kept = isEarlierDue ? [...compacted, ...recent] : [...earlier, ...compacted];
    shorter.push({ header, notes: kept });
  }
  const countAfter = countNotes(shorter);
  if (countAfter === count && countHeaders(merged) === countHeaders(sections)) {
    futileAt.set(path, size);
    log.info('nothing to compact (no segment shrank), leaving MEMORY.md untouched');
    return false;
  }

  const lines = shorter.flatMap(({ header, notes }) => (header ? [header, ...notes] : notes));
  const after = `${MEMORY_HEADER}${lines.join('\n')}\n`;
  const written = await withFileLock(path, async () => {
    const now = await readIfThere(path);
    if (signal.aborted || !now?.startsWith(before)) return false;
    // Keep the notes that were added while the model was writing.
    await writeFileDurable(path, after + now.slice(before.length));
    return true;
  });
  if (!written) {
    log.info('MEMORY.md changed while compacting — discarding this pass');
    return false;
  }
  futileAt.delete(path);
  log.info(
    `MEMORY.md compacted: ${count} → ${countAfter} entries across ${shorter.length} world-segment(s), ${size} → ${Buffer.byteLength(after)} bytes`,
  );
  return true;
}

/** Shortened notes have a date, and others also the time. */
const isShortened = (note: string) => /^- \[\d{4}-\d\d-\d\d\]/.test(note);

const bytesOf = (notes: readonly string[]) => Buffer.byteLength(notes.join('\n'));

const countNotes = (sections: readonly Section[]) =>
  sections.reduce((sum, { notes }) => sum + notes.length, 0);

const countHeaders = (sections: readonly Section[]) =>
  sections.filter(({ header }) => header).length;

/** Returns the notes in fewer lines, or unchanged if the model fails or finds nothing shorter. */
async function shorten(notes: string[], system: string, signal: AbortSignal): Promise<string[]> {
  if (notes.length < COMPACT_SEGMENT_MIN) return notes;
  const reply = await callWithFallback(
    {
      model: CONDENSING_MODEL,
      system,
      messages: [
        { role: 'user', content: buildCompactionUserText(notes.map(humanizeMemoryStamps)) },
      ],
      maxTokens: COMPACTION_MAX_TOKENS,
      timeoutMs: COMPACTION_TIMEOUT_MS,
      signal,
    },
    (why, model) =>
      logger.warn(
        `compaction model ${CONDENSING_MODEL} rejected (${why}); compacting with ${model}`,
      ),
  ).catch((error: Error) => {
    log.warn(`anthropic call failed: ${error.message}`);
  });
  if (!reply) return notes;
  if (reply.stopReason === 'max_tokens') {
    log.warn(
      `reply hit max_tokens (${COMPACTION_MAX_TOKENS}) on ${notes.length} entries, keeping them as they are`,
    );
    return notes;
  }
  const lines = reply.text.split('\n').map((line) => line.trim());
  const shorter = lines.filter((line) => line.startsWith('- ['));
  if (shorter.length >= notes.length) return notes;
  return canReplace(shorter.join('\n'), notes.join('\n').length * MIN_RESULT) ? shorter : notes;
}
