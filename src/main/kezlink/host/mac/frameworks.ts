import koffi from 'koffi';

// How to call Apple's frameworks: a function as its documentation declares it, and a message to an
// object or a class by way of the Objective-C runtime. An object is a number; 0 is none.

const objc = koffi.load('/usr/lib/libobjc.A.dylib');

/** A framework of the system, by its name. */
export const framework = (name: string) =>
  koffi.load(`/System/Library/Frameworks/${name}.framework/${name}`);

export const graphics = framework('CoreGraphics');
// Its classes are there once it is loaded.
framework('AppKit');

koffi.struct('CGPoint', { x: 'double', y: 'double' });
koffi.struct('CGRect', { x: 'double', y: 'double', width: 'double', height: 'double' });

type Value = number | boolean | { x: number; y: number };

export const classNamed = objc.func('intptr_t objc_getClass(const char *)');
const selector = objc.func('intptr_t sel_registerName(const char *)');

/** A message of one name: `types` are those of its answer and its arguments. */
export function message<Answer>(name: string, answer: string, ...types: string[]) {
  const call = objc.func('objc_msgSend', answer, ['intptr_t', 'intptr_t', ...types]);
  const named = selector(name);
  return (to: number, ...args: Value[]): Answer => call(to, named, ...args);
}
