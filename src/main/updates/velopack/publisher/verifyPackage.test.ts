import { appendFile, mkdir, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { beforeEach, expect, test, vi } from 'vitest';
import { freshUserData } from '../../../profile/freshUserData';
import { userDataRoot } from '../../../profile/scope';
import { verifyPackage } from './verifyPackage';

const checkSigned = vi.hoisted(() => vi.fn());
vi.mock('./signatures', () => ({ checkSigned, UNSIGNED: 'this build is unsigned' }));

freshUserData();
let stage: string;
let file: string;
const verify = () => verifyPackage(stage, '1.5.0', file);

beforeEach(async () => {
  stage = join(userDataRoot(), 'KezStaged');
  file = join(userDataRoot(), 'Kez.nupkg');
  await writeFile(file, 'a package');
  checkSigned.mockReset().mockResolvedValue({ ok: true });
});

test('a verified package is checked again only after it has changed', async () => {
  for (let time = 0; time < 2; time++) expect(await verify()).toEqual({ ok: true });
  expect(checkSigned).toHaveBeenCalledExactlyOnceWith([], file);
  await appendFile(file, '.');
  checkSigned.mockResolvedValue({ ok: false, reason: 'Kez.exe: HashMismatch' });
  for (let time = 0; time < 2; time++) expect((await verify()).ok).toBe(false);
  expect(checkSigned).toHaveBeenCalledTimes(3);
});

test('the unpacked program is checked too, and unsigned builds store no result', async () => {
  checkSigned.mockResolvedValue({ ok: true, skipped: 'this build is unsigned' });
  await mkdir(join(stage, 'v1.5.0'), { recursive: true });
  await writeFile(join(stage, 'v1.5.0.ok'), '');
  const program = join(stage, 'v1.5.0/Kez.exe');
  await writeFile(program, 'a program');
  for (let time = 0; time < 2; time++) await verify();
  expect(checkSigned.mock.calls).toEqual([
    [[program], file],
    [[program], file],
  ]);
});
