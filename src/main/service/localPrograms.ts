import type { IncomingMessage } from 'node:http';

/**
 * Whether a request comes from a program on this computer, and not from a web page. Pages can send
 * requests here too, even under their own host name. `address` is our server's, such as
 * "127.0.0.1:4000".
 */
export function isFromProgram({ headers }: IncomingMessage, address: string): boolean {
  const isBrowser = headers.origin || Object.keys(headers).some((name) => name.startsWith('sec-'));
  return !isBrowser && headers.host === address;
}
