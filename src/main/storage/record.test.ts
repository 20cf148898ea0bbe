import { mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test, vi } from 'vitest';
import { z } from 'zod';
import { freshUserData } from '../profile/freshUserData';
import { userDataRoot } from '../profile/scope';
import { logger } from '../service/log';
import { record } from './record';

freshUserData();

let folder = 'one';
const path = () => join(userDataRoot(), folder, 'visits.json');
const visits = record(path, z.object({ names: z.array(z.string()).default([]) }));
const add = (name: string) => visits.change(({ names }) => ({ names: [...names, name] }));
const stored = () => JSON.parse(readFileSync(path(), 'utf8'));

test('simultaneous changes all apply, to the file that was current at the call', async () => {
  const added = ['a', 'b', 'c'].map(add);
  folder = 'two';
  await Promise.all([...added, add('d')]);
  expect(stored()).toEqual({ names: ['d'] });
  folder = 'one';
  expect(stored()).toEqual({ names: ['a', 'b', 'c'] });
});

test('a change that fails, or changes nothing, leaves the file as it is', async () => {
  const text = '{"names":["a"]}';
  await add('a');
  writeFileSync(path(), text);
  await visits.change(({ names }) => ({ names: [...names] }));
  await expect(visits.change(() => Promise.reject(new Error('no')))).rejects.toThrow('no');
  expect(readFileSync(path(), 'utf8')).toBe(text);
  await add('b');
  expect(stored()).toEqual({ names: ['a', 'b'] });
});

test.each(['', '{"names":["a"', '\0\0\0', '[]', '{"names":7}'])(
  'the damaged file %j counts as empty, and the log says so',
  async (text) => {
    const warn = vi.spyOn(logger, 'warn');
    await add('a');
    writeFileSync(path(), text);
    expect(await visits.read()).toEqual({ names: [] });
    expect(warn).toHaveBeenCalledWith(expect.stringContaining('visits.json'));
    await add('b');
    expect(stored()).toEqual({ names: ['b'] });
  },
);

test('an unreadable file is neither taken for empty nor replaced', async () => {
  await add('a');
  rmSync(path());
  mkdirSync(path());
  await expect(visits.read()).rejects.toThrow('EISDIR');
  await expect(add('b')).rejects.toThrow('EISDIR');
});
