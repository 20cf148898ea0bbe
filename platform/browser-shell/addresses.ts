import { ownSchemes } from './schemes';

// Chromium shows pages only over HTTP. So each address of the program's own schemes, such as
// "kez-page://interface/index.html", has a stand-in:
// "http://interface.kez-page.localhost/index.html".

export const toBrowser = (url: string): string =>
  url.replace(/^([a-z][a-z0-9-]*):\/\/([^/?#]*)/, (origin, scheme, host) =>
    ownSchemes().includes(scheme) ? `http://${host}.${scheme}.localhost` : origin,
  );

export const fromBrowser = (url: string): string =>
  url.replace(
    /^http:\/\/([^/?#]*)\.([a-z][a-z0-9-]*)\.localhost(?=[/?#]|$)/,
    (origin, host, scheme) => (ownSchemes().includes(scheme) ? `${scheme}://${host}` : origin),
  );
