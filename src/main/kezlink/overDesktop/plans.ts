import type { Rectangle, Size } from 'electron';
import type { Rect } from '#shared/entrance/rect';

/** One step for moving the main window over the desktop, or back. */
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
        /** Hides the whole program, unless another of its windows is visible. */
        | 'hideApp'
        /** Maximises the window when the user brings it back. */
        | 'maximizeLater';
    };

export interface WindowState {
  platform: NodeJS.Platform;
  /** The bounds without maximising. */
  bounds: Rectangle;
  maximized: boolean;
  minimized: boolean;
  visible: boolean;
  nativeFullScreen: boolean;
  resizable: boolean;
  /** The main display. */
  display: Rectangle;
  workArea: Rectangle;
}

export type SavedWindow = Pick<WindowState, 'platform' | 'bounds' | 'maximized' | 'resizable'>;

const stepsIf = (holds: boolean, ...steps: WindowStep[]) => (holds ? steps : []);

/** Returns the display's area in the window's coordinates. */
export const frameIn = ({ x, y }: Rectangle, display: Rectangle): Rect => ({
  x: display.x - x,
  y: display.y - y,
  w: display.width,
  h: display.height,
});

/** Returns the window's size in the centre of a display, reduced to fit. */
function centred({ width, height }: Size, display: Rectangle): Rectangle {
  const size = { width: Math.min(width, display.width), height: Math.min(height, display.height) };
  return {
    ...size,
    x: display.x + Math.round((display.width - size.width) / 2),
    y: display.y + Math.round((display.height - size.height) / 2),
  };
}

/**
 * Plans how to cover the desktop with the window. A hidden window is transparent while it moves.
 */
export function planEnter(state: WindowState): { steps: WindowStep[]; frame: Rect } {
  const { platform, bounds, maximized, minimized, visible, display, workArea } = state;
  const isMac = platform === 'darwin';
  const isAway = minimized || !visible;
  const hasWorkArea = workArea.width > 0 && workArea.height > 0;
  const target = platform === 'win32' && hasWorkArea ? workArea : display;
  const steps: WindowStep[] = [
    ...stepsIf(isAway, { do: 'opacity', value: 0 }, { do: minimized ? 'restore' : 'show' }),
    ...stepsIf(maximized, { do: 'unmaximize' }),
    ...stepsIf(
      isMac,
      { do: 'bounds', bounds: centred(bounds, display) },
      { do: 'buttons', on: false },
      { do: 'simpleFullScreen', on: true },
    ),
    ...stepsIf(!isMac, { do: 'resizable', on: false }, { do: 'bounds', bounds: target }),
    ...stepsIf(isAway, { do: 'opacity', value: 1 }),
    { do: 'focus' },
  ];
  return { steps, frame: frameIn(target, display) };
}

/** Plans how to put the window back. With `reveal` it is hidden, so that the desktop is visible. */
export function planExit(saved: SavedWindow, reveal: boolean): WindowStep[] {
  const { platform, bounds, maximized, resizable } = saved;
  const isMac = platform === 'darwin';
  return [
    ...stepsIf(reveal, { do: 'hide' }),
    ...stepsIf(isMac, { do: 'simpleFullScreen', on: false }, { do: 'buttons', on: true }),
    { do: 'bounds', bounds },
    ...stepsIf(!isMac, { do: 'resizable', on: resizable }),
    ...stepsIf(maximized, { do: reveal ? 'maximizeLater' : 'maximize' }),
    ...stepsIf(reveal, { do: isMac ? 'hideApp' : 'minimize' }),
    ...stepsIf(!reveal, { do: 'show' }, { do: 'focus' }),
  ];
}

/** Plans how to hide a window that doesn't cover the desktop. */
export const planReveal = (platform: NodeJS.Platform): WindowStep[] =>
  platform === 'darwin' ? [{ do: 'hide' }, { do: 'hideApp' }] : [{ do: 'minimize' }];
