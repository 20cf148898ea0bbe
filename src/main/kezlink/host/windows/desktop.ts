import { join } from 'node:path';
import { Worker } from 'node:worker_threads';
import { type BrowserWindow, type Rectangle, screen } from 'electron';
import { clamp } from '#shared/numbers';
import type { Desktop, DesktopPress } from '../desktop';
import type { FromMouseThread } from './mouseThread';
import { getDoubleClickTime, postThreadMessage, type Rect } from './system';
import { attachRoom, faultsOfRoom, isCovered, isShellUp, releaseRoom } from './wallpaper';

const QUIT = 0x0012;

/** Windows counts in the display's own pixels. */
function physical(area: Rectangle): Rect {
  const { x, y, width, height } = screen.dipToScreenRect(null, area);
  return { left: x, top: y, right: x + width, bottom: y + height };
}
const display = () => physical(screen.getPrimaryDisplay().bounds);
const handleOf = (window: BrowserWindow) =>
  Number(window.getNativeWindowHandle().readBigUInt64LE());

export function openWindowsDesktop(): Desktop {
  return {
    doubleClickMs: clamp(getDoubleClickTime() || 500, 200, 900),
    isUp: isShellUp,
    attach: async (window) => {
      const attached = attachRoom(handleOf(window), display());
      window.showInactive();
      return attached;
    },
    faultsOf: (window) => faultsOfRoom(handleOf(window), display()),
    hiding: () => ({ window: isCovered(physical(screen.getPrimaryDisplay().workArea)) }),
    watchPresses,
    // Every press on the desktop is heard.
    setHitAreas: () => {},
    leave: (window) => {
      // Out of the desktop it would lie over everything for a moment.
      window.hide();
      releaseRoom(handleOf(window));
    },
  };
}

function watchPresses(hear: (press: DesktopPress) => void): void {
  const thread = new Worker(join(import.meta.dirname, 'mouseThread.js'));
  thread.on('message', (message: FromMouseThread) => {
    if ('thread' in message) {
      // It waits for messages of the system, and the process would wait for it.
      process.once('exit', () => void postThreadMessage(message.thread, QUIT, 0, 0));
      return;
    }
    const { kind, x, y, t } = message;
    hear({ kind, ...screen.screenToDipPoint({ x, y }), t });
  });
}
