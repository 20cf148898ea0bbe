import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { beforeAll, expect, test, vi } from 'vitest';
import { testPng } from '../avatars/testModel';
import { servePicture } from './pictures';

let origin = '';
beforeAll(async () => {
  const files: Record<string, Uint8Array> = {
    '/portraits/a/b.png': testPng({ side: 1024 }),
    '/portraits/a/huge.png': testPng({ side: 16_000 }),
    '/endless.png': new Uint8Array(11 * 1024 * 1024),
  };
  const server = createServer(({ url = '' }, response) => {
    if (url === '/away') response.writeHead(302, { location: '/portraits/a/b.png' });
    else if (!files[url]) response.writeHead(404);
    response.end(files[url]);
  });
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  origin = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
  vi.stubEnv('KEZ_BACKEND_URL', `${origin}/backend`);
  return () => void server.close().closeAllConnections();
});

const ask = async (from: string) => {
  const query = new URLSearchParams({ from });
  return (await servePicture(new URL(`kez-page://interface/cloud-picture?${query}`))).status;
};

test.each([
  ['/portraits/a/b.png', 200],
  ['/portraits/a/huge.png', 404],
  ['/endless.png', 404],
  ['/away', 404],
  ['/gone.png', 404],
])('%s is answered with %i', async (path, status) => {
  expect(await ask(origin + path)).toBe(status);
});

test('pictures are fetched from no other address', async () => {
  const router = origin.replace('127.0.0.1', 'localhost');
  expect(await ask(`${router}/portraits/a/b.png`)).toBe(404);
  expect(await ask('')).toBe(404);
});

test.each([
  ['slow', 20_000, 200],
  ['silent', 40_000, 404],
])(
  'over a %s connection, with %i ms for each part, the answer is %i',
  async (_how, msPerPart, status) => {
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    const png = testPng({ side: 1024 });
    const parts = [png.subarray(0, 100), png.subarray(100)];
    vi.spyOn(globalThis, 'fetch').mockImplementationOnce(async (_address, init) => {
      const pull = (stream: ReadableStreamDefaultController) => {
        vi.advanceTimersByTime(msPerPart);
        const part = parts.shift();
        if (init?.signal?.aborted) stream.error(init.signal.reason);
        else if (part) stream.enqueue(part);
        else stream.close();
      };
      return new Response(new ReadableStream({ pull }, { highWaterMark: 0 }));
    });
    expect(await ask(`${origin}/portraits/a/b.png`)).toBe(status);
    vi.useRealTimers();
  },
);
