import { type IpcMainEvent, type IpcMainInvokeEvent, ipcMain, type WebContents } from 'electron';
import type { z } from 'zod';
import type { AnyCall, Channel, ResultOf, WireOf } from '#shared/ipc/entry';
import { errorMessageOf, isProgramFault } from '#shared/ipc/rejection';
import { logger } from '../service/log';
import { isOurPage } from './pages';

type Schemas = readonly z.ZodType[];
type Parsed<S extends Schemas> = { -readonly [I in keyof S]: z.output<S[I]> };

/** One schema for each value on the wire, and each must take what the page may send. */
type Fitting<Wire extends unknown[], S extends Schemas> = {
  [I in keyof S]: I extends keyof Wire
    ? Wire[I] extends z.input<S[I]>
      ? S[I]
      : { refuses: Wire[I] }
    : S[I];
};

/**
 * Answers a request channel. Only the top frame of a window of ours is answered; its arguments
 * reach the handler parsed, followed by the page that asked. A failure rejects the page's call with
 * the error's message.
 */
export function handle<E extends AnyCall, const S extends Schemas>(
  channel: Channel<E>,
  schemas: S & Fitting<WireOf<E>, S>,
  handler: (...args: [...Parsed<S>, page: WebContents]) => ResultOf<E> | Promise<ResultOf<E>>,
): void {
  ipcMain.handle(channel, async (event, ...args) => {
    try {
      return await handler(...parse<S>(channel, event, schemas, args), event.sender);
    } catch (error) {
      throw messageAlone(error);
    }
  });
}

/**
 * The shell logs all that it finds in a handler's error, and the fields and causes of one may quote
 * a request with its key. Where it was thrown matters for the program's own faults only.
 */
function messageAlone(thrown: unknown): Error {
  const error = new Error(errorMessageOf(thrown));
  const { name = error.name, stack } = thrown instanceof Error ? thrown : error;
  error.name = name;
  error.stack = isProgramFault(name) ? stack : `${error}`;
  return error;
}

/** Listens to a send channel, with the same checks. The page never hears of a failure. */
export function listen<E extends AnyCall, const S extends Schemas>(
  channel: Channel<E>,
  schemas: S & Fitting<WireOf<E>, S>,
  listener: (...args: [...Parsed<S>, page: WebContents]) => void,
): void {
  ipcMain.on(channel, (event, ...args) => {
    try {
      listener(...parse<S>(channel, event, schemas, args), event.sender);
    } catch (error) {
      logger.warn(`${channel} failed: ${(error as Error).message}`);
    }
  });
}

function parse<S extends Schemas>(
  channel: string,
  event: IpcMainInvokeEvent | IpcMainEvent,
  schemas: Schemas,
  args: unknown[],
): Parsed<S> {
  if (!isOurPage(event.sender, event.senderFrame)) {
    throw new Error(`${channel} is not open to this page`);
  }
  return schemas.map((schema, i) => {
    const result = schema.safeParse(args[i]);
    if (result.success) return result.data;
    throw new Error(result.error.issues[0]?.message ?? 'invalid argument');
  }) as Parsed<S>;
}
