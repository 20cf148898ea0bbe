import { expect, test, vi } from 'vitest';
import { windowWith } from './fixture';
import { app, BrowserWindow, protocol, screen, session } from './main';
import { noteReady, noteStart } from './ready';

// What fails in Electron must also fail here, so that tests notice it.

test('many functions fail until the program is ready', () => {
  const uses = [
    () => screen.getPrimaryDisplay(),
    () => session.defaultSession,
    () => new BrowserWindow().destroy(),
  ];
  noteStart();
  for (const use of uses) expect(use).toThrow('before the program is ready');
  expect(app.getLocale()).toBe('');
  noteReady();
  for (const use of uses) use();
  expect(app.getLocale()).not.toBe('');
  expect(() => protocol.registerSchemesAsPrivileged([])).toThrow('before the program is ready');
});

test('in a language without texts, the pages are English, but the system’s language is known', () => {
  vi.stubEnv('LANGUAGE', 'de_AT');
  noteReady();
  expect(app.getLocale()).toBe('en-US');
  expect(app.getPreferredSystemLanguages()[0]).toBe('de-AT');
  vi.unstubAllEnvs();
});

test('a window refuses fractions of pixels, and any use after it has closed', () => {
  const window = windowWith();
  const page = window.webContents;
  for (const x of [0.5, -0]) expect(() => window.setBounds({ x })).toThrow('no whole number');
  window.once('closed', () => expect(() => window.id).toThrow('destroyed'));
  window.destroy();
  expect([window.isDestroyed(), page.isDestroyed()]).toEqual([true, true]);
  expect(() => window.webContents).toThrow('Object has been destroyed');
  expect(() => page.send('news')).toThrow('Object has been destroyed');
});

test('a window that has closed hears no more of its page', () => {
  const window = windowWith();
  const page = window.webContents;
  window.once('ready-to-show', () => window.show());
  window.destroy();
  page.emit('first-paint');
});
