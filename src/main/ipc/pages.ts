import type { WebContents, WebFrameMain } from 'electron';

/** The pages that may use the bridge, each with its permitted address. */
const admitted = new WeakMap<WebContents, string>();

/** Lets a page use the bridge while it shows `url`. */
export function admitPage(page: WebContents, url: string): void {
  admitted.set(page, withoutQuery(url));
}

/** Whether a message comes from the top frame of our page, at its permitted address. */
export function isOurPage(page: WebContents, frame: WebFrameMain | null): boolean {
  const url = admitted.get(page);
  return (
    url !== undefined &&
    frame !== null &&
    frame === page.mainFrame &&
    withoutQuery(frame.url) === url
  );
}

const withoutQuery = (url: string) => url.replace(/[?#].*$/, '');
