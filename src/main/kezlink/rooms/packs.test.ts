/*
 * Tests with real folders which copy of a pack is loaded and which pictures it hands out. The
 * environment names a folder of development packs, which is checked before the installed and the
 * bundled ones. A pack that is refused there therefore shows up as a different `source`, not as an
 * error. `packs.ts` remembers loaded and refused packs between calls, so a test that spoils a
 * loaded pack must also change its manifest's time.
 */
import { readFile, rm, symlink, truncate, utimes, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { testPack } from '#shared/rooms/testRoom';
import { freshUserData } from '../../profile/freshUserData';
import { paths } from '../../profile/paths';
import { userDataRoot } from '../../profile/scope';
import { loadPack, packPicture } from './packs';
import { writeTestPack } from './testPacks';

freshUserData();
let packs = '';
beforeEach(() => {
  packs = join(userDataRoot(), 'my packs');
  // `devPacksDir` reads the variable at each call, so setting it here works although the module is
  // already loaded.
  vi.stubEnv('KEZ_KEZLINK_PACKS', packs);
});
afterEach(() => void vi.unstubAllEnvs());

test('uses the first complete pack: the developer’s, the installed or the bundled one', async () => {
  const sources = async () => (await loadPack('cozy'))?.source;
  expect(await sources()).toBe('bundled');
  await writeTestPack(paths.kezlinkPacksDir());
  expect(await sources()).toBe('installed');
  const folder = await writeTestPack(packs);
  expect(await sources()).toBe('dev');
  await rm(join(folder, 'lake.webp'));
  // Pictures are checked again only after the manifest has changed.
  await utimes(join(folder, 'manifest.json'), 1, 1);
  // The manifest's time of 1 second gives `rev` 1000, which no longer matches the cached pack. The
  // new check misses `lake.webp`, and the search goes on to the installed pack.
  expect(await sources()).toBe('installed');
  expect(await loadPack('../cozy')).toBeNull();
});

// Each case spoils a valid pack in one way. `truncate` lengthens the files here: 2 ** 20 + 1 is
// one byte above the manifest's limit of 1,048,576, and 24 * 2 ** 20 + 1 is one above the
// picture's.
test.each<[string, (folder: string) => Promise<void>]>([
  ['a manifest that is too long', (folder) => truncate(join(folder, 'manifest.json'), 2 ** 20 + 1)],
  ['a damaged manifest', (folder) => writeFile(join(folder, 'manifest.json'), '{')],
  [
    'a picture that is too large',
    (folder) => truncate(join(folder, 'lake.webp'), 24 * 2 ** 20 + 1),
  ],
  [
    'a picture from elsewhere',
    async (folder) => {
      const manifest = join(folder, 'manifest.json');
      const text = await readFile(manifest, 'utf8');
      // The new path looks as if it stayed in the pack, but `art` links to the parent folder. The
      // picture exists and is small enough, so only its resolved path gives it away.
      await writeFile(manifest, text.replaceAll('lake.webp', 'art/lake.webp'));
      await writeFile(join(folder, '../lake.webp'), 'secret');
      // On Windows, every user may link folders, but not files.
      await symlink(join(folder, '..'), join(folder, 'art'), 'junction');
    },
  ],
])('skips a pack with %s', async (_what, spoil) => {
  await spoil(await writeTestPack(packs));
  expect((await loadPack('cozy'))?.source).toBe('bundled');
});

test('refuses a pack whose id differs from its folder', async () => {
  // The folder is `cozy` whatever the id, so the manifest contradicts it.
  await writeTestPack(packs, { id: 'forest' });
  expect((await loadPack('cozy'))?.source).toBe('bundled');
});

test('serves only pictures that the manifest names, including shared ones', async () => {
  const folder = await writeTestPack(packs);
  // This file exists inside the pack and has a picture's extension. It is refused only because the
  // manifest doesn't name it.
  await writeFile(join(folder, 'notes.webp'), 'private');
  expect(await packPicture('cozy', 'lake.webp')).toBe(join(folder, 'lake.webp'));
  for (const path of ['notes.webp', 'manifest.json', '../cozy/lake.webp', '']) {
    expect(await packPicture('cozy', path)).toBeNull();
  }
  expect(await packPicture('_portrait', 'lake.webp')).toBeNull();
  await rm(join(folder, 'lake.webp'));
  // The manifest is unchanged, so the cached pack still lists the picture. The result is `null`
  // because `packPicture` looks for the file again.
  expect(await packPicture('cozy', 'lake.webp')).toBeNull();

  const blank = { id: 'blank', slot: 'item', name: 'Nothing' };
  const frames = { day: { src: '_shared/blank.webp' } };
  await writeTestPack(packs, { components: [...testPack().components, { ...blank, frames }] });
  // `writeTestPack` put the shared picture into the pack's own folder, where shared pictures
  // aren't looked for. No `_shared` folder lies beside the pack either, which leaves the bundled
  // one.
  await rm(join(folder, '_shared'), { recursive: true });
  // The dot after `_shared` matches either path separator, a slash or a backslash.
  expect(await packPicture('cozy', '_shared/blank.webp')).toMatch(/_shared.blank\.webp$/);
});
