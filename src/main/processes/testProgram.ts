import childProcess, { type ChildProcess, type SpawnOptions } from 'node:child_process';
import { closeSync, mkdirSync, openSync, readSync, writeFileSync } from 'node:fs';
import { syncBuiltinESMExports } from 'node:module';
import { dirname } from 'node:path';

/** Returns the content of a program that runs this script with Node. The script can use `fs`. */
export const programText = (script: string): string =>
  `#!/usr/bin/env node\nconst fs = require('node:fs');\n${script}\n`;

export function writeProgram(path: string, script: string): void {
  mkdirSync(dirname(path), { recursive: true });
  writeFileSync(path, programText(script), { mode: 0o755 });
}

// Windows ignores the first line of a script, so start Node there.
if (process.platform === 'win32') {
  const { spawn } = childProcess;
  const spawnScript = (
    file: string,
    args: string[] | SpawnOptions = [],
    options: SpawnOptions = {},
  ): ChildProcess => {
    if (!Array.isArray(args)) return spawnScript(file, [], args);
    return isScript(file)
      ? spawn(process.execPath, [file, ...args], options)
      : spawn(file, args, options);
  };
  childProcess.spawn = spawnScript as typeof spawn;
  syncBuiltinESMExports();
}

function isScript(path: string): boolean {
  const start = Buffer.alloc(2);
  try {
    const file = openSync(path, 'r');
    readSync(file, start);
    closeSync(file);
  } catch {
    // A command such as "taskkill" is no path.
  }
  return `${start}` === '#!';
}
