import type { Rectangle, Size } from 'electron';
import type { Rect } from '#shared/entrance/rect';

/** One step of bringing the main window over the desktop, or back. */
export type WindowStep =
  | { do: 'opacity'; value: number }
  | { do: 'bounds'; bounds: Rectangle }
  | { do: 'resizable' | 'simpleFullScreen' | 'buttons'; on: boolean }
  | {
      do:
        | 'restore'
        | 'show'
        | 'hide'
        | 'minimize'
        | 'maximize'
        | 'unmaximize'
        | 'focus'
        /** The whole program, unless another window of it can be seen. */
        | 'hideApp'
        /** Once the user brings the window back. */
        | 'maximizeLater';
    };

export interface WindowState {
  platform: NodeJS.Platform;
  /** As it is when it isn't maximized. */
  bounds: Rectangle;
  maximized: boolean;
  minimized: boolean;
  visible: boolean;
  nativeFullScreen: boolean;
  resizable: boolean;
  /** Of the primary display. */
  display: Rectangle;
  workArea: Rectangle;
}

export type SavedWindow = Pick<WindowState, 'platform' | 'bounds' | 'maximized' | 'resizable'>;

const when = (holds: boolean, ...steps: WindowStep[]) => (holds ? steps : []);

/** Where the display lies in a window. */
export const frameIn = ({ x, y }: Rectangle, display: Rectangle): Rect => ({
  x: display.x - x,
  y: display.y - y,
  w: display.width,
  h: display.height,
});

/** The window's own size, in the middle of a display. */
function centred({ width, height }: Size, display: Rectangle): Rectangle {
  const size = { width: Math.min(width, display.width), height: Math.min(height, display.height) };
  return {
    ...size,
    x: display.x + Math.round((display.width - size.width) / 2),
    y: display.y + Math.round((display.height - size.height) / 2),
  };
}

/** Lays the window over the desktop. One that isn't in sight moves there unseen. */
export function planEnter(state: WindowState): { steps: WindowStep[]; frame: Rect } {
  const { platform, bounds, maximized, minimized, visible, display, workArea } = state;
  const isMac = platform === 'darwin';
  const isAway = minimized || !visible;
  const hasWorkArea = workArea.width > 0 && workArea.height > 0;
  const target = platform === 'win32' && hasWorkArea ? workArea : display;
  const steps: WindowStep[] = [
    ...when(isAway, { do: 'opacity', value: 0 }, { do: minimized ? 'restore' : 'show' }),
    ...when(maximized, { do: 'unmaximize' }),
    ...when(
      isMac,
      { do: 'bounds', bounds: centred(bounds, display) },
      { do: 'buttons', on: false },
      { do: 'simpleFullScreen', on: true },
    ),
    ...when(!isMac, { do: 'resizable', on: false }, { do: 'bounds', bounds: target }),
    ...when(isAway, { do: 'opacity', value: 1 }),
    { do: 'focus' },
  ];
  return { steps, frame: frameIn(target, display) };
}

/** Puts the window back; with `reveal` out of the way, so that the desktop shows. */
export function planExit(saved: SavedWindow, reveal: boolean): WindowStep[] {
  const { platform, bounds, maximized, resizable } = saved;
  const isMac = platform === 'darwin';
  return [
    ...when(reveal, { do: 'hide' }),
    ...when(isMac, { do: 'simpleFullScreen', on: false }, { do: 'buttons', on: true }),
    { do: 'bounds', bounds },
    ...when(!isMac, { do: 'resizable', on: resizable }),
    ...when(maximized, { do: reveal ? 'maximizeLater' : 'maximize' }),
    ...when(reveal, { do: isMac ? 'hideApp' : 'minimize' }),
    ...when(!reveal, { do: 'show' }, { do: 'focus' }),
  ];
}

/** Takes a window that isn't over the desktop out of its way. */
export const planReveal = (platform: NodeJS.Platform): WindowStep[] =>
  platform === 'darwin' ? [{ do: 'hide' }, { do: 'hideApp' }] : [{ do: 'minimize' }];
