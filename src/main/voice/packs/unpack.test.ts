import { mkdtemp, readdir, readFile, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { bzip2, tar, tarEntry } from '../../../../dev/cloud/archive';
import { parseTar } from './tar';
import { unpack } from './unpack';

let folder: string;
beforeAll(async () => {
  folder = await mkdtemp(join(tmpdir(), 'kez-unpack-'));
});
afterAll(() => rm(folder, { recursive: true }));

const pax = (record: string) =>
  tarEntry('pax', `${Buffer.byteLength(record) + 4} ${record}\n`, 'x');
const names = (...entries: Buffer[]) => parseTar(tar(entries)).map(({ name }) => name);

test('a long name applies only to the next entry, and links are skipped', () => {
  const long = tarEntry('././@LongLink', 'long/name\0', 'L');
  expect(names(long, tarEntry('a'), tarEntry('b'))).toEqual(['long/name', 'b']);
  expect(names(pax('path=päx/name'), long, tarEntry('a'), tarEntry('b'))).toEqual([
    'päx/name',
    'b',
  ]);
  expect(names(long, tarEntry('link', '', '2'), tarEntry('c'))).toEqual(['c']);
  const deep = tarEntry('d');
  deep.write('some/folder', 345);
  expect(names(deep)).toEqual(['some/folder/d']);
});

test('an archive that ends within a file is refused', () => {
  expect(() => parseTar(tarEntry('a', 'x'.repeat(600)).subarray(0, 1024))).toThrow(
    'tar: truncated entry',
  );
});

test('files are written into the folder, and the last one of a name wins', async () => {
  const entries = [tarEntry('m/', '', '5'), tarEntry('m/n/a', 'old'), tarEntry('m/n/a', 'new')];
  await unpack(bzip2(tar(entries)), folder);
  expect(await readFile(join(folder, 'm/n/a'), 'utf8')).toBe('new');
});

test.each(['/tmp/kez-escaped', '../kez-escaped', 'm/../../kez-escaped'])(
  'a file outside the folder is refused: %s',
  async (name) => {
    const archive = bzip2(tar([tarEntry(name, 'x')]));
    await expect(unpack(archive, folder)).rejects.toThrow(
      `SPEECH_EXTRACT_FAILED: unsafe entry name ${name}`,
    );
    expect(await readdir(tmpdir())).not.toContain('kez-escaped');
  },
);
