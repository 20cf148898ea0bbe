import { appendFile, copyFile, mkdir, readdir, readFile, rm, stat } from 'node:fs/promises';
import { join } from 'node:path';
import { z } from 'zod';
import { msg } from '#shared/i18n/message';
import type { RecoveryCandidate, RecoveryResult, RecoveryWindow } from '#shared/recovery';
import { getCharacter } from '../companions/characters';
import { profileCheck } from '../profile/barrier';
import {
  memoryFilesIn,
  notesIn,
  paths,
  RECOVERY_BACKUP,
  summaryIn,
  transcriptIn,
} from '../profile/paths';
import { writeFileDurable } from '../storage/durable';
import { withFileLocks } from '../storage/fileLock';
import { readIfThere } from '../storage/files';
import { record } from '../storage/record';
import { capture } from '../telemetry/analytics';
import { abandonFold } from './continuity';
import {
  callTimeOf,
  findVoiceSessions,
  isRunaway,
  medianGapS,
  type VoiceSession,
} from './runawayCalls';

/** Notes of a call may be written a little after it. */
const MEMORY_PAD_MS = 120_000;

const stateSchema = z.object({
  dismissed: z.array(z.string()).default([]),
  /** By companion, the transcript in which the last scan found nothing. */
  clean: z.record(z.string(), z.string()).catch({}).default({}),
});
const state = record(paths.recoveryStatePath, stateSchema);

const keyOf = (characterId: string, start: number) => `${characterId}:${start}`;

const linesOf = (text = '') => text.split('\n').filter((line) => line.trim());

/** The calls of all companions that ran on by themselves, but for those that the user let be. */
export async function scanRecovery(): Promise<RecoveryCandidate[]> {
  const isStillOpen = profileCheck();
  const root = join(paths.profileRoot(), 'memory');
  const folders = await readdir(root, { withFileTypes: true }).catch(() => []);
  const { dismissed, clean: before } = await state
    .read()
    .catch((): z.infer<typeof stateSchema> => ({ dismissed: [], clean: {} }));
  const clean: typeof before = {};
  const found: RecoveryCandidate[] = [];
  for (const { name: characterId } of folders.filter(
    (entry) => entry.isDirectory() && !/^(\.|recovery-backup-)/.test(entry.name),
  )) {
    const path = transcriptIn(join(root, characterId));
    const edition = await editionOf(path).catch(() => null);
    if (edition === null) continue;
    const isSuspicious = (session: VoiceSession) =>
      isRunaway(session) && !dismissed.includes(keyOf(characterId, session.start));
    const calls = edition === before[characterId] ? [] : await callsIn(path).catch(() => null);
    // It is looked at again once it can be read.
    if (!calls) continue;
    const sessions = calls.filter(isSuspicious);
    if (sessions.length === 0) {
      clean[characterId] = edition;
      continue;
    }
    const character = await getCharacter(characterId).catch(() => null);
    found.push(
      ...sessions.map((session) => ({
        characterId,
        characterName: character?.name.trim() || 'Your companion',
        startTs: session.start,
        endTs: session.end,
        userRows: session.userTimes.length,
        totalRows: session.rows,
        medianGapS: Math.round(medianGapS(session) * 10) / 10,
      })),
    );
  }
  // Unless it can be stored, the next scan reads everything again.
  if (isStillOpen()) await state.change((stored) => ({ ...stored, clean })).catch(() => {});
  return found;
}

/** Changes whenever the file does. */
async function editionOf(path: string): Promise<string> {
  const { size, mtimeMs } = await stat(path);
  return `${size} ${mtimeMs}`;
}

async function callsIn(path: string): Promise<VoiceSession[]> {
  const transcript = await readFile(path);
  // Most companions were never called, and their transcripts may be long.
  return transcript.includes('"voice"') ? findVoiceSessions(linesOf(transcript.toString())) : [];
}

/**
 * Takes what was said and noted within these times out of a companion's memory. All of it stays on
 * the disk, beside a copy of everything as it was.
 */
export async function repairRecovery(
  characterId: string,
  windows: readonly RecoveryWindow[],
): Promise<RecoveryResult> {
  const folder = paths.memoryDir(characterId);
  const stamp = new Date().toISOString().slice(0, 19).replace(/[:.]/g, '-');
  const backup = join(paths.profileRoot(), RECOVERY_BACKUP + stamp, characterId);
  const isWithin = (time: number | undefined, pad = 0) =>
    time !== undefined &&
    windows.some(({ start, end }) => time >= start - pad && time <= end + pad);

  // What is said and noted meanwhile waits, and then joins what is left.
  const result = await withFileLocks(memoryFilesIn(folder), async () => {
    const transcript = await readIfThere(transcriptIn(folder)).catch(() => undefined);
    if (transcript === undefined) throw new Error(msg('No transcript found for this character.'));
    const notes = (await readIfThere(notesIn(folder)))?.split('\n') ?? [];
    const rows = partition(linesOf(transcript), (line) => isWithin(callTimeOf(line)));
    const memory = partition(notes, (line) => isWithin(noteTimeOf(line), MEMORY_PAD_MS));

    await copyFiles(folder, backup);
    await setAside(join(folder, `chat.quarantine-${stamp}.jsonl`), rows.taken);
    await setAside(join(folder, `MEMORY.quarantine-${stamp}.md`), memory.taken);
    const summary = await readIfThere(summaryIn(folder));
    if (summary) await writeFileDurable(join(folder, `bridge.quarantine-${stamp}.json`), summary);

    await writeFileDurable(transcriptIn(folder), rows.kept.map((line) => `${line}\n`).join(''));
    if (memory.taken.length > 0) {
      await writeFileDurable(notesIn(folder), memory.kept.join('\n'));
    }
    abandonFold(folder);
    await rm(summaryIn(folder), { force: true });
    return { rowsQuarantined: rows.taken.length, memoryLinesRemoved: memory.taken.length };
  });
  capture('memory_repair_run', {
    sessions_cleaned: windows.length,
    rows_quarantined: result.rowsQuarantined,
    memory_lines_removed: result.memoryLinesRemoved,
  });
  return result;
}

/** The user wants nothing done about these. */
export async function dismissRecovery(keys: readonly string[]): Promise<void> {
  await state.change(({ dismissed, ...rest }) => ({
    ...rest,
    dismissed: [...new Set([...dismissed, ...keys])],
  }));
}

/** Shortened notes only tell their day, and stay. */
function noteTimeOf(line: string): number | undefined {
  const stamp = /^- \[(\d{4}-\d\d-\d\dT[\d:.]+Z)\]/.exec(line)?.[1];
  return stamp ? Date.parse(stamp) : undefined;
}

function partition(lines: readonly string[], isTaken: (line: string) => boolean) {
  const taken: string[] = [];
  const kept: string[] = [];
  for (const line of lines) (isTaken(line) ? taken : kept).push(line);
  return { taken, kept };
}

async function copyFiles(from: string, to: string): Promise<void> {
  await mkdir(to, { recursive: true });
  for (const entry of await readdir(from, { withFileTypes: true })) {
    if (entry.isFile()) await copyFile(join(from, entry.name), join(to, entry.name));
  }
}

/** Adds to the file, in case there are two repairs within a second. */
async function setAside(path: string, lines: readonly string[]): Promise<void> {
  if (lines.length > 0) await appendFile(path, `${lines.join('\n')}\n`, { flush: true });
}
