import type { IpcRenderer } from 'electron';
import { contract, IpcChannel, type Kez } from '#shared/ipc/contract';
import { type Entry, methodName } from '#shared/ipc/entry';

/** Makes the page's method for every channel of the contract. */
export function buildApi(ipc: IpcRenderer, platform: string): Kez {
  const api: Record<string, unknown> = { platform };
  for (const [group, entries] of Object.entries(contract)) {
    for (const [key, entry] of Object.entries(entries)) {
      const channel = (IpcChannel as Record<string, Record<string, string>>)[group]?.[key];
      if (channel) api[methodName(group, key, entry)] = method(ipc, channel, entry);
    }
  }
  return api as Kez;
}

function method(ipc: IpcRenderer, channel: string, entry: Entry) {
  if (entry.kind === 'push') {
    return (listener: (payload?: unknown) => void) => {
      const relay = (_event: unknown, payload: unknown) =>
        entry.signal ? listener() : listener(payload);
      ipc.on(channel, relay);
      return () => {
        ipc.removeListener(channel, relay);
      };
    };
  }
  const wire = (args: unknown[]): unknown[] => entry.toWire?.(...args) ?? args;
  return entry.kind === 'send'
    ? (...args: unknown[]) => ipc.send(channel, ...wire(args))
    : (...args: unknown[]) => ipc.invoke(channel, ...wire(args));
}
