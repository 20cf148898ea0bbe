import { type Mock, vi } from 'vitest';
import { contract, type Kez } from '#shared/ipc/contract';
import { type Entry, methodName } from '#shared/ipc/entry';

type Name = Exclude<keyof Kez, 'platform'>;
type PushName = Extract<Name, `on${Capitalize<string>}`>;
type CallName = Exclude<Name, PushName>;
type Listener = (payload?: unknown) => void;

const listeners: Partial<Record<string, Set<Listener>>> = {};

function standIn(name: string, { kind }: Entry) {
  if (kind === 'send') return vi.fn();
  if (kind === 'request') {
    return vi.fn(async () => {
      throw new Error(`the test gave no answer for "${name}"`);
    });
  }
  const all = new Set<Listener>();
  listeners[name] = all;
  return (listener: Listener) => {
    all.add(listener);
    return () => void all.delete(listener);
  };
}

/** Creates mocks for a page's methods from a table of channels. */
export const standIns = (table: Record<string, Record<string, Entry>>) =>
  Object.fromEntries(
    Object.entries(table).flatMap(([group, entries]) =>
      Object.entries(entries).map(([key, entry]) => {
        const name = methodName(group, key, entry);
        return [name, standIn(name, entry)];
      }),
    ),
  );

/** Pushes an event to all listeners of a channel. */
export function pushToListeners(name: string, ...payload: [unknown?]): void {
  for (const listener of listeners[name] ?? []) listener(...payload);
}

/** Replaces the page's `kez`: `vi.mock('../link/kez', () => import('../link/testKez'))`. */
export const kez: Kez = { platform: 'linux', ...standIns(contract) } as Kez;

const calls = kez as unknown as { [N in CallName]: Mock<Kez[N]> };

/** Plays the main process: answers requests, pushes events and checks calls. */
export function testKez(answers: Partial<Pick<Kez, CallName>> = {}) {
  for (const [name, answer] of Object.entries(answers)) {
    (calls[name as CallName] as Mock).mockImplementation(answer);
  }
  return {
    ...calls,
    push<N extends PushName>(name: N, ...payload: Parameters<Parameters<Kez[N]>[0]>): void {
      pushToListeners(name, ...payload);
    },
  };
}
