import { copyFile } from 'node:fs/promises';
import { join } from 'node:path';
import { z } from 'zod';
import { summaryIn } from '../profile/paths';
import { record } from '../storage/record';

/** The rolling summary of a chat, which covers the lines that prompts no longer show. */
const ChatSummarySchema = z.object({
  summary: z.string().catch(''),
  /** How many lines of user and companion it covers, from the first. */
  summarizedCount: z.int().min(0).catch(0),
  /** Where the last of these lines ends in the transcript. Older files lack it. */
  summarizedBytes: z.int().min(0).catch(0),
});
export type ChatSummary = z.infer<typeof ChatSummarySchema>;

export const NO_SUMMARY: ChatSummary = { summary: '', summarizedCount: 0, summarizedBytes: 0 };

const previousPath = (folder: string) => join(folder, 'bridge.prev.json');

const summaryOf = (folder: string) => record(() => summaryIn(folder), ChatSummarySchema);

/** Resolves to no summary if the file is damaged: the next fold writes a new one. */
export const readSummary = (folder: string): Promise<ChatSummary> => summaryOf(folder).read();

/** Makes the next fold read the whole transcript again, because other lines were added to it. */
export async function restartSummary(folder: string): Promise<void> {
  await summaryOf(folder).change((old) => ({ ...old, summarizedCount: 0, summarizedBytes: 0 }));
}

/** Replaces the summary unless `signal` is aborted. The old one is kept as `bridge.prev.json`. */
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
