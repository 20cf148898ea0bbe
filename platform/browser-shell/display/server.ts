import type { Answer, Client, Property } from 'x11';

interface Server {
  client: Client;
  root: number;
  /** The range of its key codes. */
  keys: { first: number; last: number };
}

let connection: Promise<Server> | undefined;

/** Connects to the user's X display at the first call. */
export const server = (): Promise<Server> => {
  connection ??= connect();
  return connection;
};

async function connect(): Promise<Server> {
  const { default: x11 } = await import('x11');
  const display = await promiseOf(x11.createClient, {});
  const { client, screen } = display;
  // A window may close while it is being used.
  client.on('error', () => {});
  client.stream.unref();
  const keys = { first: display.min_keycode, last: display.max_keycode };
  return { client, root: screen[0]?.root ?? 0, keys };
}

/** Turns a call with a callback at the end into a promise. */
export const promiseOf = <Args extends unknown[], T>(
  ask: (...args: [...Args, Answer<T>]) => void,
  ...args: Args
): Promise<T> =>
  new Promise((resolve, reject) => {
    ask(...args, (error, answer) => (error ? reject(error) : resolve(answer)));
  });

const atoms = new Map<string, Promise<number>>();

async function atom(name: string): Promise<number> {
  const { client } = await server();
  const known = atoms.get(name) ?? promiseOf(client.InternAtom.bind(client), false, name);
  atoms.set(name, known);
  return known;
}

/** Returns a property of a window, or `undefined` if it isn't set. */
export async function property(window: number, name: string): Promise<Property | undefined> {
  const { client } = await server();
  const ask = client.GetProperty.bind(client);
  const found = await promiseOf(ask, 0, window, await atom(name), 0, 0, 1_000_000);
  return found.type === 0 ? undefined : found;
}
