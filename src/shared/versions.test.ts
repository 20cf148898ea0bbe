import { expect, test } from 'vitest';
import {
  applyMinSupported,
  baseDiff,
  clean,
  deriveLevel,
  isPrereleaseVersion,
  normalizeApply,
  parseMinSupported,
  shouldShowWhatsNew,
} from './versions';

test.each([
  ['v1.2.3', '1.2.3'],
  ['V1.2.3', '1.2.3'],
  ['1.2.3-beta.1', '1.2.3-beta.1'],
  ['1.2', '1.2.0'],
  ['1.2-beta', '1.2.0'],
  ['release 4', '4.0.0'],
  ['soon', null],
  ['', null],
  [4, null],
])('%j is understood as %j', (raw, version) => {
  expect(clean(raw)).toBe(version);
});

test.each([
  ['1.2.3', '1.2.3', null],
  ['1.2.3-beta.1', '1.2.3-beta.2', 'patch'],
  ['1.2.0-beta.1', '1.2.0', 'patch'],
  ['2.0.0-rc.1', '2.0.0', 'patch'],
  ['1.2.3', '1.2.4', 'patch'],
  ['1.2.3', '1.3.0-beta.1', 'minor'],
  ['1.2.3', '2.0.0', 'major'],
])('the difference between %s and %s is %j', (from, to, step) => {
  expect(baseDiff(from, to)).toBe(step);
});

test('an optional update becomes mandatory below the minimum version, if that is valid', () => {
  expect(applyMinSupported('optional', '1.0.0', ' v1.2.0 ')).toBe('mandatory');
  expect(applyMinSupported('optional', '1.2.0', 'v1.2.0')).toBe('optional');
  expect(applyMinSupported('none', '1.0.0', '1.2.0')).toBe('none');
  expect(applyMinSupported('mandatory', '1.2.0', '1.0.0')).toBe('mandatory');
  for (const wrong of ['1.2', 'latest', 12, undefined]) {
    expect(parseMinSupported(wrong)).toBeNull();
    expect(applyMinSupported('optional', '1.0.0', wrong)).toBe('optional');
  }
});

test('what’s new is shown after an update, but not at the first start', () => {
  expect(shouldShowWhatsNew('1.2.3', 'v1.2.4')).toBe(true);
  expect(shouldShowWhatsNew(null, '1.2.4')).toBe(false);
});

test.each([
  ['1.4.2', '1.4.3', 'mandatory'],
  ['1.4.2', '1.4.3-beta.1', 'mandatory'],
  ['1.4.2', '1.5.0', 'optional'],
  ['1.4.2', '2.0.0', 'optional'],
  ['1.4.2', '1.4.2', 'none'],
  ['1.5.0', '1.4.9', 'none'],
  ['1.5.0', 'soon', 'none'],
])('from %s to %s, an update is %j', (from, to, level) => {
  expect(deriveLevel(from, to)).toBe(level);
});

test('pre-releases are recognised, and an update is applied at once only for "now"', () => {
  expect(['1.2.3-beta.1', ' v1.2.3-rc.1', '1.2.3', 'beta'].map(isPrereleaseVersion)).toEqual([
    true,
    true,
    false,
    false,
  ]);
  expect(['now', 'NOW', undefined].map(normalizeApply)).toEqual([
    'now',
    'on-restart',
    'on-restart',
  ]);
});
