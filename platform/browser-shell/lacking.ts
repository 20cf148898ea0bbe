import type { EventEmitter } from 'node:events';

/** What a class of ours and Electron's both have, as Electron has it. */
export type Like<Ours, Theirs> = Pick<
  Theirs,
  Exclude<keyof Ours & keyof Theirs, keyof EventEmitter>
>;

/**
 * Lets an Electron object, or a class's prototype, answer for the members that we lack: such a
 * call fails with its name.
 */
export function named<T extends object>(name: string, object: T): T {
  const beyond = new Proxy(Object.getPrototypeOf(object), {
    get(target, key, receiver) {
      if (key in target || typeof key === 'symbol' || askedOfAny.has(key)) {
        return Reflect.get(target, key, receiver);
      }
      return () => {
        throw new Error(`${name}.${key} is not in the browser shell`);
      };
    },
  });
  return Object.setPrototypeOf(object, beyond);
}

/** What the language and test tools ask of any object. */
const askedOfAny = new Set(['then', 'toJSON', 'asymmetricMatch', 'nodeType', 'tagName']);
