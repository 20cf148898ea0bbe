import { existsSync, statSync } from 'node:fs';
import { mkdir, writeFile } from 'node:fs/promises';
import { basename, join } from 'node:path';
import { isDeepStrictEqual } from 'node:util';
import { parseText } from '#shared/json';
import { readIfThere } from '../../../storage/files';
import { checkSigned, UNSIGNED, type Verdict } from './signatures';

/** Identifies a package by its size and time, so that a changed file is checked again. */
function stampOf(version: string, packagePath: string) {
  const found = statSync(packagePath, { throwIfNoEntry: false });
  return found
    ? {
        version,
        file: basename(packagePath),
        size: found.size,
        mtimeMs: Math.floor(found.mtimeMs),
      }
    : null;
}

/**
 * Whether the package has passed before. The check takes several seconds, too long for each start.
 */
async function hasPassed(file: string, stamp: ReturnType<typeof stampOf>): Promise<boolean> {
  const stored = parseText((await readIfThere(file).catch(() => '')) ?? '');
  const { staged: _, ...passed } = Object(stored);
  return stamp !== null && isDeepStrictEqual(passed, stamp);
}

/** Verifies that the programs of a downloaded version are signed by this build's publisher. */
export async function verifyPackage(
  stageDir: string,
  version: string,
  packagePath: string,
): Promise<Verdict> {
  const staged = join(stageDir, `v${version}`);
  const passedFile = `${staged}.sig`;
  const stamp = stampOf(version, packagePath);
  if (await hasPassed(passedFile, stamp)) return { ok: true };

  const program = join(staged, 'Kez.exe');
  const isStaged = existsSync(`${staged}.ok`) && existsSync(program);
  const verdict = await checkSigned(isStaged ? [program] : [], packagePath);
  if (verdict.ok && verdict.skipped !== UNSIGNED && stamp) {
    const passed = JSON.stringify({ ...stamp, staged: isStaged });
    await mkdir(stageDir, { recursive: true })
      .then(() => writeFile(passedFile, passed))
      .catch(() => {});
  }
  return verdict;
}
