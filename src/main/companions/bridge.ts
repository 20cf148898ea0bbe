import { copyFile, mkdir, readFile, rm } from 'node:fs/promises';
import { join } from 'node:path';
import { z } from 'zod';
import { atomicWrite } from '../storage/durable';
import { withFileLock } from '../storage/fileLock';

/** The rolling summary of a chat, which bridges the lines that no prompt shows any more. */
const BridgeSchema = z.object({
  summary: z.string().catch(''),
  /** The lines of user and companion that it covers, from the first. */
  summarizedCount: z.int().min(0).catch(0),
  /** Where in the transcript the last of them ends; older files don't say. */
  summarizedBytes: z.int().min(0).catch(0),
});
export type Bridge = z.infer<typeof BridgeSchema>;

export const EMPTY_BRIDGE: Bridge = { summary: '', summarizedCount: 0, summarizedBytes: 0 };

const bridgePath = (folder: string) => join(folder, 'bridge.json');
const previousPath = (folder: string) => join(folder, 'bridge.prev.json');

/** An unreadable summary counts as none: the next fold writes a new one. */
export async function readBridge(folder: string): Promise<Bridge> {
  try {
    return BridgeSchema.parse(JSON.parse(await readFile(bridgePath(folder), 'utf8')));
  } catch {
    return EMPTY_BRIDGE;
  }
}

/** Replaces the summary unless `signal` has called it off; the old one stays beside it. */
export function writeBridge(folder: string, bridge: Bridge, signal: AbortSignal): Promise<void> {
  const path = bridgePath(folder);
  return withFileLock(path, async () => {
    if (signal.aborted) return;
    await mkdir(folder, { recursive: true });
    await copyFile(path, previousPath(folder)).catch(() => {});
    await atomicWrite(path, `${JSON.stringify(bridge, null, 2)}\n`);
  });
}

export function removeBridge(folder: string): Promise<void> {
  return withFileLock(bridgePath(folder), async () => {
    await rm(bridgePath(folder), { force: true });
    await rm(previousPath(folder), { force: true });
  });
}
