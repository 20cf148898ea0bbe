import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

/** Gives this process and all that it starts a folder for temporary files, which goes with it. */
export function makeScratchFolder(): string {
  const folder = mkdtempSync(join(tmpdir(), 'kez-'));
  process.env.TMPDIR = folder;
  process.on('exit', () => rmSync(folder, { recursive: true, force: true, maxRetries: 10 }));
  return folder;
}
