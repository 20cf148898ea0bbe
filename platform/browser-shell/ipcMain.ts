import { EventEmitter } from 'node:events';
import type { IpcMain, IpcMainEvent, IpcMainInvokeEvent } from 'electron';
import { named } from './lacking';
import type { FromBridge, ToBridge } from './page/bridgeWorld';
import { wire } from './wire';

type Handler = Parameters<IpcMain['handle']>[1];

const handlers = new Map<string, Handler>();

/** Passes a page's message to the program, and returns the answer for the page. */
export async function dispatch(
  event: IpcMainEvent & IpcMainInvokeEvent,
  message: Extract<FromBridge, { channel: string }>,
): Promise<ToBridge | undefined> {
  const { channel } = message;
  const args = wire.decode(message.args) as unknown[];
  if (message.kind === 'send') {
    ipcMain.emit(channel, event, ...args);
    return undefined;
  }
  const { id } = message;
  try {
    const handler = handlers.get(channel);
    if (!handler) throw new Error(`No handler registered for '${channel}'`);
    return { kind: 'answer', id, value: wire.encode(await handler(event, ...args)) };
  } catch (error) {
    console.error(`Error occurred in handler for '${channel}':`, error);
    return { kind: 'failure', id, error: String(error) };
  }
}

function handle(channel: string, handler: Handler): void {
  if (handlers.has(channel)) {
    throw new Error(`Attempted to register a second handler for '${channel}'`);
  }
  handlers.set(channel, handler);
}

export const ipcMain = named(
  'ipcMain',
  Object.assign(new EventEmitter(), {
    handle,
    removeHandler: (channel) => void handlers.delete(channel),
  } satisfies Partial<IpcMain>),
);
