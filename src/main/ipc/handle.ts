import { type IpcMainEvent, type IpcMainInvokeEvent, ipcMain, type WebContents } from 'electron';
import type { z } from 'zod';
import { codeOf } from '#shared/codedError';
import type { AnyCall, Channel, ResultOf, WireOf } from '#shared/ipc/entry';
import { isProgramFault } from '#shared/ipc/rejection';
import { logger } from '../service/log';
import { messageFor } from '../service/reach';
import { isOurPage } from './pages';

type Schemas = readonly z.ZodType[];
type Parsed<S extends Schemas> = { -readonly [I in keyof S]: z.output<S[I]> };

/** Requires one schema for each argument, and each must accept what the page may send. */
type MatchingSchemas<Wire extends unknown[], S extends Schemas> = {
  [I in keyof S]: I extends keyof Wire
    ? Wire[I] extends z.input<S[I]>
      ? S[I]
      : { refuses: Wire[I] }
    : S[I];
};

type Answer = (args: unknown[], page: WebContents) => unknown;

/** The handler of each open channel. */
const answers = new Map<string, Answer>();

/**
 * Answers a request channel, but only for the top frame of our own pages. The handler receives the
 * parsed arguments, then the page. If it fails, the page's call rejects with the error's message.
 */
export function handle<E extends AnyCall, const S extends Schemas>(
  channel: Channel<E>,
  schemas: S & MatchingSchemas<WireOf<E>, S>,
  handler: (...args: [...Parsed<S>, page: WebContents]) => ResultOf<E> | Promise<ResultOf<E>>,
): void {
  open(channel, 'request', (args, page) => handler(...parse<S>(schemas, args), page));
}

/** Listens to a send channel, with the same checks. Failures are only logged. */
export function listen<E extends AnyCall, const S extends Schemas>(
  channel: Channel<E>,
  schemas: S & MatchingSchemas<WireOf<E>, S>,
  listener: (...args: [...Parsed<S>, page: WebContents]) => void,
): void {
  open(channel, 'send', (args, page) => listener(...parse<S>(schemas, args), page));
}

/**
 * Opens a channel before its service is loaded. The first call loads the services one by one, until
 * one of them answers the channel.
 */
export function handleLate(
  channel: string,
  kind: AnyCall['kind'],
  services: readonly (() => Promise<unknown>)[],
): void {
  const late: Answer = async (args, page) => {
    for (const load of services) {
      await load();
      const answer = answers.get(channel);
      if (answer && answer !== late) return answer(args, page);
    }
    throw new Error(`nothing answers ${channel}`);
  };
  open(channel, kind, late);
}

function open(channel: string, kind: AnyCall['kind'], answer: Answer): void {
  const isOpen = answers.has(channel);
  answers.set(channel, answer);
  if (isOpen) return;
  const receive = async (event: IpcMainInvokeEvent | IpcMainEvent, args: unknown[]) => {
    if (!isOurPage(event.sender, event.senderFrame)) {
      throw new Error(`${channel} is not open to this page`);
    }
    return answers.get(channel)?.(args, event.sender);
  };
  if (kind === 'request') {
    ipcMain.handle(channel, (event, ...args) =>
      receive(event, args).catch((error) => {
        throw messageOnly(error);
      }),
    );
    return;
  }
  ipcMain.on(channel, (event, ...args) => {
    receive(event, args).catch((error) => logger.warn(`${channel} failed: ${error.message}`));
  });
}

/**
 * Strips an error down to its message. The shell logs every field and cause, which may contain a
 * key. Only faults of the program keep their stack.
 */
function messageOnly(thrown: unknown): Error {
  const error = new Error(messageFor(thrown));
  const { name, stack } = thrown instanceof Error ? thrown : error;
  // A lost network also causes a TypeError, but then the message begins with a code.
  const isFault = isProgramFault(name) && !codeOf(error);
  // Set the name only for faults. The shell puts it before the message, where pages expect a code.
  if (isFault) error.name = name;
  error.stack = isFault ? stack : `${error}`;
  return error;
}

const parse = <S extends Schemas>(schemas: Schemas, args: unknown[]): Parsed<S> =>
  schemas.map((schema, i) => {
    const result = schema.safeParse(args[i]);
    if (result.success) return result.data;
    throw new Error(result.error.issues[0]?.message ?? 'invalid argument');
  }) as Parsed<S>;
