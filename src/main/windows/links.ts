import { shell, type WebContents } from 'electron';
import { logger } from '../service/log';

const SAFE_PROTOCOLS = ['https:', 'mailto:'];

/** Returns the part of an address that may be logged. The rest can contain a sign-in token. */
const loggableUrl = (url: string): string => /^[^?#]{0,200}/.exec(url)?.[0] ?? '';

/** Throws for unsafe protocols, since the system could run a program for them. */
function assertSafeExternalUrl(url: string): void {
  if (!URL.canParse(url)) throw new Error('assertSafeExternalUrl rejected (malformed URL)');
  if (!SAFE_PROTOCOLS.includes(new URL(url).protocol)) {
    throw new Error(`assertSafeExternalUrl rejected: ${loggableUrl(url)}`);
  }
}

/**
 * Opens a link in the browser or the mail program. Addresses at `trustedOrigin`, such as a service
 * on this machine, may use any protocol.
 */
export async function openExternalUrl(url: string, trustedOrigin?: string): Promise<void> {
  if (!trustedOrigin || new URL(url).origin !== trustedOrigin) assertSafeExternalUrl(url);
  await shell.openExternal(url);
}

/** Opens a link from a page in the browser. Failures are only logged. */
export function openExternally(url: string): void {
  try {
    assertSafeExternalUrl(url);
  } catch {
    logger.info(`popup: blocked non-https link ${loggableUrl(url)}`);
    return;
  }
  logger.info(`popup: opening link externally ${loggableUrl(url)}`);
  shell.openExternal(url).catch(() => {});
}

/** Prevents a page from navigating away. Links for a new window open in the browser. */
export function keepInPlace(page: WebContents): void {
  page.on('will-navigate', (event) => {
    if (event.url !== page.getURL()) event.preventDefault();
  });
  page.setWindowOpenHandler(({ url }) => {
    openExternally(url);
    return { action: 'deny' };
  });
}
