import type { Rectangle } from 'electron';
import { browser } from './browser';
import type { Session } from './cdp';

export interface Target {
  session: Session;
  targetId: string;
}

export interface WindowState {
  bounds: Rectangle;
  shown: boolean;
  mode: 'normal' | 'minimized' | 'maximized' | 'fullscreen';
}

/** The place where a window's page is drawn. */
export interface Surface {
  readonly target: Promise<Target>;
  /** Applies the window's state. */
  apply(state: WindowState): void;
  /** Returns the state after the user's changes, if there is a user. */
  read(): Promise<WindowState | undefined>;
  /** Zooms the page, if the browser's own keys don't. */
  zoom?(factor: number): void;
}

/** Opens a window that is never shown. The page gets the size of the window's state. */
export function openHeadless(state: WindowState, deviceScaleFactor = 1): Surface {
  let size = '';
  let last = state;
  let magnified = 1;
  const apply = (state: WindowState) => {
    last = state;
    const { bounds } = state;
    const wanted = `${bounds.width}x${bounds.height}x${magnified}`;
    if (wanted === size) return;
    size = wanted;
    const metrics = {
      width: Math.round(bounds.width / magnified),
      height: Math.round(bounds.height / magnified),
      deviceScaleFactor: deviceScaleFactor * magnified,
      mobile: false,
    };
    target.then(
      ({ session }) => session.sendAndForget('Emulation.setDeviceMetricsOverride', metrics),
      () => {}, // it has closed
    );
  };
  const zoom = (factor: number) => {
    magnified = factor;
    apply(last);
  };
  const target = openTarget();
  apply(state);
  return { target, apply, read: async () => undefined, zoom };
}

async function openTarget(): Promise<Target> {
  const connection = await browser();
  const { targetId } = await connection.browser.send('Target.createTarget', {
    url: 'about:blank',
    newWindow: true,
  });
  return attach(targetId);
}

export async function attach(targetId: string): Promise<Target> {
  const connection = await browser();
  const { sessionId } = await connection.browser.send('Target.attachToTarget', {
    targetId,
    flatten: true,
  });
  return { session: connection.session(sessionId), targetId };
}
