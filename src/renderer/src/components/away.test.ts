import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';

test('endless animations rest while the user is in another window', () => {
  const folder = join(import.meta.dirname, '..');
  const endless = readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter((file) => file.endsWith('.css'))
    .flatMap((file) =>
      [...readFileSync(join(folder, file), 'utf8').matchAll(/.*\binfinite\b.*/g)].map(
        ([line]) => `${file}: ${line.trim()}`,
      ),
    );
  expect(endless.length).toBeGreaterThan(0);
  expect(endless.filter((line) => !line.includes('var(--endless)'))).toEqual([]);
});
