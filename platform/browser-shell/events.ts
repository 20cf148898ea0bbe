import type { EventEmitter } from 'node:events';
import type { Event } from 'electron';

/** Emits an event like Electron: its first argument tells whether a listener has prevented it. */
export function raise<P extends object>(
  emitter: EventEmitter,
  name: string,
  params: P = {} as P,
  ...args: unknown[]
): Event<P> {
  let prevented = false;
  const event = Object.defineProperty(
    {
      ...params,
      preventDefault: () => {
        prevented = true;
      },
    },
    'defaultPrevented',
    { get: () => prevented },
  ) as unknown as Event<P>;
  emitter.emit(name, event, ...args);
  return event;
}
