/*
 * Wraps the Core Foundation calls that the Mac input code needs and converts between their objects
 * and plain JavaScript values. A reference crosses koffi as a bare integer, so nothing releases it
 * automatically. Whoever gets one from a function that creates or copies must pass it to
 * `release`, while one looked up inside an array or dictionary belongs to that container and is
 * valid only as long as it. The type ids are read once at load, and `plain` compares a value's
 * type with them before it picks a reader.
 */
import koffi from 'koffi';
import { framework } from '../../../kezlink/host/mac/frameworks';

// Converts values of Core Foundation to plain ones. A reference is a number, and 0 means none.

const core = framework('CoreFoundation');
export type Ref = number;

const declare = <F extends (...args: never[]) => unknown>(definition: string) =>
  core.func(definition) as unknown as F;

export const release = declare<(value: Ref) => void>('void CFRelease(intptr_t)');
export const retain = declare<(value: Ref) => Ref>('intptr_t CFRetain(intptr_t)');
export const typeOf = declare<(value: Ref) => number>('ulong CFGetTypeID(intptr_t)');
const arrayLength = declare<(array: Ref) => number>('long CFArrayGetCount(intptr_t)');
const arrayItem = declare<(array: Ref, index: number) => Ref>(
  'intptr_t CFArrayGetValueAtIndex(intptr_t, long)',
);
/**
 * Gives 0 for a key that is missing, which `plain` then turns into `undefined`.
 */
export const valueIn = declare<(dictionary: Ref, key: Ref) => Ref>(
  'intptr_t CFDictionaryGetValue(intptr_t, intptr_t)',
);
const stringLength = declare<(text: Ref) => number>('long CFStringGetLength(intptr_t)');
const readString = declare<(text: Ref, into: Buffer, size: number, encoding: number) => boolean>(
  'bool CFStringGetCString(intptr_t, void *, long, uint32)',
);
const makeString = declare<(allocator: Ref, text: string, encoding: number) => Ref>(
  'intptr_t CFStringCreateWithCString(intptr_t, const char *, uint32)',
);
const readNumber = declare<(number: Ref, type: number, into: number[]) => boolean>(
  'bool CFNumberGetValue(intptr_t, long, _Out_ double *)',
);
const readBoolean = declare<(boolean: Ref) => boolean>('bool CFBooleanGetValue(intptr_t)');
const makeArray = declare<(allocator: Ref, items: Ref[], count: number, callbacks: unknown) => Ref>(
  'intptr_t CFArrayCreate(intptr_t, intptr_t *, long, void *)',
);
const makeDictionary = declare<
  (a: Ref, keys: Ref[], values: Ref[], count: number, forKeys: unknown, forValues: unknown) => Ref
>('intptr_t CFDictionaryCreate(intptr_t, intptr_t *, intptr_t *, long, void *, void *)');

/**
 * The system assigns these ids at run time, so they have to be asked for. `Number` keeps `===`
 * reliable, because koffi can return a 64-bit integer as a BigInt.
 */
const typeNamed = (name: string) => Number(core.func(`ulong CF${name}GetTypeID()`)());
const [STRING, NUMBER, BOOLEAN, ARRAY] = ['String', 'Number', 'Boolean', 'Array'].map(typeNamed);

const UTF8 = 0x0800_0100;
/** The maximum number of bytes in UTF-8 for one UTF-16 unit. */
const BYTES_PER_UNIT = 3;
/**
 * Must agree with the `double *` in the declaration of `readNumber`, because the system writes a
 * value of this type there.
 */
const DOUBLE = 13;

/** Returns a constant that a framework exports, such as the key of a dictionary. */
export const constant = (library: typeof core, name: string): Ref =>
  Number(koffi.decode(library.symbol(name), 'intptr_t'));

/** Creates a string that is never released. Use it for constants only. */
export const text = (value: string): Ref => makeString(0, value, UTF8);

export const isArray = (value: Ref): boolean => value !== 0 && Number(typeOf(value)) === ARRAY;

/**
 * Returns an empty list for 0. The items are borrowed, so convert them before the array is
 * released.
 */
export const itemsOf = (array: Ref): Ref[] =>
  Array.from({ length: array ? Number(arrayLength(array)) : 0 }, (_, i) => arrayItem(array, i));

/** Converts a string, number or boolean. Returns `undefined` for other types. */
export function plain(value: Ref): string | number | boolean | undefined {
  if (!value) return undefined;
  const type = Number(typeOf(value));
  if (type === BOOLEAN) return readBoolean(value);
  if (type === NUMBER) {
    const number = [0];
    return readNumber(value, DOUBLE, number) ? number[0] : undefined;
  }
  if (type !== STRING) return undefined;
  // The length counts UTF-16 units, and the extra byte holds the closing zero. For "é", one unit
  // reserves 4 bytes, of which 3 are used.
  const bytes = Buffer.alloc(Number(stringLength(value)) * BYTES_PER_UNIT + 1);
  if (!readString(value, bytes, bytes.length, UTF8)) return undefined;
  // The buffer is usually longer than the text, so the result ends at the first zero byte. A text
  // that itself contains a zero character is cut there.
  return bytes.toString('utf8', 0, bytes.indexOf(0));
}

/**
 * These callbacks make the array retain its items, so the caller keeps its own references and also
 * has to release the array.
 */
export const arrayOf = (items: Ref[]): Ref =>
  makeArray(0, items, items.length, core.symbol('kCFTypeArrayCallBacks'));

export const dictionaryOf = (key: Ref, value: Ref): Ref =>
  makeDictionary(
    0,
    [key],
    [value],
    1,
    core.symbol('kCFTypeDictionaryKeyCallBacks'),
    core.symbol('kCFTypeDictionaryValueCallBacks'),
  );

export const TRUE = constant(core, 'kCFBooleanTrue');
