import type { IpcRenderer } from 'electron';
import { contract, IpcChannel, type Kez } from '#shared/ipc/contract';
import { type AnyCall, type AnyPush, type Entry, methodName } from '#shared/ipc/entry';
import { unwrapIpcRejection } from '#shared/ipc/rejection';

/** Makes the page's method for every channel of the contract. */
export function buildApi(ipc: IpcRenderer, platform: string): Kez {
  const channels: Record<string, Record<string, string>> = IpcChannel;
  const api: Record<string, unknown> = { platform };
  for (const [group, entries] of Object.entries<Record<string, Entry>>(contract)) {
    for (const [key, entry] of Object.entries(entries)) {
      const channel = channels[group]?.[key] ?? '';
      api[methodName(group, key, entry)] =
        entry.kind === 'push' ? listener(ipc, channel, entry) : call(ipc, channel, entry);
    }
  }
  return api as Kez;
}

function listener(ipc: IpcRenderer, channel: string, { signal }: AnyPush) {
  return (callback: (payload?: unknown) => void) => {
    const relay = (_event: unknown, payload: unknown) => (signal ? callback() : callback(payload));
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
