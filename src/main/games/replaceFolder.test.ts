import { mkdir, readdir, readFile, rename, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { beforeEach, expect, test, vi } from 'vitest';
import { freshUserData } from '../profile/freshUserData';
import { paths } from '../profile/paths';
import { renameWithRetry } from '../storage/durable';
import { finishReplacing, replaceFolder } from './replaceFolder';

vi.mock('../storage/durable', async (load) => {
  const real = await load<typeof import('../storage/durable')>();
  return { ...real, renameWithRetry: vi.fn(real.renameWithRetry) };
});

freshUserData();

let mods: string;
const mod = () => join(mods, 'kez');
const fill = async (next: string) => {
  await mkdir(next);
  await writeFile(join(next, 'mod.dll'), 'new');
};
const installed = () => readFile(join(mod(), 'mod.dll'), 'utf8');

beforeEach(async () => {
  mods = join(paths.userData(), 'mods');
  await mkdir(mod(), { recursive: true });
  await writeFile(join(mod(), 'mod.dll'), 'old');
});

test('a mod is replaced completely, or stays as it was', async () => {
  const broken = async (next: string) => {
    await fill(next);
    throw new Error('disk full');
  };
  await expect(replaceFolder(mod(), broken)).rejects.toThrow('disk full');
  expect(await installed()).toBe('old');
  await replaceFolder(mod(), fill);
  expect(await installed()).toBe('new');
  expect(await readdir(mods)).toEqual(['kez']);
});

test.each([0, 1])('after a crash at step %i, the next start leaves a whole mod', async (steps) => {
  // Simulates the end of the program: later steps never run.
  const crash = vi.fn(() => new Promise<never>(() => {}));
  let step = 0;
  vi.mocked(renameWithRetry).mockImplementation(async (from, to) =>
    step++ >= steps ? crash() : rename(from, to),
  );
  void replaceFolder(mod(), async (next) => {
    await fill(next);
    if (steps === 0) await crash();
  });
  await vi.waitFor(() => expect(crash).toHaveBeenCalled());
  vi.mocked(renameWithRetry).mockImplementation(rename);
  await finishReplacing();
  expect(await installed()).toMatch(/^(old|new)$/);
  expect(await readdir(mods)).toEqual(['kez']);
});
