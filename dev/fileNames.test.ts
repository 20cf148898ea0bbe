import { execFileSync } from 'node:child_process';
import { join } from 'node:path';
import { expect, test } from 'vitest';

test('each import leads to one file, even if a system ignores upper case', () => {
  const root = join(import.meta.dirname, '..');
  const files = execFileSync('git', ['ls-files', '*.ts', '*.tsx'], { cwd: root, encoding: 'utf8' });
  const modules = files.toLowerCase().replaceAll('.tsx', '.ts').trim().split('\n');
  expect(modules.filter((name, i) => modules.indexOf(name) !== i)).toEqual([]);
});
