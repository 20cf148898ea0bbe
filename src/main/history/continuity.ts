import { dirname } from 'node:path';
import type { ChatMessage } from '#shared/chatMessage';
import { isGameId } from '#shared/games/names';
import { COMPANION_MODEL } from '#shared/models';
import { runForCompanion } from '../companions/liveWork';
import { resolvePersonaText } from '../companions/personaText';
import { callWithFallback } from '../llm/callWithFallback';
import { humanizeMemoryStamps, readNotes } from '../memory/log';
import { isDeclined } from '../models/refusal';
import { isAccountTeardownActive } from '../profile/barrier';
import { notesIn } from '../profile/paths';
import { logger } from '../service/log';
import { canReplace } from '../talk/canReplace';
import { type ChatSummary, NO_SUMMARY, readSummary, writeSummary } from './chatSummary';
import { buildFoldSystem, buildFoldUserText } from './foldPrompt';
import { forModels } from './forModels';
import { maybeCompactChatMemory } from './memoryCompaction';
import { sharedHistory } from './sharedHistory';
import { rowsFrom, rowsFromEnd, type StoredRow, startsRow, transcriptPath } from './transcript';

/** The latest lines, which aren't folded yet. */
const RECENT_WINDOW = 50;
/** A fold is due once this many older lines have gathered. */
const FOLD_BATCH = 50;
const FOLD_MAX_MESSAGES = 300;
/** Small models overlook parts of longer texts, and others refuse them each time. */
const FOLD_MAX_CHARS = 60_000;
const NOTES_CHARS = 8000;
/** Shorter answers aren't summaries. For fewer lines, one character for each is enough. */
const MIN_SUMMARY_CHARS = 60;
/** Shorter texts may only be friendly words, so they never replace an earlier summary. */
const MIN_REPLACEMENT_BYTES = 200;
/** How much is kept of a summary and an addition to it. */
const MAX_JOINED_CHARS = 4000;
/** How many parts a fold has at most. The AI service may decline some of them. */
const MAX_PARTS = 16;
/** The smallest part has a line and its answer. */
const MIN_PART_LINES = 2;
/** Without a summary, only this many lines are folded: all of them would take weeks. */
const MAX_CATCH_UP = 900;
/** How many lines a prompt shows at most, even if folding lags behind. */
const MAX_UNSUMMARIZED = 150;

interface ChatContext {
  /** What came before `history`, in the companion's words. */
  summary: string;
  /** The rows after that, oldest first. */
  history: ChatMessage[];
  /**
   * How many lines of user and companion came before `history`. A long chat that was never folded
   * isn't read completely: then only the growth of this number is right.
   */
  base: number;
}

/** Returns what a prompt shows of the chat so far. */
export async function readChatContext(characterId: string): Promise<ChatContext> {
  const transcript = transcriptPath(characterId);
  const stored = await readSummary(dirname(transcript)).catch(() => NO_SUMMARY);
  const { summary, summarizedCount, summarizedBytes } = await locate(transcript, stored);
  let rows: ChatMessage[] = [];
  for await (const batch of rowsFromEnd(transcript, { from: summarizedBytes })) {
    rows = [...batch.map(({ message }) => message), ...rows];
    if (rows.filter(isLine).length > MAX_UNSUMMARIZED) break;
  }
  const skipped = Math.max(0, rows.filter(isLine).length - MAX_UNSUMMARIZED);
  let left = skipped;
  const lastSkipped = rows.findIndex((row) => isLine(row) && --left === 0);
  const first = lastSkipped + 1;
  return {
    summary,
    history: forModels(rows).slice(first),
    base: summarizedCount + rows.slice(0, first).filter(isLine).length,
  };
}

/** Returns what a companion remembers of the chat in a game, or `null` if there is no chat. */
export async function buildLaunchContinuity(characterId: string) {
  const { summary, history } = await readChatContext(characterId);
  const isInGame = saidInGames(history);
  // A line that follows one of the user's is an answer in the chat: keep it.
  const rows = history.filter((row, i) => !isInGame(row) || history[i - 1]?.role === 'user');
  const recent = rows.map((row) => ({
    role: row.role,
    text: isLine(row) ? row.text : sharedHistory(row),
    ts: row.ts,
  }));
  return recent.length > 0 ? { summary, recent } : null;
}

/** Returns which of the companion's lines were said during a game in these rows. */
function saidInGames(rows: readonly ChatMessage[]) {
  const games = rows.flatMap(({ event, ts }) =>
    event?.kind === 'play' && isGameId(event.game) ? [{ from: ts - event.durationMs, to: ts }] : [],
  );
  return ({ role, ts }: ChatMessage) =>
    role === 'companion' && games.some(({ from, to }) => from <= ts && ts <= to);
}

/** Excludes rows that only report a game or a call. */
const isLine = ({ role }: ChatMessage) => role !== 'system';

/** Returns the summary, and works out `summarizedBytes` if the file lacks it. */
async function locate(transcript: string, stored: ChatSummary): Promise<ChatSummary> {
  if (stored.summarizedCount === 0 || (await startsRow(transcript, stored.summarizedBytes))) {
    return stored;
  }
  let toGo = stored.summarizedCount;
  let summarizedBytes = 0;
  for await (const rows of rowsFrom(transcript, 0)) {
    for (const { end } of rows.filter(({ message }) => isLine(message))) {
      if (toGo-- === 0) return { ...stored, summarizedBytes };
      summarizedBytes = end;
    }
  }
  // The transcript was cleared or repaired, so the summary no longer belongs to it.
  return NO_SUMMARY;
}

/** Returns the summary as if it covered all but the last lines. */
async function skipOldest(transcript: string, summary: ChatSummary): Promise<ChatSummary> {
  let count = 0;
  let summarizedBytes = 0;
  for await (const rows of rowsFromEnd(transcript)) {
    const lines = rows.filter(({ message }) => isLine(message));
    count += lines.length;
    if (summarizedBytes === 0) summarizedBytes = lines[count - MAX_CATCH_UP - 1]?.end ?? 0;
  }
  if (summarizedBytes === 0) return summary;
  return { ...summary, summarizedBytes, summarizedCount: count - MAX_CATCH_UP };
}

/** The running folds, by the folder of the companion's memory. */
const folding = new Map<string, AbortController>();
/**
 * How many lines had no summary when the AI service declined them all, by the folder of the
 * companion's memory.
 */
const declinedAt = new Map<string, number>();

/** Cancels a running fold because the transcript has changed. */
export function abandonFold(memoryDir: string): void {
  folding.get(memoryDir)?.abort();
  declinedAt.delete(memoryDir);
}

/**
 * Folds older lines into the summary once enough have gathered, or at once if the AI service declines
 * requests because of them. This waits for a model, so run it in the background.
 */
export async function foldIfDue(
  characterId: string,
  persona: string,
  { isOlderDeclined = false } = {},
): Promise<void> {
  const transcript = transcriptPath(characterId);
  const folder = dirname(transcript);
  if (isAccountTeardownActive()) return;
  void maybeCompactChatMemory(characterId);
  if (folding.has(folder)) return;
  try {
    await runForCompanion(characterId, 'summary fold', (fold) => {
      folding.set(folder, fold);
      return foldOldLines({ characterId, persona, transcript, isOlderDeclined }, fold.signal);
    });
  } catch (error) {
    logger.warn(`chat summary fold failed for ${characterId}: ${(error as Error).message}`);
  } finally {
    folding.delete(folder);
  }
}

interface Fold {
  characterId: string;
  persona: string;
  transcript: string;
  isOlderDeclined: boolean;
}

async function foldOldLines(fold: Fold, signal: AbortSignal): Promise<void> {
  const { characterId, transcript, isOlderDeclined } = fold;
  const folder = dirname(transcript);
  const stored = await readSummary(folder);
  const located = await locate(transcript, stored);
  let covered = located.summarizedBytes === 0 ? await skipOldest(transcript, located) : located;
  // Store the place, so that later turns needn't search the transcript for it.
  if (covered !== stored) await writeSummary(folder, covered, signal);
  const enough = (declinedAt.get(folder) ?? RECENT_WINDOW) + FOLD_BATCH;
  const max = Math.max(enough, FOLD_MAX_MESSAGES + RECENT_WINDOW);
  const lines = await readLines(transcript, covered.summarizedBytes, max);
  if (lines.length < enough && !isOlderDeclined) return;
  const recent = isOlderDeclined ? latestExchange(lines) : RECENT_WINDOW;
  const older = lines.slice(0, lines.length - recent);
  if (older.length === 0) return;
  const batch = cutToMaxChars(older.slice(0, FOLD_MAX_MESSAGES));
  const [voice, notes] = await Promise.all([
    resolvePersonaText(characterId, fold.persona),
    readNotes(notesIn(folder)),
  ]);
  if (signal.aborted) return;
  const system = buildFoldSystem(voice);
  const notesText = humanizeMemoryStamps(notes.slice(-NOTES_CHARS));
  // If the service declines some lines, halve them until only a few are left out.
  const parts = [batch];
  const minLines = Math.max(MIN_PART_LINES, batch.length / MAX_PARTS);
  // Prompts with these lines would be declined, so leave them out even if no summary remains.
  let isProgress = isOlderDeclined;
  for (let part = parts.shift(); part; part = parts.shift()) {
    const summary = await summarise(part, {
      before: covered.summary,
      notes: notesText,
      system,
      signal,
    });
    if (summary === null && part.length > minLines) {
      const half = Math.floor(part.length / 2);
      parts.unshift(part.slice(0, half), part.slice(half));
      continue;
    }
    isProgress ||= summary !== null;
    covered = {
      summary: summary ?? covered.summary,
      summarizedCount: covered.summarizedCount + part.length,
      summarizedBytes: part.at(-1)?.end ?? covered.summarizedBytes,
    };
    if (isProgress) await writeSummary(folder, covered, signal);
  }
  // Another model may accept them later.
  if (isProgress) declinedAt.delete(folder);
  else declinedAt.set(folder, lines.length);
}

interface FoldRequest {
  /** The earlier summary. */
  before: string;
  notes: string;
  system: string;
  signal: AbortSignal;
}

/**
 * Returns the summary with these lines, or `null` if the AI service declines them. Rejects if the
 * answer can't be a summary.
 */
async function summarise(
  lines: readonly StoredRow[],
  { before, notes, system, signal }: FoldRequest,
): Promise<string | null> {
  const newLines = forModels(lines.map(({ message }) => message));
  const reply = await callWithFallback(
    {
      model: COMPANION_MODEL,
      anthropicExtra: { thinking: { type: 'adaptive' } },
      system,
      messages: [{ role: 'user', content: buildFoldUserText(before, notes, newLines) }],
      maxTokens: 4000,
      timeoutMs: 30_000,
      signal,
    },
    (why, model) =>
      logger.warn(`summary fold request rejected (${why}); folding with ${model} without thinking`),
  ).catch((error) => {
    if (!isDeclined(error)) throw error;
    logger.warn(`the AI service declined to summarise ${lines.length} lines`);
  });
  if (signal.aborted) throw new Error('superseded by a clear or a switch of accounts');
  if (!reply) return null;
  if (reply.stopReason === 'max_tokens') throw new Error('the summary was cut off');
  const minChars = Math.min(MIN_SUMMARY_CHARS, lines.length);
  const texts = [taggedIn(reply.text), reply.text.replace(/<\/?summary>/gi, '').trim()];
  const summary = texts.find((text) => canReplace(text, minChars));
  if (!summary) throw new Error('the model returned no summary');
  if (summary.includes(before)) return summary;
  if (before.includes(summary)) return before;
  // Small models often summarise only the new lines.
  const isAddition =
    summary.length < before.length / 3 || Buffer.byteLength(summary) < MIN_REPLACEMENT_BYTES;
  return isAddition ? `${before}\n${summary}`.slice(-MAX_JOINED_CHARS) : summary;
}

/** Returns the summary in tags, or `''`. Models may also mention the tags before or after it. */
function taggedIn(reply: string): string {
  const texts = reply.split(/(?=<\/?summary>)/i).filter((text) => /^<summary>/i.test(text));
  return texts
    .map((text) => text.slice('<summary>'.length).trim())
    .reduce((longest, text) => (text.length > longest.length ? text : longest), '');
}

/** Returns how many lines the user's latest message and its answer have. */
function latestExchange(lines: readonly StoredRow[]): number {
  const roles = lines.map(({ message }) => message.role);
  const asked = roles.lastIndexOf('user');
  return lines.length - 1 - roles.lastIndexOf('companion', asked);
}

function cutToMaxChars(lines: StoredRow[]): StoredRow[] {
  let chars = 0;
  const firstExcess = lines.findIndex(({ message }) => {
    chars += message.text.length;
    return chars > FOLD_MAX_CHARS;
  });
  return firstExcess < 0 ? lines : lines.slice(0, Math.max(1, firstExcess));
}

/** Returns the first `max` lines after `from`. */
async function readLines(transcript: string, from: number, max: number): Promise<StoredRow[]> {
  const lines: StoredRow[] = [];
  for await (const rows of rowsFrom(transcript, from)) {
    lines.push(...rows.filter(({ message }) => isLine(message)));
    if (lines.length >= max) break;
  }
  return lines.slice(0, max);
}
