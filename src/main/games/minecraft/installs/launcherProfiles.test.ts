import { mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import {
  existingProfileFiles,
  inOtherVersionKezDir,
  listFabricProfiles,
  markProfileSelected,
  upsertKezProfile,
} from './launcherProfiles';

const mcDir = join('/home/somebody', '.minecraft');
const now = new Date('2026-01-31T17:05:09.123Z');
const upsert = (document: Record<string, unknown>) =>
  upsertKezProfile(document, {
    mcDir,
    mcVersion: '1.21.1',
    versionId: 'fabric-loader-0.16.10-1.21.1',
    profileName: 'Kez 1.21.1',
    gameDir: join(mcDir, 'kez', '1.21.1'),
    now,
  });

test('an existing Kez profile is updated under any key, and keeps the player’s Java settings', () => {
  const old = { gameDir: ' kez/1.21.1/ ', created: 'long ago', javaArgs: '-Xmx4G', name: 'Mine' };
  const document = { profiles: { x: old, other: {} }, selectedProfile: 'other' };
  expect(upsert(document)).toBe('x');
  expect(document).toEqual({
    profiles: {
      x: {
        name: 'Kez 1.21.1',
        type: 'custom',
        created: 'long ago',
        lastUsed: '1970-01-01T00:00:00.000Z',
        lastVersionId: 'fabric-loader-0.16.10-1.21.1',
        gameDir: join(mcDir, 'kez', '1.21.1'),
        javaArgs: '-Xmx4G',
      },
      other: {},
    },
    selectedProfile: 'other',
  });
});

test('a profile of another version in the same folder stays as it is', () => {
  const other = { gameDir: 'kez/1.21.1', lastVersionId: 'fabric-loader-0.15.0-1.20.1' };
  const document = { profiles: { x: other } };
  expect(upsert(document)).toBe('kez-1.21.1');
  expect(document.profiles.x).toEqual(other);
  expect(document).not.toHaveProperty('selectedProfile');
  expect(markProfileSelected(document, 'gone', now)).toBe(false);
  expect(listFabricProfiles(document, mcDir).map(({ key }) => key)).toEqual(['kez-1.21.1']);
});

test.each([
  ['kez/1.20.1', true],
  ['kez/1.21.1', false],
  ['kez', false],
  ['kez/1.20.1/sub', false],
  ['kez/custom', false],
  ['', false],
])('%s is the folder of another version: %s', (folder, isOther) => {
  expect(inOtherVersionKezDir(mcDir, join(mcDir, folder), '1.21.1')).toBe(isOther);
});

test('the profile lists of both launchers are found, though they aren’t executable', async () => {
  const folder = await mkdtemp(join(tmpdir(), 'kez-'));
  onTestFinished(() => rm(folder, { recursive: true }));
  const files = ['launcher_profiles.json', 'launcher_profiles_microsoft_store.json'];
  for (const file of files) await writeFile(join(folder, file), '{}', { mode: 0o644 });
  expect(await existingProfileFiles(folder)).toEqual(files.map((file) => join(folder, file)));
});
