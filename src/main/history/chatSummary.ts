import { copyFile } from 'node:fs/promises';
import { join } from 'node:path';
import { z } from 'zod';
import { summaryIn } from '../profile/paths';
import { record } from '../storage/record';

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

const summaryOf = (folder: string) => record(() => summaryIn(folder), ChatSummarySchema);

/** A damaged summary counts as none: the next fold writes a new one. */
export const readSummary = (folder: string): Promise<ChatSummary> => summaryOf(folder).read();

/** Has the whole transcript read again after other lines have come into it. */
export async function restartSummary(folder: string): Promise<void> {
  await summaryOf(folder).change((old) => ({ ...old, summarizedCount: 0, summarizedBytes: 0 }));
}

/** Replaces the summary unless `signal` has called it off; the old one stays beside it. */
export async function writeSummary(
  folder: string,
  summary: ChatSummary,
  signal: AbortSignal,
): Promise<void> {
  await summaryOf(folder).change(async (old) => {
    if (signal.aborted) return old;
    await copyFile(summaryIn(folder), previousPath(folder)).catch(() => {});
    return summary;
  });
}
