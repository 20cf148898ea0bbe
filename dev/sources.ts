import { createHash } from 'node:crypto';
import { readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Shell } from './build';

const SOURCES = [
  'src',
  'bridge',
  'platform',
  'lorewright',
  'mosaicer',
  'tbx-1',
  'dev/build.ts',
  'package-lock.json',
];
const STAMP = 'dist/built-from';

/** Builds the program into `dist`, unless the last build used the same sources. */
export async function buildIfChanged(shell: Shell): Promise<void> {
  const stamp = `${shell} ${fingerprint()}`;
  if (readStamp() === stamp) return;
  console.log('Building Kez …');
  const { build } = await import('./build');
  await build(shell);
  writeFileSync(STAMP, stamp);
}

function readStamp(): string | undefined {
  try {
    return readFileSync(STAMP, 'utf8');
  } catch {
    return undefined;
  }
}

/**
 * Hashes the name, size and modification time of every source, which is faster than reading the
 * files.
 */
function fingerprint(): string {
  const hash = createHash('sha256');
  const add = (path: string) => {
    const { size, mtimeMs } = statSync(path);
    hash.update(`${path} ${size} ${mtimeMs}\n`);
  };
  for (const source of SOURCES) {
    add(source);
    if (statSync(source).isFile()) continue;
    for (const path of readdirSync(source, { recursive: true, encoding: 'utf8' }).sort()) {
      add(join(source, path));
    }
  }
  return hash.digest('hex');
}
