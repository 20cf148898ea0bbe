import {
  exStyleOf,
  isCloaked,
  isDesktopWindow,
  isIconic,
  isTaskbar,
  isWindowVisible,
  nextTo,
  ownerOf,
  processOf,
  showWindowAsync,
  styleOf,
  topWindow,
} from './system';

const MINIMIZE_BOX = 0x0002_0000;
const TOOL_OR_PASSIVE = 0x80 | 0x0800_0000;
const MINIMIZED_QUIETLY = 7;

/** Minimises the visible windows of other programs. Returns how many there were. */
export function minimizeWindows(except: readonly number[]): number {
  // List all windows first, because minimising changes their order.
  const windows = new Set<number>();
  for (let window = topWindow(0); window && !windows.has(window); window = nextTo(window)) {
    windows.add(window);
  }
  const isProgram = (window: number) =>
    isWindowVisible(window) &&
    !isIconic(window) &&
    !ownerOf(window) &&
    (exStyleOf(window) & TOOL_OR_PASSIVE) === 0 &&
    (styleOf(window) & MINIMIZE_BOX) !== 0 &&
    !except.includes(processOf(window)) &&
    !isCloaked(window) &&
    !isDesktopWindow(window) &&
    !isTaskbar(window);
  return [...windows].filter(
    (window) => isProgram(window) && showWindowAsync(window, MINIMIZED_QUIETLY),
  ).length;
}
