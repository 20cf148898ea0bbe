import type { Page } from 'playwright-core';

/** Waits until the page shows a text. Checks every frame, which a locator doesn't. */
export const shows = (page: Page, text: string) =>
  page.waitForFunction((text) => document.body?.textContent.includes(text), text);
