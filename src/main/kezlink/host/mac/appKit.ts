import { classNamed, graphics, message } from './frameworks';

// The parts of AppKit that the room needs.

const NSWindow = classNamed('NSWindow');
const NSPanel = classNamed('NSPanel');
const NSColor = classNamed('NSColor');
const NSEvent = classNamed('NSEvent');

const alloc = message<number>('alloc', 'intptr_t');
const init = message<number>(
  'initWithContentRect:styleMask:backing:defer:',
  'intptr_t',
  'CGRect',
  'uint64',
  'uint64',
  'bool',
);
const windowOf = message<number>('window', 'intptr_t');
const setLevel = message<void>('setLevel:', 'void', 'int64');
const level = message<number>('level', 'int64');
const setBehaviour = message<void>('setCollectionBehavior:', 'void', 'uint64');
const setIgnoresMouse = message<void>('setIgnoresMouseEvents:', 'void', 'bool');
const setOpaque = message<void>('setOpaque:', 'void', 'bool');
const setCanHide = message<void>('setCanHide:', 'void', 'bool');
const setHidesOnDeactivate = message<void>('setHidesOnDeactivate:', 'void', 'bool');
const setHasShadow = message<void>('setHasShadow:', 'void', 'bool');
const setBackground = message<void>('setBackgroundColor:', 'void', 'intptr_t');
const white = message<number>('colorWithWhite:alpha:', 'intptr_t', 'double', 'double');
const setFrame = message<void>('setFrame:display:', 'void', 'CGRect', 'bool');
const orderFront = message<void>('orderFrontRegardless', 'void');
const orderOut = message<void>('orderOut:', 'void', 'intptr_t');
const occlusion = message<number>('occlusionState', 'uint64');
const windowNumber = message<number>('windowNumber', 'int64');
const numberAt = message<number>(
  'windowNumberAtPoint:belowWindowWithWindowNumber:',
  'int64',
  'CGPoint',
  'int64',
);
const doubleClickInterval = message<number>('doubleClickInterval', 'double');

const levelForKey = graphics.func('int32 CGWindowLevelForKey(int32)');
const eventCount = graphics.func('uint32 CGEventSourceCounterForEventType(int32, uint32)');
const secondsSince = graphics.func('double CGEventSourceSecondsSinceLastEventType(int32, uint32)');
const mouseEvent = graphics.func(
  'intptr_t CGEventCreateMouseEvent(intptr_t, uint32, CGPoint, uint32)',
);
const setEventField = graphics.func('void CGEventSetIntegerValueField(intptr_t, uint32, int64)');
const postEvent = graphics.func('void CGEventPost(uint32, intptr_t)');

const DESKTOP_ICONS = 18;
const ON_ALL_SPACES_AND_STILL = 0x1 | 0x10 | 0x40;
const VISIBLE = 0x2;
const [BORDERLESS_NONACTIVATING, BUFFERED] = [0x80, 2];
const SESSION = 0;
const EVENT = { down: 1, up: 2, move: 5 } as const;
const CLICK_COUNT = 1;

/** Returns the window level directly below the icons. */
export const roomLevel = (): number => levelForKey(DESKTOP_ICONS) - 1;

/** Returns the window that shows a view. */
export const windowOfView = windowOf;
export const levelOf = level;
export const isSeen = (window: number): boolean => (occlusion(window) & VISIBLE) !== 0;

export const putBehindIcons = (window: number): void => keepOnDesktop(window, roomLevel(), true);

/** Keeps a window at a level, on all spaces and while other programs are hidden. */
function keepOnDesktop(window: number, level: number, ignoresMouse: boolean): void {
  setLevel(window, level);
  setBehaviour(window, ON_ALL_SPACES_AND_STILL);
  setCanHide(window, false);
  setIgnoresMouse(window, ignoresMouse);
}

export interface Frame {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** Creates an invisible window above the icons that receives clicks but never gets the focus. */
export function makeHitPanel(): number {
  const initialFrame: Frame = { x: 0, y: 0, width: 1, height: 1 };
  const panel = init(alloc(NSPanel), initialFrame, BORDERLESS_NONACTIVATING, BUFFERED, false);
  setOpaque(panel, false);
  setHasShadow(panel, false);
  setBackground(panel, white(NSColor, 1, 0.005));
  // Panels hide unless their program is active, and the room's host never is.
  setHidesOnDeactivate(panel, false);
  keepOnDesktop(panel, roomLevel() + 2, false);
  return panel;
}

export function showAt(panel: number, frame: Frame): void {
  setFrame(panel, frame, false);
  orderFront(panel);
}

export const hide = (panel: number): void => orderOut(panel, 0);

/** Whether a click at the point would reach the panel. */
export const isHitAt = (panel: number, point: { x: number; y: number }): boolean =>
  numberAt(NSWindow, point, 0) === windowNumber(panel);

export const doubleClickSeconds = (): number => doubleClickInterval(NSEvent);

/** Returns how often the left button went down or up. */
export const buttonEvents = (kind: 'down' | 'up'): number => eventCount(SESSION, EVENT[kind]);
/** Returns how long ago the left button last went down or up. */
export const secondsSinceButton = (kind: 'down' | 'up'): number =>
  secondsSince(SESSION, EVENT[kind]);

/**
 * Sends a mouse event like a real mouse. The point counts from the top. The event is never freed.
 */
export function postMouse(
  kind: keyof typeof EVENT,
  point: { x: number; y: number },
  nthClick = 0,
): void {
  const event = mouseEvent(0, EVENT[kind], point, 0);
  setEventField(event, CLICK_COUNT, nthClick);
  postEvent(0, event);
}
