import { dirname } from 'node:path';
import type { ChatMessage } from '#shared/chatMessage';
import { isGameId } from '#shared/games/names';
import { COMPANION_MODEL } from '#shared/models';
import { runForCompanion } from '../companions/liveWork';
import { resolvePersonaText } from '../companions/personaText';
import { callWithFallback } from '../llm/callWithFallback';
import { readNotes } from '../memory/log';
import { isAccountTeardownActive } from '../profile/barrier';
import { notesIn } from '../profile/paths';
import { logger } from '../service/log';
import { type ChatSummary, NO_SUMMARY, readSummary, writeSummary } from './chatSummary';
import { buildFoldSystem, buildFoldUserText } from './foldPrompt';
import { maybeCompactChatMemory } from './memoryCompaction';
import { sharedHistory } from './sharedHistory';
import { rowsFrom, rowsFromEnd, type StoredRow, startsRow, transcriptPath } from './transcript';

/** Lines that a fold leaves as they are. */
const RECENT_WINDOW = 50;
/** A fold is due once this many more have gathered. */
const FOLD_BATCH = 50;
const FOLD_MAX_MESSAGES = 300;
/** Of longer texts, small models see a part, and others refuse them again and again. */
const FOLD_MAX_CHARS = 60_000;
const NOTES_CHARS = 8000;
/** Without its tags, a summary is told from a refusal or a stray sentence by its length. */
const MIN_UNTAGGED_CHARS = 60;
/** The most lines that a prompt shows, also where folding lags behind. */
const MAX_UNSUMMARIZED = 150;

interface ChatContext {
  /** What came before `history`, in the companion's words. */
  summary: string;
  /** The rows since, oldest first. */
  history: ChatMessage[];
  /**
   * How many lines of user and companion came before `history`. In a long chat that was never
   * folded they aren't all read: then it only keeps step with the lines that are added.
   */
  base: number;
}

/** What a prompt tells of the chat so far. */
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
  return { summary, history: rows.slice(lastSkipped + 1), base: summarizedCount + skipped };
}

/** What a companion takes along into a game; null when the two never talked. */
export async function buildLaunchContinuity(characterId: string) {
  const { summary, history } = await readChatContext(characterId);
  const isInGame = saidInGames(history);
  // Answers to the chat stay with their questions.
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

/** Not the rows that only report a game or a call. */
const isLine = ({ role }: ChatMessage) => role !== 'system';

/** The summary with the place in the transcript that it reaches, where the file doesn't say. */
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
  // The transcript was cleared or repaired: the summary tells of something else.
  return NO_SUMMARY;
}

/** The folds under way, by the folder of the companion's memory. */
const folding = new Map<string, AbortController>();

/** The transcript isn't what it was: a fold of it must not be stored. */
export const abandonFold = (memoryDir: string): void => folding.get(memoryDir)?.abort();

/**
 * Folds older lines into the summary once enough have gathered. It waits for a model: run it in the
 * background.
 */
export async function foldIfDue(characterId: string, persona: string): Promise<void> {
  const transcript = transcriptPath(characterId);
  const folder = dirname(transcript);
  if (isAccountTeardownActive()) return;
  void maybeCompactChatMemory(characterId);
  if (folding.has(folder)) return;
  try {
    await runForCompanion(characterId, 'summary fold', (fold) => {
      folding.set(folder, fold);
      return foldOldLines(characterId, persona, transcript, fold.signal);
    });
  } catch (error) {
    logger.warn(`chat summary fold failed for ${characterId}: ${(error as Error).message}`);
  } finally {
    folding.delete(folder);
  }
}

async function foldOldLines(
  characterId: string,
  persona: string,
  transcript: string,
  signal: AbortSignal,
): Promise<void> {
  const folder = dirname(transcript);
  const stored = await readSummary(folder);
  const before = await locate(transcript, stored);
  // Finding the place took a walk through the transcript, which no later turn should repeat.
  if (before !== stored) await writeSummary(folder, before, signal);
  const lines = await readLines(transcript, before.summarizedBytes);
  if (lines.length < RECENT_WINDOW + FOLD_BATCH) return;
  const batch = readableAtOnce(lines.slice(0, -RECENT_WINDOW));
  const [voice, notes] = await Promise.all([
    resolvePersonaText(characterId, persona),
    readNotes(notesIn(folder)),
  ]);
  if (signal.aborted) return;
  const newLines = batch.map(({ message }) => message);
  const reply = await callWithFallback(
    {
      model: COMPANION_MODEL,
      anthropicExtra: { thinking: { type: 'adaptive' } },
      system: buildFoldSystem(voice),
      messages: [
        {
          role: 'user',
          content: buildFoldUserText(before.summary, notes.slice(-NOTES_CHARS), newLines),
        },
      ],
      maxTokens: 4000,
      timeoutMs: 30_000,
      signal,
    },
    (why, model) =>
      logger.warn(`summary fold request rejected (${why}); folding with ${model} without thinking`),
  );
  const tagged = /<summary>(.*?)(?:<\/summary>|$)/is.exec(reply.text)?.[1];
  const summary = (tagged ?? reply.text).trim();
  const minUntagged = Math.max(MIN_UNTAGGED_CHARS, before.summary.length / 3);
  const flaws: [boolean, string][] = [
    [reply.stopReason === 'max_tokens', 'hit max_tokens — discarding truncated output, will retry'],
    [signal.aborted, 'superseded by a clear or a switch of accounts — dropping'],
    [summary === '', 'returned empty output — keeping watermark, will retry'],
    [
      tagged === undefined && summary.length < minUntagged,
      'returned no summary — keeping watermark, will retry',
    ],
  ];
  const flaw = flaws.find(([holds]) => holds)?.[1];
  if (flaw) {
    logger.warn(`chat summary fold for ${characterId} ${flaw}`);
    return;
  }
  const summarizedCount = before.summarizedCount + batch.length;
  const summarizedBytes = batch.at(-1)?.end ?? 0;
  await writeSummary(folder, { summary, summarizedCount, summarizedBytes }, signal);
}

function readableAtOnce(lines: StoredRow[]): StoredRow[] {
  let chars = 0;
  const tooMany = lines.findIndex(({ message }) => {
    chars += message.text.length;
    return chars > FOLD_MAX_CHARS;
  });
  return tooMany < 0 ? lines : lines.slice(0, Math.max(1, tooMany));
}

/** The first lines after `from`, as many as one fold can concern. */
async function readLines(transcript: string, from: number): Promise<StoredRow[]> {
  const max = FOLD_MAX_MESSAGES + RECENT_WINDOW;
  const lines: StoredRow[] = [];
  for await (const rows of rowsFrom(transcript, from)) {
    lines.push(...rows.filter(({ message }) => isLine(message)));
    if (lines.length >= max) break;
  }
  return lines.slice(0, max);
}
