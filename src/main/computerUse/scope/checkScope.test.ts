/*
 * Checks which touches `checkScope` allows, using one made-up desktop. Each case replaces some
 * keys of `CONTEXT`, builds a touch and names a part of the expected reason, or `undefined` if the
 * touch is allowed.
 */
import { expect, test } from 'vitest';
import type { WindowInfo } from '../helper/protocol';
import { checkScope, type ScopeContext } from './checkScope';

/**
 * Windows are 100 by 100 at the top edge unless `more` says otherwise, so `x` alone decides which
 * of them overlap.
 */
const window = (id: number, pid: number, owner: string, x: number, more = {}): WindowInfo => ({
  id,
  pid,
  owner,
  layer: 0,
  alpha: 1,
  onScreen: true,
  bounds: { x, y: 0, w: 100, h: 100 },
  ...more,
});
/**
 * Windows are listed from front to back. Kez covers everything but lets clicks through, and Ghost
 * is fully transparent, so neither may block Mail. Notes covers Mail from x = 60: a touch at 70 is
 * refused, one at 50 is not.
 */
const CONTEXT: ScopeContext = {
  target: { kind: 'window', windowId: 1, label: 'Mail' },
  windows: [
    window(9, 99, 'Kez', 0, { bounds: { x: 0, y: 0, w: 400, h: 400 } }),
    window(8, 88, 'Ghost', 0, { alpha: 0 }),
    window(2, 20, 'Notes', 60),
    window(1, 10, 'Mail', 0),
    window(3, 30, 'Terminal', 200),
  ],
  displays: [{ id: 5, bounds: { x: 0, y: 0, w: 400, h: 400 }, scale: 1, main: true }],
  frontmost: { pid: 10, name: 'Mail' },
  ownPids: new Set([99]),
  passThroughIds: new Set([9]),
  ownControls: [{ x: 0, y: 90, w: 50, h: 10 }],
  // Without bundle ids, the terminal case has to be recognised by the owner's name.
  bundleIdOf: () => undefined,
};
const SCREEN: Partial<ScopeContext> = { target: { kind: 'screen', displayId: 5, label: '' } };
/**
 * Mail is shared. Above it are another window of Mail with a dialog, and a sheet of the shared one.
 */
const SEVERAL: Partial<ScopeContext> = {
  windows: [
    window(4, 10, 'Mail', 10, { bounds: { x: 10, y: 10, w: 20, h: 20 } }),
    window(5, 10, 'Mail', 0, { title: 'My bank', bounds: { x: 0, y: 0, w: 50, h: 50 } }),
    window(6, 10, 'Mail', 0, { bounds: { x: 60, y: 60, w: 20, h: 20 } }),
    window(1, 10, 'Mail', 0, { title: 'Inbox' }),
  ],
};
/**
 * A touch without places stands for the keyboard, so `touch()` tests the focus instead of a point.
 */
const touch = (...places: [number, number][]) => ({
  points: places.map(([x, y]) => ({ x, y })),
  keyboard: places.length === 0,
  typing: false,
});

// The point at x = 100 shows that the right edge is exclusive: Mail covers 0 up to, but not
// including, 100.
test.each([
  ['in the shared window', {}, touch([10, 10], [50, 50]), undefined],
  ['beside the shared window', {}, touch([10, 10], [100, 10]), 'outside what the player shared'],
  ['on the Stop button', {}, touch([10, 95]), "Kez's own controls"],
  ['where another window is in front', {}, touch([70, 10]), 'another window (Notes) is covering'],
  ['in a window that has closed', { windows: [] }, touch([10, 10]), 'no longer on screen'],
  ['in a dialog of the shared window', SEVERAL, touch([70, 70]), undefined],
  ['in another window of the program', SEVERAL, touch([40, 40]), 'another window (My bank)'],
  ['in a dialog of that other window', SEVERAL, touch([20, 20]), 'another window'],
  ['on the keyboard, with the focus in the shared window', {}, touch(), undefined],
  [
    'on the keyboard, with the focus in another window of the program',
    { ...SEVERAL, frontmost: { pid: 10, topWindowPid: 10, topWindowId: 5 } },
    touch(),
    'keyboard focus is on another window',
  ],
  [
    'on the keyboard, with the focus in another program',
    { frontmost: { pid: 20, name: 'Notes' } },
    touch(),
    'keyboard focus is on Notes, not the shared window. Click inside it first',
  ],
  ['on the keyboard, with the focus unknown', { frontmost: {} }, touch(), 'cannot tell which app'],
  ['on a shared screen', SCREEN, touch([10, 10]), undefined],
  [
    'in a terminal on a shared screen',
    SCREEN,
    touch([250, 10]),
    'that point is on a protected app (Terminal)',
  ],
  [
    'on the keyboard, with the focus in a protected program',
    { ...SCREEN, frontmost: { pid: 7, bundleId: 'com.apple.keychainaccess' } },
    touch(),
    'keyboard focus is on a protected app (com.apple.keychainaccess)',
  ],
])('allows or refuses an action %s', (_where, change, touched, reason) => {
  // The spread replaces whole keys, so `windows: []` leaves no window at all.
  expect(checkScope({ ...CONTEXT, ...change }, touched)).toEqual(
    reason ? { ok: false, reason: expect.stringContaining(reason) } : { ok: true },
  );
});
