import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdir, readdir, readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { describe, expect, test } from 'vitest';
import { freshUserData } from '../profile/freshUserData';
import { runnableScript } from '../profile/runnableScript';
import { userDataRoot } from '../profile/scope';
import {
  atomicWrite,
  atomicWriteSync,
  renameWithRetry,
  renameWithRetrySync,
  writeFileDurable,
  writeFileDurableSync,
} from './durable';

freshUserData();

const writers = [writeFileDurable, writeFileDurableSync, atomicWrite, atomicWriteSync];

test.each(writers)(
  '$name replaces a file completely, or leaves it unchanged without temporary files',
  async (write) => {
    const file = join(userDataRoot(), 'notes.json');
    await write(file, 'a longer text from before');
    await write(file, 'čaj ☕');
    expect(await readFile(file)).toEqual(Buffer.from('čaj ☕'));
    await write(file, '');
    expect(await readFile(file, 'utf8')).toBe('');

    const taken = join(userDataRoot(), 'taken');
    await mkdir(taken);
    await expect(async () => write(taken, 'x')).rejects.toThrow(/EISDIR|EPERM|EEXIST/);
    await expect(async () => write(join(taken, 'missing', 'file'), 'x')).rejects.toThrow('ENOENT');
    expect((await readdir(userDataRoot())).sort()).toEqual(['notes.json', 'taken']);
  },
);

test('simultaneous quick writes of a file all succeed, and one of them wins', async () => {
  const file = join(userDataRoot(), 'queue.json');
  const texts = Array.from({ length: 50 }, (_, i) => String(i).repeat(1000));
  await Promise.all(texts.map((text) => atomicWrite(file, text)));
  expect(texts).toContain(await readFile(file, 'utf8'));
  expect(await readdir(userDataRoot())).toEqual(['queue.json']);
});

describe('a rename that fails', () => {
  test.each([
    { platform: 'win32', code: 'EBUSY', failures: 4, waits: [20, 50, 100, 200], ends: 'moved' },
    {
      platform: 'win32',
      code: 'EPERM',
      failures: 9,
      waits: [20, 50, 100, 200, 400],
      ends: 'EPERM',
    },
    { platform: 'win32', code: 'ENOENT', failures: 1, waits: [], ends: 'ENOENT' },
    { platform: 'linux', code: 'EBUSY', failures: 1, waits: [], ends: 'EBUSY' },
  ] as const)(
    'with $code on $platform is repeated $waits.length times',
    ({ platform, code, failures, waits, ends }) => {
      const waited: number[] = [];
      let calls = 0;
      const renameFile = () => {
        if (calls++ < failures) throw Object.assign(new Error(code), { code });
      };
      const move = () => {
        renameWithRetrySync('a', 'b', { renameFile, platform, wait: (ms) => waited.push(ms) });
        return 'moved';
      };
      if (ends === 'moved') expect(move()).toBe(ends);
      else expect(move).toThrow(ends);
      expect(waited).toEqual(waits);
      expect(calls).toBe(waits.length + 1);
    },
  );

  test('is also retried synchronously', async () => {
    let calls = 0;
    const renameFile = async () => {
      if (calls++ < 2) throw Object.assign(new Error('busy'), { code: 'EACCES' });
    };
    await renameWithRetry('a', 'b', { renameFile, platform: 'win32' });
    expect(calls).toBe(3);
  });
});

test('files are complete whenever their writer is killed', async () => {
  const script = await runnableScript(join(import.meta.dirname, 'durable.endless.ts'));

  const killOne = async (_: unknown, run: number) => {
    const folder = join(userDataRoot(), String(run));
    const files = Array.from({ length: 20 }, (_, i) => join(folder, `${i}.json`));
    await mkdir(folder);
    const writer = spawn(process.execPath, [script, ...files]);
    const exit = once(writer, 'exit');
    await Promise.race([once(writer.stdout, 'data'), exit]);
    await sleep(Math.random() * 50);
    writer.kill('SIGKILL');
    expect(await exit).toEqual([null, 'SIGKILL']);

    for (const file of files) {
      const { size, fill } = JSON.parse(await readFile(file, 'utf8'));
      expect(fill).toHaveLength(size);
    }
    return (await readdir(folder)).length - files.length;
  };
  const interrupted = await Promise.all(Array.from({ length: 8 }, killOne));
  expect(Math.max(...interrupted)).toBeGreaterThan(0);
});
