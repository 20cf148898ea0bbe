import type { VerifyReason } from '../../pipe';
import { AttachError } from '../attachError';
import {
  drawAnew,
  exStyleOf,
  findWindowEx,
  isCloaked,
  isDesktopWindow,
  isIconic,
  isSeeThrough,
  isWindow,
  isWindowVisible,
  lastOf,
  nextTo,
  parentOf,
  pointIn,
  type Rect,
  rectOf,
  send,
  setExStyle,
  setLayeredAttributes,
  setParent,
  setStyle,
  setWindowPos,
  styleOf,
  topWindow,
  visibleRectOf,
} from './system';

/** Asks the desktop to keep the wallpaper in a window of its own, below the icons. */
const SPLIT_WALLPAPER = 0x052c;

const [CHILD, POPUP] = [0x4000_0000, 0x8000_0000];
const LAYERED = 0x8_0000;
const OPAQUE = 2;
const [NO_SIZE, NO_MOVE, NO_ORDER, NO_ACTIVATE, SHOW] = [0x1, 0x2, 0x4, 0x10, 0x40];
const BOTTOM = 1;

/** The windows of the user's desktop that matter to a room. */
interface Shell {
  progman: number;
  /** The icons. */
  defView: number;
  /** The window of the wallpaper. */
  worker: number;
  /**
   * "raised" has everything inside of the program manager's window, "classic" the wallpaper in a
   * window beside it.
   */
  layout: 'raised' | 'classic';
}

function findShell(): Shell {
  const progman = findWindowEx(0, 0, 'Progman', null);
  const inside = progman && findWindowEx(progman, 0, 'SHELLDLL_DefView', null);
  const workerInside = progman && findWindowEx(progman, 0, 'WorkerW', null);
  if (inside && workerInside) {
    return { progman, defView: inside, worker: workerInside, layout: 'raised' };
  }
  let [holder, defView] = [progman, inside];
  for (let it = 0; !defView; ) {
    it = findWindowEx(0, it, 'WorkerW', null);
    if (!it) break;
    [holder, defView] = [it, findWindowEx(it, 0, 'SHELLDLL_DefView', null)];
  }
  const worker = defView && findWindowEx(0, holder, 'WorkerW', null);
  return { progman, defView, worker, layout: 'classic' };
}

export const isShellUp = (): boolean => {
  const { progman, defView } = findShell();
  return progman !== 0 && defView !== 0;
};

/** Puts the room's window over the display, between the wallpaper and the icons. */
export function attachRoom(room: number, display: Rect): { layout: string; method: string } {
  if (!isWindow(room)) throw new AttachError('no_window', 'the room has no window');
  send(findShell().progman, SPLIT_WALLPAPER, 0xd, 1);
  const { progman, defView, worker, layout } = findShell();
  if (!progman || !defView) throw new AttachError('no_shell', 'no desktop windows');
  if (!worker) throw new AttachError('no_workerw', 'no window of the wallpaper');

  const parent = layout === 'raised' ? progman : worker;
  setStyle(room, (styleOf(room) & ~POPUP) | CHILD);
  if (layout === 'raised') {
    // What lies in there is drawn only if it has a picture of its own.
    setExStyle(room, exStyleOf(room) | LAYERED);
    setLayeredAttributes(room, 0, 255, OPAQUE);
  }
  setParent(room, parent);
  if (parentOf(room) !== parent) {
    throw new AttachError('set_parent_failed', `the desktop refuses the room (${layout})`);
  }
  fillDisplay(room, display);
  const below = layout === 'raised' ? defView : 0;
  setWindowPos(room, below, 0, 0, 0, 0, NO_SIZE | NO_MOVE | NO_ACTIVATE | SHOW);
  if (layout === 'raised') {
    setWindowPos(worker, BOTTOM, 0, 0, 0, 0, NO_SIZE | NO_MOVE | NO_ACTIVATE);
  }
  return { layout, method: layout === 'raised' ? 'below the icons' : 'in the wallpaper' };
}

/** Lays the room's window over the display, wherever its parent is. */
export function fillDisplay(room: number, display: Rect): void {
  const { x, y } = pointIn(parentOf(room), display.left, display.top);
  const size = [display.right - display.left, display.bottom - display.top] as const;
  setWindowPos(room, 0, x, y, ...size, NO_ORDER | NO_ACTIVATE);
}

export function faultsOfRoom(room: number, display: Rect): VerifyReason[] {
  const { progman, defView, worker, layout } = findShell();
  if (!progman) return ['no-progman'];
  if (!defView) return ['no-defview'];
  if (!isWindow(room)) return ['own-window-gone'];
  const place = rectOf(room);
  const fits = (['left', 'top', 'right', 'bottom'] as const).every(
    (side) => place[side] === display[side],
  );
  const parent = parentOf(room);
  const faults: [VerifyReason, boolean][] = [
    ['no-workerw', !worker],
    ...(layout === 'raised' || parent === progman
      ? ([
          ['parent-not-progman', parent !== progman],
          ['not-directly-below-defview', nextTo(defView) !== room],
          ['workerw-not-bottom', worker !== 0 && lastOf(defView) !== worker],
        ] as [VerifyReason, boolean][])
      : ([['parent-not-wallpaper-workerw', parent !== worker]] as [VerifyReason, boolean][])),
    ['size-mismatch', !fits],
    ['hidden', !isWindowVisible(room)],
  ];
  return faults.flatMap(([reason, isThere]) => (isThere ? [reason] : []));
}

/** Whether a single window hides all of the area. */
export function isCovered(area: Rect): boolean {
  for (let it = topWindow(0); it; it = nextTo(it)) {
    if (!isWindowVisible(it) || isIconic(it) || isCloaked(it) || isDesktopWindow(it)) continue;
    // Such as the overlays of games, which lie over everything and show next to nothing.
    if (isSeeThrough(it)) continue;
    const { left, top, right, bottom } = visibleRectOf(it);
    const hides =
      left <= area.left && top <= area.top && right >= area.right && bottom >= area.bottom;
    if (hides) return true;
  }
  return false;
}

/** Gives the desktop back. */
export function releaseRoom(room: number): void {
  setParent(room, 0);
  redrawDesktop();
}

/** Without a room, the desktop would go on showing its last picture. */
export function redrawDesktop(): void {
  const { progman, worker } = findShell();
  for (const window of [progman, worker]) if (window) drawAnew(window);
}
