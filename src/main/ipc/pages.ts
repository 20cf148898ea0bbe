import type { WebContents, WebFrameMain } from 'electron';

/** The pages that may use a bridge, each with the address it may be at. */
const ours = new WeakMap<WebContents, string>();

/** Lets the page use its bridge, as long as it shows `url`. */
export function admitPage(page: WebContents, url: string): void {
  ours.set(page, withoutQuery(url));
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
