import { once } from 'node:events';
import { type AddressInfo, createServer, type Server } from 'node:net';
import { afterEach, expect, test } from 'vitest';
import { pingWorld } from './ping';

let server: Server;
afterEach(() => void server.close());

/** Starts a server that answers with these bytes, one chunk after the other. */
async function answering(answer: Buffer | string): Promise<number> {
  server = createServer((socket) => {
    socket.on('error', () => {});
    socket.once('data', () => {
      for (const byte of Buffer.from(answer)) socket.write(Buffer.of(byte));
    });
  });
  server.listen(0, '127.0.0.1');
  await once(server, 'listening');
  return (server.address() as AddressInfo).port;
}

/** Encodes an answer as the game does, with two-byte lengths. */
function packet(status: unknown): Buffer {
  const text = Buffer.from(JSON.stringify(status).padEnd(200));
  const length = (size: number) => [(size & 0x7f) | 0x80, size >> 7];
  return Buffer.from([...length(text.length + 3), 0, ...length(text.length), ...text]);
}

const version = { name: '1.21.1', protocol: 767 };
const plain = { motd: '', versionName: '1.21.1', protocol: 767, forgeModCount: null };

test.each([
  [
    { version, description: 'Sam - Größe' },
    { ...plain, motd: 'Sam - Größe' },
  ],
  [
    { version, description: { text: 'My ', extra: [{ text: 'wo', extra: ['rl'] }, 'd'] } },
    { ...plain, motd: 'My world' },
  ],
  [
    { version, forgeData: { mods: [1, 2, 3] } },
    { ...plain, forgeModCount: 3 },
  ],
  [
    { version, forgeData: {} },
    { ...plain, forgeModCount: 0 },
  ],
  [
    { version, modinfo: { modList: [1] } },
    { ...plain, forgeModCount: 1 },
  ],
  [
    { version: { protocol: '767' }, description: null },
    { ...plain, versionName: '', protocol: null },
  ],
])('reads the status %j', async (status, told) => {
  const port = await answering(packet(status));
  expect(await pingWorld(port)).toEqual({ port, ...told });
});

test.each([
  ['a page of the web', 'HTTP/1.1 400 Bad Request\r\n\r\n', 'not a status response'],
  ['another greeting', packet({ hello: 'world' }), 'not minecraft'],
  ['a length without an end', Buffer.alloc(9, 0xff), 'not minecraft'],
  ['half an answer', packet({ version }).subarray(0, 50), 'LAN_PING_TIMEOUT'],
])('doesn’t mistake %s for a world', async (_what, answer, reason) => {
  const port = await answering(answer);
  await expect(pingWorld(port, 200)).rejects.toThrow(reason);
});
