/*
 * Checks how a package's tag and version together settle its channel, and which channels may send
 * analytics. Each row is resolved twice, as a package and as a development build, which is 'dev'
 * whatever its tag.
 */
import { expect, test } from 'vitest';
import {
  analyticsSendAllowed,
  devAnalyticsFlag,
  parseBakedChannel,
  resolveChannel,
} from './buildChannel';

// Text after "+" is no prerelease, so "1.2.3+beta-5" stays stable. Where tag and version disagree,
// the less public channel wins.
test.each([
  ['kez-channel=stable', '1.2.3', 'stable'],
  ['kez-channel=stable\n', '1.2.3+beta-5', 'stable'],
  ['kez-channel=stable', '1.2.3-beta.1', 'beta'],
  ['kez-channel=stable', '1.2.3-rc.1', 'test'],
  ['kez-channel=beta', '1.2.3-beta.1', 'beta'],
  ['kez-channel=beta', '1.2.3', 'test'],
  ['kez-channel=test', '1.2.3', 'test'],
  ['kez-channel=Stable', '1.2.3', 'test'],
  ['stable', '1.2.3', 'test'],
  [undefined, '1.2.3', 'test'],
])('a package tagged %j of version %s is of the channel %s', (tag, version, channel) => {
  const baked = parseBakedChannel(tag);
  expect(resolveChannel({ packaged: true, baked, version })).toBe(channel);
  expect(resolveChannel({ packaged: false, baked, version })).toBe('dev');
});

test('only released channels send analytics, unless a developer asks for it', () => {
  const senders = (flag: string | undefined) =>
    (['dev', 'test', 'beta', 'stable'] as const).filter((channel) =>
      analyticsSendAllowed(channel, devAnalyticsFlag({ KEZ_ANALYTICS_DEV: flag })),
    );
  expect(senders(undefined)).toEqual(['beta', 'stable']);
  expect(senders('yes')).toEqual(['beta', 'stable']);
  // The flag is trimmed and lowercased before it is compared.
  expect(senders(' TRUE ')).toEqual(['dev', 'test', 'beta', 'stable']);
  expect(senders('1')).toHaveLength(4);
});
