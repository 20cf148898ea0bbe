import { inside } from '../../kezlink/host/geometry';
import type { WindowInfo } from '../helper/protocol';

export const VISIBLE_ALPHA = 0.01;

/**
 * Returns the shared window and what hangs on it, from front to back: sheets, dialogs and menus. A
 * usual window with a title is another one, whatever its size.
 */
export function sharedWindows(windows: readonly WindowInfo[], windowId: number): WindowInfo[] {
  const shared = windows.find(({ id }) => id === windowId);
  if (!shared) return [];
  const own = windows.filter(({ pid, alpha }) => pid === shared.pid && alpha > VISIBLE_ALPHA);
  /** What hangs on a window lies in front of it. */
  const carrierOf = (at: number) =>
    own.slice(at).find((window) => window === shared || (window.layer === 0 && window.title));
  return own.filter((window, at) => {
    if (window === shared) return true;
    if (carrierOf(at) !== shared) return false;
    const { x, y, w, h } = window.bounds;
    // Without the grant to read titles, no window has one.
    const isDialog = Boolean(shared.title) && inside({ x: x + w / 2, y: y + h / 2 }, shared.bounds);
    return window.layer !== 0 || isDialog;
  });
}
