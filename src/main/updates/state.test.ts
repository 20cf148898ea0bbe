import { writeFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { freshUserData } from '../profile/freshUserData';
import { paths } from '../profile/paths';
import { measuredInstallSeconds, updateState } from './state';

freshUserData();

test('damaged parts of the record are dropped', async () => {
  expect(await updateState.read()).toEqual({ version: 1, lastSeenVersion: null, pending: null });
  const stored = {
    version: 3,
    lastSeenVersion: '',
    pending: { version: '1.5.0', changelog: '', brief: 'true' },
    installTiming: { startedAt: 1, fromVersion: '1.4.0', progressWindow: 'yes' },
    installSeconds: [0, 30, 90_000, 45, 50, 60, 70, 80],
    colour: 'red',
  };
  writeFileSync(paths.updateStatePath(), JSON.stringify(stored));
  expect(await updateState.read()).toEqual({
    version: 1,
    lastSeenVersion: null,
    pending: { version: '1.5.0', changelog: '' },
    installTiming: { startedAt: 1, fromVersion: '1.4.0' },
    installSeconds: [45, 50, 60, 70, 80],
  });
  for (const pending of [
    { version: '', changelog: '' },
    { version: '1.5.0', changelog: 5 },
  ]) {
    writeFileSync(paths.updateStatePath(), JSON.stringify({ pending }));
    expect((await updateState.read()).pending).toBeNull();
  }
});

test.each([
  ['a new version has started', '1.4.0', 41_400, 41],
  ['the old version has started again', '1.5.0', 41_400, null],
  ['the computer was off during the update', '1.4.0', 31 * 60_000, null],
])(
  'an installation is timed only if the new version starts soon: %s',
  (_when, fromVersion, took, seconds) => {
    expect(measuredInstallSeconds({ startedAt: 1000, fromVersion }, '1.5.0', 1000 + took)).toBe(
      seconds,
    );
  },
);
