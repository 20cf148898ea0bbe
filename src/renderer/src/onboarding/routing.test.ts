import { expect, test } from 'vitest';
import { type Route, routeAfterAuth, type SignInIntent } from './routing';

const MINUTE = 60_000;
const DAY = 24 * 60 * MINUTE;

test.each<['new' | 'returning', boolean | null, number, SignInIntent, Route]>([
  ['returning', true, DAY, 'signin', 'complete-returning'],
  ['returning', false, DAY, 'signin', 'not-set-up'],
  ['returning', false, DAY, 'oauth', 'not-set-up'],
  ['returning', false, MINUTE, 'oauth', 'no-account'],
  ['returning', null, 5 * MINUTE, 'signin', 'not-set-up'],
  ['returning', null, DAY, 'signin', 'complete-returning'],
  ['returning', null, Number.NaN, 'signin', 'complete-returning'],
  ['new', true, 0, 'signup', 'welcome-existing'],
  ['new', false, 3 * DAY, 'oauth', 'setup'],
  ['new', null, 3 * DAY, 'oauth', 'welcome-existing'],
  ['new', null, 3 * DAY, null, 'welcome-existing'],
  ['new', null, 3 * DAY, 'signup', 'setup'],
  ['new', null, DAY, 'signin', 'setup'],
  ['new', null, Number.NaN, 'signin', 'setup'],
])(
  'a %s user (set up: %s, account %d ms old, intent %s) continues with %s',
  (mode, isSetUp, age, intent, route) => {
    const createdAt = Number.isNaN(age) ? 'soon' : new Date(Date.now() - age).toISOString();
    expect(routeAfterAuth(mode, isSetUp, createdAt, intent)).toBe(route);
  },
);
