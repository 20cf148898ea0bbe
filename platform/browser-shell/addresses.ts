import { fileURLToPath } from 'node:url';

/**
 * A page of the program lies in a file, and the main process sees it so. Chromium is told
 * another address, since pages at `file:` may not read what our own schemes serve.
 */
const ORIGIN = 'http://app.localhost';

export const toBrowser = (url: string): string =>
  url.startsWith('file://') ? ORIGIN + url.slice('file://'.length) : url;

export const fromBrowser = (url: string): string =>
  url.startsWith(`${ORIGIN}/`) ? `file://${url.slice(ORIGIN.length)}` : url;

/** The file that the browser asks for, if it asks for one. */
export function fileAt(url: string): string | undefined {
  if (!url.startsWith(`${ORIGIN}/`)) return undefined;
  const { pathname } = new URL(url);
  return fileURLToPath(`file://${pathname}`);
}
