/*
 * Checks that the device id survives restarts, that unusable files are handled, and that the
 * derived hashes stay constant. A restart is imitated by loading the modules again over the same
 * user data folder.
 */
import { lstat, readFile, symlink, writeFile } from 'node:fs/promises';
import { expect, test, vi } from 'vitest';
import { freshUserData } from '../profile/freshUserData';
import { paths } from '../profile/paths';
import { userDataRoot } from '../profile/scope';
import { analyticsDeviceId, deviceRolloutBucket } from './deviceId';

const id = '0f8fad5b-d9cb-469f-a165-70867728950e';

freshUserData();

/** Returns the device's id as the next run of the program reads it. */
async function inNextRun(): Promise<string> {
  const root = userDataRoot();
  // The module caches its id in a variable, so without a reset the file would not be read again.
  // The reset also drops the folder override, which is therefore set anew.
  vi.resetModules();
  (await import('../profile/scope'))._setUserDataOverride(root);
  const { getDeviceId } = await import('./deviceId');
  const [first, second] = await Promise.all([getDeviceId(), getDeviceId()]);
  expect(first).toBe(second);
  return first;
}

test('a device keeps the identifier of its first run', async () => {
  const made = await inNextRun();
  expect(JSON.parse(await readFile(paths.deviceIdPath(), 'utf8'))).toEqual({ deviceId: made });
  expect(await inNextRun()).toBe(made);
});

test.each(['', '{"deviceId":', '{"deviceId":"kez"}', '[]'])(
  'the invalid file %j is replaced',
  async (text) => {
    await writeFile(paths.deviceIdPath(), text);
    // The two runs agree only if the first one saved its new id.
    expect(await inNextRun()).toBe(await inNextRun());
  },
);

test('an identifier in capitals is used in lower case, and the file stays', async () => {
  const text = JSON.stringify({ deviceId: id.toUpperCase() });
  await writeFile(paths.deviceIdPath(), text);
  expect(await inNextRun()).toBe(id);
  expect(await readFile(paths.deviceIdPath(), 'utf8')).toBe(text);
});

test('a file that cannot be read is not replaced', async () => {
  const path = paths.deviceIdPath();
  // A link to itself makes each read fail, unlike a missing file.
  await symlink(path, path, 'junction');
  expect(await inNextRun()).toMatch(/^[0-9a-f-]{36}$/);
  expect((await lstat(path)).isSymbolicLink()).toBe(true);
});

test('only a constant hash leaves the device', () => {
  expect(analyticsDeviceId(` ${id.toUpperCase()}\n`)).toBe(analyticsDeviceId(id));
  // Changed salts or normalization would give existing devices new analytics ids and rollout
  // buckets.
  expect([analyticsDeviceId(id), deviceRolloutBucket(id)]).toEqual([
    '861117b1b4d49f621b5c5e1e6fd6731b',
    44,
  ]);
});
