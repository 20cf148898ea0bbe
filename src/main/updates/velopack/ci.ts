import { appendFileSync } from 'node:fs';
import { join } from 'node:path';
import { app } from 'electron';
import { sleepSync } from '../../service/pause';

const isRehearsal = (): boolean => process.env.KEZ_VELOPACK_CI === '1';

type Setting = 'FEED' | 'CI_MODE' | 'CI_NOSTAGE' | 'CI_PUBLISHER';

/** What a rehearsal of an update does differently; users' installs never do. */
export const ciSetting = (name: Setting): string | undefined =>
  (isRehearsal() && process.env[`KEZ_VELOPACK_${name}`]) || undefined;

/** Leaves word for whoever watches a rehearsal. Two copies of the program may write at once. */
export function ciMark(event: string, extra: object = {}): void {
  if (!isRehearsal()) return;
  const file = join(app.getPath('userData'), 'velopack-ci.jsonl');
  const mark = { ev: event, t: Date.now(), pid: process.pid, version: app.getVersion(), ...extra };
  for (let tries = 20; tries > 0; tries--) {
    try {
      appendFileSync(file, `${JSON.stringify(mark)}\n`);
      return;
    } catch {
      sleepSync(25);
    }
  }
}

export function markWindows(): void {
  if (!isRehearsal()) return;
  app.on('browser-window-created', (_event, window) => {
    ciMark('window-created');
    window.once('ready-to-show', () => ciMark('window-ready-to-show'));
    window.once('show', () => ciMark('window-shown', { width: window.getBounds().width }));
    const { webContents } = window;
    webContents.once('did-finish-load', () =>
      ciMark('window-loaded', { url: webContents.getURL().slice(0, 80) }),
    );
  });
}
