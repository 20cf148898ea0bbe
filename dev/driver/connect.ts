import { once } from 'node:events';
import { type Browser, type ConnectOverCDPTransport, chromium } from 'playwright-core';
import WebSocket from 'ws';

/** A browser that is closing may never answer, so don't wait long. */
const MS_TO_CONNECT = 6000;
const MAX_MESSAGE_BYTES = 2 ** 28;

/**
 * Connects to the developer tools of a running browser. Playwright's own connection would compress
 * large messages, which costs the browser and the test much processor time.
 */
export async function connectBrowser(address: string): Promise<Browser> {
  const socket = new WebSocket(address, {
    perMessageDeflate: false,
    handshakeTimeout: MS_TO_CONNECT,
    maxPayload: MAX_MESSAGE_BYTES,
  });
  const transport: ConnectOverCDPTransport = {
    send: (message) => socket.send(JSON.stringify(message)),
    close: () => socket.close(),
  };
  // Playwright expects each message in a task of its own.
  socket.on('message', (data) => {
    setImmediate(() => transport.onmessage?.(JSON.parse(data.toString())));
  });
  socket.on('close', () => setImmediate(() => transport.onclose?.()));
  await once(socket, 'open');
  socket.on('error', () => {}); // "close" follows
  return chromium.connectOverCDP(transport, { timeout: MS_TO_CONNECT });
}
