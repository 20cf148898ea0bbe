/*
 * Reads the visible windows, the active displays and the running programs from the system and
 * converts them to the plain objects of the protocol. Windows arrive as one list of dictionaries
 * that owns all their values, so everything is converted before the list is released. The
 * functions named `copy` return references that have to be released here. Only the dictionary keys
 * and the Objective-C class are kept between calls, so an answer describes the moment of the call.
 */
import { classNamed, graphics, message } from '../../../kezlink/host/mac/frameworks';
import type { AppInfo, DisplayInfo, WindowInfo } from '../../helper/protocol';
import { constant, itemsOf, plain, type Ref, release, valueIn } from './coreFoundation';

interface Rect {
  x: number;
  y: number;
  width: number;
  height: number;
}

const declare = <F extends (...args: never[]) => unknown>(definition: string) =>
  graphics.func(definition) as unknown as F;

const copyWindows = declare<(options: number, relativeTo: number) => Ref>(
  'intptr_t CGWindowListCopyWindowInfo(uint32, uint32)',
);
const readRect = declare<(dictionary: Ref, into: Partial<Rect>) => boolean>(
  'bool CGRectMakeWithDictionaryRepresentation(intptr_t, _Out_ CGRect *)',
);
const activeDisplays = declare<(max: number, into: Uint32Array, count: number[]) => number>(
  'int32 CGGetActiveDisplayList(uint32, uint32 *, _Out_ uint32 *)',
);
const mainDisplay = declare<() => number>('uint32 CGMainDisplayID()');
const displayBounds = declare<(display: number) => Rect>('CGRect CGDisplayBounds(uint32)');
const copyMode = declare<(display: number) => Ref>('intptr_t CGDisplayCopyDisplayMode(uint32)');
const modePixels = declare<(mode: Ref) => number>('ulong CGDisplayModeGetPixelWidth(intptr_t)');
const modePoints = declare<(mode: Ref) => number>('ulong CGDisplayModeGetWidth(intptr_t)');

const ON_SCREEN_WITHOUT_DESKTOP = 1 | 16;
const MAX_DISPLAYS = 32;

const key = (name: string) => constant(graphics, `kCGWindow${name}`);
const KEYS = {
  id: key('Number'),
  pid: key('OwnerPID'),
  layer: key('Layer'),
  alpha: key('Alpha'),
  bounds: key('Bounds'),
  onScreen: key('IsOnscreen'),
  owner: key('OwnerName'),
  title: key('Name'),
};

const boxOf = ({ x, y, width: w, height: h }: Rect) => ({ x, y, w, h });

/**
 * Returns a list of one window, or an empty one if the id, process or bounds are missing, so that
 * `flatMap` drops such entries.
 */
function windowOf(dictionary: Ref): WindowInfo[] {
  // The cast checks nothing: the type relies on what the system stores under this key.
  const value = <T>(name: keyof typeof KEYS) => plain(valueIn(dictionary, KEYS[name])) as T;
  const [id, pid] = [value<number | undefined>('id'), value<number | undefined>('pid')];
  const rect: Partial<Rect> = {};
  const bounds = valueIn(dictionary, KEYS.bounds);
  // The numbers are compared with `undefined` because 0 is a value too. `readRect` fills `rect`
  // and must not get a missing dictionary, so `bounds` is tested first.
  if (id === undefined || pid === undefined || !bounds || !readRect(bounds, rect)) return [];
  // Without a value, a window counts as normal (layer 0), opaque and not on screen. The title can
  // be missing, since macOS withholds it from processes that may not record the screen.
  return [
    {
      id,
      pid,
      layer: value<number | undefined>('layer') ?? 0,
      alpha: value<number | undefined>('alpha') ?? 1,
      bounds: boxOf(rect as Rect),
      onScreen: value<boolean | undefined>('onScreen') ?? false,
      owner: value('owner'),
      title: value('title'),
    },
  ];
}

/** Returns the visible windows, from front to back. */
export function macWindows(): WindowInfo[] {
  const list = copyWindows(ON_SCREEN_WITHOUT_DESKTOP, 0);
  if (!list) return [];
  const windows = itemsOf(list).flatMap(windowOf);
  release(list);
  return windows;
}

export function macDisplays(): DisplayInfo[] {
  // The system fills the front of `ids` and writes the number of displays to `count`. With two
  // displays, the other 30 entries stay 0 and are cut off below.
  const [ids, count] = [new Uint32Array(MAX_DISPLAYS), [0]];
  activeDisplays(MAX_DISPLAYS, ids, count);
  return Array.from(ids.subarray(0, count[0]), (id) => ({
    id,
    bounds: boxOf(displayBounds(id)),
    scale: scaleOf(id),
    main: id === mainDisplay(),
  }));
}

/**
 * Returns the pixels per point: 2880 pixels on 1440 points give 2. Without a mode, or with a width
 * of 0, the result is 1, which also avoids a division by zero.
 */
function scaleOf(display: number): number {
  const mode = copyMode(display);
  if (!mode) return 1;
  const [pixels, points] = [Number(modePixels(mode)), Number(modePoints(mode))];
  release(mode);
  return points ? pixels / points : 1;
}

const RunningApplication = classNamed('NSRunningApplication');
const running = message<number>(
  'runningApplicationWithProcessIdentifier:',
  ...(['intptr_t', 'int32'] as const),
);
const bundleIdentifier = message<number>('bundleIdentifier', 'intptr_t');
const localizedName = message<number>('localizedName', 'intptr_t');

/**
 * Returns `null` if the system knows no running application with this id. An `NSString` can be
 * used as a Core Foundation string, so `plain` reads both texts, and a missing one becomes
 * `undefined`. They aren't released, because such getters don't pass on ownership.
 */
export function macApp(pid: number): AppInfo | null {
  const app = running(RunningApplication, pid);
  if (!app) return null;
  const words = (value: Ref) => plain(value) as string | undefined;
  return { pid, bundleId: words(bundleIdentifier(app)), name: words(localizedName(app)) };
}
