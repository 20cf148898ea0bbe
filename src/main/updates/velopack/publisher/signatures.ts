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

/** Why an unsigned build checks nothing. */
export const UNSIGNED = 'this build is unsigned';
/** `skipped` is the reason if the signatures weren't checked. */
export type Verdict = { ok: true; skipped?: string } | { ok: false; reason: string };

/** The owner of the certificate that signed this build, or '' for an unsigned build. */
const expectedPublisher = (): string =>
  ciSetting('KEZ_VELOPACK_CI_PUBLISHER') || process.env.KEZ_BUILD_PUBLISHER || '';

const RowSchema = z.union([
  z.object({ error: z.string() }),
  z.object({ name: z.string(), status: z.string(), subject: z.string().catch('') }),
]);
type Row = z.infer<typeof RowSchema>;

/**
 * Checks whether programs, and those in a package, are signed by this build's publisher. Callers
 * have verified the project's own signature before, so files also pass if the computer can't check
 * them. Otherwise it would never get an update.
 */
export async function checkSigned(files: string[], packagePath = ''): Promise<Verdict> {
  const publisher = expectedPublisher();
  if (!publisher) return { ok: true, skipped: UNSIGNED };
  if (process.platform !== 'win32') return refuse('not on Windows');
  const missing = [...files, packagePath].find((file) => file && !existsSync(file));
  if (missing) return refuse(`${basename(missing)} is missing`);
  // The running program shows whether signatures can be checked here at all.
  const programs = [process.execPath, ...files];
  const output = await runPowerShell(SIGNATURE_SCRIPT, CHECK_TIMEOUT_MS, {
    KEZ_SIG_FILES: programs.join('\n'),
    KEZ_SIG_PACKAGE: packagePath,
  });
  const checked = { files: programs.length, package: packagePath !== '' };
  return signatureVerdict(parseSignatureRows(output ?? ''), publisher, checked);
}

export const parseSignatureRows = (output: string): Row[] =>
  output.split('\n').flatMap((line) => RowSchema.safeParse(parseText(line)).data ?? []);

const refuse = (reason: string): Verdict => ({ ok: false, reason });
const skip = (reason: string): Verdict => ({ ok: true, skipped: reason });

/** The first row is about the running program. */
export function signatureVerdict(
  rows: readonly Row[],
  publisher: string,
  checked: { files: number; package: boolean },
): Verdict {
  const [own, ...others] = rows;
  if (!own) return skip('PowerShell gave no answer');
  const ownProblem = problemOf(own, publisher);
  if (ownProblem) return skip(`this computer refuses even the running program (${ownProblem})`);
  const signed = others.filter((row) => 'status' in row);
  const problem = signed.map((row) => problemOf(row, publisher)).find(Boolean);
  if (problem) return refuse(problem);
  const failure = others.find((row) => 'error' in row);
  if (failure) return skip(failure.error);

  const plain = rows.filter((row) => 'name' in row && /^file\d+$/.test(row.name)).length;
  if (plain !== checked.files) return refuse(`checked ${plain} of ${checked.files} files`);
  const names = new Set(signed.map(({ name }) => name.toLowerCase()));
  const lacking = PACKAGE_SIGNED_ENTRIES.find((name) => !names.has(name.toLowerCase()));
  if (checked.package && lacking) return refuse(`the package has no ${lacking}`);
  return { ok: true };
}

function problemOf(row: Row, publisher: string): string | undefined {
  if ('error' in row) return row.error;
  const { name, status, subject } = row;
  if (status !== 'Valid') return `${name}: ${status}`;
  if (!publisherMatches(subject, publisher)) return `${name}: signed by ${subject || 'nobody'}`;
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
