import type { EventEmitter } from 'node:events';

/** The members that a class of ours shares with Electron's, with Electron's types. */
export type Like<Ours, Theirs> = Pick<
  Theirs,
  Exclude<keyof Ours & keyof Theirs, keyof EventEmitter>
>;

/**
 * Adds missing members to an Electron object or a class's prototype. Using one throws an error with
 * its name.
 */
export function named<T extends object>(name: string, object: T): T {
  const beyond = new Proxy(Object.getPrototypeOf(object), {
    get(target, key, receiver) {
      if (key in target || typeof key === 'symbol' || commonMembers.has(key)) {
        return Reflect.get(target, key, receiver);
      }
      return () => {
        throw new Error(`${name}.${key} is not in the browser shell`);
      };
    },
  });
  return Object.setPrototypeOf(object, beyond);
}

/** Members that the language and test tools look for on any object. */
const commonMembers = new Set(['then', 'toJSON', 'asymmetricMatch', 'nodeType', 'tagName']);
