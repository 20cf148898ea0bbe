import type { Rect } from '#shared/entrance/rect';
import { inside, type Point } from '../../kezlink/host/geometry';
import type { Touch } from '../commands';
import type { DisplayInfo, Frontmost, WindowInfo } from '../helper/protocol';
import { type ShareTarget, targetRect } from '../target';
import { denied } from './protectedApps';
import { sharedWindows, VISIBLE_ALPHA } from './sharedWindows';

export type ScopeResult = { ok: true } | { ok: false; reason: string };

export interface ScopeContext {
  target: ShareTarget;
  windows: readonly WindowInfo[];
  displays: readonly DisplayInfo[];
  frontmost: Frontmost;
  ownPids: ReadonlySet<number>;
  /** The program's windows that can't get the focus. Clicks reach what is below them. */
  passThroughIds: ReadonlySet<number>;
  /** Where the user can stop the companion. */
  ownControls: readonly Rect[];
  bundleIdOf: (pid: number) => string | undefined;
}

/** Returns the window that a click at the point would reach. */
export const topWindowAt = (
  windows: readonly WindowInfo[],
  passThroughIds: ReadonlySet<number>,
  point: Point,
): WindowInfo | undefined =>
  windows.find(
    ({ id, alpha, bounds }) =>
      alpha > VISIBLE_ALPHA && inside(point, bounds) && !passThroughIds.has(id),
  );

/** Returns the process of the shared window. */
export function targetPid({ target, windows }: ScopeContext): number | undefined {
  if (target.kind === 'screen') return undefined;
  return windows.find(({ id }) => id === target.windowId)?.pid ?? target.pid;
}

/** Whether an action stays inside what the user shared. */
export function checkScope(context: ScopeContext, touch: Touch): ScopeResult {
  const rect = targetRect(context);
  const reason = rect
    ? (firstReason(touch.points, (point) => faultAt(context, rect, point)) ??
      (touch.keyboard ? focusFault(context) : undefined))
    : 'the shared window is no longer on screen';
  return reason ? { ok: false, reason } : { ok: true };
}

function firstReason(points: readonly Point[], fault: (point: Point) => string | undefined) {
  for (const point of points) {
    const reason = fault(point);
    if (reason) return reason;
  }
  return undefined;
}

function faultAt(context: ScopeContext, rect: Rect, point: Point): string | undefined {
  const { target, windows, passThroughIds, ownControls } = context;
  if (!inside(point, rect)) return 'that point is outside what the player shared';
  if (ownControls.some((box) => inside(point, box))) return "that point is on Kez's own controls";
  const top = topWindowAt(windows, passThroughIds, point);
  if (!top) return 'there is no window under that point';
  if (target.kind === 'window') {
    return sharedWindows(windows, target.windowId).includes(top)
      ? undefined
      : `another window (${top.title || top.owner || 'unknown'}) is covering the shared window there`;
  }
  const why = whyDenied(context, top.pid, top.owner);
  return why && `that point is on ${why}`;
}

function focusFault(context: ScopeContext): string | undefined {
  const { target, frontmost, windows } = context;
  const pid = frontmost.pid ?? frontmost.topWindowPid;
  if (pid === undefined) return 'cannot tell which app has keyboard focus';
  if (target.kind === 'window') {
    const { topWindowPid, topWindowId, name = 'another app' } = frontmost;
    const isBehind =
      topWindowPid === pid &&
      !sharedWindows(windows, target.windowId).some(({ id }) => id === topWindowId);
    return pid === targetPid(context) && !isBehind
      ? undefined
      : `keyboard focus is on ${isBehind ? 'another window' : name}, not the shared window. Click inside it first`;
  }
  const why = whyDenied(context, pid, frontmost.name, frontmost.bundleId);
  return why && `keyboard focus is on ${why}`;
}

const whyDenied = (
  { ownPids, bundleIdOf }: ScopeContext,
  pid: number,
  name?: string,
  bundleId = bundleIdOf(pid),
) => denied({ pid, name, bundleId }, ownPids);
