/*
 * Tests `roomFromFile` against real files in the user data folder. The same room file is rewritten
 * between calls to the function, so the later checks pass only if nothing is kept from an earlier
 * read.
 */
import { writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { freshUserData } from '../../profile/freshUserData';
import { userDataRoot } from '../../profile/scope';
import { roomFromFile } from './devRoom';
import { writeTestPack } from './testPacks';

freshUserData();

test('a room file applies to the companions that it names, and is read again each time', async () => {
  const folder = userDataRoot();
  await writeTestPack(folder);
  const file = join(folder, 'room.json');
  const write = (room: object) => writeFile(file, JSON.stringify({ packDir: 'cozy', ...room }));
  const timeOf = async (id: string) => (await roomFromFile(file, id))?.state.time;

  await write({ characters: ['juk'] });
  // An id that `characters` leaves out gets `null`, which `timeOf` turns into `undefined`.
  expect([await timeOf('juk'), await timeOf('mira')]).toEqual(['auto', undefined]);
  await writeFile(join(folder, 'night.json'), JSON.stringify({ preset: 'cozy', time: 'night' }));
  // Without `characters`, the file applies to any id. A string as `state` is a path beside the
  // room file.
  await write({ state: 'night.json' });
  expect(await timeOf('mira')).toBe('night');
  expect((await roomFromFile(file, 'mira'))?.files.get('lake.webp')).toBe(
    join(folder, 'cozy/lake.webp'),
  );
});
