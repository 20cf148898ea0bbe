import { readFile, rm, writeFile } from 'node:fs/promises';
import { expect, test } from 'vitest';
import type { LinkManifest } from '#shared/minecraft/wizard';
import { makeJar } from '../../../../../dev/cloud/minecraft';
import { filesIn, makeMod, minecraft, playersMinecraft, putInto } from '../testMinecraft';
import { suits } from './fabricMod';
import { linkMods } from './mods';

playersMinecraft();

const mods = (...files: string[]) => minecraft('kez', '1.21.4', 'mods', ...files);
const bring = (previous?: LinkManifest) =>
  linkMods({
    mcDir: minecraft(),
    kezGameDir: minecraft('kez', '1.21.4'),
    targetMc: '1.21.4',
    previous,
    signal: new AbortController().signal,
    progress: () => {},
  });

test('links only mods with which the game starts and companions can join', async () => {
  await putInto(minecraft('mods'), {
    'api.jar': makeJar({
      'fabric.mod.json': { id: 'fabric-api', jars: [{ file: 'inside.jar' }] },
      'inside.jar': makeMod('fabric-resources'),
    }),
    'CustomSkinLoader_Fabric-14.20.jar': makeMod('customskinloader'),
    'forge.jar': makeJar({ 'META-INF/mods.toml': {} }),
    'library.jar': makeMod('library', {}, { environment: '*' }),
    'menu.jar': makeMod('menu', {
      minecraft: '~1.21.2-',
      fabricloader: '*',
      library: '*',
      'fabric-resources': '*',
    }),
    'blocks.jar': makeMod('blocks', { library: '*' }, { environment: '*' }),
    'old.jar': makeMod('old', { minecraft: '1.16.x' }),
    'needs-old.jar': makeMod('needs-old', { old: '*' }),
    'needs-that.jar': makeMod('needs-that', { 'needs-old': '*' }),
    'plain.jar': makeJar(),
    'torn.jar': makeMod('torn').slice(0, 40),
    'odd.jar': makeJar({ 'fabric.mod.json': new TextEncoder().encode('{"id":') }),
    'lines.jar': makeJar({
      'fabric.mod.json': new TextEncoder().encode(
        '{"id":"lines","environment":"client","description":"two\nlines"}',
      ),
    }),
    'readme.txt': 'no mod',
  });
  const { entries, excluded } = await bring();
  expect(entries.map(({ sourceName }) => sourceName).sort()).toEqual([
    'api.jar',
    'library.jar',
    'lines.jar',
    'menu.jar',
    'sodium.jar',
  ]);
  expect(Object.fromEntries(excluded.map(({ name, reason }) => [name, reason]))).toEqual({
    'blocks.jar': 'for-everybody',
    'forge.jar': 'other-loader',
    'needs-old.jar': 'missing-mod',
    'needs-that.jar': 'missing-mod',
    'odd.jar': 'unparseable',
    'old.jar': 'mc-version-mismatch',
    'plain.jar': 'no-metadata',
    'torn.jar': 'read-error',
  });
});

test('mods that the player has deleted are unlinked, and those they added stay', async () => {
  await putInto(minecraft('mods'), { 'a.jar': makeMod('a'), 'b.jar': makeMod('b') });
  await putInto(mods(), { 'sodium.jar': 'their own build', 'extra.jar': 'their own' });
  const first = await bring();
  expect(first.entries.map(({ sourceName }) => sourceName).sort()).toEqual(['a.jar', 'b.jar']);

  // The player has removed both mods, and put another build in place of one.
  for (const name of ['a.jar', 'b.jar']) await rm(minecraft('mods', name));
  await rm(mods('b.jar'));
  await writeFile(mods('b.jar'), 'their newer one');
  const second = await bring(first);
  expect(second.entries).toEqual([]);
  expect(await filesIn(mods())).toEqual({
    'b.jar': 'their newer one',
    'extra.jar': 'their own',
    'sodium.jar': 'their own build',
  });
});

test('a mod linked earlier stays, since worlds may contain its blocks', async () => {
  const { entries, ...rest } = await bring();
  await writeFile(minecraft('mods', 'sodium.jar'), makeMod('sodium', {}, { environment: '*' }));
  const again = await bring({ ...rest, entries });
  expect(again.entries).toMatchObject([{ sourceName: 'sodium.jar', isHarmless: false }]);
});

test('an updated mod replaces the linked one', async () => {
  const first = await bring();
  await rm(minecraft('mods', 'sodium.jar'));
  const newer = makeMod('sodium', {}, { version: '2' });
  await writeFile(minecraft('mods', 'sodium.jar'), newer);
  await bring(first);
  expect(await readFile(mods('sodium.jar'))).toEqual(Buffer.from(newer));
});

test.each([
  [['~1.21'], '1.21.4', true],
  [['>=1.21-', '1.20'], '1.21.4', true],
  [['>=1.21-alpha.24.33.a <1.22'], '1.21.4', true],
  [['1.20', '1.20.1'], '1.20.1', true],
  [['1.21'], '1.21.4', false],
  [['1.21.x'], '1.21.4', true],
  [['>1.20 <=1.21'], '1.20.1', true],
  [['>=1.20 <=1.21'], '1.21.4', false],
  [['>=1.21.5'], '1.21.4', false],
  [['>=26.1'], '26.1', true],
  [[], '26.1', true],
  [['what?'], '26.1', false],
])('range %j accepts %s: %s', (ranges, version, fits) => expect(suits(ranges, version)).toBe(fits));
