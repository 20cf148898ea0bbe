// Much of Electron fails before the program is ready. A unit test never starts the program, and may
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

/** The same module, of which only the members named in `early` work before the program is ready. */
export const onceReady = <T extends object>(name: string, module: T, early: (keyof T)[] = []): T =>
  new Proxy(module, {
    get(target, key, receiver) {
      if (!early.includes(key as keyof T)) requireReady(`${name}.${String(key)}`);
      return Reflect.get(target, key, receiver);
    },
  });
