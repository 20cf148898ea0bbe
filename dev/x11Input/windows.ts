import { readFileSync } from 'node:fs';
import type { AxNode, Frontmost, WindowInfo } from '../../src/main/computerUse/helper/protocol';
import {
  childrenOf,
  focusedWindow,
  hasProperty,
  numberOf,
  parentOf,
  placeOf,
  root,
  textOf,
} from './xlib';

/** Returns the actual window inside a frame, which the window manager puts around it. */
function windowIn(outer: number): number {
  if (hasProperty(outer, 'WM_STATE')) return outer;
  const inner = childrenOf(outer).find((child) => hasProperty(child, 'WM_STATE'));
  return inner ?? outer;
}

/** Lists windows from front to back. */
export function windows(): WindowInfo[] {
  return childrenOf(root)
    .reverse()
    .flatMap((outer): WindowInfo[] => {
      const id = windowIn(outer);
      const place = placeOf(id);
      const isTiny = !place || place.bounds.w < 2 || place.bounds.h < 2;
      if (isTiny) return [];
      const pid = numberOf(id, '_NET_WM_PID') ?? 0;
      return [
        {
          id,
          pid,
          layer: place.isFloating ? 100 : 0,
          alpha: 1,
          onScreen: true,
          bounds: place.bounds,
          owner: nameOf(pid),
          title: textOf(id, '_NET_WM_NAME') ?? textOf(id, 'WM_NAME'),
        },
      ];
    });
}

export function nameOf(pid: number): string | undefined {
  try {
    return readFileSync(`/proc/${pid}/comm`, 'utf8').trim();
  } catch {
    return undefined;
  }
}

/** Returns the window with the keyboard focus. */
export function focusWindow(): WindowInfo | undefined {
  const all = windows();
  for (let window = focusedWindow(); window > 1 && window !== root; window = parentOf(window)) {
    const found = all.find(({ id }) => id === window);
    if (found) return found;
  }
  return undefined;
}

export function frontmost(): Frontmost {
  const focus = focusWindow();
  const top = windows().find(({ layer }) => layer === 0);
  return {
    ...(focus && { pid: focus.pid, name: focus.owner }),
    ...(top && { topWindowPid: top.pid, topWindowId: top.id }),
  };
}

/**
 * Returns what is in a window. X doesn't know that, so a test sets it as a list of nodes, with
 * places relative to the window: `xprop -id ID -f _KEZ_ELEMENTS 8u -set _KEZ_ELEMENTS '[…]'`.
 */
export function elementsOf({ id, bounds }: WindowInfo): AxNode[] {
  const nodes: AxNode[] = JSON.parse(textOf(id, '_KEZ_ELEMENTS') ?? '[]');
  return nodes.map(({ frame, ...node }) => ({
    ...node,
    ...(frame && { frame: { ...frame, x: frame.x + bounds.x, y: frame.y + bounds.y } }),
  }));
}
