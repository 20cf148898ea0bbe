import { readdir, readFile } from 'node:fs/promises';
import { expect, test } from 'vitest';
import { filesIn, makeMod, minecraft, playersMinecraft, putInto } from '../testMinecraft';
import { allOrNothing } from './changes';
import { fetchSkinMod, placeSkinMod } from './skinMod';
import { setSkinSource } from './skinSource';

const scripted = playersMinecraft();

/** An instance of the player that already has the mod. */
const instance = (...parts: string[]) => minecraft('instance', ...parts);
async function install(mcVersion = '1.21.4') {
  const { signal } = new AbortController();
  const mod = await fetchSkinMod({ mcVersion, signal, progress: () => {} });
  await allOrNothing((changes) => placeSkinMod(instance(), mod, changes));
  return mod.version;
}

test('other versions of the skin mod are disabled, but never deleted', async () => {
  const name = 'CustomSkinLoader_Fabric-14.24.jar';
  await putInto(instance('mods'), {
    'customskinloader-old.JAR': 'theirs',
    'customskinloader-old.JAR.disabled': 'their older one',
    [name]: 'their own build',
    'other.jar': 'other',
  });
  expect(await install()).toBe('14.24');
  const files = await filesIn(instance('mods'));
  expect(files).toEqual({
    [name]: expect.stringMatching(/^PK/),
    [`${name}.disabled`]: 'their own build',
    'customskinloader-old-2.JAR.disabled': 'theirs',
    'customskinloader-old.JAR.disabled': 'their older one',
    'other.jar': 'other',
  });
  await install();
  expect(await filesIn(instance('mods'))).toEqual(files);
});

test.each([
  ['a page in place of the jar', '<html>'],
  ['another jar', 'PK\u0003\u0004 something else'],
])('%s is refused, and the old skin mod stays', async (_what, body) => {
  await putInto(instance('mods'), { 'CustomSkinLoader_Fabric-14.20.jar': 'theirs' });
  scripted.cloud.answer(body, { when: '/minecraft/skin-mod.jar' });
  await expect(install()).rejects.toThrow('MOD_DOWNLOAD_FAILED');
  expect(await readdir(instance('mods'))).toEqual(['CustomSkinLoader_Fabric-14.20.jar']);
});

test('the skin mod is downloaded from its makers if Modrinth doesn’t answer', async () => {
  const { apiUrl } = scripted.cloud;
  scripted.cloud.fail(503, undefined, { when: '/minecraft/v2/project' });
  const assets = ['Forge-14.25', 'Fabric-14.25'].map((name) => ({
    name: `CustomSkinLoader_${name}.jar`,
    browser_download_url: `${apiUrl}/minecraft/skin-mod.jar`,
  }));
  scripted.cloud.answer(Response.json({ assets }), { when: '/minecraft/repos/' });
  expect(await install()).toBe('14.25');
  scripted.cloud.fail(403, undefined, { when: '/minecraft', always: true });
  await expect(install()).rejects.toThrow('MOD_DOWNLOAD_FAILED');
});

test('a skin mod that doesn’t fit the game or has other settings isn’t installed', async () => {
  const { apiUrl } = scripted.cloud;
  const release = (version: string) => ({
    assets: [
      {
        name: `CustomSkinLoader_Fabric-${version}.jar`,
        browser_download_url: `${apiUrl}/minecraft/skin-mod.jar`,
      },
    ],
  });
  const none = 'There is no skin mod for this version';
  // Modrinth lists no release for this version.
  scripted.cloud.answer(release('14.25'), { when: '/minecraft/repos/' });
  const old = makeMod('customskinloader', { minecraft: '1.20.x' });
  scripted.cloud.answer(new Response(Buffer.from(old)), { when: '/minecraft/skin-mod.jar' });
  await expect(install('1.19.4')).rejects.toThrow(none);
  scripted.cloud.answer(release('15.0'), { when: '/minecraft/repos/' });
  await expect(install('1.19.4')).rejects.toThrow(none);
});

test('the player’s own skin sources come after ours, and a damaged settings file is kept', async () => {
  const file = 'CustomSkinLoader/CustomSkinLoader.json';
  const own = { name: 'Own', type: 'Legacy' };
  const settings = { loadlist: [{ name: 'KezLocal', skin: 'old' }, own], cacheExpiry: 7 };
  await putInto(instance(), {
    [file]: `\uFEFF${JSON.stringify(settings)}`,
    [`config/${file}`]: '{"loadlist": [',
  });
  await setSkinSource(instance(), 'http://127.0.0.1:54322/');
  expect(JSON.parse(await readFile(instance(file), 'utf8'))).toEqual({
    loadlist: [
      expect.objectContaining({ skin: 'http://127.0.0.1:54322/skins/{USERNAME}.png' }),
      own,
    ],
    cacheExpiry: 7,
  });
  const kept = (await readdir(instance('config/CustomSkinLoader'))).filter((name) =>
    name.endsWith('.bak'),
  );
  expect(kept).toHaveLength(1);
});
