import { execFile } from 'node:child_process';
import { readFileSync } from 'node:fs';
import { promisify } from 'node:util';
import { isHeadless } from './browser';

const run = promisify(execFile);

/**
 * Asks the user's desktop for something through one of its tools. Without a display, only prints
 * the request. The JSON file in BROWSER_SHELL_ANSWERS can then answer it.
 */
export async function askDesktop<T>(
  request: string,
  details: unknown,
  [tool, ...args]: string[],
  read: (output: string | undefined) => T,
): Promise<T> {
  if (isHeadless) {
    console.log(`[desktop] ${request} ${JSON.stringify(details)}`);
    return scripted<T>(request) ?? read(undefined);
  }
  try {
    const { stdout } = await run(tool as string, args);
    return read(stdout.trim());
  } catch (error) {
    const { code, message, stdout } = error as NodeJS.ErrnoException & { stdout?: string };
    if (code === 'ENOENT') throw new Error(`${request} needs ${tool}, which is not installed`);
    // The tools exit with 1 if the user cancels, or presses a button that we named.
    if (Number(code) === 1) return read(stdout?.trim() || undefined);
    throw new Error(`${request} failed: ${message}`);
  }
}

function scripted<T>(request: string): T | undefined {
  const file = process.env.BROWSER_SHELL_ANSWERS;
  if (!file) return undefined;
  try {
    return JSON.parse(readFileSync(file, 'utf8'))[request];
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code === 'ENOENT') return undefined;
    throw error;
  }
}
