import { appendFile, mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { SIGNATURE_SUFFIX } from '#shared/releaseSignature';
import { newUpdateKey, signRelease } from '../../../dev/release/sign';
import { verifyRelease } from './signature';

const key = newUpdateKey();
let file: string;

beforeAll(async () => {
  const folder = await mkdtemp(join(tmpdir(), 'kez-signature-'));
  file = join(folder, 'Kez-1.5.0-full.nupkg');
  return () => rm(folder, { recursive: true });
});
beforeEach(async () => {
  vi.stubEnv('KEZ_BUILD_UPDATE_KEY', key.public);
  await writeFile(file, 'a release');
  await signRelease(file, '1.5.0', key);
});

const judge = async (version = '1.5.0', installed = '1.4.9') =>
  verifyRelease(file, await readFile(file + SIGNATURE_SUFFIX, 'utf8'), { version, installed });

test('accepts a release that is new and complete', async () => {
  expect(await judge()).toEqual({ ok: true });
});

test.each<[string, () => unknown, string, ...string[]]>([
  ['was changed by a byte', () => appendFile(file, '.'), 'it was changed'],
  ['is gone', () => rm(file), "it can't be read"],
  ['is signed with another key', () => signRelease(file, '1.5.0', newUpdateKey()), 'not ours'],
  ['has an empty signature', () => writeFile(file + SIGNATURE_SUFFIX, ''), 'not ours'],
  [
    'is checked by a build without a key',
    () => vi.stubEnv('KEZ_BUILD_UPDATE_KEY', ''),
    'knows no key',
  ],
  ['claims to be a newer version', () => {}, 'it is 1.5.0, not 1.6.0', '1.6.0'],
  ['is older than the running version', () => {}, '1.5.0 is older than 1.5.1', '1.5.0', '1.5.1'],
  ['is older than the running pre-release', () => {}, 'older than', '1.5.0', '1.6.0-beta.1'],
])('refuses a release that %s', async (_, change, reason, ...versions) => {
  await change();
  expect(await judge(...versions)).toEqual({ ok: false, reason: expect.stringContaining(reason) });
});
