// Much of Electron fails before the program is ready. Unit tests never start the program, and may
// use everything.

let stage: 'not started' | 'early' | 'ready' = 'not started';

export function noteStart(): void {
  if (stage === 'not started') stage = 'early';
}
export function noteReady(): void {
  stage = 'ready';
}

export const isEarly = (): boolean => stage === 'early';
export const isReady = (): boolean => stage === 'ready';

export function requireReady(what: string): void {
  if (isEarly()) throw new Error(`${what} can't be used before the program is ready`);
}

/** Makes a module fail before the program is ready, except for the members in `early`. */
export const onceReady = <T extends object>(name: string, module: T, early: (keyof T)[] = []): T =>
  new Proxy(module, {
    get(target, key, receiver) {
      if (!early.includes(key as keyof T)) requireReady(`${name}.${String(key)}`);
      return Reflect.get(target, key, receiver);
    },
  });
