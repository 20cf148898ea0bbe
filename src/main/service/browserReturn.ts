import { once } from 'node:events';
import { createServer, type IncomingMessage, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { documentLanguage, type UiLanguage, uiLanguageForLocale } from '#shared/i18n/languages';
import { logger } from './log';
import { type ReturnText, sayReturn } from './returnTexts';
import { settlesWithin } from './settlesWithin';

const STOP_TIMEOUT_MS = 3000;

/** The page that the browser shows after a sign-in sent it back here. */
export interface ReturnPage {
  status?: number;
  title?: ReturnText;
  heading: ReturnText;
  text: ReturnText;
  /** Whether the tab closes itself, if the browser allows it. */
  closes?: boolean;
}

type Answer = (query: URLSearchParams) => ReturnPage | Promise<ReturnPage>;

/** Creates a server for browsers that a sign-in sends back. It serves only `path`. */
export function createReturnServer(path: string, answer: Answer): Server {
  return createServer(async (request, response) => {
    const address = `http://127.0.0.1${request.url}`;
    const url = URL.canParse(address) ? new URL(address) : undefined;
    if (url?.pathname !== path || !isPageVisit(request)) {
      response.writeHead(404, { 'content-type': 'text/plain; charset=utf-8' }).end('Not Found');
      return;
    }
    const page = await Promise.resolve(url.searchParams).then(answer).catch(failurePage);
    response
      .writeHead(page.status ?? 200, {
        'content-type': 'text/html; charset=utf-8',
        'cache-control': 'no-store',
        connection: 'close',
      })
      .end(htmlOf(page, languageOf(request)));
  });
}

/** Refuse requests that web pages embed, and host names that only resolve to this machine. */
function isPageVisit({ headers }: IncomingMessage): boolean {
  const { host = '', 'sec-fetch-dest': destination = 'document' } = headers;
  return /^(127\.0\.0\.1|localhost)(:\d+)?$/.test(host) && destination === 'document';
}

const languageOf = ({ headers }: IncomingMessage): UiLanguage =>
  uiLanguageForLocale(headers['accept-language']?.split(/[,;]/)[0] ?? '') ?? 'en';

function failurePage(error: Error): ReturnPage {
  logger.warn(`a sign-in's return failed: ${error.message}`);
  return { status: 500, heading: 'Sign-in failed.', text: 'Please return to Kez and try again.' };
}

/** Starts the server for this machine only, on any free port by default. Returns the port. */
export async function listenOnLoopback(server: Server, port = 0): Promise<number> {
  server.listen(port, '127.0.0.1');
  await once(server, 'listening');
  return (server.address() as AddressInfo).port;
}

/**
 * Finishes open requests, then stops the server. Cuts them off after `timeoutMs`. Never rejects.
 */
export async function stopHttpServer(server: Server, timeoutMs = STOP_TIMEOUT_MS): Promise<void> {
  const closed = new Promise((resolve) => server.close(resolve));
  server.closeIdleConnections();
  if (!(await settlesWithin(closed, timeoutMs))) server.closeAllConnections();
}

const htmlOf = (
  { title, heading, text, closes }: ReturnPage,
  language: UiLanguage,
) => `<!doctype html>
<html lang="${documentLanguage(language)}">
<title>${title ? sayReturn(title, language) : 'Kez'}</title>
<meta name="viewport" content="width=device-width">
<body style="margin: 0; height: 100vh; display: grid; place-content: center; text-align: center;
  font: 16px/1.5 system-ui, sans-serif; color: #f4f1ec; background: #17161a">
<h1 style="font-size: 24px; margin: 0 0 8px">${sayReturn(heading, language)}</h1>
<p style="margin: 0">${sayReturn(text, language)}</p>
${closes ? '<script>setTimeout(() => close(), 400)</script>' : ''}
`;
