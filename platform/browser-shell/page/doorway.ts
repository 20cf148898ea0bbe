/** Passes calls between a page's own world and the world of its bridge script. */
export interface Doorway {
  /** Calls a function that the other side offers. */
  call(name: string, ...args: unknown[]): unknown;
  offer(name: string, fn: (...args: never[]) => unknown): void;
}

type AnyFunction = (...args: unknown[]) => unknown;
type Answer = { value: unknown } | { error: string };
type Message =
  | { call: number | string; args: unknown }
  | { settled: number; answer: Answer }
  | { unused: number };

/**
 * Opens one side of the doorway. Both worlds share the page's events, which clone their details.
 * The secret keeps the page itself from listening or calling. Runs in the page, so it can't use
 * anything from outside.
 */
export function openDoorway(secret: string, side: 'page' | 'bridge'): Doorway {
  // Keep the originals, because the page may replace them. Use the document for the events: once the
  // page reloads, `window` is the new page's, which would forget functions that the old one drops.
  const dispatch = document.dispatchEvent.bind(document);
  const Passing = CustomEvent;
  const apply = Reflect.apply;
  const readDetail = Object.getOwnPropertyDescriptor(CustomEvent.prototype, 'detail')
    ?.get as AnyFunction;

  const other = side === 'page' ? 'bridge' : 'page';
  const offered = new Map<number | string, AnyFunction>();
  const waiting = new Map<number, (answer: Answer) => void>();
  /** Once a function can't be called here any more, the other side can forget it. */
  const unused = new FinalizationRegistry<number>((id) => pass({ unused: id }));
  let last = 0;
  let answered: Answer | undefined;

  function pack(value: unknown): unknown {
    if (typeof value === 'function') {
      offered.set(++last, value as AnyFunction);
      return { [secret]: 'function', id: last };
    }
    if (typeof value !== 'object' || value === null) return value;
    if (value instanceof Promise) return packPromise(value);
    if (Array.isArray(value)) return value.map(pack);
    return isPlain(value) ? mapMembers(value, pack) : value;
  }

  function packPromise(promise: Promise<unknown>): unknown {
    const id = ++last;
    const settle = (answer: Answer) => pass({ settled: id, answer });
    promise.then(
      (value) => settle({ value: pack(value) }),
      (error) => settle({ error: textOf(error) }),
    );
    return { [secret]: 'promise', id };
  }

  function unpack(value: unknown): unknown {
    if (typeof value !== 'object' || value === null) return value;
    if (Array.isArray(value)) return value.map(unpack);
    if (!isPlain(value)) return value;
    const { [secret]: kind, id } = value as { [secret]?: string; id: number };
    if (kind === 'function') {
      const call = (...args: unknown[]) => request(id, args);
      unused.register(call, id);
      return call;
    }
    if (kind === 'promise') {
      return new Promise((resolve, reject) => {
        waiting.set(id, (answer) =>
          'error' in answer ? reject(new Error(answer.error)) : resolve(unpack(answer.value)),
        );
      });
    }
    return mapMembers(value, unpack);
  }

  function request(call: number | string, args: unknown[]): unknown {
    answered = undefined;
    pass({ call, args: args.map(pack) });
    const answer = answered as Answer | undefined;
    if (!answer) throw new Error('An object could not be cloned.');
    if ('error' in answer) throw new Error(answer.error);
    return unpack(answer.value);
  }

  function pass(message: Message | Answer): void {
    dispatch(new Passing(`${secret}-${other}`, { detail: message }));
  }

  function receive(event: Event): void {
    const message = apply(readDetail, event, []) as Message | Answer | null;
    if (!message) return;
    if ('call' in message) pass(answer(message.call, unpack(message.args) as unknown[]));
    else if ('settled' in message) {
      waiting.get(message.settled)?.(message.answer);
      waiting.delete(message.settled);
    } else if ('unused' in message) offered.delete(message.unused);
    else answered = message;
  }

  function answer(call: number | string, args: unknown[]): Answer {
    try {
      return { value: pack(offered.get(call)?.(...args)) };
    } catch (error) {
      return { error: textOf(error) };
    }
  }

  const textOf = (error: unknown) => (error instanceof Error ? error.message : String(error));
  const isPlain = (value: object) => {
    const prototype = Object.getPrototypeOf(value);
    return prototype === null || prototype === Object.prototype;
  };
  const mapMembers = (value: object, convert: (member: unknown) => unknown) =>
    Object.fromEntries(Object.entries(value).map(([key, member]) => [key, convert(member)]));

  document.addEventListener(`${secret}-${side}`, receive);
  return {
    call: (name, ...args) => request(name, args),
    offer: (name, fn) => void offered.set(name, fn as AnyFunction),
  };
}
