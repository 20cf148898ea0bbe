import { execFile } from 'node:child_process';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { expect, test } from 'vitest';
import { hasGo } from '../go';

const FOLDER = join(import.meta.dirname, '../../native/update');

// These replace a program that says what it is, and kill the tool meanwhile.
test.skipIf(process.platform === 'win32' || !hasGo())(
  'the update tool passes its own tests',
  async () => {
    const { stdout } = await promisify(execFile)('go', ['test', '.'], { cwd: FOLDER });
    expect(stdout).toContain('ok');
  },
  300_000,
);
