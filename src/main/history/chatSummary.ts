import { copyFile, readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { z } from 'zod';
import { summaryIn } from '../profile/paths';
import { atomicWrite } from '../storage/durable';
import { withFileLock } from '../storage/fileLock';
import { writeJson } from '../storage/files';

/** The rolling summary of a chat, which bridges the lines that no prompt shows any more. */
const ChatSummarySchema = z.object({
  summary: z.string().catch(''),
  /** The lines of user and companion that it covers, from the first. */
  summarizedCount: z.int().min(0).catch(0),
  /** Where in the transcript the last of them ends; older files don't say. */
  summarizedBytes: z.int().min(0).catch(0),
});
export type ChatSummary = z.infer<typeof ChatSummarySchema>;

export const NO_SUMMARY: ChatSummary = { summary: '', summarizedCount: 0, summarizedBytes: 0 };

const previousPath = (folder: string) => join(folder, 'bridge.prev.json');

/** An unreadable summary counts as none: the next fold writes a new one. */
export async function readSummary(folder: string): Promise<ChatSummary> {
  try {
    return ChatSummarySchema.parse(JSON.parse(await readFile(summaryIn(folder), 'utf8')));
  } catch {
    return NO_SUMMARY;
  }
}

/** Replaces the summary unless `signal` has called it off; the old one stays beside it. */
export function writeSummary(
  folder: string,
  summary: ChatSummary,
  signal: AbortSignal,
): Promise<void> {
  const path = summaryIn(folder);
  return withFileLock(path, async () => {
    if (signal.aborted) return;
    await copyFile(path, previousPath(folder)).catch(() => {});
    await writeJson(path, summary, atomicWrite);
  });
}
