import { existsSync } from 'node:fs';
import { basename } from 'node:path';
import { z } from 'zod';
import { parseText } from '#shared/json';
import { powershellPath } from '../../../processes/powershell';
import { ciSetting } from '../ci';
import { publisherMatches } from './distinguishedName';
import { SIGNATURE_SCRIPT } from './signatureScript';

const CHECK_TIMEOUT_MS = 3 * 60_000;
/** The signed programs in each package: Kez and the update tool. */
const PACKAGE_SIGNED_ENTRIES = ['Kez.exe', 'Squirrel.exe'];

export type Verdict = { ok: true; skipped?: true } | { ok: false; reason: string };

/** The subject of the certificate that signed this build, or '' for an unsigned build. */
const expectedPublisher = (): string =>
  ciSetting('KEZ_VELOPACK_CI_PUBLISHER') || process.env.KEZ_BUILD_PUBLISHER || '';

const RowSchema = z.union([
  z.object({ error: z.string() }),
  z.object({ name: z.string(), status: z.string(), subject: z.string().catch('') }),
]);
type SignatureRow = Exclude<z.infer<typeof RowSchema>, { error: string }>;

/** Checks whether programs, and those in a package, are signed by this build's publisher. */
export async function checkSigned(files: string[], packagePath = ''): Promise<Verdict> {
  const publisher = expectedPublisher();
  if (!publisher) return { ok: true, skipped: true };
  try {
    if (process.platform !== 'win32') throw new Error('not on Windows');
    const missing = [...files, packagePath].find((file) => file && !existsSync(file));
    if (missing) throw new Error(`${basename(missing)} is missing`);
    const output = await runPowerShell(SIGNATURE_SCRIPT, CHECK_TIMEOUT_MS, {
      KEZ_SIG_FILES: files.join('\n'),
      KEZ_SIG_PACKAGE: packagePath,
    });
    const checked = { files: files.length, package: packagePath !== '' };
    return signatureVerdict(parseSignatureRows(output), publisher, checked);
  } catch (error) {
    return { ok: false, reason: (error as Error).message };
  }
}

export function parseSignatureRows(output: string | null): SignatureRow[] {
  if (output === null) throw new Error('the signature check did not run');
  return output.split('\n').flatMap((line) => {
    const { data: row } = RowSchema.safeParse(parseText(line));
    if (row && 'error' in row) throw new Error(`the signature check failed: ${row.error}`);
    return row ?? [];
  });
}

export function signatureVerdict(
  rows: readonly SignatureRow[],
  publisher: string,
  checked: { files: number; package: boolean },
): Verdict {
  const refuse = (reason: string): Verdict => ({ ok: false, reason });
  const plain = rows.filter(({ name }) => /^file\d+$/.test(name)).length;
  if (plain !== checked.files) return refuse(`checked ${plain} of ${checked.files} files`);
  const names = new Set(rows.map(({ name }) => name.toLowerCase()));
  const lacking = PACKAGE_SIGNED_ENTRIES.find((name) => !names.has(name.toLowerCase()));
  if (checked.package && lacking) return refuse(`the package has no ${lacking}`);
  if (rows.length === 0) return refuse('nothing was checked');
  for (const { name, status, subject } of rows) {
    if (status !== 'Valid') return refuse(`${name}: ${status}`);
    if (!publisherMatches(subject, publisher)) {
      return refuse(`${name}: signed by ${subject || 'nobody'}`);
    }
  }
  return { ok: true };
}

/** Returns a script's output, or `null` if PowerShell is missing, fails or takes too long. */
export async function runPowerShell(
  script: string,
  timeoutMs: number,
  env: Record<string, string>,
): Promise<string | null> {
  const shell = powershellPath();
  if (!existsSync(shell)) return null;
  // Without `PSModulePath`, or the script would load modules of another PowerShell version.
  const ownEnv = Object.entries(process.env).filter(([name]) => !/^PSModulePath$/i.test(name));
  const { execa } = await import('execa');
  const encoded = Buffer.from(script, 'utf16le').toString('base64');
  const options = ['-NoProfile', '-NonInteractive', '-ExecutionPolicy', 'Bypass'];
  const { failed, stdout } = await execa(shell, [...options, '-EncodedCommand', encoded], {
    env: { ...Object.fromEntries(ownEnv), ...env },
    extendEnv: false,
    timeout: timeoutMs,
    reject: false,
    stdin: 'ignore',
    stderr: 'ignore',
  });
  return failed ? null : stdout.trim();
}
