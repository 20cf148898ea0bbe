import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { freshUserData } from '../profile/freshUserData';
import { userDataRoot } from '../profile/scope';
import { recordLaunch } from './installMarker';

freshUserData();

test.each([
  ['fresh', ['session.json', 'logs']],
  ['upgrade', ['session.json', 'device-id.json']],
])('a first launch counts as %s if the folder contains %j', (kind, entries) => {
  for (const name of entries) mkdirSync(join(userDataRoot(), name));
  expect(recordLaunch(userDataRoot(), '1.2.3')).toBe(kind);
  const text = readFileSync(join(userDataRoot(), 'install-marker.json'), 'utf8');
  expect(JSON.parse(text)).toMatchObject({ kind, first_version: '1.2.3' });
  expect(recordLaunch(userDataRoot(), '1.2.4')).toBe('seen');
});

test('continues if the marker can’t be written', () => {
  const file = join(userDataRoot(), 'file');
  writeFileSync(file, '');
  expect(recordLaunch(join(file, 'folder'), '1.2.3')).toBe('unrecorded');
});
