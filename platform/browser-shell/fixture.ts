import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { BrowserWindow as ElectronWindow, WebPreferences } from 'electron';
import { afterAll, afterEach, beforeAll, vi } from 'vitest';
import { browser, endBrowser } from './browser';
import { app, BrowserWindow } from './main';

const folder = mkdtempSync(join(tmpdir(), 'browser-shell-'));
app.setPath('userData', join(folder, 'data'));
app.on('window-all-closed', () => {}); // the program goes on

vi.setConfig({ testTimeout: 20_000 });
beforeAll(() => void browser());
afterEach(() => {
  for (const window of BrowserWindow.getAllWindows()) window.destroy();
});
afterAll(async () => {
  await endBrowser();
  rmSync(folder, { recursive: true });
});

/** Writes a file beside the pages of the test and gives its path. */
export function file(name: string, content: string | Buffer): string {
  const path = join(folder, name);
  writeFileSync(path, content);
  return path;
}

/** A window whose bridge script is the given text. */
export function windowWith(preload = '', preferences: WebPreferences = {}): ElectronWindow {
  const script = file('preload.cjs', preload);
  const window = new BrowserWindow({ webPreferences: { preload: script, ...preferences } });
  return window as unknown as ElectronWindow;
}
