import { BrowserWindow, type WebContents } from 'electron';
import type { AnyPush, Channel, PayloadOf } from '#shared/ipc/entry';
import { mainPage } from './launch';

type Payload<E extends AnyPush> = PayloadOf<E> extends void ? [] : [payload: PayloadOf<E>];

/** Pushes an event to one page; dropped once the page is gone. */
export function pushTo<E extends AnyPush>(
  page: WebContents | undefined,
  channel: Channel<E>,
  ...payload: Payload<E>
): void {
  if (page && !page.isDestroyed()) page.send(channel, ...payload);
}

/** Pushes an event to the main window; dropped while there is none. */
export const pushToMain = <E extends AnyPush>(channel: Channel<E>, ...payload: Payload<E>): void =>
  pushTo(mainPage(), channel, ...payload);

/** Pushes an event to every open window. */
export function pushToAll<E extends AnyPush>(channel: Channel<E>, ...payload: Payload<E>): void {
  for (const window of BrowserWindow.getAllWindows()) {
    if (!window.isDestroyed()) pushTo(window.webContents, channel, ...payload);
  }
}
