import type { Rect } from '#shared/entrance/rect';
import type { DisplayInfo, WindowInfo } from './helper/protocol';

/** The window or screen that the user shared. */
export type ShareTarget =
  /** `pid` is the window's process, once it is known. */
  | { kind: 'window'; windowId: number; label: string; pid?: number }
  | { kind: 'screen'; displayId: number; label: string };

export function targetFromSourceId(sourceId: string, label: string): ShareTarget | undefined {
  const [, kind, digits] = /^(window|screen):(\d+):/.exec(sourceId) ?? [];
  const id = Number(digits);
  if (!Number.isSafeInteger(id) || id <= 0) return undefined;
  return kind === 'window'
    ? { kind, windowId: id, label }
    : { kind: 'screen', displayId: id, label };
}

/** Returns the current area of the target, or `undefined` if it is gone. */
export function targetRect(on: {
  target: ShareTarget;
  windows: readonly WindowInfo[];
  displays: readonly DisplayInfo[];
}): Rect | undefined {
  const { target, windows, displays } = on;
  return target.kind === 'window'
    ? windows.find(({ id }) => id === target.windowId)?.bounds
    : displays.find(({ id }) => id === target.displayId)?.bounds;
}
