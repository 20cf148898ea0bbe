import { powerMonitor, session } from 'electron';
import { followProxies } from '../service/systemProxy';

/** Connections survive a shorter sleep. */
const MAX_NAP_MS = 30_000;

/** Makes every `fetch` of the main process use the system's proxy settings. */
export function installSystemProxy(): void {
  const dispatcher = followProxies((url) => session.defaultSession.resolveProxy(url));
  let asleepSince = 0;
  powerMonitor.on('suspend', () => {
    asleepSince = Date.now();
  });
  powerMonitor.on('resume', () => {
    if (Date.now() - asleepSince > MAX_NAP_MS) dispatcher.dropConnections();
  });
}
