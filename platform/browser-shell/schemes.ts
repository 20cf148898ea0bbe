import type { CustomScheme, Protocol } from 'electron';
import { named } from './lacking';
import { isReady, requireReady } from './ready';

type Handler = Parameters<Protocol['handle']>[1];

let privileged: CustomScheme[] = [];
const handlers = new Map<string, Handler>();

/** Returns the program's answer for an address of one of its own schemes. */
export async function answerScheme(url: string, init: RequestInit): Promise<Response | undefined> {
  const handler = handlers.get(new URL(url).protocol.slice(0, -1));
  return handler?.(new Request(url, init));
}

export const ownSchemes = (): string[] => [
  ...new Set([...privileged.map(({ scheme }) => scheme), ...handlers.keys()]),
];

/** Returns the schemes that other pages may read with scripts, and not only show. */
export const readableSchemes = (): string[] =>
  privileged
    .filter(({ privileges = {} }) => privileges.supportFetchAPI && privileges.corsEnabled)
    .map(({ scheme }) => scheme);

export const protocol = named('protocol', {
  registerSchemesAsPrivileged: (schemes: CustomScheme[]) => {
    if (isReady()) throw new Error('Schemes get their privileges before the program is ready');
    // Like in Electron, a second call replaces the first.
    privileged = schemes;
  },
  handle: (scheme, handler) => {
    requireReady('protocol.handle');
    if (handlers.has(scheme)) throw new Error(`Failed to register protocol: ${scheme}`);
    handlers.set(scheme, handler);
  },
} satisfies Partial<Protocol>);
