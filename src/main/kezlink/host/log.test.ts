import { mkdirSync, readFileSync, rmdirSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { freshUserData } from '../../profile/freshUserData';
import { userDataRoot } from '../../profile/scope';
import { openHostLog } from './log';

freshUserData();

test('a log file that can’t be written doesn’t stop the room', () => {
  const file = join(userDataRoot(), 'host.log');
  mkdirSync(file, { recursive: true });
  const warnings: string[] = [];
  const log = openHostLog(userDataRoot(), (line) => warnings.push(line));
  log.warn('lost');
  rmdirSync(file);
  log.info('written');
  expect(warnings).toEqual(['lost']);
  expect(readFileSync(file, 'utf8')).toMatch(/s\] written\n$/);
});
