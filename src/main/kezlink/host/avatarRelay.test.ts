import { truncate, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { expect, test, vi } from 'vitest';
import type { AvatarMethod } from '#shared/entrance/avatarCalls';
import { freshUserData } from '../../profile/freshUserData';
import { userDataRoot } from '../../profile/scope';
import { AvatarRelay } from './avatarRelay';

freshUserData();

/** Returns what the page gets if the main process answers with `value`. */
function callWithAnswer(method: AvatarMethod, value: unknown): Promise<unknown> {
  const relay = new AvatarRelay(({ id }) =>
    queueMicrotask(() => relay.onResult({ type: 'call-result', id, ok: true, value })),
  );
  return relay.call(method, ['her']);
}

async function fileOf(size: number): Promise<string> {
  const file = join(userDataRoot(), `${size}.bin`);
  await writeFile(file, 'abc');
  if (size !== 3) await truncate(file, size);
  return file;
}

test('gives the page the bytes of files, within limits', async () => {
  const file = await fileOf(3);
  const bytes = Buffer.from('abc');
  const large = await fileOf(16 * 2 ** 20 + 1);
  const sha256 = 'a'.repeat(64);
  expect(await callWithAnswer('facepackFile', { file })).toEqual(bytes);
  expect(await callWithAnswer('facepackFile', { file: large })).toBeNull();
  expect(await callWithAnswer('facepackFile', { file: `${file}.gone` })).toBeNull();
  expect(await callWithAnswer('animaCutout', { file, sha256 })).toEqual({ sha256, png: bytes });
  expect(await callWithAnswer('animaCutout', { file, sha256: sha256.toUpperCase() })).toBeNull();

  const model = [{ path: 'a', file }, { path: 'b' }, { path: 'c', file: `${file}.gone` }];
  expect(await callWithAnswer('avatarModelFiles', model)).toEqual([{ path: 'a', bytes }]);
  const huge = { path: 'd', file: await fileOf(256 * 2 ** 20) };
  expect(await callWithAnswer('avatarModelFiles', [...model, huge])).toEqual([]);
  expect(await callWithAnswer('avatarGet', undefined)).toBeNull();
});

test('each call gets its own answer, or times out', async () => {
  vi.useFakeTimers();
  const relay = new AvatarRelay(() => {});
  const [late, refused] = [relay.call('avatarGet', []), relay.call('avatarGet', [])];
  relay.onResult({ type: 'call-result', id: 2, ok: false, value: null });
  await expect(refused).rejects.toThrow('call failed');
  const timedOut = expect(late).rejects.toThrow('timed out');
  vi.advanceTimersByTime(20_000);
  await timedOut;
  relay.onResult({ type: 'call-result', id: 1, ok: true, value: 1 });
  vi.useRealTimers();
});
