import { realpathSync } from 'node:fs';
import { connect } from 'node:net';
import { join } from 'node:path';
import type { Protocol } from 'devtools-protocol';
import { browser, profileFolder } from './browser';
import { attach, type Surface, type Target, type WindowState } from './surface';

type Bounds = Protocol.Browser.Bounds;
type Opened = Target & { windowId: number };

let last = 0;

/** Opens a window without browser controls on the user's display. A hidden one is minimised. */
export function openOnDisplay(state: WindowState): Surface {
  const opened = open();
  let current = 'normal';
  let changes = Promise.resolve();

  const set = async (bounds: Bounds) => {
    const { session, windowId } = await opened;
    await session.send('Browser.setWindowBounds', { windowId, bounds });
  };
  // Chromium changes the bounds or state only of a normal window.
  const change = async ({ bounds, shown, mode }: WindowState) => {
    const wanted = shown ? mode : 'minimized';
    if (current !== 'normal' && current !== wanted) await set({ windowState: 'normal' });
    if (wanted === 'normal') {
      const { x: left, y: top, width, height } = bounds;
      await set({ left, top, width, height });
    } else if (current !== wanted) await set({ windowState: wanted });
    current = wanted;
  };
  const apply = (state: WindowState) => {
    changes = changes.then(() => change(state)).catch(() => {}); // the user has closed it
  };
  apply(state);

  return {
    target: opened,
    apply,
    read: async () => {
      await changes;
      const { session, windowId } = await opened;
      const found = await session
        .send('Browser.getWindowBounds', { windowId })
        .catch(() => undefined); // the window has just closed
      if (!found) return undefined;
      const { bounds } = found;
      const { left: x = 0, top: y = 0, width = 0, height = 0, windowState = 'normal' } = bounds;
      const shown = windowState !== 'minimized' || current !== 'minimized';
      current = windowState;
      return { bounds: { x, y, width, height }, shown, mode: windowState };
    },
  };
}

/**
 * Opens a window without browser controls. Only Chromium's command line can do that, so send one
 * through the socket, like a second launch does.
 */
async function open(): Promise<Opened> {
  const { browser: root } = await browser();
  const url = `data:text/html,#${process.pid}-${++last}`;
  const created = new Promise<string>((resolve) => {
    root.on('Target.targetCreated', ({ targetInfo }) => {
      if (targetInfo.url === url) resolve(targetInfo.targetId);
    });
  });
  const socket = connect(realpathSync(join(profileFolder(), 'SingletonSocket')));
  // The last switch hides Chromium's warning about running as root.
  const launch = ['chromium', `--app=${url}`, '--test-type'];
  socket.end(['START', process.cwd(), ...launch].join('\0'));
  const target = await attach(await created);
  return { ...target, ...(await target.session.send('Browser.getWindowForTarget')) };
}
