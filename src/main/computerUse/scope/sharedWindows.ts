import { inside } from '../../kezlink/host/geometry';
import type { WindowInfo } from '../helper/protocol';

export const VISIBLE_ALPHA = 0.01;

/**
 * Returns the shared window with its sheets, dialogs and menus, from front to back. A normal window
 * with a title is a separate one.
 */
export function sharedWindows(windows: readonly WindowInfo[], windowId: number): WindowInfo[] {
  const shared = windows.find(({ id }) => id === windowId);
  if (!shared) return [];
  const own = windows.filter(({ pid, alpha }) => pid === shared.pid && alpha > VISIBLE_ALPHA);
  /** Returns the window that another one belongs to, which is behind it. */
  const parentOf = (at: number) =>
    own.slice(at).find((window) => window === shared || (window.layer === 0 && window.title));
  return own.filter((window, at) => {
    if (window === shared) return true;
    if (parentOf(at) !== shared) return false;
    const { x, y, w, h } = window.bounds;
    // Without permission to read titles, no window has one.
    const isDialog = Boolean(shared.title) && inside({ x: x + w / 2, y: y + h / 2 }, shared.bounds);
    return window.layer !== 0 || isDialog;
  });
}
