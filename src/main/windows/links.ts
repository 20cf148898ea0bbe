import { shell, type WebContents } from 'electron';
import { logger } from '../service/log';

const SAFE_PROTOCOLS = ['https:', 'mailto:'];

/** As much of an address as a log may hold: what follows can be a sign-in's token. */
const placeOf = (url: string): string => /^[^?#]{0,200}/.exec(url)?.[0] ?? '';

/** Throws unless the system may open the address: with another protocol it could run a program. */
function assertSafeExternalUrl(url: string): void {
  if (!URL.canParse(url)) throw new Error('assertSafeExternalUrl rejected (malformed URL)');
  if (!SAFE_PROTOCOLS.includes(new URL(url).protocol)) {
    throw new Error(`assertSafeExternalUrl rejected: ${placeOf(url)}`);
  }
}

/**
 * Opens a link in the browser or the mail program. No link leaves in any other way. What lies at
 * `trustedOrigin` is opened whatever its protocol, as a service on this machine.
 */
export async function openExternalUrl(url: string, trustedOrigin?: string): Promise<void> {
  if (!trustedOrigin || new URL(url).origin !== trustedOrigin) assertSafeExternalUrl(url);
  await shell.openExternal(url);
}

/** Opens a link that a page wants outside. The page never hears of a failure. */
export function openExternally(url: string): void {
  try {
    assertSafeExternalUrl(url);
  } catch {
    logger.info(`popup: blocked non-https link ${placeOf(url)}`);
    return;
  }
  logger.info(`popup: opening link externally ${placeOf(url)}`);
  shell.openExternal(url).catch(() => {});
}

/** Keeps a page where the program put it, and opens the links that want a new window outside. */
export function keepInPlace(page: WebContents): void {
  page.on('will-navigate', (event) => {
    if (event.url !== page.getURL()) event.preventDefault();
  });
  page.setWindowOpenHandler(({ url }) => {
    openExternally(url);
    return { action: 'deny' };
  });
}
