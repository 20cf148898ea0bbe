import { execFile } from 'node:child_process';
import { mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { type ProgramFiles, packForWindows } from './windowsPackage';

const run = promisify(execFile);
const TOOL = join(import.meta.dirname, '../../native/update');

/** What each version of the program holds. */
export type Versions = (version: string) => ProgramFiles;

/** Builds a program of Go for this machine, or for another system. */
export async function buildGo(
  source: string,
  set: Record<string, string>,
  system = '',
): Promise<Uint8Array> {
  const folder = await mkdtemp(join(tmpdir(), 'kez-go-'));
  try {
    const file = join(folder, 'program');
    const values = Object.entries(set).map(([name, value]) => `-X main.${name}=${value}`);
    const flags = ['-trimpath', '-ldflags', ['-s -w', ...values].join(' ')];
    await run('go', ['build', ...flags, '-o', file, '.'], {
      cwd: source,
      env: { ...process.env, GOOS: system, CGO_ENABLED: '0' },
    });
    return await readFile(file);
  } finally {
    await rm(folder, { recursive: true });
  }
}

/** The update tool, which takes only what this key has signed. */
export const buildTool = (key: string, system?: string): Promise<Uint8Array> =>
  buildGo(TOOL, { publicKey: key }, system);

/** Programs that do what `script` says, in the shell's language. */
export async function scriptedVersions(
  key: string,
  script: (version: string) => string,
): Promise<Versions> {
  const tool = await buildTool(key);
  return (version) => ({
    'Kez.exe': Buffer.from(`#!/bin/sh\n${script(version)}\n`),
    'Squirrel.exe': tool,
  });
}

/** The setup program: the update tool with a package at its end. */
export async function writeSetup(file: string, version: string, versions: Versions): Promise<void> {
  const files = versions(version);
  const tool = Buffer.from(files['Squirrel.exe'] ?? '');
  await writeFile(file, Buffer.concat([tool, await packForWindows(files, version)]), {
    mode: 0o755,
  });
}

/** Installs a version as users do. */
export async function installCopy(
  root: string,
  version: string,
  versions: Versions,
): Promise<void> {
  const setup = `${root}-setup`;
  await writeSetup(setup, version, versions);
  await run(setup, ['--silent', '--root', root]);
  await rm(setup);
}
