import koffi from 'koffi';

// Calls Apple's frameworks: functions as their documentation declares them, and methods through the
// Objective-C runtime. An object is a number, and 0 means none.

const objc = koffi.load('/usr/lib/libobjc.A.dylib');

/** Loads a framework of the system. */
export const framework = (name: string) =>
  koffi.load(`/System/Library/Frameworks/${name}.framework/${name}`);

export const graphics = framework('CoreGraphics');
// Its classes exist only after it is loaded.
framework('AppKit');

koffi.struct('CGPoint', { x: 'double', y: 'double' });
koffi.struct('CGRect', { x: 'double', y: 'double', width: 'double', height: 'double' });

type Value = number | boolean | { x: number; y: number };

export const classNamed = objc.func('intptr_t objc_getClass(const char *)');
const selector = objc.func('intptr_t sel_registerName(const char *)');

/** Returns a function that sends a message of this name. `types` are those of its arguments. */
export function message<Answer>(name: string, answer: string, ...types: string[]) {
  const call = objc.func('objc_msgSend', answer, ['intptr_t', 'intptr_t', ...types]);
  const named = selector(name);
  return (to: number, ...args: Value[]): Answer => call(to, named, ...args);
}
