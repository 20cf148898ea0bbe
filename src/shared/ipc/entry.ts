/**
 * Defines an entry of the contract: the kind of a channel, the page's method and the data that is
 * sent. The page's `kez`, the bridge and the main process take their types from here.
 *
 * - A request is called by a page and answered once.
 * - A push is an event from the main process to one or more windows.
 * - A send is a one-way message from a page.
 */

// biome-ignore lint/suspicious/noExplicitAny: only `any` describes every function
type AnyFunction = (...args: any[]) => unknown;

/** The type of a channel without a handler. The main process refuses its calls. */
type Unbuilt = (...args: unknown[]) => unknown;

/** A method that takes a companion's id. */
export type ById<Result> = (characterId: string) => Result;

type Named<Args extends unknown[], Names extends readonly string[]> = {
  [I in Exclude<keyof Names, keyof []> as Names[I] & string]: I extends keyof Args
    ? Args[I]
    : never;
};

/**
 * A call from a page. `Call` is the page's method, `Wire` the values that the handler receives.
 * `as` sets the method's name if it isn't derived from the group and the key.
 */
export class Call<
  Kind extends 'request' | 'send',
  Fn extends AnyFunction,
  Wire extends unknown[],
  Name extends string,
> {
  constructor(
    readonly kind: Kind,
    readonly method?: Name,
    readonly toWire?: (...args: Parameters<Fn>) => Wire,
  ) {}

  as<const N extends string>(method: N): Call<Kind, Fn, Wire, N> {
    return new Call<Kind, Fn, Wire, N>(this.kind, method, this.toWire);
  }

  /** Sends the arguments as one record with these names. */
  record<const Names extends readonly string[]>(
    ...names: Names
  ): Call<Kind, Fn, [Named<Parameters<Fn>, Names>], Name> {
    return this.pack(
      (...args) =>
        Object.fromEntries(names.map((name, i) => [name, args[i]])) as Named<Parameters<Fn>, Names>,
    );
  }

  /** Sends the value that `pack` makes of the arguments. */
  pack<Payload>(pack: (...args: Parameters<Fn>) => Payload): Call<Kind, Fn, [Payload], Name> {
    return new Call<Kind, Fn, [Payload], Name>(this.kind, this.method, (...args) => [
      pack(...args),
    ]);
  }
}

export class Push<Payload, Name extends string> {
  readonly kind = 'push';

  constructor(
    readonly method?: Name,
    /** Whether listeners are called without an argument. */
    readonly signal = false,
    /** Converts the payload for listeners. */
    readonly read: (payload: unknown) => unknown = (payload) => payload,
  ) {}

  as<const N extends string>(method: N): Push<Payload, N> {
    return new Push<Payload, N>(method, this.signal, this.read);
  }

  readWith(read: (payload: unknown) => Payload): Push<Payload, Name> {
    return new Push<Payload, Name>(this.method, this.signal, read);
  }
}

export function request<Fn extends AnyFunction = Unbuilt>(): Call<
  'request',
  Fn,
  Parameters<Fn>,
  never
> {
  return new Call<'request', Fn, Parameters<Fn>, never>('request');
}

/** A request without arguments. It ignores any, so that it can be used as a click handler. */
export function ask<Result = unknown>(): Call<'request', () => Result, [], never> {
  return new Call<'request', () => Result, [], never>('request', undefined, () => []);
}

export function send<Fn extends AnyFunction = Unbuilt>(): Call<'send', Fn, Parameters<Fn>, never> {
  return new Call<'send', Fn, Parameters<Fn>, never>('send');
}

export function push<Payload = unknown>(): Push<Payload, never> {
  return new Push<Payload, never>();
}

/** A push without a payload. */
export function signal(): Push<void, never> {
  return new Push<void, never>(undefined, true);
}

// biome-ignore lint/suspicious/noExplicitAny: only `any` describes every entry
export type AnyCall = Call<'request' | 'send', any, any, any>;
// biome-ignore lint/suspicious/noExplicitAny: only `any` describes every entry
export type AnyPush = Push<any, any>;
export type Entry = AnyCall | AnyPush;
type Contract = Record<string, Record<string, Entry>>;

declare const entryOf: unique symbol;

/** A channel's name, with the types of its entry. */
export type Channel<E extends Entry> = string & { readonly [entryOf]: E };

type Channels<C extends Contract> = {
  readonly [Group in keyof C]: { readonly [Key in keyof C[Group]]: Channel<C[Group][Key]> };
};

export type WireOf<E> = E extends Call<infer _K, infer _F, infer Wire, infer _N> ? Wire : never;
export type ResultOf<E> =
  E extends Call<infer _K, infer Fn, infer _W, infer _N> ? Awaited<ReturnType<Fn>> : never;
export type PayloadOf<E> = E extends Push<infer Payload, infer _N> ? Payload : never;

type MethodName<E, Group extends string, Key extends string> = E extends
  | Call<infer _K, infer _F, infer _W, infer Name>
  | Push<infer _P, infer Name>
  ? [Name] extends [never]
    ? E extends AnyPush
      ? `on${Capitalize<Group>}${Capitalize<Key>}`
      : `${Group}${Capitalize<Key>}`
    : Name
  : never;

type Method<E> =
  E extends Push<infer Payload, infer _N>
    ? (listener: (payload: Payload) => void) => () => void
    : E extends Call<infer Kind, infer Fn, infer _W, infer _N>
      ? (...args: Parameters<Fn>) => Kind extends 'send' ? void : Promise<Awaited<ReturnType<Fn>>>
      : never;

type UnionToIntersection<U> = (U extends unknown ? (u: U) => void : never) extends (
  i: infer I,
) => void
  ? I
  : never;

type GroupMethods<G extends Record<string, Entry>, Group extends string> = {
  [Key in keyof G & string as MethodName<G[Key], Group, Key>]: Method<G[Key]>;
};

/** The methods of `kez`, one for each channel. */
export type Methods<C extends Contract> = UnionToIntersection<
  { [Group in keyof C & string]: GroupMethods<C[Group], Group> }[keyof C & string]
>;

const capitalize = (text: string) => text.charAt(0).toUpperCase() + text.slice(1);

/** Returns the name of a channel's method on `kez`. */
export function methodName(group: string, key: string, entry: Entry): string {
  if (entry.method) return entry.method;
  return entry.kind === 'push'
    ? `on${capitalize(group)}${capitalize(key)}`
    : `${group}${capitalize(key)}`;
}

const kebab = (name: string) => name.replace(/[A-Z]/g, (letter) => `-${letter.toLowerCase()}`);

/**
 * Names channels after their group and key, such as "avatar-library:add-image" for
 * `avatarLibrary.addImage`.
 */
export function nameChannels<C extends Contract>(
  contract: C,
  exceptions: Readonly<Record<string, string>> = {},
): Channels<C> {
  const named = Object.entries(contract).map(([group, entries]) => [
    group,
    Object.fromEntries(
      Object.keys(entries).map((key) => {
        const name = `${kebab(group)}:${kebab(key)}`;
        return [key, exceptions[name] ?? name];
      }),
    ),
  ]);
  return Object.fromEntries(named) as Channels<C>;
}
