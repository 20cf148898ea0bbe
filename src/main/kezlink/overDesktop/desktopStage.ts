import { app, BrowserWindow, type Rectangle, screen } from 'electron';
import type { Rect } from '#shared/entrance/rect';
import type { StageError } from '#shared/rooms/stage';
import { loggerFor } from '../../service/log';
import {
  frameIn,
  planEnter,
  planExit,
  planReveal,
  type SavedWindow,
  type WindowStep,
} from './plans';

const logger = loggerFor('kezlink');

/** The main window while it lies over the desktop. */
interface Staged {
  window: BrowserWindow;
  saved: SavedWindow;
  since: number;
  frame: Rect;
}

let staged: Staged | null = null;
const { platform } = process;

const forget = () => {
  staged = null;
};

export const isStaged = (window: BrowserWindow): boolean => staged?.window === window;

/** Covers the desktop with the window, which then draws the room where the desktop has it. */
export function enterDesktopStage(
  window: BrowserWindow | undefined,
): { ok: true; frame: Rect } | { ok: false; error: StageError } {
  if (!window || window.isDestroyed()) return { ok: false, error: 'no_window' };
  if (staged) {
    return isStaged(window) ? { ok: true, frame: staged.frame } : { ok: false, error: 'busy' };
  }
  if (window.isFullScreen()) return { ok: false, error: 'native_fullscreen' };
  const { bounds: display, workArea } = screen.getPrimaryDisplay();
  const saved: SavedWindow = {
    platform,
    bounds: window.getNormalBounds(),
    maximized: window.isMaximized() || toMaximize.delete(window),
    resizable: window.isResizable(),
  };
  const plan = planEnter({
    ...saved,
    display,
    workArea,
    nativeFullScreen: false,
    minimized: window.isMinimized(),
    visible: window.isVisible(),
  });
  const now: Staged = { window, saved, since: Date.now(), frame: plan.frame };
  staged = now;
  window.off('closed', forget).once('closed', forget);
  try {
    apply(window, plan.steps);
    // Windows may give it another place than was asked for.
    if (platform === 'win32') now.frame = frameIn(window.getContentBounds(), display);
    return { ok: true, frame: now.frame };
  } catch (error) {
    logger.warn(`the window can't lie over the desktop: ${(error as Error).message}`);
    if (staged === now) staged = null;
    ignoreFailure(() => apply(window, planExit(saved, false)));
    bringUp(window);
    return { ok: false, error: 'failed' };
  }
}

export function exitDesktopStage(
  window: BrowserWindow,
  reveal: boolean,
): { ok: boolean; stagedMs: number } {
  if (!staged || !isStaged(window)) return { ok: false, stagedMs: 0 };
  const { saved, since } = staged;
  staged = null;
  const stagedMs = Date.now() - since;
  if (window.isDestroyed()) return { ok: false, stagedMs };
  try {
    apply(window, planExit(saved, reveal));
    return { ok: true, stagedMs };
  } catch (error) {
    logger.warn(`the window can't go back: ${(error as Error).message}`);
    ignoreFailure(() => window.isVisible() || window.show());
    return { ok: false, stagedMs };
  }
}

/** Gets the window out of the way; true when the desktop shows. */
export function revealDesktop(window: BrowserWindow | undefined): boolean {
  if (!window || window.isDestroyed() || staged) return false;
  if (window.isMinimized() || !window.isVisible()) return true;
  try {
    apply(window, planReveal(platform));
    return true;
  } catch (error) {
    logger.warn(`the window can't step aside: ${(error as Error).message}`);
    return false;
  }
}

/** Has the user see the window, whatever state it was left in. */
export function bringUp(window: BrowserWindow | undefined): void {
  if (!window || window.isDestroyed()) return;
  ignoreFailure(() =>
    apply(window, [
      { do: 'opacity', value: 1 },
      ...(window.isMinimized() ? [{ do: 'restore' } as const] : []),
      ...(window.isVisible() ? [] : [{ do: 'show' } as const]),
      { do: 'focus' },
    ]),
  );
}

function ignoreFailure(work: () => unknown): void {
  try {
    work();
  } catch {}
}

function apply(window: BrowserWindow, steps: readonly WindowStep[]): void {
  for (const step of steps) {
    if (window.isDestroyed()) return;
    applyStep(window, step);
  }
}

function applyStep(window: BrowserWindow, step: WindowStep): void {
  switch (step.do) {
    case 'opacity':
      if (platform !== 'linux') window.setOpacity(step.value);
      break;
    case 'bounds':
      setBounds(window, step.bounds);
      break;
    case 'resizable':
      window.setResizable(step.on);
      break;
    case 'simpleFullScreen':
      window.setSimpleFullScreen(step.on);
      break;
    case 'buttons':
      window.setWindowButtonVisibility(step.on);
      break;
    case 'focus':
      if (platform === 'darwin') app.focus({ steal: true });
      window.focus();
      break;
    case 'hideApp':
      if (!BrowserWindow.getAllWindows().some((other) => other.isVisible())) app.hide();
      break;
    case 'maximizeLater':
      maximizeLater(window);
      break;
    default:
      window[step.do]();
  }
}

/** Windows rounds a first move between displays of different scales. */
function setBounds(window: BrowserWindow, bounds: Rectangle): void {
  window.setBounds(bounds, false);
  const got = window.getBounds();
  const isOff = (['x', 'y', 'width', 'height'] as const).some(
    (key) => Math.abs(got[key] - bounds[key]) > 1,
  );
  if (platform === 'win32' && isOff) window.setBounds(bounds, false);
}

/** Those that wait for the user to bring them back. */
const toMaximize = new WeakSet<BrowserWindow>();

function maximizeLater(window: BrowserWindow): void {
  toMaximize.add(window);
  const comesBack = () => {
    window.off('show', comesBack);
    window.off('restore', comesBack);
    if (!window.isDestroyed() && toMaximize.delete(window)) window.maximize();
  };
  window.on('show', comesBack);
  window.on('restore', comesBack);
}
