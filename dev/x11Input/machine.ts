/*
 * Gives a Linux X display the functions of a desktop: it moves the pointer, presses keys and
 * buttons, lists windows and elements, and takes screenshots. Window data comes from `windows`,
 * while input and pixels go through `xlib`. One monitor is shared by all the functions, and
 * presses and movements are registered with it before they are sent, so that events recorded later
 * can be told apart from the user's. `startWatching` forgets everything before it, and `userInput`
 * then reports the first foreign event since.
 */
import sharp from 'sharp';
import type { Rect } from '#shared/entrance/rect';
import type {
  Button,
  DisplayInfo,
  Modifier,
  UserInput,
} from '../../src/main/computerUse/helper/protocol';
import type { Machine } from '../../src/main/computerUse/input/machine';
import { clipBox } from '../../src/main/kezlink/host/geometry';
import { elementsOf, focusWindow, frontmost, nameOf, windows } from './windows';
import {
  keycodeNamed,
  keyFor,
  movePointerTo,
  pixelsOf,
  placeOf,
  pointer,
  pressButtonNumber,
  pressKeycode,
  recordInput,
  root,
} from './xlib';

const BUTTONS: Record<Button, number> = { left: 1, middle: 2, right: 3 };
/**
 * X has no wheel events of this kind: a notch is a press and release of button 4, 5, 6 or 7.
 */
const WHEEL = { up: 4, down: 5, left: 6, right: 7 };
/** X's names of the keys. Cmd on a Mac is Ctrl here. */
// biome-ignore format: a table
const KEYSYMS: Record<string, string> = {
  return: 'Return', tab: 'Tab', backspace: 'BackSpace', escape: 'Escape',
  kp_enter: 'KP_Enter', cmd: 'Control_L', shift: 'Shift_L', capslock: 'Caps_Lock',
  alt: 'Alt_L', ctrl: 'Control_L', home: 'Home', pageup: 'Prior', pagedown: 'Next',
  delete: 'Delete', end: 'End', left: 'Left', right: 'Right', down: 'Down', up: 'Up',
  '=': 'equal', '-': 'minus', ']': 'bracketright', '[': 'bracketleft', "'": 'apostrophe',
  ';': 'semicolon', '\\': 'backslash', ',': 'comma', '/': 'slash', '.': 'period',
  '`': 'grave',
};
/**
 * X's key names are case-sensitive, so "f5" becomes "F5". A plain "f" has no digit after it and
 * stays as it is, like other letters and digits.
 */
const keycodeOf = (key: string) =>
  keycodeNamed(KEYSYMS[key] ?? (/^f\d/.test(key) ? key.toUpperCase() : key));
/**
 * X's event types for a press of a key, a press of a button and a movement. Releases are 3 and 5,
 * which the monitor skips.
 */
const [KEY, BUTTON, MOTION] = [2, 4, 6];
const PERMISSIONS = { axTrusted: true, postEventAccess: true, screenCaptureAccess: true };

/** Separates the user's events from this process's own, which X mixes. */
class InputMonitor {
  /**
   * Entries look like "2 38" for a key or "6 100 200" for a movement, and stay until `begin`
   * clears them.
   */
  private readonly own = new Set<string>();
  private firstInput: Pick<UserInput, 'kind' | 'source'> | null = null;
  /**
   * Events queue up in the connection, and this callback runs only while `listen()` is being
   * called.
   */
  private readonly listen = recordInput(({ type, detail, x, y }) => {
    if (type !== KEY && type !== BUTTON && type !== MOTION) return;
    if (this.own.has(`${type} ${type === MOTION ? `${x} ${y}` : detail}`)) return;
    this.firstInput ??= { kind: type === KEY ? 'key' : 'mouse', source: `${type}` };
  });

  /** Marks an event as our own. Held keys repeat, so later ones like it count too. */
  expect(type: number, what: number | string): void {
    // The text must have the same form as the one built in `listen`, or our own event would pass
    // for the user's.
    this.own.add(`${type} ${what}`);
  }

  /**
   * Draining comes first. Events still queued from before are then compared with the old entries
   * and forgotten, whereas clearing first would make our own old ones look foreign.
   */
  begin(): void {
    this.listen();
    this.own.clear();
    this.firstInput = null;
  }

  get first() {
    this.listen();
    return this.firstInput;
  }
}

/** Blackens everything outside the given windows. */
function hideOthers(pixels: Buffer, rect: Rect, windowIds: readonly number[]): void {
  const width = Math.round(rect.w);
  // One flag per pixel. What no window covers keeps 0, so the bare desktop turns black too.
  const isShown = new Uint8Array(pixels.length / 4);
  // Goes from back to front, so a window in front overwrites the flags of those behind it. An
  // unwanted window therefore stays black where it covers a wanted one.
  for (const { id, bounds } of windows().reverse()) {
    const part = clipBox(bounds, rect);
    if (!part) continue;
    // From screen to picture coordinates: with `rect.x` at 100, a window at 150 begins in column
    // 50.
    const [left, top] = [Math.round(part.x - rect.x), Math.round(part.y - rect.y)];
    for (let y = top; y < top + part.h; y++) {
      // In a picture 800 wide, row 10 and column 50 give pixel 8050.
      const start = y * width + left;
      isShown.fill(Number(windowIds.includes(id)), start, start + part.w);
    }
  }
  for (const [i, shown] of isShown.entries()) if (!shown) pixels.fill(0, i * 4, i * 4 + 4);
}

/** The display of a test, with the functions that a Mac's desktop has. */
export function openX11(): Machine {
  const monitor = new InputMonitor();
  const press = (keycode: number, isDown: boolean) => {
    // Keycode 0 means that the keyboard has no such key.
    if (!keycode) return;
    if (isDown) monitor.expect(KEY, keycode);
    pressKeycode(keycode, isDown);
  };
  const click = (button: number, isDown: boolean) => {
    if (isDown) monitor.expect(BUTTON, button);
    pressButtonNumber(button, isDown);
  };
  const move = (at: { x: number; y: number }) => {
    // X reports whole pixels. Without rounding, "6 10.7 20.2" would be expected and "6 10 20"
    // recorded.
    const [x, y] = [Math.floor(at.x), Math.floor(at.y)];
    monitor.expect(MOTION, `${x} ${y}`);
    movePointerTo(x, y);
  };
  const display = (): DisplayInfo => {
    const { bounds } = placeOf(root) ?? { bounds: { x: 0, y: 0, w: 0, h: 0 } };
    return { id: 1, bounds, scale: 1, main: true };
  };
  // The modifiers held through `pressModifier`, so that asking twice for the same state sends
  // nothing.
  const isDown = new Set<Modifier>();

  return {
    permissions: () => PERMISSIONS,
    movePointer: move,
    pressButton: (button, down) => click(BUTTONS[button], down),
    turnWheel(_at, dx, dy) {
      // Only the sign counts, and each axis gives at most one notch: dx -3 with dy 2 clicks button
      // 4, then 7.
      const buttons = [
        dy > 0 && WHEEL.up,
        dy < 0 && WHEEL.down,
        dx > 0 && WHEEL.left,
        dx < 0 && WHEEL.right,
      ];
      for (const button of buttons) {
        if (!button) continue;
        click(button, true);
        click(button, false);
      }
    },
    pressKey: (key, down) => press(keycodeOf(key), down),
    pressModifier(key, down) {
      if (isDown.has(key) === down) return;
      if (down) isDown.add(key);
      else isDown.delete(key);
      press(keycodeOf(key), down);
    },
    typeCharacter(character) {
      const { keycode, shift } = keyFor(character);
      // Shift goes around the key and bypasses `isDown`, which tracks only what callers hold.
      if (shift) press(keycodeOf('shift'), true);
      press(keycode, true);
      press(keycode, false);
      if (shift) press(keycodeOf('shift'), false);
    },

    cursor: pointer,
    displays: () => [display()],
    windows,
    app: (pid) => ({ pid, name: nameOf(pid) }),
    frontmost,
    keyFocus() {
      const window = focusWindow();
      const elements = window ? elementsOf(window) : [];
      const isSecret = elements.some(
        ({ focused, subrole }) => focused && subrole === 'AXSecureTextField',
      );
      return { pid: window?.pid, windowId: window?.id, isSecret };
    },
    focused() {
      const window = focusWindow();
      if (!window) return null;
      const { pid, title } = window;
      const element = elementsOf(window).find(({ focused }) => focused);
      // The element's own title replaces the window's, while depth, parent and pid come after the
      // spread and so override it. Without a focused element the window itself is described.
      return { title, ...element, role: element?.role ?? 'AXWindow', depth: 0, parent: -1, pid };
    },
    // `maxNodes` limits the total over all matching windows, so those in front are served first.
    elements: async (pid, { maxNodes, windowIds }) =>
      windows()
        .filter((window) => window.pid === pid && (windowIds?.includes(window.id) ?? true))
        .flatMap(elementsOf)
        .slice(0, maxNodes),

    async screenshot({
      rect = display().bounds,
      width,
      height,
      quality = 0.8,
      thumb,
      ocr,
      windowIds,
    }) {
      // `hideOthers` rounds the width in the same way, and its row offsets depend on that.
      const size = { width: Math.round(rect.w), height: Math.round(rect.h) };
      const pixels = pixelsOf(Math.round(rect.x), Math.round(rect.y), size.width, size.height);
      if (windowIds) hideOthers(pixels, rect, windowIds);
      // X puts blue first and sharp expects red first, so the two change places. The fourth byte
      // is dropped below as alpha.
      for (let i = 0; i < pixels.length; i += 4) {
        const blue = pixels[i] ?? 0;
        pixels[i] = pixels[i + 2] ?? 0;
        pixels[i + 2] = blue;
      }
      const picture = sharp(pixels, { raw: { ...size, channels: 4 } }).removeAlpha();
      const fitted = { width: width ?? size.width, height: height ?? size.height };
      // "fill" stretches the picture, so it has exactly the size that is returned with it.
      const jpeg = picture.clone().resize({ ...fitted, fit: 'fill' });
      const data = await jpeg.jpeg({ quality: Math.round(quality * 100) }).toBuffer();
      const greys = picture.clone().resize({ width: 32, height: 18, fit: 'fill' }).greyscale();
      return {
        data: data.toString('base64'),
        mime: 'image/jpeg',
        ...fitted,
        rect,
        displayId: 1,
        timing: {},
        ...(thumb && { thumb: (await greys.raw().toBuffer()).toString('hex') }),
        ...(ocr && { ocr: [] }),
      };
    },

    startWatching: async () => monitor.begin(),
    stopWatching() {},
    userInput: () => monitor.first,
    close() {},
  };
}
