import { BrowserWindow, type WebContents } from 'electron';
import type { AnyPush, Channel, PayloadOf } from '#shared/ipc/entry';
import type { PageName } from '#shared/pages';
import { windowNamed } from './named';

export type Payload<E extends AnyPush> = PayloadOf<E> extends void ? [] : [payload: PayloadOf<E>];

/** Pushes an event to a window or page. Does nothing if it isn't open. */
export function pushTo<E extends AnyPush>(
  to: PageName | WebContents,
  channel: Channel<E>,
  ...payload: Payload<E>
): void {
  const page = typeof to === 'string' ? windowNamed(to)?.webContents : to;
  if (page && !page.isDestroyed()) page.send(channel, ...payload);
}

/** Pushes an event to every open window. */
export function pushToAll<E extends AnyPush>(channel: Channel<E>, ...payload: Payload<E>): void {
  for (const window of BrowserWindow.getAllWindows()) {
    if (!window.isDestroyed()) pushTo(window.webContents, channel, ...payload);
  }
}
