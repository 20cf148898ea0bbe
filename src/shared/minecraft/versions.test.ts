import { expect, test } from 'vitest';
import type { McInstall } from './installs';
import {
  anyMcInstallReady,
  compareMcVersions,
  installableMcVersions,
  MC_JOINABLE,
  MC_RANGE_VARS,
  mcInstallReadyVersion,
  mcVersionSpans,
  selectTargetMcVersion,
  supportedVersions,
  worldTooNewForKez,
} from './versions';

const libraries = '../../../packs/minecraft/node_modules';

test('supports the same versions as the library of the bot', async () => {
  const library = await import(`${libraries}/minecraft-protocol/src/version.js`);
  // The bot itself starts with 1.8.
  expect(['1.7', ...supportedVersions]).toEqual(library.default.supportedVersions);

  const { default: table } = await import(
    `${libraries}/minecraft-data/minecraft-data/data/pc/common/protocolVersions.json`
  );
  const protocols = new Map<string, number>();
  for (const { minecraftVersion, version, usesNetty } of table.toReversed()) {
    if (usesNetty) protocols.set(minecraftVersion, version);
  }
  const spoken = supportedVersions.map((version) => protocols.get(version));
  const joinable = [...protocols.keys()].filter(
    (version) => /^\d+(\.\d+)+$/.test(version) && spoken.includes(protocols.get(version)),
  );
  expect(MC_JOINABLE).toEqual(joinable.toSorted(compareMcVersions));
});

test('orders versions by their numbers', () => {
  expect(['26.1', '1.10', '1.21.11', '1.9'].toSorted(compareMcVersions)).toEqual([
    '1.9',
    '1.10',
    '1.21.11',
    '26.1',
  ]);
  expect(compareMcVersions('1.20', '1.20.0')).toBe(0);
});

test('installs the requested version if possible, and otherwise the newest', () => {
  expect(installableMcVersions.at(-1)).toBe('1.14.4');
  expect(['1.20.1', '1.13.2', '26.3', undefined].map(selectTargetMcVersion)).toEqual([
    '1.20.1',
    '26.1',
    '26.1',
    '26.1',
  ]);
});

const install: McInstall = {
  id: 'vanilla',
  kind: 'vanilla',
  label: 'Minecraft',
  path: '/minecraft',
  mc_version: null,
  loader: 'fabric',
  loader_version: null,
  csl_installed: true,
  csl_version: null,
  kez_enabled: true,
  compatibility: 'full',
};

test.each<[Partial<McInstall>, string | null]>([
  [{ mc_version: '1.21.10' }, '1.21.10'],
  [{ mc_version: null }, null],
  [{ compatibility: 'limited' }, null],
  [{ mc_version: '1.20.1', loader: 'forge' }, null],
  [{ mc_version: '1.20.1', csl_installed: false }, null],
  [{ fabric_mc_versions: ['1.21.10', '1.21.9', '1.20.1'] }, '1.21.9'],
  // If the launcher's profiles could be read, nothing else counts.
  [{ loader: null, kez_ready_versions: ['1.21.10', '1.21.4', '26.1'] }, '1.21.4'],
  [{ kez_ready_versions: [] }, null],
  [{ kez_ready_versions: ['1.21.10'] }, null],
])('an install with %j is ready for %s', (change, version) => {
  expect(mcInstallReadyVersion({ ...install, ...change })).toBe(version);
  const installs = [
    { ...install, loader: null },
    { ...install, ...change },
  ];
  expect(anyMcInstallReady(installs)).toEqual(version && { install: installs[1], version });
});

test('tells which versions companions can join', () => {
  expect(MC_RANGE_VARS).toEqual({ oldest: '1.8', newest: '26.1.2', recommended: '26.1' });
  expect(mcVersionSpans((from, to) => `${from}–${to}`)).toEqual([
    '1.8–1.8.9',
    '1.9.3–1.10.2',
    '1.11.1, 1.11.2',
    '1.12.2',
    '1.13.2',
    '1.14.4',
    '1.15.2',
    '1.16.4, 1.16.5',
    '1.17.1',
    '1.18.2–26.1.2',
  ]);
  const worlds = ['Paper 26.2', '27.1', '26.1.2', '1.21.11', '26w14a', ''];
  expect(worlds.filter(worldTooNewForKez)).toEqual(['Paper 26.2', '27.1']);
});
