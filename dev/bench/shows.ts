import type { Page } from 'playwright-core';

/** Waits for a text to stand on the page. It looks at every frame, where a locator may look late. */
export const shows = (page: Page, text: string) =>
  page.waitForFunction((text) => document.body?.textContent.includes(text), text);
