import { mkdir } from 'node:fs/promises';
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { updateConfig } from '../config/store';
import { freshUserData } from '../profile/freshUserData';
import { paths } from '../profile/paths';
import { setActiveScope } from '../profile/scope';
import { writeFileDurable } from '../storage/durable';
import {
  capture,
  followAnalyticsProfile,
  getAnalyticsOptOut,
  identifyUser,
  resetUser,
  setAnalyticsOptOut,
  startAnalytics,
  undoAnalyticsOptOut,
} from './analytics';

const sent = vi.hoisted(() => vi.fn());

vi.mock('../storage/durable', { spy: true });
vi.mock('posthog-node', () => ({
  PostHog: class {
    capture = ({ event }: { event: string }) => sent(event);
    alias = ({ distinctId }: { distinctId: string }) => sent(`alias ${distinctId}`);
    identify = () => {};
  },
}));
freshUserData();
beforeAll(() => {
  vi.stubEnv('POSTHOG_KEY', 'phc_test');
  vi.stubEnv('KEZ_ANALYTICS_DEV', '1');
});
beforeEach(() => void sent.mockClear());

const events = () => sent.mock.calls.flat();

test('an opt-out that can’t be stored still applies until the user opts in', async () => {
  capture('early');
  expect(events()).toEqual([]);
  await startAnalytics();
  expect(events()).toEqual(['early']);

  vi.mocked(writeFileDurable).mockRejectedValue(new Error('the disk is full'));
  await expect(setAnalyticsOptOut(true)).rejects.toThrow('full');
  vi.mocked(writeFileDurable).mockReset();
  capture('refused');
  await updateConfig((config) => ({ ...config, preferred_name: 'Ada' }));
  capture('refused');
  expect(events()).toEqual(['early']);

  await setAnalyticsOptOut(false);
  capture('late');
  expect(events()).toEqual(['early', 'late']);
});

test('a user who has opted out isn’t tracked during the sign-out', async () => {
  const account = '0f8fad5b-d9cb-469f-a165-70867728950e';
  setActiveScope(account);
  await updateConfig((config) => ({ ...config, analytics_opt_out: true }));
  await identifyUser(account);
  setActiveScope();
  await followAnalyticsProfile();
  capture('signed_out');
  resetUser();
  capture('alone');
  expect(events()).toEqual(['alone']);
});

test('analytics that are off stay off in the next profile, unless the user chose there', async () => {
  const [sam, ana] = [
    'aaaaaaaa-aaaa-4aaa-8aaa-aaaaaaaaaaaa',
    'bbbbbbbb-bbbb-4bbb-8bbb-bbbbbbbbbbbb',
  ];
  const open = async (scope?: string) => {
    setActiveScope(scope);
    const opened = followAnalyticsProfile();
    capture('opening');
    await opened;
    return getAnalyticsOptOut();
  };
  await open(ana);
  // Without an opt-out, accepting the terms isn't a choice.
  await undoAnalyticsOptOut();
  await open();
  await setAnalyticsOptOut(true);
  sent.mockClear();
  expect(await open(sam)).toBe(true);
  await open();
  expect(await open(ana)).toBe(true);
  expect(events()).toEqual([]);

  await open(sam);
  await undoAnalyticsOptOut();
  expect(await open()).toBe(true);
  expect(await open(sam)).toBe(false);
  await open();
  await setAnalyticsOptOut(false);
});

test('events of a profile with an unreadable choice are never sent', async () => {
  setActiveScope('7c9e6679-7425-40de-944b-e07fc1f90ae7');
  await mkdir(paths.configPath(), { recursive: true });
  await followAnalyticsProfile();
  capture('unknown');
  setActiveScope();
  await followAnalyticsProfile();
  capture('known');
  expect(events()).toEqual(['known']);
});

test('anonymous events join only the first account that signs in', async () => {
  await followAnalyticsProfile();
  for (const user of ['sam', 'ana', 'sam']) await identifyUser(user);
  expect(events()).toEqual(['alias sam', 'alias sam']);
  resetUser();
});
