import { powerMonitor, session } from 'electron';
import { followProxies } from '../service/systemProxy';

/** Connections outlast a short sleep. */
const NAP_MS = 30_000;

/** Sends every `fetch` of the main process the way that the system's proxy settings say. */
export function installSystemProxy(): void {
  const dispatcher = followProxies((url) => session.defaultSession.resolveProxy(url));
  let asleepSince = 0;
  powerMonitor.on('suspend', () => {
    asleepSince = Date.now();
  });
  powerMonitor.on('resume', () => {
    if (Date.now() - asleepSince > NAP_MS) dispatcher.beginAnew();
  });
}
