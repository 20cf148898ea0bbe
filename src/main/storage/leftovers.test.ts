import { mkdir, readdir, rename, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { expect, test, vi } from 'vitest';
import { freshUserData } from '../profile/freshUserData';
import { userDataRoot } from '../profile/scope';
import { atomicWrite, writeFileDurable } from './durable';
import { removeLeftovers } from './leftovers';

vi.mock('node:fs/promises', { spy: true });
freshUserData();

test('only unfinished files of ended processes are deleted', async () => {
  const folder = join(userDataRoot(), 'profiles/local');
  await mkdir(folder, { recursive: true });
  const others = ['config.json', 'notes.tmp', 'config.json.7.tmp', '.hidden'];
  for (const name of others) await writeFile(join(folder, name), '');

  // Start writes that never finish, first as another process and then as this one.
  vi.mocked(rename).mockReturnValue(new Promise(() => {}));
  const unfinished = async () => {
    const count = (await readdir(folder)).length + 2;
    for (const write of [writeFileDurable, atomicWrite]) void write(join(folder, 'a.json'), '');
    await vi.waitFor(async () => expect(await readdir(folder)).toHaveLength(count));
  };
  const pid = vi.spyOn(process, 'pid', 'get').mockReturnValue(7);
  await unfinished();
  pid.mockRestore();
  const before = await readdir(folder);
  await unfinished();
  const ours = (await readdir(folder)).filter((name) => !before.includes(name));

  await removeLeftovers(userDataRoot(), { recursive: true });
  expect((await readdir(folder)).sort()).toEqual([...others, ...ours].sort());
});
