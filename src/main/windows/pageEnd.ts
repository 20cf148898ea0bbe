import type { WebContents } from 'electron';

const endings = new WeakMap<WebContents, Set<() => void>>();

/** `end` runs once each time that a page is gone: closed, crashed or loaded anew. */
export function onPageEnd(page: WebContents, end: () => void): void {
  const known = endings.get(page);
  if (known) {
    known.add(end);
    return;
  }
  const ends = new Set([end]);
  endings.set(page, ends);
  const runAll = () => {
    for (const run of ends) run();
  };
  page.on('destroyed', runAll);
  page.on('render-process-gone', runAll);
  page.on('did-start-navigation', ({ isMainFrame, isSameDocument }) => {
    if (isMainFrame && !isSameDocument) runAll();
  });
}
