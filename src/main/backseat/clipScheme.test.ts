import { mkdir, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { freshUserData } from '../profile/freshUserData';
import { paths } from '../profile/paths';
import { serveClip } from './clipScheme';

freshUserData();

test.each([
  [undefined, 200, 'film', null],
  ['bytes=0-', 206, 'film', 'bytes 0-3/4'],
  ['bytes=2-', 206, 'lm', 'bytes 2-3/4'],
  ['bytes=1-2', 206, 'il', 'bytes 1-2/4'],
  ['bytes=4-', 416, '', 'bytes */4'],
])('serves the requested part of a clip: %s', async (range, status, body, part) => {
  const folder = join(paths.clipsDir(), 'mira');
  await mkdir(folder, { recursive: true });
  await writeFile(join(folder, 'moment.webm'), 'film');
  const headers = range ? { range } : undefined;
  const answer = await serveClip(new Request('kez-clip://local/mira/moment.webm', { headers }));
  expect([answer.status, await answer.text()]).toEqual([status, body]);
  expect(answer.headers.get('content-range')).toBe(part);
});
