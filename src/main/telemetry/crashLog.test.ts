import { mkdtempSync, readdirSync, readFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { appendCrashLog, formatCrashEntry, setCrashRedactNames } from './crashLog';

const entry = { kind: 'main_uncaught', process: 'main', version: '1.2.3', at: 0 };

test('an entry has the failure without names, keys or endless stacks', () => {
  setCrashRedactNames([' Ann Lee ', 'x']);
  const details = { page: undefined, code: null, n: 3 };
  const message = 'Error: Ann Lee has token=abc';
  expect(formatCrashEntry({ ...entry, details, message, stack: message })).toBe(
    '[1970-01-01T00:00:00.000Z] main_uncaught process=main version=1.2.3 code=null n=3\n' +
      'Error: [player] has token=[redacted]\n\n',
  );
  expect(formatCrashEntry({ ...entry, stack: 'y '.repeat(10_000) })).toHaveLength(
    8192 + '\n[truncated]\n\n'.length,
  );
});

test('a full log makes room, and one older log is kept', () => {
  const folder = join(mkdtempSync(join(tmpdir(), 'crash-')), 'crash');
  for (const kind of ['a', 'b', 'c', 'd']) appendCrashLog(folder, { ...entry, kind }, 100);
  expect(readdirSync(folder)).toEqual(['crash.1.log', 'crash.log']);
  expect(readFileSync(join(folder, 'crash.1.log'), 'utf8')).toMatch(/ a .*\n\n.* b /);
  expect(readFileSync(join(folder, 'crash.log'), 'utf8')).toMatch(/ c .*\n\n.* d /);
});
