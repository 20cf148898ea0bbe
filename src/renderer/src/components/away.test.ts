import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';

/** Signs of work in progress, which must not look stuck in a window beside a game. They end soon. */
const BRIEF = /\b(CallerFace|ChatLog|Table|Button|StatusLine|PercentBar|UpdateRailButton)\.module/;

test('endless animations pause while the user is in another window', () => {
  const folder = join(import.meta.dirname, '..');
  const endless = readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter((file) => file.endsWith('.css') && !BRIEF.test(file))
    .flatMap((file) =>
      [...readFileSync(join(folder, file), 'utf8').matchAll(/.*\binfinite\b.*/g)].map(
        ([line]) => `${file}: ${line.trim()}`,
      ),
    );
  expect(endless.length).toBeGreaterThan(0);
  expect(endless.filter((line) => !line.includes('var(--endless)'))).toEqual([]);
});
