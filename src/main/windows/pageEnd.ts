import type { WebContents } from 'electron';

/** How a page went. */
export type PageEnd = 'window_closed' | 'renderer_gone' | 'renderer_reload';

const endings = new WeakMap<WebContents, Set<(how: PageEnd) => void>>();

/** `end` runs once each time that a page is gone: closed, crashed or loaded anew. */
export function onPageEnd(page: WebContents, end: (how: PageEnd) => void): void {
  const known = endings.get(page);
  if (known) {
    known.add(end);
    return;
  }
  const ends = new Set([end]);
  endings.set(page, ends);
  const runAll = (how: PageEnd) => {
    for (const run of ends) run(how);
  };
  page.on('destroyed', () => runAll('window_closed'));
  page.on('render-process-gone', () => runAll('renderer_gone'));
  page.on('did-start-navigation', ({ isMainFrame, isSameDocument }) => {
    if (isMainFrame && !isSameDocument) runAll('renderer_reload');
  });
}
