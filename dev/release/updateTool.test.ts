import { execFile } from 'node:child_process';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { expect, test } from 'vitest';
import { hasGo } from '../go';

const FOLDER = join(import.meta.dirname, '../../native/update');

// These replace a program that says what it is, and kill the tool meanwhile; more often without "-short".
test.skipIf(process.platform === 'win32' || !hasGo())(
  'the update tool passes its own tests',
  async () => {
    const tests = promisify(execFile)('go', ['test', '-short', '.'], { cwd: FOLDER });
    // What failed stands in the output.
    const output = await tests.catch((error: { stdout: string; stderr: string }) => error);
    expect(output.stdout + output.stderr).toMatch(/^ok/);
  },
  300_000,
);
