import { existsSync, mkdirSync, utimesSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { freshUserData } from '../../profile/freshUserData';
import { userDataRoot } from '../../profile/scope';
import { mustLeave } from './yieldToUpdate';

freshUserData();

/** Creates a file of the update tool that is this many seconds old. */
function leave(name: string, text: string, secondsAgo = 0): string {
  const folder = join(userDataRoot(), 'KezStaged');
  mkdirSync(folder, { recursive: true });
  const file = join(folder, name);
  writeFileSync(file, text);
  const then = Date.now() / 1000 - secondsAgo;
  utimesSync(file, then, then);
  return folder;
}

const US = `${process.pid}`;
const NOBODY = `${2 ** 22 + 1}`;

test.each([
  ['the update tool is running', US, 0, 'Update.exe', true],
  ['the running program is unknown', US, 0, null, true],
  ["the tool's number was given to another program", US, 0, 'notepad.exe', false],
  ['the tool was killed', NOBODY, 0, '', false],
  ['the mark is old', US, 700, 'Update.exe', false],
  ['the mark is damaged', 'x', 0, 'Update.exe', false],
  ['the mark is from the future', US, -86_400, null, false],
])('a start ends only for a running update: %s', async (_, pid, secondsAgo, image, leaves) => {
  const folder = leave('applying.pid', pid, secondsAgo);
  const programOf = async () => {
    if (image === null) throw new Error('no list');
    return image;
  };
  expect(await mustLeave(folder, programOf)).toBe(leaves);
  expect(existsSync(join(folder, 'relaunch'))).toBe(leaves);
  expect(existsSync(join(folder, 'applying.pid'))).toBe(leaves);
});

test('an old relaunch request without an update is deleted', async () => {
  const folder = leave('relaunch', '1', 10);
  await mustLeave(folder);
  expect(existsSync(join(folder, 'relaunch'))).toBe(true);
  leave('relaunch', '1', 40);
  await mustLeave(folder);
  expect(existsSync(join(folder, 'relaunch'))).toBe(false);
});
