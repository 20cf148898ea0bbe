import { execFile } from 'node:child_process';
import { rm, writeFile } from 'node:fs/promises';
import { promisify } from 'node:util';
import { compileUpdateTool } from './updateTool';
import { type ProgramFiles, packForWindows } from './windowsPackage';

const run = promisify(execFile);

/** Returns the files of a version of the program. */
export type Versions = (version: string) => ProgramFiles;

/** Returns versions whose programs run a shell script. */
export async function scriptedVersions(
  key: string,
  script: (version: string) => string,
): Promise<Versions> {
  const tool = await compileUpdateTool(key);
  return (version) => ({
    'Kez.exe': Buffer.from(`#!/bin/sh\n${script(version)}\n`),
    'Squirrel.exe': tool,
  });
}

/** Writes the setup program: the update tool with a package at its end. */
export async function writeSetup(file: string, version: string, versions: Versions): Promise<void> {
  const files = versions(version);
  const tool = Buffer.from(files['Squirrel.exe'] ?? '');
  await writeFile(file, Buffer.concat([tool, await packForWindows(files, version)]), {
    mode: 0o755,
  });
}

/** Installs a version like users do. */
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
