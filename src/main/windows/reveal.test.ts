import type { BrowserWindow } from 'electron';
import { beforeEach, expect, test, vi } from 'vitest';
import { isHiddenAtLogin, noteLoginLaunch } from '../run/atLogin';
import { nameWindow } from './named';
import { beforeFirstOpening, reopenMainWindowWith, revealMainWindow } from './reveal';

/** A fake window that records the calls to it. */
function fakeWindow({ minimized = false, visible = false } = {}) {
  const done: string[] = [];
  let close = () => {};
  const note = (name: string) => () => void done.push(name);
  const window = {
    isMinimized: () => minimized,
    isVisible: () => visible,
    once: (_event: string, listener: () => void) => {
      close = listener;
    },
    restore: note('restore'),
    show: note('show'),
    focus: note('focus'),
    setOpacity() {},
  };
  nameWindow('main', window as unknown as BrowserWindow);
  return { done, close: () => close() };
}

const open = vi.fn();
beforeEach(() => void open.mockReset());

test('who asks while the program starts gets its first window, later a new one', () => {
  revealMainWindow('second_launch');
  reopenMainWindowWith(open);
  const first = fakeWindow();
  revealMainWindow('dock');
  expect(first.done).toEqual(['show', 'focus']);
  expect(open).not.toHaveBeenCalled();
  first.close();
  revealMainWindow('dock');
  expect(open).toHaveBeenCalledOnce();
});

test('a minimised window comes back, from the Dock by itself', () => {
  const window = fakeWindow({ minimized: true });
  revealMainWindow('dock');
  expect(window.done).toEqual([]);
  revealMainWindow('second_launch');
  expect(window.done).toEqual(['restore']);
});

test('a start at login shows its window to whoever asks, by the Dock too', () => {
  noteLoginLaunch(true);
  revealMainWindow('dock');
  expect(isHiddenAtLogin()).toBe(false);
});

test('an update may go before the first window that a user opens after the login', async () => {
  const window = fakeWindow();
  let takes = true;
  beforeFirstOpening(async () => takes);
  const open = () => {
    noteLoginLaunch(true);
    revealMainWindow('second_launch');
  };
  open();
  await new Promise(setImmediate);
  expect(window.done).toEqual([]);
  takes = false;
  open();
  await expect.poll(() => window.done).toEqual(['show', 'focus']);
});
