import { execFileSync } from 'node:child_process';
import { existsSync, readFileSync } from 'node:fs';
import { join, posix } from 'node:path';
import { expect, test } from 'vitest';

const root = join(import.meta.dirname, '..');
const documents = execFileSync('git', ['ls-files', '*.md'], { cwd: root, encoding: 'utf8' });

test.each(documents.trim().split('\n'))(
  'the links of %s lead to the files that they name',
  (document) => {
    const text = readFileSync(join(root, document), 'utf8');
    const broken = [...text.matchAll(/\[([^\]]+)\]\((?!https?:)([^)#\s]+)/g)].filter(
      ([, name = '', to = '']) => {
        const target = posix.join(posix.dirname(document), to);
        return !existsSync(join(root, target)) || (name.includes('/') && name !== target);
      },
    );
    expect(broken.map(([link]) => link)).toEqual([]);
  },
);
