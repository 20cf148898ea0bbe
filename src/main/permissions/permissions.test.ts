import { existsSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { app, session, type WebContents } from 'electron';
import { expect, test, vi } from 'vitest';
import type { PermissionKind } from '#shared/permissions';
import { admitPage } from '../ipc/pages';
import { freshUserData } from '../profile/freshUserData';
import { userDataRoot } from '../profile/scope';
import { LOGIN_ARG } from '../run/atLogin';
import { allowScreenCapture, grantPagePermissions } from '../windows/pagePermissions';
import { settingsUrlFor } from './access';
import { relaunchForResume, takeResume } from './resume';

freshUserData();

const MINUTE = 60_000;
const call = { kind: 'call', characterId: 'juk' };
const sharing = { kind: 'share-screen', characterId: 'juk' };

test.each<[string, number, unknown, unknown]>([
  ['a call', 9, { ...call, game: { gameId: 'chess' } }, call],
  [
    'a screen with its game',
    0,
    { ...sharing, game: { gameId: 'x', universeId: 7 } },
    { ...sharing, game: { gameId: 'x', universeId: 7 } },
  ],
  ['a screen whose game makes no sense', 0, { ...sharing, game: { gameId: '../x' } }, sharing],
  [
    'a game whose world makes no sense',
    0,
    { ...sharing, game: { gameId: 'x', universeId: -1 } },
    { ...sharing, game: { gameId: 'x' } },
  ],
  ['nothing that is too old', 11, call, null],
  ['nothing from the future', -2, call, null],
  ['nothing for a strange companion', 0, { ...call, characterId: '../juk' }, null],
])('continues with %s after a restart, once', (_what, minutesAgo, resume, taken) => {
  const file = join(userDataRoot(), 'permission-resume.json');
  writeFileSync(file, JSON.stringify({ resume, at: Date.now() - minutesAgo * MINUTE }));
  expect(takeResume()).toEqual(taken);
  expect(existsSync(file)).toBe(false);
  expect(takeResume()).toBeNull();
});

test('restarts with its window, even if this run began unseen at login', () => {
  const restart = vi.spyOn(app, 'relaunch').mockReturnValue();
  const quit = vi.spyOn(app, 'quit').mockReturnValue();
  vi.spyOn(process, 'argv', 'get').mockReturnValue(['Kez.exe', LOGIN_ARG, '--lang=it']);
  relaunchForResume({ kind: 'call', characterId: 'juk' });
  relaunchForResume({ kind: 'call', characterId: 'juk' });
  expect(restart.mock.calls).toEqual([[{ args: ['--lang=it'] }]]);
  expect(quit).toHaveBeenCalled();
  expect(takeResume()).toEqual(call);
});

const MODERN = 'x-apple.systempreferences:com.apple.settings.PrivacySecurity.extension';
const LEGACY = 'x-apple.systempreferences:com.apple.preference.security';

test.each<[PermissionKind, NodeJS.Platform, string, string | null]>([
  ['mic', 'darwin', '14.1', `${MODERN}?Privacy_Microphone`],
  ['screen', 'darwin', '', `${MODERN}?Privacy_ScreenCapture`],
  ['screen', 'darwin', '12.7', `${LEGACY}?Privacy_ScreenCapture`],
  ['mic', 'win32', '', 'ms-settings:privacy-microphone'],
  ['screen', 'win32', '', null],
  ['mic', 'linux', '', null],
])('finds the settings for %s on %s %s', (kind, platform, version, url) => {
  expect(settingsUrlFor(kind, platform, version)).toBe(url);
});

test('only our own page gets the microphone, and nothing beyond what the program uses', () => {
  const { defaultSession } = session;
  const onRequest = vi.spyOn(defaultSession, 'setPermissionRequestHandler');
  const onCheck = vi.spyOn(defaultSession, 'setPermissionCheckHandler');
  grantPagePermissions();
  const [request] = onRequest.mock.calls[0] ?? [];
  const [check] = onCheck.mock.calls[0] ?? [];

  const pageAt = (url: string) => ({ mainFrame: { url }, once() {} }) as unknown as WebContents;
  const ours = pageAt('file:///kez.html');
  admitPage(ours, 'file:///kez.html');
  const isGranted = (
    page: WebContents,
    permission: string,
    isMainFrame = true,
    media = 'audio',
  ) => {
    const asked = { mediaType: media as 'audio', mediaTypes: [media as 'audio'] };
    const details = { ...asked, isMainFrame, requestingUrl: page.mainFrame.url };
    const answer = vi.fn();
    const isAllowed = check?.(page, permission as 'media', '', details);
    request?.(page, permission as 'media', answer, details);
    expect(answer.mock.calls).toEqual([[isAllowed]]);
    return answer.mock.calls[0]?.[0];
  };
  expect(isGranted(ours, 'media')).toBe(true);
  expect(isGranted(ours, 'media', false)).toBe(false);
  expect(isGranted(ours, 'media', true, 'video')).toBe(false);
  expect(isGranted(ours, 'geolocation')).toBe(false);
  expect(isGranted(pageAt('file:///kez.html'), 'media')).toBe(false);

  const canCapture = (isMainFrame = true) =>
    isGranted(ours, 'display-capture', isMainFrame, 'video');
  expect(canCapture()).toBe(false);
  allowScreenCapture(ours);
  expect([canCapture(false), canCapture(), canCapture()]).toEqual([false, true, false]);
});
