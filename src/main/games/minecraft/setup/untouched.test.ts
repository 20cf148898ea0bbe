import { expect, test, vi } from 'vitest';
import type { McInstall } from '#shared/minecraft/installs';
import type { WizardProgressEvent } from '#shared/minecraft/wizard';
import { isLauncherRunning } from '../installs/launcher';
import { scanMcInstalls } from '../installs/scan';
import { filesIn, minecraft, PROFILES, playersMinecraft, putInto } from '../testMinecraft';
import { cancelSetup, runSetup } from './run';

// Compares the player's folders before and after a setup that fails, is cancelled, or succeeds.

vi.mock('../installs/launcher', { spy: true });
vi.mock('../installs/scan', { spy: true });

const scripted = playersMinecraft();
const OLD_MOD = 'mods/CustomSkinLoader_Fabric-14.20.jar';
const SETTINGS = 'CustomSkinLoader/CustomSkinLoader.json';

/** Sets up the official launcher's game, or an instance with Fabric and an older skin mod. */
async function setUp(kind: 'vanilla' | 'curseforge', stopAt?: WizardProgressEvent['stage']) {
  const [vanilla] = await scanMcInstalls();
  const path = minecraft('instance');
  const instance = { ...vanilla, kind, path, mc_version: '1.21.4', loader: 'fabric' } as McInstall;
  if (kind === 'curseforge') vi.mocked(scanMcInstalls).mockResolvedValueOnce([instance]);
  const installIds = [instance.id];
  const run = { sessionId: 'one', installIds, skinServerBaseUrl: 'http://127.0.0.1:54322' };
  const [result] = await runSetup(run, ({ stage }) => {
    if (stage === stopAt) cancelSetup('one');
  });
  return result;
}

/** Reads all files except those that the setup adds, which the README lists. */
async function playersFiles() {
  const files = Object.entries(await filesIn(minecraft()));
  const isAdded = /^(kez|libraries|versions\/fabric-loader-0\.17\.3-[\d.]+)\//;
  return Object.fromEntries(files.filter(([path]) => !isAdded.test(path)));
}

const failing = (when: string) => () => scripted.cloud.fail(503, {}, { when, always: true });
/** Makes the mod's second settings file impossible to write. */
const blockSettings = () =>
  putInto(minecraft(), {
    [`kez/26.1/config/${SETTINGS}/taken`]: '',
    [`instance/config/${SETTINGS}/taken`]: '',
  });

test.each<[string, 'vanilla' | 'curseforge', () => unknown]>([
  ['Fabric is out of reach', 'vanilla', failing('/minecraft/meta')],
  ['the skin mod is out of reach', 'vanilla', failing('/minecraft/skin-mod.jar')],
  ['the skin mod is out of reach', 'curseforge', failing('/minecraft/skin-mod.jar')],
  ['the last file can’t be written', 'vanilla', blockSettings],
  ['the last file can’t be written', 'curseforge', blockSettings],
  [
    'the launcher was opened during the setup',
    'vanilla',
    () => vi.mocked(isLauncherRunning).mockResolvedValueOnce(false).mockResolvedValueOnce(true),
  ],
])('no file of the player changes if %s (%s)', async (_what, kind, fail) => {
  await putInto(minecraft('instance'), { [OLD_MOD]: 'theirs', [SETTINGS]: '{"theirs": 1}' });
  await fail();
  const before = await playersFiles();
  expect(await setUp(kind)).toMatchObject({ ok: false });
  expect(await playersFiles()).toEqual(before);
});

test.each<['vanilla' | 'curseforge', WizardProgressEvent['stage']]>([
  ['vanilla', 'fabric-downloading'],
  ['vanilla', 'settings-copying'],
  ['vanilla', 'mods-linking'],
  ['vanilla', 'mod-downloading'],
  ['vanilla', 'config-writing'],
  ['curseforge', 'mod-downloading'],
])('no file of the player changes if they cancel (%s, %s)', async (kind, stage) => {
  await putInto(minecraft('instance'), { [OLD_MOD]: 'theirs' });
  const before = await playersFiles();
  expect(await setUp(kind, stage)).toMatchObject({ ok: false, message: 'Cancelled.' });
  expect(await playersFiles()).toEqual(before);
});

test('a successful setup adds a profile, or the skin mod to an instance', async () => {
  await putInto(minecraft('instance'), { [OLD_MOD]: 'theirs', 'saves/home/level.dat': 'theirs' });
  const { 'launcher_profiles.json': _, ...before } = await playersFiles();
  expect(await setUp('vanilla')).toMatchObject({ ok: true });
  const { 'launcher_profiles.json': document, ...after } = await playersFiles();
  expect(after).toEqual(before);
  const { profiles, ...rest } = JSON.parse(document ?? '');
  const { 'kez-26.1': added, ...others } = profiles;
  expect(added).toMatchObject({ name: 'Kez 26.1' });
  expect({ ...rest, profiles: others }).toEqual(PROFILES);

  const { [`instance/${OLD_MOD}`]: old, ...untouched } = before;
  expect(await setUp('curseforge')).toMatchObject({ ok: true });
  const { 'launcher_profiles.json': same, ...instance } = await playersFiles();
  expect(same).toBe(document);
  expect(instance).toEqual({
    ...untouched,
    [`instance/${OLD_MOD}.disabled`]: old,
    'instance/mods/CustomSkinLoader_Fabric-14.24.jar': expect.stringMatching(/^PK/),
    [`instance/${SETTINGS}`]: expect.stringContaining('KezLocal'),
    [`instance/config/${SETTINGS}`]: expect.stringContaining('KezLocal'),
  });
});
