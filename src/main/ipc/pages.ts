import type { BrowserWindow, WebContents, WebFrameMain } from 'electron';

/** The pages that load our interface, each with the address it may be at. */
const ours = new Map<WebContents, string>();

/** Lets the window's page use the bridge, as long as it shows `url`. */
export function admitPage(window: BrowserWindow, url: string): void {
  const page = window.webContents;
  ours.set(page, withoutQuery(url));
  page.once('destroyed', () => ours.delete(page));
}

/** Whether a message comes from the top frame of a page of ours that still shows our interface. */
export function isOurPage(page: WebContents, frame: WebFrameMain | null): boolean {
  const url = ours.get(page);
  return (
    url !== undefined &&
    frame !== null &&
    frame === page.mainFrame &&
    withoutQuery(frame.url) === url
  );
}

const withoutQuery = (url: string) => url.replace(/[?#].*$/, '');
