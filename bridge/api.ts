import type { IpcRenderer } from 'electron';
import { contract, IpcChannel, type Kez } from '#shared/ipc/contract';
import {
  type AnyCall,
  type AnyPush,
  type Entry,
  type Methods,
  methodName,
} from '#shared/ipc/entry';
import { unwrapIpcRejection } from '#shared/ipc/rejection';

type Table = Record<string, Record<string, Entry>>;

/** Builds `window.kez`, with a method for every channel. */
export const buildApi = (ipc: IpcRenderer, platform: string): Kez => ({
  ...buildMethods(ipc, contract, IpcChannel),
  platform,
});

/** Builds the methods for a table of channels. `channels` has their names. */
export function buildMethods<T extends Table>(
  ipc: IpcRenderer,
  table: T,
  channels: Record<string, Record<string, string>>,
): Methods<T> {
  const methods: Record<string, unknown> = {};
  for (const [group, entries] of Object.entries<Record<string, Entry>>(table)) {
    for (const [key, entry] of Object.entries(entries)) {
      const channel = channels[group]?.[key] ?? '';
      methods[methodName(group, key, entry)] =
        entry.kind === 'push' ? listener(ipc, channel, entry) : call(ipc, channel, entry);
    }
  }
  return methods as Methods<T>;
}

function listener(ipc: IpcRenderer, channel: string, { signal, read }: AnyPush) {
  return (callback: (payload?: unknown) => void) => {
    const relay = (_event: unknown, payload: unknown) =>
      signal ? callback() : callback(read(payload));
    ipc.on(channel, relay);
    return () => {
      ipc.removeListener(channel, relay);
    };
  };
}

function call(ipc: IpcRenderer, channel: string, { kind, toWire }: AnyCall) {
  const wire = (args: unknown[]): unknown[] => toWire?.(...args) ?? args;
  if (kind === 'send') return (...args: unknown[]) => ipc.send(channel, ...wire(args));
  return (...args: unknown[]) =>
    ipc.invoke(channel, ...wire(args)).catch((error: unknown) => {
      throw unwrapIpcRejection(error);
    });
}
