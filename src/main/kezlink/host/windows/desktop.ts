import { join } from 'node:path';
import { Worker } from 'node:worker_threads';
import { type BrowserWindow, screen } from 'electron';
import { clamp } from '#shared/numbers';
import type { Desktop, DesktopPress } from '../desktop';
import type { FromMouseThread } from './mouseThread';
import { getDoubleClickTime, postThreadMessage, primaryMonitor } from './system';
import {
  attachRoom,
  faultsOfRoom,
  fillDisplay,
  isCovered,
  isShellUp,
  releaseRoom,
} from './wallpaper';

const QUIT = 0x0012;

const handleOf = (window: BrowserWindow) =>
  Number(window.getNativeWindowHandle().readBigUInt64LE());

export function openWindowsDesktop(): Desktop {
  return {
    doubleClickMs: clamp(getDoubleClickTime() || 500, 200, 900),
    isUp: isShellUp,
    attach: async (window) => {
      const attached = attachRoom(handleOf(window), primaryMonitor().bounds);
      window.showInactive();
      return attached;
    },
    fit: (window) => fillDisplay(handleOf(window), primaryMonitor().bounds),
    faultsOf: (window) => faultsOfRoom(handleOf(window), primaryMonitor().bounds),
    hiding: () => ({ window: isCovered(primaryMonitor().workArea) }),
    watchPresses,
    // The mouse thread receives every press on the desktop.
    setHitAreas: () => {},
    leave: (window) => {
      // Hide it first, because outside of the desktop it would briefly cover everything.
      window.hide();
      releaseRoom(handleOf(window));
    },
  };
}

function watchPresses(onPress: (press: DesktopPress) => void): void {
  const thread = new Worker(join(import.meta.dirname, 'mouseThread.js'));
  thread.on('message', (message: FromMouseThread) => {
    if ('thread' in message) {
      // The thread waits for system messages. Without this, the process couldn't exit.
      process.once('exit', () => void postThreadMessage(message.thread, QUIT, 0, 0));
      return;
    }
    const { kind, x, y, t } = message;
    onPress({ kind, ...screen.screenToDipPoint({ x, y }), t });
  });
}
