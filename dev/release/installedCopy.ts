import { execFile } from 'node:child_process';
import { mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { type ProgramFiles, packForWindows } from './windowsPackage';

const run = promisify(execFile);
const TOOL = join(import.meta.dirname, '../../native/update');

/** What each version of a program holds that does for tests what `script` says, in the shell's language. */
export type Versions = (version: string) => ProgramFiles;

/** Builds the update tool for this machine, which takes only what `key` has signed. */
export async function scriptedVersions(
  key: string,
  script: (version: string) => string,
): Promise<Versions> {
  const folder = await mkdtemp(join(tmpdir(), 'kez-tool-'));
  try {
    const tool = join(folder, 'tool');
    const flags = ['-trimpath', '-ldflags', `-s -w -X main.publicKey=${key}`];
    await run('go', ['build', ...flags, '-o', tool, '.'], {
      cwd: TOOL,
      env: { ...process.env, CGO_ENABLED: '0' },
    });
    const Squirrel = await readFile(tool);
    return (version) => ({
      'Kez.exe': Buffer.from(`#!/bin/sh\n${script(version)}\n`),
      'Squirrel.exe': Squirrel,
    });
  } finally {
    await rm(folder, { recursive: true });
  }
}

/** Installs a version as users do: the setup program is the update tool with a package at its end. */
export async function installCopy(
  root: string,
  version: string,
  versions: Versions,
): Promise<void> {
  const files = versions(version);
  const setup = `${root}-setup`;
  const parts = [files['Squirrel.exe'] ?? '', await packForWindows(files, version)];
  await writeFile(setup, Buffer.concat(parts.map((part) => Buffer.from(part))), { mode: 0o755 });
  await run(setup, ['--silent', '--root', root]);
  await rm(setup);
}
