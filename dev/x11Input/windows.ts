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

/** A window manager puts frames around windows: the window itself lies somewhere inside. */
function windowIn(outer: number): number {
  if (hasProperty(outer, 'WM_STATE')) return outer;
  const inner = childrenOf(outer).find((child) => hasProperty(child, 'WM_STATE'));
  return inner ?? outer;
}

/** From front to back. */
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

/** The window that gets the keys. */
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
 * X knows nothing of what is in a window. A test tells it, as a list of nodes whose places count
 * from the window's corner: `xprop -id ID -f _KEZ_ELEMENTS 8u -set _KEZ_ELEMENTS '[…]'`.
 */
export function elementsOf({ id, bounds }: WindowInfo): AxNode[] {
  const nodes: AxNode[] = JSON.parse(textOf(id, '_KEZ_ELEMENTS') ?? '[]');
  return nodes.map(({ frame, ...node }) => ({
    ...node,
    ...(frame && { frame: { ...frame, x: frame.x + bounds.x, y: frame.y + bounds.y } }),
  }));
}
