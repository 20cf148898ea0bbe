// @vitest-environment happy-dom
import { EventEmitter } from 'node:events';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';

const ipc = vi.hoisted(() => ({ invoke: vi.fn(), on: vi.fn() }));
vi.mock('electron', () => ({ ipcRenderer: ipc }));

const pushes = new EventEmitter();
const push = (channel: string, payload?: unknown) => pushes.emit(channel, {}, payload);
const element = (id: string) => document.getElementById(id) as HTMLButtonElement;
const shown = () => [
  element('update-status').textContent,
  element('update').hidden || element('update').disabled ? null : element('update').textContent,
];

/** Loads the page of an installed program, with its update events. */
beforeEach(async () => {
  vi.useFakeTimers();
  vi.resetModules();
  pushes.removeAllListeners();
  ipc.on.mockImplementation((channel, listener) => pushes.on(channel, listener));
  ipc.invoke.mockReset().mockResolvedValue({ ok: true });
  Object.assign(document.body.dataset, { language: 'en', version: '1.0.0', packaged: '' });
  document.body.innerHTML = `
    <p id="update-status"></p><button id="update"></button><progress id="update-progress" max="100">
    </progress><button id="normal-start"></button><button id="reset"></button>
    <div id="confirmation"><button id="keep"></button><button id="confirm-reset"></button></div>
    <button id="open-logs"></button><p id="outcome"></p>`;
  await import('./safeMode');
  window.dispatchEvent(new Event('DOMContentLoaded'));
});
afterEach(() => void vi.useRealTimers());

test('leads from the update check through the download to the restart', () => {
  expect(ipc.invoke).toHaveBeenLastCalledWith('safe-mode:action', 'check');
  expect(shown()).toEqual(['Checking for updates...', null]);
  push('app:update-available', { latestVersion: '1.0.$&' });
  expect(shown()).toEqual(['Kez 1.0.$& is available.', 'Download update']);
  element('update').click();
  expect(ipc.invoke).toHaveBeenLastCalledWith('safe-mode:action', 'download');
  push('app:update-progress', { percent: 41.6 });
  expect(shown()).toEqual(['Downloading the update... 42%', null]);
  push('app:update-downloaded', {});
  push('app:update-error');
  expect(shown()).toEqual(['The update is ready.', 'Restart to update']);
});

test('says so if the update server does not answer, and accepts a late answer', () => {
  vi.advanceTimersByTime(30_000);
  expect(shown()[0]).toMatch(/^No answer from the update server yet/);
  push('app:update-not-available');
  expect(shown()).toEqual(["You're on the latest version (1.0.0).", 'Check for updates']);
});

test('shows an error if the program refuses the download', async () => {
  push('app:update-available', { latestVersion: 2 });
  ipc.invoke.mockRejectedValue(new Error('no'));
  element('update').click();
  await expect.poll(() => shown()[0]).toMatch(/^Couldn't check/);
});

test('offers the restart again if the program does not restart', () => {
  push('app:update-downloaded', {});
  element('update').click();
  expect(shown()[1]).toBeNull();
  vi.advanceTimersByTime(20_000);
  expect(shown()).toEqual(['The update is ready.', 'Restart to update']);
});
