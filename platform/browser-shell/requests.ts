import { readFile, realpath } from 'node:fs/promises';
import { dirname, extname, sep } from 'node:path';
import type { Protocol } from 'devtools-protocol';
import type { HeadersReceivedResponse, WebContents } from 'electron';
import { fileAt } from './addresses';
import type { Session } from './cdp';
import type { Frames } from './frames';
import type { Navigation } from './navigation';
import { answerScheme, ownSchemes } from './schemes';
import { headersReceived } from './session';

type Paused = Protocol.Fetch.RequestPausedEvent;
type Headers = Protocol.Fetch.HeaderEntry[];

const contentTypes: Record<string, string> = {
  '.css': 'text/css',
  '.gif': 'image/gif',
  '.html': 'text/html; charset=utf-8',
  '.ico': 'image/x-icon',
  '.jpg': 'image/jpeg',
  '.js': 'text/javascript',
  '.json': 'application/json',
  '.mjs': 'text/javascript',
  '.mp3': 'audio/mpeg',
  '.mp4': 'video/mp4',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.ttf': 'font/ttf',
  '.wasm': 'application/wasm',
  '.wav': 'audio/wav',
  '.webm': 'video/webm',
  '.webp': 'image/webp',
  '.woff2': 'font/woff2',
};

/** Answers what a page asks for: its own files, and the program's own schemes. */
export function answerRequests(
  session: Session,
  page: WebContents,
  navigation: Navigation,
  frames: Frames,
): Promise<void> {
  session.on('Fetch.requestPaused', async (paused) => {
    const { requestId, request, resourceType, responseStatusCode } = paused;
    if (responseStatusCode !== undefined) {
      navigation.noteStatus(paused);
      const responseHeaders = await judgeHeaders(paused, page, frames);
      if (!responseHeaders) return session.tell('Fetch.continueResponse', { requestId });
      // Chromium has read the old headers already, so the document comes from us instead.
      const body = await readBody(session, requestId);
      const answer = { responseCode: responseStatusCode, responseHeaders, body };
      return session.tell('Fetch.fulfillRequest', { requestId, ...answer });
    }
    if (resourceType === 'Document' && !navigation.allows(paused)) {
      return session.tell('Fetch.failRequest', { requestId, errorReason: 'Aborted' });
    }
    try {
      const answer = await answerTo(request, navigation.file);
      if (answer) session.tell('Fetch.fulfillRequest', { requestId, ...answer });
      else session.tell('Fetch.continueRequest', { requestId });
    } catch {
      session.tell('Fetch.failRequest', { requestId, errorReason: 'Failed' });
    }
  });
  const own = ownSchemes().flatMap((scheme) => [`${scheme}:*`, `http://${scheme}.localhost/*`]);
  return session.send('Fetch.enable', {
    patterns: [
      { urlPattern: '*', resourceType: 'Document' },
      { urlPattern: '*', resourceType: 'Document', requestStage: 'Response' },
      ...['http://app.localhost/*', ...own].map((urlPattern) => ({ urlPattern })),
    ],
  });
}

async function readBody(session: Session, requestId: string): Promise<string> {
  const { body, base64Encoded } = await session.send('Fetch.getResponseBody', { requestId });
  return base64Encoded ? body : Buffer.from(body).toString('base64');
}

/** The headers that the program puts in place of a document's own, if it does. */
async function judgeHeaders(
  { frameId, networkId, request, responseHeaders = [], responseStatusCode = 0 }: Paused,
  page: WebContents,
  frames: Frames,
): Promise<Headers | undefined> {
  const { urls, listener } = headersReceived;
  if (!listener || !urls.some((pattern) => matches(request.url, pattern))) return undefined;
  const headers: Record<string, string[]> = {};
  for (const { name, value } of responseHeaders) headers[name] = [...(headers[name] ?? []), value];
  const frame = frames.withToken(frameId);
  const answer = await new Promise<HeadersReceivedResponse>((resolve) =>
    listener(
      {
        id: Number.parseInt(networkId ?? '', 16) || 0,
        url: request.url,
        method: request.method,
        webContentsId: page.id,
        webContents: page,
        frame: frame?.asElectron,
        resourceType: frame === frames.main ? 'mainFrame' : 'subFrame',
        referrer: request.headers.Referer ?? '',
        timestamp: Date.now(),
        statusLine: `HTTP/1.1 ${responseStatusCode}`,
        statusCode: responseStatusCode,
        responseHeaders: headers,
      },
      resolve,
    ),
  );
  return (
    answer.responseHeaders &&
    Object.entries(answer.responseHeaders)
      .filter(([name]) => !/^content-(encoding|length)$/i.test(name))
      .flatMap(([name, values]) => [values].flat().map((value) => ({ name, value })))
  );
}

const escapeRegExp = (text: string) => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');

const matches = (url: string, pattern: string): boolean =>
  new RegExp(`^${pattern.split('*').map(escapeRegExp).join('.*')}$`).test(url);

async function answerTo(request: Protocol.Network.Request, pageFile: string | undefined) {
  const file = fileAt(request.url);
  if (file !== undefined) {
    const type = contentTypes[extname(file)] ?? 'application/octet-stream';
    const body = await readWithin(file, pageFile && dirname(pageFile));
    const content = type.startsWith('text/html') ? allowStandIns(body) : body;
    return answer(200, [{ name: 'Content-Type', value: type }], content);
  }
  const url = ownAddress(request.url);
  const response = url && (await answerScheme(url, { method: request.method }));
  if (!response) return undefined;
  const headers = [...response.headers].map(([name, value]) => ({ name, value }));
  return answer(response.status, headers, Buffer.from(await response.arrayBuffer()));
}

const answer = (responseCode: number, responseHeaders: Headers, body: Buffer) => ({
  responseCode,
  responseHeaders,
  body: body.toString('base64'),
});

/** Where a page's security policy names a scheme of ours, it means the stand-in address too. */
function allowStandIns(page: Buffer): Buffer {
  const policy = /(<meta[^>]+Content-Security-Policy[^>]+>)/gi;
  const source = new RegExp(`\\b(${ownSchemes().join('|')}):(?=[\\s;"'])`, 'g');
  const widen = (text: string) => text.replace(source, '$1: http://$1.localhost');
  return ownSchemes().length > 0 ? Buffer.from(page.toString().replace(policy, widen)) : page;
}

/** The address that the program knows, of one that the page reached by its stand-in. */
function ownAddress(url: string): string | undefined {
  const scheme = ownSchemes().find(
    (scheme) => url.startsWith(`${scheme}:`) || url.startsWith(`http://${scheme}.localhost/`),
  );
  return scheme && url.replace(`http://${scheme}.localhost/`, `${scheme}://`);
}

/** A page reads the files of its own folder only, wherever a link in there leads. */
async function readWithin(path: string, folder: string | undefined): Promise<Buffer> {
  const [file, home] = await Promise.all([realpath(path), folder && realpath(folder)]);
  if (!home || !file.startsWith(home + sep)) {
    throw new Error(`${path} is outside the page's folder`);
  }
  return readFile(file);
}
