/*
 * Calls the X libraries to read windows, properties and pixels, to send keys, clicks and
 * movements, and to record input. Loading the module opens one connection, which everything but
 * the delivery of recorded events shares, and throws if there is no display. Functions that send
 * input wait until the server has processed it. Recorded events arrive on a second connection and
 * are handed over only when the function that `recordInput` returned is called.
 */
import koffi from 'koffi';
import { sleepSync } from '../../src/main/service/pause';

// Functions of the X Window System, as its manuals declare them. Only tests and trials on Linux use
// them.

const x11 = koffi.load('libX11.so.6');
const xtst = koffi.load('libXtst.so.6');

// The order and types of the fields must match the C struct, because koffi works out the offsets
// from them, even though only four fields are read.
koffi.struct('XWindowAttributes', {
  x: 'int',
  y: 'int',
  width: 'int',
  height: 'int',
  border_width: 'int',
  depth: 'int',
  visual: 'void *',
  root: 'ulong',
  class: 'int',
  bit_gravity: 'int',
  win_gravity: 'int',
  backing_store: 'int',
  backing_planes: 'ulong',
  backing_pixel: 'ulong',
  save_under: 'int',
  colormap: 'ulong',
  map_installed: 'int',
  map_state: 'int',
  all_event_masks: 'long',
  your_event_mask: 'long',
  do_not_propagate_mask: 'long',
  override_redirect: 'int',
  screen: 'void *',
});
/**
 * Only the beginning of the C struct. That is enough because it is read through X's pointer and
 * never allocated here.
 */
const Image = koffi.struct('XImage', {
  width: 'int',
  height: 'int',
  xoffset: 'int',
  format: 'int',
  data: 'void *',
  byte_order: 'int',
  bitmap_unit: 'int',
  bitmap_bit_order: 'int',
  bitmap_pad: 'int',
  depth: 'int',
  bytes_per_line: 'int',
  bits_per_pixel: 'int',
});
const Range8 = koffi.struct('XRecordRange8', { first: 'uchar', last: 'uchar' });
const Range16 = koffi.struct('XRecordRange16', { first: 'ushort', last: 'ushort' });
const ExtRange = koffi.struct('XRecordExtRange', { ext_major: Range8, ext_minor: Range16 });
const Range = koffi.struct('XRecordRange', {
  core_requests: Range8,
  core_replies: Range8,
  ext_requests: ExtRange,
  ext_replies: ExtRange,
  delivered_events: Range8,
  device_events: Range8,
  errors: Range8,
  client_started: 'int',
  client_died: 'int',
});
/**
 * `data` points to the event as it goes over the wire, not to one of Xlib's event structs.
 */
const Intercepted = koffi.struct('XRecordInterceptData', {
  id_base: 'ulong',
  server_time: 'ulong',
  client_seq: 'ulong',
  category: 'int',
  client_swapped: 'int',
  data: 'void *',
  data_len: 'ulong',
});
/**
 * The definitions below refer to these prototypes and to the structs by name, so they have to be
 * declared first.
 */
const OnError = koffi.proto('int OnXError(void *, void *)');
const OnRecord = koffi.proto('void OnXRecord(void *, void *)');

const declare = (library: typeof x11, definition: string) => library.func(definition);

const open = declare(x11, 'void *XOpenDisplay(const char *)');
const sync = declare(x11, 'int XSync(void *, int)');
const free = declare(x11, 'int XFree(void *)');
const rootOf = declare(x11, 'ulong XDefaultRootWindow(void *)');
const atom = declare(x11, 'ulong XInternAtom(void *, const char *, int)');
const setErrorHandler = declare(x11, 'void *XSetErrorHandler(OnXError *)');
const queryTree = declare(
  x11,
  'int XQueryTree(void *, ulong, _Out_ ulong *, _Out_ ulong *, _Out_ void **, _Out_ uint *)',
);
const attributes = declare(
  x11,
  'int XGetWindowAttributes(void *, ulong, _Out_ XWindowAttributes *)',
);
const translate = declare(
  x11,
  'int XTranslateCoordinates(void *, ulong, ulong, int, int, _Out_ int *, _Out_ int *, _Out_ ulong *)',
);
const getProperty = declare(
  x11,
  'int XGetWindowProperty(void *, ulong, ulong, long, long, int, ulong, _Out_ ulong *, _Out_ int *, _Out_ ulong *, _Out_ ulong *, _Out_ void **)',
);
const inputFocus = declare(x11, 'int XGetInputFocus(void *, _Out_ ulong *, _Out_ int *)');
const queryPointer = declare(
  x11,
  'int XQueryPointer(void *, ulong, _Out_ ulong *, _Out_ ulong *, _Out_ int *, _Out_ int *, _Out_ int *, _Out_ int *, _Out_ uint *)',
);
const getImage = declare(x11, 'void *XGetImage(void *, ulong, int, int, uint, uint, ulong, int)');
const keysymNamed = declare(x11, 'ulong XStringToKeysym(const char *)');
const keycodeOf = declare(x11, 'uchar XKeysymToKeycode(void *, ulong)');
const keysymAt = declare(x11, 'ulong XkbKeycodeToKeysym(void *, uchar, int, int)');
const mapKey = declare(x11, 'int XChangeKeyboardMapping(void *, int, int, ulong *, int)');
const keycodes = declare(x11, 'int XDisplayKeycodes(void *, _Out_ int *, _Out_ int *)');

const fakeKey = declare(xtst, 'int XTestFakeKeyEvent(void *, uint, int, ulong)');
const fakeButton = declare(xtst, 'int XTestFakeButtonEvent(void *, uint, int, ulong)');
const fakeMotion = declare(xtst, 'int XTestFakeMotionEvent(void *, int, int, int, ulong)');

const allocRange = declare(xtst, 'void *XRecordAllocRange()');
const createContext = declare(
  xtst,
  'ulong XRecordCreateContext(void *, int, ulong *, int, void **, int)',
);
/**
 * Returns at once. The callback runs later, from `processReplies`.
 */
const enableContext = declare(
  xtst,
  'int XRecordEnableContextAsync(void *, ulong, OnXRecord *, void *)',
);
const processReplies = declare(xtst, 'void XRecordProcessReplies(void *)');
const freeData = declare(xtst, 'void XRecordFreeData(void *)');

const [KEY_PRESS, MOTION] = [2, 6];
const ALL_CLIENTS = 3;
const FROM_SERVER = 0;
const VIEWABLE = 2;
const Z_PIXMAP = 2;
const ALL_PLANES = 0xffffffff;

/**
 * A new slot for a result that C writes through a pointer. Slots whose results nobody needs are
 * simply dropped.
 */
const out = () => [0];
/**
 * Null means the display that the `DISPLAY` variable names.
 */
const display = open(null);
if (!display) throw new Error('there is no X display');
// A window may close between two requests, which must not end the process.
setErrorHandler(koffi.register(() => 0, koffi.pointer(OnError)));

export const root: number = rootOf(display);
/**
 * Waits until the server has processed all requests so far. The 0 keeps queued events.
 */
export const flush = (): void => void sync(display, 0);

/** Returns the children of a window, from back to front. */
export function childrenOf(window: number): number[] {
  // X allocates the list, so it is freed once its ids are copied out. A window that has just
  // closed gives an empty list.
  const [list, count] = [[null], out()];
  if (!queryTree(display, window, out(), out(), list, count) || !list[0]) return [];
  const children: number[] = Array.from(koffi.decode(list[0], 'ulong', count[0] ?? 0));
  free(list[0]);
  // koffi can return unsigned longs as bigints, which would never equal a number in a comparison
  // with `===`.
  return children.map(Number);
}

/**
 * Gives 0 for the root window and when the request fails, which ends the climb in `focusWindow`.
 */
export function parentOf(window: number): number {
  const [parent, list] = [out(), [null]];
  queryTree(display, window, out(), parent, list, out());
  if (list[0]) free(list[0]);
  return Number(parent[0]);
}

/** Returns the place of a window on the screen, or nothing if it isn't visible. */
export function placeOf(window: number) {
  const about: { width?: number; height?: number; map_state?: number; override_redirect?: number } =
    {};
  if (!attributes(display, window, about) || about.map_state !== VIEWABLE) return undefined;
  const [x, y] = [out(), out()];
  // X gives a window's position relative to its parent, which may be a frame. Translating its
  // corner 0, 0 to the root gives the place on the screen: 4, 24 inside a frame at 100, 50 becomes
  // 104, 74.
  translate(display, window, root, 0, 0, x, y, out());
  const { width: w = 0, height: h = 0, override_redirect } = about;
  // Windows with `override_redirect`, such as menus and tooltips, bypass the window manager.
  return { bounds: { x: x[0] ?? 0, y: y[0] ?? 0, w, h }, isFloating: override_redirect === 1 };
}

/**
 * Returns undefined for a missing property and for an empty one. `read` must copy what it needs,
 * because the data is freed right after it.
 */
function readProperty<T>(window: number, name: string, read: (data: unknown, n: number) => T) {
  const [format, count, data] = [out(), out(), [null]];
  const named = atom(display, name, 0);
  // The length counts units of four bytes, so up to 4 MiB are read. The zeros after it keep the
  // property and accept any type.
  getProperty(display, window, named, 0, 1 << 20, 0, 0, out(), format, count, out(), data);
  if (!data[0]) return undefined;
  const value = count[0] ? read(data[0], Number(count[0])) : undefined;
  free(data[0]);
  return value;
}

/**
 * Xlib hands out 32-bit properties as C longs, hence "ulong" and not a four-byte type.
 */
export const numberOf = (window: number, property: string): number | undefined =>
  readProperty(window, property, (data) => Number(koffi.decode(data, 'ulong')));

export const textOf = (window: number, property: string): string | undefined =>
  readProperty(window, property, (data, length) =>
    Buffer.from(koffi.decode(data, 'uchar', length)).toString(),
  );

export const hasProperty = (window: number, property: string): boolean =>
  readProperty(window, property, () => true) === true;

/**
 * Can also be 0 for no focus or 1 for "wherever the pointer is", so callers must check for a value
 * above 1. It may be a child of the window that a user would name.
 */
export function focusedWindow(): number {
  const window = out();
  inputFocus(display, window, out());
  return Number(window[0]);
}

export function pointer() {
  const [x, y] = [out(), out()];
  queryPointer(display, root, out(), out(), x, y, out(), out(), out());
  return { x: x[0] ?? 0, y: y[0] ?? 0 };
}

/**
 * Returns the pixels of a part of the screen, each as four bytes: blue, green, red and an unused
 * one.
 */
export function pixelsOf(x: number, y: number, width: number, height: number): Buffer {
  // Null if the rectangle reaches beyond the screen. The error handler above lets the process live
  // to throw its own error.
  const image = getImage(display, root, x, y, width, height, ALL_PLANES, Z_PIXMAP);
  if (!image) throw new Error('screenshot failed: no picture of that place');
  const { data, bytes_per_line } = koffi.decode(image, Image);
  // Copies the pixels before X's memory is freed. At four bytes per pixel, 800 by 600 gives 3200 ×
  // 600 = 1,920,000 bytes.
  const pixels = Buffer.from(koffi.decode(data, 'uchar', bytes_per_line * height));
  // The pixels and the struct are separate allocations, and Xlib's own function for freeing both
  // is a macro, which can't be loaded from the library.
  free(data);
  free(image);
  return pixels;
}

export const keycodeNamed = (keysym: string): number => keycodeOf(display, keysymNamed(keysym));

const lastKeycode = out();
keycodes(display, out(), lastKeycode);
/** The last keys of the keyboard are unused, so they can be mapped to any missing character. */
const SPARE_KEYS = 8;
/** How long programs take to notice the new meaning of a key. */
const REMAP_MS = 100;
/**
 * Counts on without end. With a last keycode of 255 the spare keys go 255, 254, down to 248, then
 * 255 again, so a ninth character replaces the first.
 */
let spareKeys = 0;

/** Returns the key for a character, and whether it needs Shift. */
export function keyFor(character: string): { keycode: number; shift: boolean } {
  const code = character.codePointAt(0) ?? 0;
  // Latin-1 characters are their own keysyms, and others are offset: "€" is 0x20AC and becomes
  // 0x10020AC.
  const keysym = code < 0x100 ? code : 0x1000000 + code;
  const keycode = keycodeOf(display, keysym);
  // Level 0 is the plain key and level 1 is with Shift, so "A" is found on the key of "a" at level
  // 1. Characters on further levels get a spare key.
  for (const level of [0, 1]) {
    if (keycode && Number(keysymAt(display, keycode, 0, level)) === keysym) {
      return { keycode, shift: level === 1 };
    }
  }
  const spare = (lastKeycode[0] ?? 255) - (spareKeys++ % SPARE_KEYS);
  // Both levels get the character, so a held Shift doesn't change it.
  mapKey(display, spare, 2, [keysym, keysym], 1);
  flush();
  sleepSync(REMAP_MS);
  return { keycode: spare, shift: false };
}

export function pressKeycode(keycode: number, isDown: boolean): void {
  fakeKey(display, keycode, Number(isDown), 0);
  flush();
}
export function pressButtonNumber(button: number, isDown: boolean): void {
  fakeButton(display, button, Number(isDown), 0);
  flush();
}
export function movePointerTo(x: number, y: number): void {
  fakeMotion(display, 0, x, y, 0);
  flush();
}

interface DeviceEvent {
  /** 2 for a pressed key, 4 for a button, 6 for a movement, and 3 and 5 for their release. */
  type: number;
  /** The number of the key or button. */
  detail: number;
  x: number;
  y: number;
}

/** Records all mouse and keyboard events. Returns a function that passes new ones to `hear`. */
export function recordInput(hear: (event: DeviceEvent) => void): () => void {
  const range = allocRange();
  // Decoding first keeps the other fields as X allocated them.
  koffi.encode(range, Range, {
    ...koffi.decode(range, Range),
    device_events: { first: KEY_PRESS, last: MOTION },
  });
  const context = createContext(display, 0, [ALL_CLIENTS], 1, [range], 1);
  // The context is made on the shared connection, and the server must know it before the second
  // one enables it.
  flush();
  const listener = koffi.register((_closure: unknown, at: unknown) => {
    const { category, data, data_len } = koffi.decode(at, Intercepted);
    if (category === FROM_SERVER && data_len) {
      // An event on the wire has 32 bytes: the type, the detail, and from byte 20 the signed
      // position on the screen.
      const event = Buffer.from(koffi.decode(data, 'uchar', 32));
      const [type = 0, detail = 0] = event;
      hear({ type, detail, x: event.readInt16LE(20), y: event.readInt16LE(22) });
    }
    // Each record is freed, also those that carry no event.
    freeData(at);
  }, koffi.pointer(OnRecord));
  // An enabled context keeps its connection busy with recorded data, so the shared one can't be
  // used.
  const connection = open(null);
  enableContext(connection, context, listener, null);
  // Handles what has arrived and returns without waiting for more.
  return () => processReplies(connection);
}
