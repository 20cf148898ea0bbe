/*
 * Runs the helper's side of the conversation with the main process: it takes requests from the
 * port, answers them under their `id`, and reports the user's input as a separate event. A request
 * is either a query, answered from a table of handlers, or an order, which is parsed and carried
 * out through `hands`. Requests aren't queued at this level, so answers can arrive in another
 * order than their requests. When the process exits, it stops watching and releases what it holds
 * down.
 */
import { z } from 'zod';
import { clamp } from '#shared/numbers';
import type { ActPlace, Queries } from '../helper/protocol';
import { HELPER_KEYS } from '../keys';
import { execute } from './actions';
import { Hands } from './hands';
import type { Machine } from './machine';
import { isOrder, parseOrder } from './orders';

const VERSION = '0.3.0';

/**
 * Loose, because the remaining fields are the command's arguments and have to survive the parsing.
 */
const RequestSchema = z.looseObject({ id: z.number(), cmd: z.string() });

/**
 * Demands a handler for every name in `Queries`, with matching arguments and reply, so a query
 * without one doesn't compile.
 */
type Answers = {
  [Name in keyof Queries]: (
    args: Queries[Name]['args'],
  ) => Queries[Name]['reply'] | Promise<Queries[Name]['reply']>;
};

/** The connection to the main process, as Electron provides it in a utility process. */
interface Port {
  on(event: 'message', listener: (message: { data: unknown }) => void): void;
  postMessage(message: object): void;
}
const port = (process as unknown as { parentPort: Port }).parentPort;
const send = (words: object) => port.postMessage(words);
const uptime = () => performance.now() / 1000;

/** Answers the main process's requests on this machine, until it ends this process. */
export function serve(machine: Machine): void {
  const hands = new Hands(machine, (input) =>
    send({ event: 'user_input', ...input, ago: 0, at: uptime() }),
  );
  const { watch } = hands;
  // Passes `false`, so that asking for the status doesn't open a permission dialog.
  const status = () => ({ ...machine.permissions(false), version: VERSION, pid: process.pid });

  const answers: Answers = {
    ping: status,
    permissions: ({ prompt = false }) => machine.permissions(prompt),
    frontmost: () => machine.frontmost(),
    app: ({ pid }) => ({ app: machine.app(pid) }),
    windows: () => ({ windows: machine.windows() }),
    window: ({ windowId }) => ({
      window: machine.windows().find(({ id }) => id === windowId) ?? null,
    }),
    displays: () => ({ displays: machine.displays() }),
    cursor: () => machine.cursor(),
    keys: () => ({ keys: [...HELPER_KEYS].sort() }),
    screenshot: (request) => {
      // Note the focus first: what opens after the picture hasn't been seen.
      watch.noteFocus();
      return machine.screenshot(request);
    },
    async ax_dump({ pid, windowIds, maxNodes = 400, maxDepth = 25 }) {
      const start = performance.now();
      // Limits from the request are forced into range: 5000 nodes become 2000, and a depth of 0
      // becomes 1.
      const nodes = await machine.elements(pid, {
        windowIds,
        maxNodes: clamp(maxNodes, 1, 2000),
        maxDepth: clamp(maxDepth, 1, 60),
      });
      return { nodes, ms: Math.round(performance.now() - start) };
    },
    ax_focused: () => ({ element: machine.focused() ?? {} }),
    async watch({ place }: { place?: ActPlace }) {
      // A request without a place ends the watching.
      if (!place) {
        watch.stop();
        return {};
      }
      await watch.start(place);
      return { mode: 'tap' };
    },
    async cancel() {
      hands.cancel();
      await hands.enqueue(() => hands.releaseAll());
      return {};
    },
    // Releases immediately, and once more through `enqueue` for anything pressed in between.
    async release_all() {
      hands.cancel();
      hands.releaseAll();
      await hands.enqueue(() => hands.releaseAll());
      return {};
    },
    end: () => process.exit(0),
  };

  async function act(request: object) {
    const order = parseOrder(request);
    let start = 0;
    await hands.do(() => {
      // The clock starts inside the callback, so `ms` leaves out any time before `hands` runs it.
      start = performance.now();
      return execute(hands, order);
    });
    return { ms: Math.round(performance.now() - start) };
  }

  async function answer({ id, cmd, ...args }: z.infer<typeof RequestSchema>) {
    try {
      // `Object.hasOwn` keeps a command such as `toString` from finding a method that every object
      // inherits.
      const handler = Object.hasOwn(answers, cmd)
        ? (answers[cmd as keyof Queries] as (args: object) => object | Promise<object>)
        : undefined;
      if (!handler && !isOrder(cmd)) throw new Error(`unknown command ${cmd}`);
      // `id` and `ok` come last, so that no field of a reply can replace them.
      send({ ...(await (handler ? handler(args) : act({ cmd, ...args }))), id, ok: true });
    } catch (error) {
      // An unknown command, a refused order and a failed handler all end here, so the sender gets
      // an answer for its `id` in these cases too.
      send({ id, ok: false, error: (error as Error).message, at: uptime() });
    }
  }

  // Release everything, however the process ends.
  process.on('exit', () => {
    // Only synchronous work gets done during `exit`, so this calls `releaseAll` directly and not
    // through `enqueue`.
    watch.stop();
    hands.releaseAll();
    machine.close();
  });
  // By default, these signals end a process without an `exit` event, and the handler above
  // wouldn't run.
  for (const signal of ['SIGTERM', 'SIGINT', 'SIGHUP'] as const) {
    process.on(signal, () => process.exit(0));
  }
  port.on('message', ({ data }) => void answer(RequestSchema.parse(data)));
  // Sent after the listener is in place, so that requests made in response to it are received.
  send({ event: 'ready', ...status() });
}
