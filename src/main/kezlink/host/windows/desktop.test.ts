import { type BrowserWindow, type Display, screen } from 'electron';
import { expect, test, vi } from 'vitest';
import { openWindowsDesktop } from './desktop';

/** The answers of the fake Windows by the name of a function; 0 without one. */
const windows = vi.hoisted(() => ({
  answers: {} as Record<string, (...args: never[]) => unknown>,
}));
vi.mock('koffi', () => {
  const func = (definition: string) => {
    const [, name = ''] = /(\w+)\(/.exec(definition) ?? [];
    return (...args: never[]) => windows.answers[name]?.(...args) ?? 0;
  };
  return { default: { struct: () => {}, sizeof: () => 0, load: () => ({ func }) } };
});

const [ROOM, MAXIMISED] = [1, 2];
const FRAME_BOUNDS = 9;

test.each([
  { width: 2560, height: 1600, scale: 1.5 },
  { width: 2560, height: 1440, scale: 1.5 },
  { width: 2256, height: 1504, scale: 1.5 },
  { width: 1920, height: 1080, scale: 1.75 },
  { width: 1366, height: 768, scale: 1.25 },
])('fills a display of $width x $height at scale $scale exactly', ({ width, height, scale }) => {
  const rcMonitor = { left: 0, top: 0, right: width, bottom: height };
  const rcWork = { ...rcMonitor, bottom: height - 48 * scale };
  // Logical sizes are rounded up. Converted back to pixels, they are larger than the display.
  const logical = {
    x: 0,
    y: 0,
    width: Math.ceil(width / scale),
    height: Math.ceil(height / scale),
  };
  const display = { bounds: logical, workArea: logical, scaleFactor: scale } as Display;
  vi.spyOn(screen, 'getPrimaryDisplay').mockReturnValue(display);
  const placed = vi.fn();
  windows.answers = {
    GetMonitorInfoW: (_monitor: number, info: object) => Object.assign(info, { rcMonitor, rcWork }),
    SetWindowPos: placed,
    GetTopWindow: () => MAXIMISED,
    IsWindowVisible: () => 1,
    DwmGetWindowAttribute: (_window: number, attribute: number, value: Buffer) => {
      if (attribute !== FRAME_BOUNDS) return;
      const { left, top, right, bottom } = rcWork;
      for (const [i, side] of [left, top, right, bottom].entries()) value.writeInt32LE(side, i * 4);
    },
  };
  const desktop = openWindowsDesktop();
  const handle = Buffer.alloc(8);
  handle.writeUInt8(ROOM);
  const room = { getNativeWindowHandle: () => handle } as unknown as BrowserWindow;
  desktop.fit(room);
  expect(placed.mock.lastCall?.slice(0, 6)).toEqual([ROOM, 0, 0, 0, width, height]);
  expect(desktop.hiding(room)).toEqual({ window: true });
});
