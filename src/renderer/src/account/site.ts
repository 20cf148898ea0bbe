import type { Site } from '#shared/ipc/program';
import { kez } from '../link/kez';

/** Opens a page of the program's web site in the browser. */
export const openSite = (page: keyof Site): void =>
  void kez.getSite().then(
    (site) => kez.openExternal(site[page]),
    (error) => console.warn('the web site can’t be opened:', error),
  );
