import { type BrowserWindow, type Point, type Rectangle, type Size, screen } from 'electron';
import type { PageName } from '#shared/pages';
import { openPage } from '../../windows/openPage';
import { type Anchor, keepInside, resizeAt } from './geometry';

const SHOWN_AFTER_MS = 1500;
const SETTLED_AFTER_MS = 400;

export interface Drag {
  phase: 'start' | 'move' | 'end';
  dx: number;
  dy: number;
}

interface Options {
  name: PageName;
  title: string;
  bounds: Rectangle;
  /** Recordings and shared screens show it. */
  inCaptures: boolean;
  /** The user has put it somewhere. */
  onPlaced: (bounds: Rectangle) => void;
  /** Its page can be told something. */
  onLoaded: () => void;
}

const areaOf = (bounds: Rectangle) => screen.getDisplayMatching(bounds).workArea;

/** A small window above everything, games too. Clicks go through it unless it asks for them. */
export class FloatingWindow {
  private readonly window: BrowserWindow;
  private readonly onPlaced: Options['onPlaced'];
  private dragFrom: Point | null = null;
  private isOurMove = false;
  private isLoaded = false;
  private settled: NodeJS.Timeout | undefined;
  private readonly shown: NodeJS.Timeout;

  constructor({ name, title, bounds, inCaptures, onPlaced, onLoaded }: Options) {
    this.onPlaced = onPlaced;
    const window = openPage({
      name,
      window: {
        ...keepInside(bounds, areaOf(bounds)),
        title,
        show: false,
        frame: false,
        transparent: true,
        backgroundColor: '#00000000',
        resizable: false,
        minimizable: false,
        maximizable: false,
        fullscreenable: false,
        skipTaskbar: true,
        focusable: false,
        hasShadow: false,
        alwaysOnTop: true,
        acceptFirstMouse: true,
        ...(process.platform === 'darwin' && { type: 'panel' }),
        webPreferences: { backgroundThrottling: false },
      },
    });
    this.window = window;
    window.setAlwaysOnTop(true, 'screen-saver');
    // Else macOS takes the program for one without a place in the dock.
    const options = { visibleOnFullScreen: true, skipTransformProcessType: true };
    window.setVisibleOnAllWorkspaces(true, options);
    window.setContentProtection(!inCaptures);
    this.setInteractive(false);

    const show = () => {
      clearTimeout(this.shown);
      if (!window.isDestroyed() && !window.isVisible()) window.showInactive();
    };
    this.shown = setTimeout(show, SHOWN_AFTER_MS);
    window.once('ready-to-show', show);
    window.webContents.on('did-finish-load', () => {
      this.isLoaded = true;
      onLoaded();
      show();
    });
    window.on('move', () => {
      if (this.isOurMove) return;
      clearTimeout(this.settled);
      this.settled = setTimeout(() => this.onPlaced(this.bounds), SETTLED_AFTER_MS);
    });
  }

  get page() {
    return this.isLoaded && !this.window.isDestroyed() ? this.window.webContents : null;
  }

  get bounds(): Rectangle {
    return this.window.getBounds();
  }

  /** Puts it as near to a place as its display allows. */
  place(wanted: Rectangle): void {
    this.move(keepInside(wanted, areaOf(wanted)));
  }

  drag({ phase, dx, dy }: Drag): void {
    const { x, y, ...size } = this.bounds;
    if (phase === 'start') this.dragFrom = { x, y };
    if (!this.dragFrom) return;
    if (phase === 'move') {
      const to = { x: this.dragFrom.x + dx, y: this.dragFrom.y + dy };
      this.move({ ...size, x: Math.round(to.x), y: Math.round(to.y) });
    }
    if (phase === 'end') {
      this.dragFrom = null;
      this.place(this.bounds);
      this.onPlaced(this.bounds);
    }
  }

  resize(size: Size, anchor: Anchor, isFinal: boolean): void {
    this.place(resizeAt(this.bounds, size, anchor));
    if (isFinal) this.onPlaced(this.bounds);
  }

  setInteractive(on: boolean): void {
    this.window.setIgnoreMouseEvents(!on, { forward: true });
  }

  setInCaptures(visible: boolean): void {
    this.window.setContentProtection(!visible);
  }

  close(): void {
    clearTimeout(this.shown);
    clearTimeout(this.settled);
    if (!this.window.isDestroyed()) this.window.destroy();
  }

  private move({ x, y, ...size }: Rectangle): void {
    this.isOurMove = true;
    // Rounding may give -0, which the shell refuses.
    this.window.setBounds({ x: x || 0, y: y || 0, ...size });
    this.isOurMove = false;
  }
}
