import type { VerifyReason } from '../../pipe';
import { AttachError } from '../attachError';
import {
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
  redrawWindow,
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

/** Message that asks the desktop to show the wallpaper in a separate window below the icons. */
const SPLIT_WALLPAPER = 0x052c;

const [CHILD, POPUP] = [0x4000_0000, 0x8000_0000];
const LAYERED = 0x8_0000;
const OPAQUE = 2;
const [NO_SIZE, NO_MOVE, NO_ORDER, NO_ACTIVATE, SHOW] = [0x1, 0x2, 0x4, 0x10, 0x40];
const BOTTOM = 1;

/** The windows of the system's desktop that matter for a room. */
interface Shell {
  progman: number;
  /** The window of the icons. */
  defView: number;
  /** The window of the wallpaper. */
  worker: number;
  /**
   * "raised" has all windows inside of the program manager's. "classic" has the wallpaper in a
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

/** Puts the room's window on the display, between the wallpaper and the icons. */
export function attachRoom(room: number, display: Rect): { layout: string; method: string } {
  if (!isWindow(room)) throw new AttachError('no_window', 'the room has no window');
  send(findShell().progman, SPLIT_WALLPAPER, 0xd, 1);
  const { progman, defView, worker, layout } = findShell();
  if (!progman || !defView) throw new AttachError('no_shell', 'no desktop windows');
  if (!worker) throw new AttachError('no_workerw', 'no window of the wallpaper');

  const parent = layout === 'raised' ? progman : worker;
  setStyle(room, (styleOf(room) & ~POPUP) | CHILD);
  if (layout === 'raised') {
    // Inside this parent, only windows with their own layer are drawn.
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

/** Fits the room's window to the display, relative to its parent. */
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
  return faults.flatMap(([reason, isPresent]) => (isPresent ? [reason] : []));
}

/** Whether a single window hides the whole area. */
export function isCovered(area: Rect): boolean {
  for (let it = topWindow(0); it; it = nextTo(it)) {
    if (!isWindowVisible(it) || isIconic(it) || isCloaked(it) || isDesktopWindow(it)) continue;
    // Ignore transparent windows, such as the overlays of games.
    if (isSeeThrough(it)) continue;
    const { left, top, right, bottom } = visibleRectOf(it);
    const hides =
      left <= area.left && top <= area.top && right >= area.right && bottom >= area.bottom;
    if (hides) return true;
  }
  return false;
}

/** Removes the room's window from the desktop. */
export function releaseRoom(room: number): void {
  setParent(room, 0);
  redrawDesktop();
}

/** Redraws the desktop, which otherwise keeps showing the room's last picture. */
export function redrawDesktop(): void {
  const { progman, worker } = findShell();
  for (const window of [progman, worker]) if (window) redrawWindow(window);
}
