import { execFile } from 'node:child_process';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { expect, test } from 'vitest';
import { hasGo } from '../go';

const FOLDER = join(import.meta.dirname, '../../native/update');

// These tests replace a real program, and kill the tool during the update. Without "-short", they
// do so more often.
test.skipIf(process.platform === 'win32' || !hasGo())(
  'the update tool passes its own tests',
  async () => {
    const tests = promisify(execFile)('go', ['test', '-short', '.'], { cwd: FOLDER });
    // The failed tests are in the output.
    const output = await tests.catch((error: { stdout: string; stderr: string }) => error);
    expect(output.stdout + output.stderr).toMatch(/^ok/);
  },
  300_000,
);
