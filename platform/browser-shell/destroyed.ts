import { EventEmitter } from 'node:events';

const ALWAYS = ['constructor', 'isDestroyed', 'destroy'];

/**
 * Emits the last event of an object and makes every further use fail, as Electron does with closed
 * windows. `own` names the members that the shell itself still needs.
 */
export function markDestroyed(
  object: EventEmitter,
  lastEvent: string,
  own: readonly string[] = [],
): void {
  const kept = new Set([...ALWAYS, ...own]);
  const fail = () => {
    throw new TypeError('Object has been destroyed');
  };
  for (const members of [object, Object.getPrototypeOf(object)]) {
    for (const [name, { value, get }] of Object.entries(
      Object.getOwnPropertyDescriptors(members),
    )) {
      const isUse = name === 'id' || get !== undefined || typeof value === 'function';
      if (!isUse || kept.has(name) || name in EventEmitter.prototype) continue;
      Object.defineProperty(object, name, { get: fail, configurable: true });
    }
  }
  object.emit(lastEvent);
  // The browser may still report what the page did before.
  object.emit = () => false;
}
