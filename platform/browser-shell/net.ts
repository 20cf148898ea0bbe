import type { ClientRequest as ElectronRequest, Net } from 'electron';
import { ClientRequest } from './clientRequest';
import { named } from './lacking';
import { onceReady } from './ready';

const module = named('net', {
  fetch: (input, init) => fetch(input, init),
  // Always true, because services on this machine work without a network.
  isOnline: () => true,
  request: (options) => new ClientRequest(options) as unknown as ElectronRequest,
} satisfies Partial<Net>);
export const net = onceReady('net', module);
