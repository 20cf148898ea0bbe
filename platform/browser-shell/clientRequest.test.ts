import { once } from 'node:events';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { expect, onTestFinished, test } from 'vitest';
import { net } from './main';

test('a request asks before each redirect, and repeats its body if necessary', async () => {
  const server = createServer(async (request, response) => {
    const chunks = await request.toArray();
    if (request.url === '/a') response.writeHead(307, { Location: 'b' });
    response.end(`${request.method} ${request.headers['x-name']} ${Buffer.concat(chunks)}`);
  }).listen(0, '127.0.0.1');
  onTestFinished(() => void server.close());
  await once(server, 'listening');
  const origin = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;

  const ask = (follows: boolean) => {
    const request = net.request({ url: `${origin}/a`, method: 'POST', redirect: 'manual' });
    request.setHeader('X-Name', 'Kez');
    request.on('redirect', (status, method, url) => {
      expect([status, method, url]).toEqual([307, 'POST', `${origin}/b`]);
      if (follows) request.followRedirect();
    });
    request.end('hello');
    return once(request, 'response');
  };

  const [response] = await ask(true);
  expect(response.statusCode).toBe(200);
  expect(String(Buffer.concat(await response.toArray()))).toBe('POST Kez hello');
  await expect(ask(false)).rejects.toThrow('Redirect was cancelled');
});
