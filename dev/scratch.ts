import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

/**
 * Creates a temporary folder for this process and its child processes. It is deleted at the end.
 */
export function makeScratchFolder(): string {
  const folder = mkdtempSync(join(tmpdir(), 'kez-'));
  process.env.TMPDIR = folder;
  process.env.TEMP = folder; // on Windows
  process.on('exit', () => rmSync(folder, { recursive: true, force: true, maxRetries: 10 }));
  return folder;
}
