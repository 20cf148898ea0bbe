import { mkdir, readFile, rename, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import sharp from 'sharp';
import { beforeEach, expect, test } from 'vitest';
import type { AvatarManifest } from '#shared/faces/storedAvatar';
import { saveCharacter } from '../companions/characters';
import { deleteCharacter } from '../companions/removal';
import { testCompanion } from '../companions/testCompanion';
import { freshUserData } from '../profile/freshUserData';
import { paths } from '../profile/paths';
import {
  getAvatarManifest,
  importAvatarZip,
  readAvatarModelFiles,
  removeAvatar,
  setAvatarAccessory,
  setAvatarLibraryLink,
  zipStoredAvatar,
} from './store';
import { live2dFiles, type TestFiles, testPng, zipOf } from './testModel';

freshUserData();

let id = '';
beforeEach(async () => {
  const companion = testCompanion();
  id = companion.id;
  await saveCharacter(companion);
});

const manifestText = () => readFile(join(paths.avatarsDir(id), 'manifest.json'), 'utf8');
const stored = async () => {
  const files = await readAvatarModelFiles(id);
  return [await manifestText(), ...files.map(({ path, bytes }) => [path, bytes.toString()])];
};
const jsonOf = async (path: string) =>
  JSON.parse(await readFile(join(paths.avatarsDir(id), path), 'utf8'));

test('stores a model’s files under names that are distinct on every system', async () => {
  const manifest = await importAvatarZip(id, zipOf(live2dFiles()));
  expect(manifest).toMatchObject({
    version: 2,
    name: 'Mira 1',
    entry: 'Mira_1.model3.json',
    expressions: [
      { name: '笑', file: 'faces/_.exp3.json' },
      { name: 'cat ears', file: 'faces/cat_ears.exp3.json' },
    ],
    emotions: { happy: '笑' },
  });
  expect(await getAvatarManifest(id)).toEqual(manifest);
  const { FileReferences, Groups } = await jsonOf(manifest.entry);
  expect(FileReferences.Textures).toEqual(['tex/a_b-2.png', 'tex/A_b.png']);
  expect(Groups).toMatchObject([{ Name: 'EyeBlink' }]);
  const bytes = await readFile(join(paths.avatarsDir(id), 'tex/a_b-2.png'));
  expect(bytes.equals(testPng({ side: 8 }))).toBe(true);
});

const layer = { id: 'face', z: 1, src: 'face.png' };
const rigFiles = (rig: object = {}): TestFiles => ({
  'rig/rig.json': { canvas: [10, 10], layers: [layer], extra: 1, ...rig },
  'rig/face.png': testPng(),
  'readme.txt': 'hello',
});

test('stores a layered rig', async () => {
  const manifest = await importAvatarZip(id, zipOf(rigFiles()));
  expect(manifest).toMatchObject({ kind: 'rig', name: 'rig', entry: 'rig/rig.json' });
  expect(await jsonOf('rig/rig.json')).toEqual({ canvas: [10, 10], layers: [layer] });
});

test.each([
  { system: 'Windows', os: 0, encoded: [0xd0, 0xa6] },
  { system: 'macOS', os: 3, encoded: [...Buffer.from('笑')] },
])('reads file names from an archive packed on $system', async ({ os, encoded }) => {
  const place = 'x'.repeat(encoded.length);
  const zip = zipOf({ ...live2dFiles(), [`Mira/${place}.exp3.json`]: {} }, { os });
  const named = Buffer.from(zip)
    .toString('latin1')
    .replaceAll(`/${place}.`, `/${String.fromCharCode(...encoded)}.`);
  const { expressions } = await importAvatarZip(id, Buffer.from(named, 'latin1'));
  // There is another expression of the same name.
  expect(expressions.map(({ name }) => name)).toEqual(expect.arrayContaining(['笑', '笑 2']));
});

test.each([
  { system: 'a Japanese Windows', os: 0, moc: '笑顔', encoded: [0x8f, 0xce, 0x8a, 0xe7] },
  { system: 'a Taiwanese Windows', os: 0, moc: '笑臉', encoded: [0xaf, 0xba, 0xc1, 0x79] },
  { system: 'a Korean Windows', os: 0, moc: '미라', encoded: [0xb9, 0xcc, 0xb6, 0xf3] },
  { system: 'an old Mac', os: 3, moc: 'é', encoded: [...Buffer.from('e\u0301')] },
])('finds the files that a model names on $system', async ({ os, moc, encoded }) => {
  const place = 'x'.repeat(encoded.length);
  const files = { ...live2dFiles({ Moc: `${moc}.moc3` }), [`Mira/${place}.moc3`]: 'moc' };
  const named = Buffer.from(zipOf(files, { os }))
    .toString('latin1')
    .replaceAll(`/${place}.`, `/${String.fromCharCode(...encoded)}.`);
  await importAvatarZip(id, Buffer.from(named, 'latin1'));
});

test.each([
  { name: '笑顔', charset: 'Japanese', encoded: [0x8f, 0xce, 0x8a, 0xe7] },
  { name: '怒り', charset: 'Japanese', encoded: [0x93, 0x7b, 0x82, 0xe8] },
  { name: 'Улыбка', charset: 'Russian', encoded: [0x93, 0xab, 0xeb, 0xa1, 0xaa, 0xa0] },
  { name: '生气', charset: 'Chinese', encoded: [0xc9, 0xfa, 0xc6, 0xf8] },
])(
  'reads the unlisted expression $name, packed on a $charset Windows',
  async ({ name, encoded }) => {
    const place = 'x'.repeat(encoded.length);
    const { 'Mira/faces/笑.exp3.json': _, ...files } = live2dFiles();
    const named = Buffer.from(zipOf({ ...files, [`Mira/${place}.exp3.json`]: {} }))
      .toString('latin1')
      .replaceAll(`/${place}.`, `/${String.fromCharCode(...encoded)}.`);
    const { emotions } = await importAvatarZip(id, Buffer.from(named, 'latin1'));
    expect(Object.values(emotions)).toEqual([name]);
  },
);

test('finds files in a folder with a Japanese name, packed on Windows', async () => {
  const files = { ...live2dFiles({ Textures: ['テ/a.png'] }), 'Mira/xx/a.png': testPng() };
  const named = Buffer.from(zipOf(files))
    .toString('latin1')
    .replaceAll('/xx/', `/${String.fromCharCode(0x83, 0x65)}/`);
  await importAvatarZip(id, Buffer.from(named, 'latin1'));
});

test('skips files outside the archive’s folder, and pictures that can’t be shown', async () => {
  const strangers = { '../out.txt': 'x', '/root.txt': 'x', 'C:\\x.txt': 'x', '._a': 'x' };
  const pictures = { 'a.gif': 'GIF89a', 'b.png': testPng({ animated: true }), 'aux.txt': 'x' };
  await importAvatarZip(id, zipOf({ ...rigFiles(), ...strangers, ...pictures }));
  const files = (await readAvatarModelFiles(id)).map(({ path }) => path);
  expect(files).toEqual(['_aux.txt', 'readme.txt', 'rig/face.png', 'rig/rig.json']);
});

/** Archives that must be refused, each for a different reason. */
function malformedArchives(): [string, Uint8Array][] {
  const whole = Buffer.from(zipOf(live2dFiles()));
  const directory = whole.indexOf('PK\x01\x02', 0, 'latin1');
  const patched = (at: number, change: (value: number) => number) => {
    const copy = Buffer.from(whole);
    copy.writeUInt32LE(change(copy.readUInt32LE(at)) >>> 0, at);
    return copy;
  };
  const size = directory + 24;
  const texture = (bytes: Uint8Array | string) =>
    zipOf({ ...live2dFiles(), 'Mira/tex/a b.png': bytes });
  const large = ['1.png', '2.png', '3.png'];
  const pictures = Object.fromEntries(
    large.map((name) => [`Mira/${name}`, testPng({ side: 8192 })]),
  );
  const many = Object.fromEntries(Array.from({ length: 513 }, (_, i) => [`${i}.txt`, 'x']));
  const layers = [
    [],
    Array.from({ length: 257 }, (_, i) => ({ ...layer, id: `${i}` })),
    [1],
    [{ z: 1 }],
    [layer, layer],
    [{ id: 'a' }],
    [{ id: 'a', z: 1 }],
    [{ ...layer, states: { open: 'a' } }],
    [{ ...layer, states: { open: 'face.png', closed: 'face.png' } }],
    [{ ...layer, physics: { k: 0, c: 1 } }],
    [{ ...layer, src: '../readme.txt' }],
    [{ ...layer, src: 'rig.json' }],
  ];
  return [
    ...Array.from({ length: 20 }, (_, i): [string, Uint8Array] => [
      `cut after ${i}/20`,
      whole.subarray(0, Math.floor((whole.length * i) / 20)),
    ]),
    ['declares less', patched(size, (value) => value - 1)],
    ['declares more', patched(size, (value) => value + 1)],
    ['declares a huge file', patched(size, () => 0xf0000000)],
    ['other content than its checksum', patched(directory + 16, (value) => value + 1)],
    ['unknown packing', patched(directory + 8, (value) => value | 0x630000)],
    ['too large', Buffer.alloc(64 * 1024 * 1024 + 1)],
    ['too many files', zipOf(many)],
    ['nothing in it', zipOf({})],
    ['only junk', zipOf({ '__MACOSX/a': 'x', '../a': 'x' })],
    ['no model', zipOf({ 'a.txt': 'x' })],
    ['no Moc', zipOf(live2dFiles({ Moc: 'gone.moc3' }))],
    ['a Moc outside', zipOf(live2dFiles({ Moc: '../Mira/mira.moc3' }))],
    ['a Moc that is no text', zipOf(live2dFiles({ Moc: { a: 1 } }))],
    ['no list of textures', zipOf(live2dFiles({ Textures: 'a.png' }))],
    ['a texture that is no text', zipOf(live2dFiles({ Textures: [null] }))],
    ['an animated texture', texture(testPng({ animated: true }))],
    ['a large texture', texture(testPng({ side: 8193 }))],
    [
      'textures that are large together',
      zipOf({ ...live2dFiles({ Textures: large }), ...pictures }),
    ],
    ['an empty texture', texture(testPng({ side: 0 }))],
    ['half a texture', texture(testPng().subarray(0, 20))],
    ['a GIF as texture', texture('GIF89a')],
    ['a file that is a folder too', zipOf({ ...rigFiles(), 'rig/face.png/a.txt': 'x' })],
    ['a name that no disk takes', zipOf({ ...rigFiles(), [`${'a'.repeat(300)}.txt`]: 'x' })],
    ['a damaged rig', zipOf({ 'rig.json': '{' })],
    ['a rig that is a list', zipOf({ 'rig.json': [] })],
    ['no canvas', zipOf(rigFiles({ canvas: [0, 10] }))],
    ...layers.map((it): [string, Uint8Array] => [
      `layers ${JSON.stringify(it).slice(0, 99)}`,
      zipOf(rigFiles({ layers: it })),
    ]),
  ];
}

test('keeps the avatar as it is when an archive is malformed', async () => {
  await importAvatarZip(id, zipOf(live2dFiles()));
  await setAvatarAccessory(id, 'cat ears', true);
  const before = await stored();
  const archives = malformedArchives();
  expect(archives.length).toBeGreaterThan(50);
  for (const [fault, zip] of archives) {
    await expect(importAvatarZip(id, zip), fault).rejects.toThrow();
    expect(await stored(), fault).toEqual(before);
  }
});

test.each([
  ['AVATAR_HAS_PASSWORD', live2dFiles(), 1],
  ['AVATAR_IMAGES_TOO_LARGE', { ...live2dFiles(), 'Mira/tex/a b.png': testPng({ side: 8193 }) }, 0],
])('refuses an archive with %s', async (code, files, flag) => {
  const zip = Buffer.from(zipOf(files));
  const entry = zip.indexOf('PK\x01\x02', 0, 'latin1');
  zip.writeUInt16LE(zip.readUInt16LE(entry + 8) | flag, entry + 8);
  await expect(importAvatarZip(id, zip)).rejects.toThrow(code);
});

test('restores the old avatar after a crash during an import', async () => {
  await importAvatarZip(id, zipOf(live2dFiles()));
  const before = await stored();
  const swap = paths.avatarSwapDir(id);
  await mkdir(join(swap, 'new'), { recursive: true });
  await rename(paths.avatarsDir(id), join(swap, 'old'));
  expect(await getAvatarManifest(id)).not.toBeNull();
  expect(await stored()).toEqual(before);
});

test('accessories that are put on simultaneously are all stored', async () => {
  await importAvatarZip(id, zipOf(live2dFiles()));
  const names = ['笑', 'cat ears', 'unknown'];
  await Promise.all(names.map((name) => setAvatarAccessory(id, name, true)));
  const accessories = async () => (await getAvatarManifest(id))?.accessories;
  expect(await accessories()).toEqual({ 笑: true, 'cat ears': true });
  for (const name of names) await setAvatarAccessory(id, name, false);
  expect(await accessories()).toBeUndefined();
});

test('an import replaces only the avatar that it expects', async () => {
  const first = await importAvatarZip(id, zipOf(live2dFiles()), { expected: null });
  const late = importAvatarZip(id, zipOf(rigFiles()), { expected: null });
  await expect(late).rejects.toThrow('AVATAR_CHANGED');
  await setAvatarLibraryLink(id, { avatarId: 'a', rev: 'b' });
  const rig = await importAvatarZip(id, zipOf(rigFiles()), { expected: first });
  expect(rig.library).toBeUndefined();
});

test.each(['jpeg', 'png', 'webp'] as const)(
  'a shared %s hides where it was taken, and is upright',
  async (format) => {
    const photo = await sharp({ create: { width: 8, height: 4, channels: 3, background: 'red' } })
      .withExif({ IFD3: { GPSLatitudeRef: 'N', GPSLatitude: '52/1 31/1 12/1' } })
      .withMetadata({ orientation: 6 })
      .toFormat(format)
      .toBuffer();
    expect((await sharp(photo).metadata()).exif).toBeDefined();
    await importAvatarZip(id, zipOf({ ...rigFiles(), 'rig/face.png': photo }));
    await importAvatarZip(id, (await zipStoredAvatar(id)) ?? new Uint8Array());
    const face = (await readAvatarModelFiles(id)).find(({ path }) => path.endsWith('face.png'));
    const { width, height, exif, orientation } = await sharp(face?.bytes).metadata();
    expect({ width, height, exif, orientation }).toEqual({ width: 4, height: 8 });
  },
);

test('exporting the same model twice gives identical archives', async () => {
  await importAvatarZip(id, zipOf(live2dFiles()));
  const zip = await zipStoredAvatar(id);
  expect(zip).toEqual(await zipStoredAvatar(id));
  const before = (await stored()).slice(1);
  await importAvatarZip(id, zip ?? new Uint8Array());
  expect((await stored()).slice(1)).toEqual(before);
});

test.each([
  [1, { 笑: true }],
  [3, undefined],
])('reads an avatar of version %i', async (version, accessories) => {
  await importAvatarZip(id, zipOf(live2dFiles()));
  const manifest: AvatarManifest = JSON.parse(await manifestText());
  const worn = { 笑: true, gone: true, 'cat ears': false };
  const earlier = { version, entry: manifest.entry, accessories: worn };
  await writeFile(join(paths.avatarsDir(id), 'manifest.json'), JSON.stringify(earlier));
  expect((await getAvatarManifest(id))?.accessories).toEqual(accessories);
});

test('deleting a companion also deletes an avatar that is being imported', async () => {
  await importAvatarZip(id, zipOf(live2dFiles()));
  await removeAvatar(id);
  expect(await getAvatarManifest(id)).toBeNull();
  const late = importAvatarZip(id, zipOf(live2dFiles()));
  await Promise.allSettled([deleteCharacter(id), late]);
  expect(await getAvatarManifest(id)).toBeNull();
  await expect(importAvatarZip(id, zipOf(live2dFiles()))).rejects.toThrow('Character not found');
});
