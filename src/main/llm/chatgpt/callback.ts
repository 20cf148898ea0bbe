import { timingSafeEqual } from 'node:crypto';
import { once } from 'node:events';
import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { unlessAborted } from '../../service/unlessAborted';

const CALLBACK_PATH = '/auth/callback';
const PREFERRED_PORT = 1455;

export interface CallbackListener {
  redirectUri: string;
  /** What the browser brought back; rejects when `signal` aborts first. */
  wait(signal: AbortSignal): Promise<URLSearchParams>;
  /** Answers what has come in by now, and nothing more. */
  close(): void;
}

/** Waits on this machine for the browser to come back from a sign-in with this state. */
export async function startCallbackListener(state: string): Promise<CallbackListener> {
  let arrived: (callback: URLSearchParams) => void = () => {};
  const callback = new Promise<URLSearchParams>((resolve) => {
    arrived = resolve;
  });
  let isTaken = false;

  const answer = (url: URL): [status: number, heading: string, text: string] => {
    const { searchParams } = url;
    if (!isSame(searchParams.get('state') ?? '', state)) {
      const text = 'Return to Kez and use the newest sign-in window.';
      return [400, 'This sign-in link is out of date.', text];
    }
    if (isTaken) return [200, 'You can close this tab.', 'Kez already has this sign-in.'];
    isTaken = true;
    arrived(searchParams);
    return searchParams.has('error')
      ? [200, 'Sign-in cancelled.', 'You can close this tab and return to Kez.']
      : [200, 'You can close this tab.', 'Returning to Kez.'];
  };
  const server = createServer((request, response) => {
    const url = new URL(request.url ?? '/', 'http://127.0.0.1');
    if (url.pathname !== CALLBACK_PATH) {
      response.writeHead(404, { 'content-type': 'text/plain' }).end('Not Found');
      return;
    }
    const [status, heading, text] = answer(url);
    response
      .writeHead(status, {
        'content-type': 'text/html; charset=utf-8',
        'cache-control': 'no-store',
        connection: 'close',
      })
      .end(page(heading, text));
  });
  await listen(server, PREFERRED_PORT).catch(() => listen(server, 0));

  const { port } = server.address() as AddressInfo;
  return {
    redirectUri: `http://127.0.0.1:${port}${CALLBACK_PATH}`,
    wait: (signal) => unlessAborted(callback, signal),
    close: () => server.close(),
  };
}

async function listen(server: Server, port: number): Promise<void> {
  server.listen(port, '127.0.0.1');
  await once(server, 'listening');
}

function isSame(given: string, expected: string): boolean {
  const [a, b] = [Buffer.from(given), Buffer.from(expected)];
  return a.length === b.length && timingSafeEqual(a, b);
}

const page = (heading: string, text: string) => `<!doctype html>
<title>Kez</title>
<meta name="viewport" content="width=device-width">
<body style="margin: 0; height: 100vh; display: grid; place-content: center; text-align: center;
  font: 16px/1.5 system-ui, sans-serif; color: #f4f1ec; background: #17161a">
<h1 style="font-size: 24px; margin: 0 0 8px">${heading}</h1>
<p style="margin: 0">${text}</p>
<script>setTimeout(() => close(), 400)</script>
`;
