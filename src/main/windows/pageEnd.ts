import type { WebContents } from 'electron';

export type PageEnd = 'window_closed' | 'renderer_gone' | 'renderer_reload';

const endings = new WeakMap<WebContents, Set<(how: PageEnd) => void>>();

/** Runs `end` each time the page closes, crashes or reloads. */
export function onPageEnd(page: WebContents, end: (how: PageEnd) => void): void {
  const registered = endings.get(page);
  if (registered) {
    registered.add(end);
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
