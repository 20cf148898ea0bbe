import type { BrowserWindow } from 'electron';
import type { Rect } from '#shared/entrance/rect';
import type { VerifyReason } from '../pipe';
import type { Hiding } from './activity';
import type { PressPoint } from './clicks';

/** The left button going down or up on the desktop, in logical pixels of the screen. */
export interface DesktopPress extends PressPoint {
  kind: 'down' | 'up';
}

/** What the room needs of the system's desktop. */
export interface Desktop {
  /** How soon a second click makes a double click. */
  readonly doubleClickMs: number;
  /** Whether the windows of the system's own desktop are there. */
  isUp(): boolean;
  /** Shows the window behind the icons; throws an `AttachError`. Tells in what way it did. */
  attach(window: BrowserWindow): Promise<{ layout: string; method: string }>;
  /** Fits the window to the display once that has changed. */
  fit(window: BrowserWindow): void;
  /** What is wrong with the window's place. */
  faultsOf(window: BrowserWindow): VerifyReason[];
  /** Whether other windows hide the room. */
  hiding(window: BrowserWindow): Partial<Record<Hiding, boolean>>;
  watchPresses(hear: (press: DesktopPress) => void): void;
  /** Where presses on the desktop are for her and for the dock. */
  setHitAreas(her: Rect | null, dock: Rect | null): void;
  /** Takes the room off the desktop. */
  leave(window: BrowserWindow): void;
}
