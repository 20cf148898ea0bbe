import { existsSync, statSync } from 'node:fs';
import { mkdir, writeFile } from 'node:fs/promises';
import { basename, join } from 'node:path';
import { isDeepStrictEqual } from 'node:util';
import { parseText } from '#shared/json';
import { readIfThere } from '../../../storage/files';
import { checkSigned, type Verdict } from './signatures';

/** Names a package as it was when it passed; a file that was touched since has to pass again. */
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

/** The check takes a shell several seconds, and the next start has none to spare. */
async function hasPassed(file: string, stamp: ReturnType<typeof stampOf>): Promise<boolean> {
  const kept = parseText((await readIfThere(file).catch(() => '')) ?? '');
  const { staged: _, ...passed } = Object(kept);
  return stamp !== null && isDeepStrictEqual(passed, stamp);
}

/** Whether the programs of a downloaded version are signed by the publisher of this one. */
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
  if (verdict.ok && !verdict.skipped && stamp) {
    const passed = JSON.stringify({ ...stamp, staged: isStaged });
    await mkdir(stageDir, { recursive: true })
      .then(() => writeFile(passedFile, passed))
      .catch(() => {});
  }
  return verdict;
}
