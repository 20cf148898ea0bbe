/*
 * Builds Core Graphics events for the pointer, the buttons, the wheel, keys and text, and sends
 * them to the system. A method creates an event, fills in what its constructor doesn't take, and
 * hands it to `post`, which adds the flags and the mark, sends it and releases it, so the
 * reference must not be used afterwards. Held modifiers aren't remembered here: the caller passes
 * them with each call. If creation fails, the reference is 0, and `post` sends nothing.
 */
import type { Point } from '../../../kezlink/host/geometry';
import { graphics } from '../../../kezlink/host/mac/frameworks';
import type { Button, Modifier } from '../../helper/protocol';
import type { Machine } from '../machine';
import { type Ref, release } from './coreFoundation';
import { FLAGS, KEY_CODES } from './keyCodes';
import { OWN_EVENT, USER_DATA } from './tapState';

const declare = <F extends (...args: never[]) => unknown>(definition: string) =>
  graphics.func(definition) as unknown as F;

const makeSource = declare<(state: number) => Ref>('intptr_t CGEventSourceCreate(int32)');
const makeKeyEvent = declare<(source: Ref, code: number, isDown: boolean) => Ref>(
  'intptr_t CGEventCreateKeyboardEvent(intptr_t, uint16, bool)',
);
const makeMouseEvent = declare<(source: Ref, type: number, at: Point, button: number) => Ref>(
  'intptr_t CGEventCreateMouseEvent(intptr_t, uint32, CGPoint, uint32)',
);
const makeWheelEvent = declare<
  (source: Ref, unit: number, wheels: number, down: number, across: number, third: number) => Ref
>('intptr_t CGEventCreateScrollWheelEvent2(intptr_t, uint32, uint32, int32, int32, int32)');
const makeEvent = declare<(source: Ref) => Ref>('intptr_t CGEventCreate(intptr_t)');
const placeOf = declare<(event: Ref) => Point>('CGPoint CGEventGetLocation(intptr_t)');
const setPlace = declare<(event: Ref, at: Point) => void>(
  'void CGEventSetLocation(intptr_t, CGPoint)',
);
const setType = declare<(event: Ref, type: number) => void>(
  'void CGEventSetType(intptr_t, uint32)',
);
const setFlags = declare<(event: Ref, flags: number) => void>(
  'void CGEventSetFlags(intptr_t, uint64)',
);
const setField = declare<(event: Ref, field: number, value: number) => void>(
  'void CGEventSetIntegerValueField(intptr_t, uint32, int64)',
);
const setText = declare<(event: Ref, length: number, units: Uint16Array) => void>(
  'void CGEventKeyboardSetUnicodeString(intptr_t, ulong, uint16 *)',
);
const postEvent = declare<(tap: number, event: Ref) => void>('void CGEventPost(uint32, intptr_t)');

/**
 * A private source keeps its own state of keys and buttons, apart from what the user holds down on
 * the real devices.
 */
const PRIVATE = -1;
const HARDWARE = 0;
const CLICK_COUNT = 1;
const LINES = 1;
const LINES_PER_NOTCH = 3;
const FLAGS_CHANGED = 12;
const MOVED = 5;
/**
 * The button's number and its event types. The types of `middle` are shared by all further
 * buttons, so there only `number` says which button is meant.
 */
const BUTTONS: Record<Button, { number: number; down: number; up: number; dragged: number }> = {
  left: { number: 0, down: 1, up: 2, dragged: 6 },
  right: { number: 1, down: 3, up: 4, dragged: 7 },
  middle: { number: 2, down: 25, up: 26, dragged: 27 },
};

const source = makeSource(PRIVATE);

/** Sends an event. Nothing may bypass this: unmarked events would count as the user's. */
function post(event: Ref, modifiers: readonly Modifier[]): void {
  if (!event) return;
  // Set even without modifiers, because 0 clears any flags that the event got when it was created.
  setFlags(
    event,
    modifiers.reduce((flags, modifier) => flags | FLAGS[modifier], 0),
  );
  // The tap's thread compares this field with the same number and doesn't record events that
  // match, so it has to be set before the event is sent.
  setField(event, USER_DATA, OWN_EVENT);
  postEvent(HARDWARE, event);
  release(event);
}

const keyEvent = (key: string, isDown: boolean) =>
  makeKeyEvent(source, KEY_CODES[key] ?? 0, isDown);

export const macEvents: Pick<
  Machine,
  | 'movePointer'
  | 'pressButton'
  | 'turnWheel'
  | 'pressKey'
  | 'pressModifier'
  | 'typeCharacter'
  | 'cursor'
> = {
  movePointer(to, held, modifiers) {
    // A movement with a button down needs the drag type of that button: a held `left` gives type
    // 6, and no button gives type 5, for which the number doesn't matter.
    const { number, dragged } = held ? BUTTONS[held] : { number: 0, dragged: MOVED };
    post(makeMouseEvent(source, dragged, to, number), modifiers);
  },

  pressButton(button, isDown, at, nthClick, modifiers) {
    const { number, down, up } = BUTTONS[button];
    const event = makeMouseEvent(source, isDown ? down : up, at, number);
    // Programs recognise a double click by this count, so the second press and its release should
    // both carry 2.
    if (event) setField(event, CLICK_COUNT, nthClick);
    post(event, modifiers);
  },

  turnWheel(at, dx, dy, modifiers) {
    // The system takes the vertical wheel first. One notch is three lines, so a `dy` of -1 becomes
    // -3.
    const [down, across] = [dy * LINES_PER_NOTCH, dx * LINES_PER_NOTCH];
    const event = makeWheelEvent(source, LINES, 2, down, across, 0);
    // Unlike a mouse event, a wheel event is created without a place, so it is set afterwards.
    if (event) setPlace(event, at);
    post(event, modifiers);
  },

  pressKey: (key, isDown, modifiers) => post(keyEvent(key, isDown), modifiers),

  pressModifier(key, isDown, held) {
    const event = keyEvent(key, isDown);
    // Games that track modifiers expect this type of event.
    if (event) setType(event, FLAGS_CHANGED);
    // Pressing and releasing have the same event type here, so receivers tell them apart by the
    // flags: `held` includes shift after it was pressed and lacks it after the release.
    post(event, held);
  },

  typeCharacter(character) {
    // Send the character itself, which works with every keyboard layout.
    const units = Uint16Array.from({ length: character.length }, (_, i) => character.charCodeAt(i));
    // Key code 0 is only a carrier, since the text set on the event replaces what the key would
    // type. The length counts UTF-16 units, so an emoji of two units still goes out in one event.
    // No modifiers are passed, because they could turn the character into a shortcut.
    for (const isDown of [true, false]) {
      const event = makeKeyEvent(source, 0, isDown);
      if (event) setText(event, units.length, units);
      post(event, []);
    }
  },

  cursor() {
    // An event made without a source carries the pointer's current place.
    const event = makeEvent(0);
    const { x, y } = placeOf(event);
    release(event);
    return { x, y };
  },
};
