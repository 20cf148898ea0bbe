/*
 * Exercises the store with real files, from installing and reading to ownership and pruning.
 * Archives are built in memory and installed under their own hash, so even a damaged one passes
 * the hash check and is refused for its content. Files are read back through `facepacks.ts` and
 * owners are set through `owners.ts`, because a companion's pack is found only if the index and
 * the disk agree.
 */
import { createHash } from 'node:crypto';
import { mkdir, readdir, readFile, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { freshUserData } from '../../profile/freshUserData';
import { paths } from '../../profile/paths';
import { type TestFiles, testPng, zipOf } from '../testModel';
import { packFilePath, readPackFile, readPackManifest } from './facepacks';
import { facesOf, setFacesOf } from './owners';
import { hasPack, installCutout, installPack, packIdFor, pruneFaces } from './packStore';
import { packFiles } from './testPack';

freshUserData();

const sha256Of = (bytes: Uint8Array) => createHash('sha256').update(bytes).digest('hex');
const install = (zip: Uint8Array) => installPack(zip, sha256Of(zip));
/**
 * Any valid values will do, since finding and pruning packs goes by the hash alone.
 */
const look = { portrait_hash: 'a', portrait_ref: 'b', checked_at: 1 };
const id = '11111111-1111-4111-8111-111111111111';

/** Returns all stored files, by path. */
async function stored() {
  const files = await readdir(paths.animaDir(), { recursive: true, withFileTypes: true });
  const found = files
    .filter((file) => file.isFile())
    .map(async ({ parentPath, name }) => {
      const path = join(parentPath, name);
      // The hash of the content reveals a file that was overwritten, not just one that was added
      // or removed.
      return [path, sha256Of(await readFile(path))];
    });
  // The order of `readdir` isn't guaranteed, so two listings can be compared only after sorting.
  return (await Promise.all(found)).sort();
}

test('a stored pack serves only its own files', async () => {
  const zip = zipOf(packFiles());
  const packId = await install(zip);
  expect(packId).toBe(`an-${sha256Of(zip).slice(0, 32)}`);
  // The second install finds the manifest on the disk and returns the id without unpacking again.
  expect(await install(zip)).toBe(packId);
  expect(await readPackManifest(packId)).toMatchObject({ character: 'mia' });
  expect(await readPackFile(packId, 'c/base.png')).toEqual(Buffer.from(testPng()));
  // In turn: a way out of the pack's folder, a missing file, a folder instead of a file, and an
  // absolute path.
  for (const path of ['../../index.json', 'c/none.png', 'c', '/etc/hosts']) {
    expect(await packFilePath(packId, path)).toBeNull();
  }

  // Installed files belong to nobody until the index names an owner.
  expect(await packIdFor(id)).toBeNull();
  await setFacesOf(id, { pack: { pack_sha256: sha256Of(zip), ...look } });
  expect(await packIdFor(id)).toBe(packId);
});

test('a damaged pack is refused, and stored packs stay unchanged', async () => {
  const whole = Buffer.from(zipOf(packFiles()));
  await install(whole);
  const before = await stored();
  // Start of the first entry in the zip's central directory. From there, offset 16 holds the
  // checksum and offset 24 the unpacked size, which the cases below falsify.
  const directory = whole.indexOf('PK\x01\x02', 0, 'latin1');
  const patched = (at: number, value: number) => {
    const copy = Buffer.from(whole);
    copy.writeUInt32LE(value >>> 0, directory + at);
    return copy;
  };
  // A file with a path from the good pack replaces that one, and others are added.
  const more = (files: TestFiles) => zipOf({ ...packFiles(), ...files });
  // Files `0.png` to `4000.png` with one character each: too many files, though hardly any bytes.
  const many = Object.fromEntries(Array.from({ length: 4001 }, (_, i) => [`${i}.png`, 'x']));
  // The first 20 cases cut the archive short: 1,000 bytes would end at 0, 50, 100 and so on up to
  // 950. Further down, `aux` is a reserved name on Windows, and `C/Base.png` differs from a good
  // file only in case, which some file systems ignore.
  const damaged: [string, Uint8Array][] = [
    ...Array.from({ length: 20 }, (_, i): [string, Uint8Array] => [
      'bad_archive',
      whole.subarray(0, Math.floor((whole.length * i) / 20)),
    ]),
    ['bad_archive', zipOf({})],
    ['bad_archive', patched(24, 1)],
    ['bad_archive', patched(16, 1)],
    ['too_big', patched(24, 0xf0000000)],
    ['too_big', more(many)],
    ['bad_entry', more({ '../out.png': testPng() })],
    ['bad_entry', more({ '/root.png': testPng() })],
    ['bad_entry', more({ 'a/./b.png': testPng() })],
    ['bad_entry', more({ 'a\\b.png': testPng() })],
    ['bad_entry', more({ 'run.exe': 'x' })],
    ['bad_entry', more({ 'aux.png': testPng() })],
    ['bad_entry', more({ 'c/base.png:hidden.png': testPng() })],
    ['bad_entry', more({ 'C/Base.png': testPng() })],
    ['no_manifest', zipOf({ 'c/base.png': testPng() })],
    ['no_manifest', more({ 'facepack.json': 'x' })],
    ['no_manifest', more({ 'facepack.json': { format: 'another', version: 1 } })],
    ['no_manifest', more({ 'facepack.json': { format: 'kez-facepack', version: 2 } })],
    ['bad_image', more({ 'c/base.png': 'x' })],
    ['bad_image', more({ 'c/base.png': testPng({ animated: true }) })],
    ['bad_image', more({ 'c/base.png': testPng({ side: 8192 }) })],
  ];
  // `AnimaPackError` uses its code as the message, so the text matched here is the code.
  for (const [code, zip] of damaged) await expect(install(zip)).rejects.toThrow(code);
  await expect(installPack(whole, sha256Of(Buffer.from('x')))).rejects.toThrow('hash_mismatch');

  // The hash is right, so these zero bytes are refused because they aren't a PNG.
  const fake = Buffer.alloc(100);
  await expect(installCutout(fake, sha256Of(fake))).rejects.toThrow('bad_image');
  // `stored` also lists files in temporary folders, so leftovers of a refused install would show
  // up here.
  expect(await stored()).toEqual(before);
});

test('deletes packs and cut-outs that no companion uses', async () => {
  // Another character name changes the archive's hash, and with it the pack's id.
  const [kept, old] = [zipOf(packFiles()), zipOf(packFiles({ character: 'old' }))];
  const png = testPng();
  const ids = [await install(kept), await install(old)];
  await installCutout(png, sha256Of(png));
  await setFacesOf(id, { pack: { pack_sha256: sha256Of(kept), ...look } });
  await mkdir(join(paths.animaDir(), 'packs', '.tmp-an-1'));

  await pruneFaces();
  expect(await Promise.all(ids.map(hasPack))).toEqual([true, false]);
  expect(await readdir(join(paths.animaDir(), 'cutouts'))).toEqual([]);
  // The temporary folder is still there beside the used pack, because an ordinary prune can't tell
  // whether an install is running.
  expect(await readdir(join(paths.animaDir(), 'packs'))).toHaveLength(2);
  await pruneFaces({ unfinished: true });
  expect(await readdir(join(paths.animaDir(), 'packs'))).toEqual([ids[0]]);
});

test('a damaged index loses only its invalid entries', async () => {
  // The wrong types and the missing `portrait_ref` fall back to defaults, but an invalid hash, as
  // in `other`, costs the whole entry.
  const pack = { pack_sha256: 'a'.repeat(64), portrait_hash: 5, checked_at: 'soon' };
  const index = { version: 1, characters: { [id]: pack, other: { pack_sha256: 'x' } } };
  await mkdir(paths.animaDir());
  await writeFile(paths.animaIndexPath(), JSON.stringify(index));
  expect(await facesOf(id)).toEqual({
    pack: { ...pack, portrait_hash: null, portrait_ref: null, checked_at: 0 },
  });
  // `facesOf` returns both keys as `undefined` here, which `toEqual` treats as absent.
  expect(await facesOf('other')).toEqual({});
});
