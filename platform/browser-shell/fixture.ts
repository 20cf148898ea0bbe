import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { BrowserWindow as ElectronWindow, WebPreferences } from 'electron';
import { afterAll, afterEach, beforeAll, vi } from 'vitest';
import { browser, endBrowser } from './browser';
import { app, BrowserWindow, protocol } from './main';

const folder = mkdtempSync(join(tmpdir(), 'browser-shell-'));
app.setPath('userData', join(folder, 'data'));
app.on('window-all-closed', () => {}); // keep the program running

vi.setConfig({ testTimeout: 20_000 });
beforeAll(() => void browser());
afterEach(() => {
  for (const window of BrowserWindow.getAllWindows()) window.destroy();
});
afterAll(async () => {
  await endBrowser();
  rmSync(folder, { recursive: true });
});

/** Writes a file beside the test's pages, and returns its path. */
export function file(name: string, content: string | Buffer): string {
  const path = join(folder, name);
  writeFileSync(path, content);
  return path;
}

const served = new Map<string, { content: string | Buffer; headers: Record<string, string> }>();
const scheme = 'kez-test';
protocol.registerSchemesAsPrivileged([
  { scheme, privileges: { standard: true, supportFetchAPI: true, corsEnabled: true } },
]);
protocol.handle(scheme, ({ url }) => {
  const found = served.get(url);
  if (!found) return Response.error();
  const body = typeof found.content === 'string' ? found.content : new Uint8Array(found.content);
  return new Response(body, { headers: found.headers });
});

/** Serves content at an address of the program's own scheme, and returns that address. */
export function serve(name: string, content: string | Buffer, headers = {}): string {
  const url = `${scheme}://shelf/${name}`;
  served.set(url, { content, headers: { 'Content-Type': 'text/html', ...headers } });
  return url;
}

/** Opens a window with the given text as its bridge script. */
export function windowWith(preload = '', preferences: WebPreferences = {}): ElectronWindow {
  const script = file('preload.cjs', preload);
  const window = new BrowserWindow({ webPreferences: { preload: script, ...preferences } });
  return window as unknown as ElectronWindow;
}
