/*
 * Checks three stages of showing a startup popup: whether a feed entry is accepted, where its
 * frame may navigate, and which response headers are dropped so that its page can be framed. Most
 * cases vary an entry or URL that would pass as it stands, so a failing row points at one rule.
 */
import { expect, test } from 'vitest';
import { coerceStartupPopup } from './popupEntry';
import { withoutFramingRules } from './popupFrame';
import { routeSubframeNavigation } from './popupUrls';

const SITE = 'https://site.example';
const PAGE = `${SITE}/popup/spring`;
const origins = [SITE];
/**
 * The tested limits lie close to these values: 1.1.9 is also a `maxVersion`, and `now` is midnight
 * UTC, one day from both valid times below.
 */
const setting = { appVersion: '1.1.9', now: Date.parse('2026-06-01'), origins };

// `null` means that the entry is refused; an object holds what the result has besides `id` and
// `url`. In the last two rows, 120.4 becomes 120, but 119.6 isn't rounded up to 120: the width is
// dropped, and the height of 500 goes with it.
test.each<[name: string, entry: object, taken: object | null]>([
  ['a trimmed id', { id: '  spring  ' }, {}],
  ['an id that is too long', { id: 'x'.repeat(201) }, null],
  ['a page with a user name', { url: 'https://me@site.example/popup/spring' }, null],
  ['an action as a page', { url: `${SITE}/popup/_action/chatgpt-plan` }, null],
  ['a page beside the folder', { url: `${SITE}/popupx` }, null],
  ['a page that leaves the folder', { url: `${SITE}/popup/../login` }, null],
  ['a page of another site', { url: 'https://other.example/popup/spring' }, null],
  ['versions that fit', { minVersion: 'V1.1.0', maxVersion: ' v1.1.9' }, {}],
  ['a newer version', { minVersion: 'v1.2.0' }, null],
  ['an older version', { maxVersion: '1.1.8' }, null],
  ['an invalid version', { minVersion: 1 }, null],
  ['a time in the future', { until: '2026-06-02T00:00:00Z' }, {}],
  ['a time in the past', { until: '2026-05-31' }, null],
  ['an invalid time', { until: 'soon' }, null],
  ['an unknown condition', { skipIf: 'rainy' }, null],
  ['a size', { width: 120.4, height: 500 }, { width: 120, height: 500 }],
  ['half a size', { width: 119.6, height: 500 }, {}],
])('checks a feed entry with %s', (_name, entry, taken) => {
  const popup = coerceStartupPopup({ id: 'spring', url: PAGE, ...entry }, setting);
  expect(popup).toEqual(taken && { id: 'spring', url: PAGE, ...taken });
});

test('a build without a valid version ignores entries with version limits', () => {
  const entry = { id: 'spring', url: PAGE };
  const odd = { ...setting, appVersion: 'nightly' };
  expect(coerceStartupPopup(entry, odd)).toEqual(entry);
  expect(coerceStartupPopup({ ...entry, minVersion: '1.0.0' }, odd)).toBeNull();
});

// The last two columns are the routes from a popup page and from elsewhere. The query isn't part
// of the compared path, so `?from=card` does no harm, but a trailing slash makes the action
// "chatgpt-plan/", which is unknown and blocked.
test.each([
  [`${SITE}/popup/_action/chatgpt-plan?from=card`, { action: 'chatgpt-plan' }, 'block'],
  [`${SITE}/popup/_action/chatgpt-plan/`, 'block', 'block'],
  ['about:blank', 'allow', 'allow'],
  [`${SITE}/popup/more`, 'allow', 'allow'],
  ['https://other.example/', 'external', 'block'],
  ['file:///etc/passwd', 'external', 'block'],
])('allows, opens or blocks a frame that navigates to %s', (url, fromPopup, fromElsewhere) => {
  expect(routeSubframeNavigation(url, PAGE, origins)).toEqual(fromPopup);
  // An empty `fromUrl` can't be parsed, so it never counts as a popup page.
  expect(routeSubframeNavigation(url, '', origins)).toEqual(fromElsewhere);
});

// Names match in any case but must match whole, so `frame-ancestorsx` stays. A policy left without
// rules disappears, and so does a header left without policies.
test('only the rules against framing are removed from a popup page’s headers', () => {
  const headers = {
    'x-frame-options': ['DENY'],
    'content-security-policy': [
      "default-src 'self'; Frame-Ancestors 'none'; frame-ancestorsx 1",
      "frame-ancestors 'none'",
    ],
    'Set-Cookie': ['a=1', 'b=2'],
  };
  expect(withoutFramingRules(headers)).toEqual({
    'content-security-policy': ["default-src 'self'; frame-ancestorsx 1"],
    'Set-Cookie': ['a=1', 'b=2'],
  });
  const only = { 'Content-Security-Policy': ["frame-ancestors 'none'"] };
  expect(withoutFramingRules(only)).toEqual({});
});
