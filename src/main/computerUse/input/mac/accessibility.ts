/*
 * Reads other programs' elements through the macOS accessibility API and turns them into plain
 * objects. `macElements` walks a program's windows with `describe`, while `macFocused` and
 * `macKeyOwner` start from the system-wide element. References from the copying calls must be
 * released by hand: `read` does so after converting, and elements taken from an array are retained
 * before the array goes. The calls block, hence the limits on time. What a program doesn't answer
 * is left out and doesn't throw.
 */
import { setImmediate as breathe } from 'node:timers/promises';
import type { Rect } from '#shared/entrance/rect';
import { framework } from '../../../kezlink/host/mac/frameworks';
import type { AxNode, FocusedElement, WindowInfo } from '../../helper/protocol';
import { isOneOf } from '../windowElement';
import {
  arrayOf,
  isArray,
  itemsOf,
  plain,
  type Ref,
  release,
  retain,
  text,
  typeOf,
} from './coreFoundation';

const services = framework('ApplicationServices');
/**
 * Nothing compares the C signature with the TypeScript type, so change both together.
 */
const declare = <F extends (...args: never[]) => unknown>(definition: string) =>
  services.func(definition) as unknown as F;

const systemWide = declare<() => Ref>('intptr_t AXUIElementCreateSystemWide()');
const application = declare<(pid: number) => Ref>('intptr_t AXUIElementCreateApplication(int32)');
const setTimeLimit = declare<(element: Ref, seconds: number) => number>(
  'int32 AXUIElementSetMessagingTimeout(intptr_t, float)',
);
/**
 * The call puts its result into the one-element array `into`. The caller owns that reference.
 */
const copyAttribute = declare<(element: Ref, name: Ref, into: Ref[]) => number>(
  'int32 AXUIElementCopyAttributeValue(intptr_t, intptr_t, _Out_ intptr_t *)',
);
const copyAttributes = declare<(element: Ref, names: Ref, options: number, into: Ref[]) => number>(
  'int32 AXUIElementCopyMultipleAttributeValues(intptr_t, intptr_t, uint32, _Out_ intptr_t *)',
);
const readPid = declare<(element: Ref, into: number[]) => number>(
  'int32 AXUIElementGetPid(intptr_t, _Out_ int32 *)',
);
const readValue = declare<(value: Ref, type: number, into: Float64Array) => boolean>(
  'bool AXValueGetValue(intptr_t, uint32, void *)',
);
const AX_VALUE = Number(services.func('ulong AXValueGetTypeID()')());
const [POINT, SIZE] = [1, 2];

/** A program that hangs must not block this one for longer. */
const SECONDS = 0.25;
const LONGEST_TEXT = 160;
const PASSWORD = 'AXSecureTextField';
/** Pause after this time, so that other work can run. */
const PAUSE_EVERY_MS = 8;
/** After this time, return the elements that were found so far. */
const MAX_MS = 3000;

/**
 * `describe` unpacks the values by position, five and then five more, so keep the order. `Value`
 * isn't here because it may be read only once the subrole shows that the field isn't for a
 * password.
 */
const NAMES = [
  'Role',
  'Subrole',
  'Title',
  'Description',
  'PlaceholderValue',
  'Enabled',
  'Focused',
  'Position',
  'Size',
  'Children',
];
const named = (name: string) => text(`AX${name}`);
/**
 * Made once and kept as long as the program runs, like the names below.
 */
const ALL = arrayOf(NAMES.map(named));
const [VALUE, SUBROLE, WINDOWS] = [named('Value'), named('Subrole'), named('Windows')];
const FOCUSED_ELEMENT = named('FocusedUIElement');
const FOCUSED_APPLICATION = named('FocusedApplication');

/** Reads and converts an attribute. Returns `undefined` if the element doesn't answer. */
function read<T>(element: Ref, name: Ref, convert: (value: Ref) => T): T | undefined {
  const value = [0];
  if (copyAttribute(element, name, value) !== 0 || !value[0]) return undefined;
  // The value is released right after this, so `convert` must copy or retain what it keeps.
  const converted = convert(value[0]);
  release(value[0]);
  return converted;
}

const graphemes = new Intl.Segmenter();
function shortText(value: Ref): string | undefined {
  const all = plain(value);
  // Only these two count as missing: `false` becomes the text "false".
  if (all === undefined || all === '') return undefined;
  let short = '';
  let count = 0;
  // Cuts between whole characters, so that an emoji of several code units isn't split.
  for (const { segment } of graphemes.segment(`${all}`)) {
    if (++count > LONGEST_TEXT) break;
    short += segment;
  }
  return short;
}

function pair(value: Ref, type: number): [number, number] | undefined {
  // A point and a size are two doubles each, so this fits either. A rectangle would need four.
  const numbers = new Float64Array(2);
  // An attribute without an answer can come back as an `AXValue` that holds an error. It passes
  // the test of the type, and then `readValue` returns false.
  if (!value || Number(typeOf(value)) !== AX_VALUE || !readValue(value, type, numbers)) {
    return undefined;
  }
  const [first = 0, second = 0] = numbers;
  return [first, second];
}

function frameOf(position: Ref, size: Ref): Rect | undefined {
  const [corner, extent] = [pair(position, POINT), pair(size, SIZE)];
  if (!corner || !extent) return undefined;
  return { x: corner[0], y: corner[1], w: extent[0], h: extent[1] };
}

/** Describes an element. The caller must release the returned children. */
function describe(element: Ref, depth: number, parent: number): { node: AxNode; children: Ref[] } {
  const list = [0];
  // With 0 as options, a missing attribute leaves a placeholder and doesn't end the call, so the
  // others keep their positions.
  const answers = copyAttributes(element, ALL, 0, list) === 0;
  const values = answers ? itemsOf(list[0] ?? 0) : [];
  const [role = 0, subrole = 0, title = 0, description = 0, placeholder = 0] = values;
  const [enabled = 0, focused = 0, position = 0, size = 0, children = 0] = values.slice(5);
  const kind = shortText(subrole);
  // Anything but a boolean means that the element didn't say, which differs from being disabled.
  const isEnabled = plain(enabled);
  const node: AxNode = {
    depth,
    parent,
    role: shortText(role),
    subrole: kind,
    title: shortText(title),
    description: shortText(description),
    placeholder: shortText(placeholder),
    value: kind === PASSWORD ? undefined : read(element, VALUE, shortText),
    frame: frameOf(position, size),
    enabled: typeof isEnabled === 'boolean' ? isEnabled : undefined,
    ...(plain(focused) === true && { focused: true }),
  };
  // The children belong to the list, so they are retained before it is released.
  const inner = isArray(children) ? retained(children) : [];
  if (list[0]) release(list[0]);
  return { node, children: inner };
}

const retained = (array: Ref) => itemsOf(array).map(retain);

interface Limits {
  /** If set, only these windows are read. */
  windows?: readonly WindowInfo[] | undefined;
  maxNodes: number;
  maxDepth: number;
}

/** Returns all elements in a program's windows, level by level. */
export async function macElements(
  pid: number,
  { windows, maxNodes, maxDepth }: Limits,
): Promise<AxNode[]> {
  const app = application(pid);
  setTimeLimit(app, SECONDS);
  const nodes: AxNode[] = [];
  // Each entry of the queue owns one reference, which the loop gives back.
  const queue = (read(app, WINDOWS, retained) ?? []).map((element) => ({
    element,
    depth: 0,
    parent: -1,
  }));
  release(app);
  const startedAt = performance.now();
  let pausedAt = startedAt;
  // The loop also visits what is added on the way. Parents thus come before their children, and
  // their index is known.
  for (const { element, depth, parent } of queue) {
    // Once a limit is reached, the loop goes on only to release the remaining elements.
    if (nodes.length < maxNodes && performance.now() - startedAt < MAX_MS) {
      const { node, children } = describe(element, depth, parent);
      // Only windows are filtered. The children of an unwanted one are released below, so its
      // whole tree is left out.
      const isWanted = depth > 0 || !windows || isOneOf(node, windows);
      // `push` returns the new length, so the first node gets index 0.
      const index = isWanted ? nodes.push(node) - 1 : -1;
      for (const child of children) {
        // A `maxDepth` of 0 returns just the windows, and 1 adds their direct children.
        if (isWanted && depth < maxDepth)
          queue.push({ element: child, depth: depth + 1, parent: index });
        else release(child);
      }
    }
    release(element);
    if (performance.now() - pausedAt > PAUSE_EVERY_MS) {
      await breathe();
      pausedAt = performance.now();
    }
  }
  return nodes;
}

const desktop = systemWide();
// On the system-wide element, the limit applies to all elements that this process asks, including
// the windows and children in `macElements`.
setTimeLimit(desktop, SECONDS);

function pidOf(element: Ref): number | undefined {
  const pid = [0];
  return readPid(element, pid) === 0 ? pid[0] : undefined;
}

/** Returns the element with the keyboard focus. */
export const macFocused = (): FocusedElement | null =>
  read(desktop, FOCUSED_ELEMENT, (element) => {
    const { node, children } = describe(element, 0, -1);
    // Only the element itself is wanted, but `describe` has retained its children.
    for (const child of children) release(child);
    const { role } = node;
    // `FocusedElement` requires a role, so an element without one counts as no focus.
    return role ? { ...node, role, pid: pidOf(element) } : null;
  }) ?? null;

/** Returns the process with the keyboard focus, if known, and whether a password is being typed. */
export function macKeyOwner(): { pid?: number; isPassword: boolean } {
  const owner = read(desktop, FOCUSED_ELEMENT, (element) => ({
    pid: pidOf(element),
    isPassword: read(element, SUBROLE, plain) === PASSWORD,
  }));
  // If no element answers, the focused application may still give the pid. No field is known then,
  // so `isPassword` is false.
  return owner ?? { pid: read(desktop, FOCUSED_APPLICATION, pidOf), isPassword: false };
}
