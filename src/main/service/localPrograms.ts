import type { IncomingMessage } from 'node:http';

/**
 * Whether a request comes from a program on this computer. Any page of a browser can ask for our address
 * too, even under a name of its own; `address` is what we listen on, as "127.0.0.1:4000".
 */
export function isFromProgram({ headers }: IncomingMessage, address: string): boolean {
  const isBrowser = headers.origin || Object.keys(headers).some((name) => name.startsWith('sec-'));
  return !isBrowser && headers.host === address;
}
