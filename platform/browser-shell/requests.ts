import type { Protocol } from 'devtools-protocol';
import type { HeadersReceivedResponse, WebContents } from 'electron';
import { fromBrowser } from './addresses';
import type { Session } from './cdp';
import type { Frames } from './frames';
import type { Navigation } from './navigation';
import { answerScheme, ownSchemes } from './schemes';
import { headersReceived } from './session';

type Paused = Protocol.Fetch.RequestPausedEvent;
type Headers = Protocol.Fetch.HeaderEntry[];

/** Answers requests to the program's own schemes, and lets the program check all documents. */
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
      const responseHeaders = await replaceHeaders(paused, page, frames);
      if (!responseHeaders) return session.sendAndForget('Fetch.continueResponse', { requestId });
      // Chromium has already read the original headers, so send the document again with the new
      // ones.
      const body = await readBody(session, requestId);
      const answer = { responseCode: responseStatusCode, responseHeaders, body };
      return session.sendAndForget('Fetch.fulfillRequest', { requestId, ...answer });
    }
    if (resourceType === 'Document' && !navigation.allows(paused)) {
      return session.sendAndForget('Fetch.failRequest', { requestId, errorReason: 'Aborted' });
    }
    try {
      const answer = await answerTo(request, resourceType === 'Media');
      if (answer) session.sendAndForget('Fetch.fulfillRequest', { requestId, ...answer });
      else session.sendAndForget('Fetch.continueRequest', { requestId });
    } catch {
      session.sendAndForget('Fetch.failRequest', { requestId, errorReason: 'Failed' });
    }
  });
  const own = ownSchemes().flatMap((scheme) => [`${scheme}:*`, `http://*.${scheme}.localhost/*`]);
  return session.send('Fetch.enable', {
    patterns: [
      { urlPattern: '*', resourceType: 'Document' },
      { urlPattern: '*', resourceType: 'Document', requestStage: 'Response' },
      ...own.map((urlPattern) => ({ urlPattern })),
    ],
  });
}

async function readBody(session: Session, requestId: string): Promise<string> {
  const { body, base64Encoded } = await session.send('Fetch.getResponseBody', { requestId });
  return base64Encoded ? body : Buffer.from(body).toString('base64');
}

/** Returns the headers with which the program replaces a document's own, if it does. */
async function replaceHeaders(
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

async function answerTo(request: Protocol.Network.Request, isForPlayer: boolean) {
  const { url, method, headers, postDataEntries = [] } = request;
  const sent = postDataEntries.map(({ bytes = '' }) => Buffer.from(bytes, 'base64'));
  const body = sent.length > 0 ? new Uint8Array(Buffer.concat(sent)) : undefined;
  const response = await answerScheme(fromBrowser(url), { method, headers, body });
  if (response?.type === 'error') throw new Error(`${url} can't be had`);
  if (!response) return undefined;
  const answer = Buffer.from(await response.arrayBuffer());
  const responseHeaders = [...response.headers].map(([name, value]) => ({
    name,
    value: /^content-security-policy$/i.test(name) ? allowStandIns(value) : value,
  }));
  const [, from] = /^bytes=(\d+)-/.exec(headers.Range ?? '') ?? [];
  const isTakenForPart = isForPlayer && from !== undefined && response.status === 200;
  if (isTakenForPart) responseHeaders.push(partFrom(Number(from), answer.length));
  return {
    responseCode: isTakenForPart ? 206 : response.status,
    responseHeaders,
    body: answer.toString('base64'),
  };
}

/** Marks an answer as the part that a player requested, whatever the program's scheme returned. */
const partFrom = (from: number, length: number) => ({
  name: 'Content-Range',
  value: `bytes ${from}-${from + length - 1}/${from + length}`,
});

/**
 * Adds the stand-in addresses to a page's security policy, wherever it names one of our schemes.
 */
const allowStandIns = (policy: string): string =>
  policy.replace(/(?<=\s)([a-z][a-z0-9-]*):(?=[\s;]|$)/g, (source, scheme) =>
    ownSchemes().includes(scheme) ? `${source} http://*.${scheme}.localhost` : source,
  );
