import { appendFileSync, existsSync } from 'node:fs';
import { join } from 'node:path';
import { app } from 'electron';
import { pause, sleepSync } from '../../service/pause';

const TRIGGER_POLL_MS = 100;

export const isRehearsal = (): boolean => process.env.KEZ_VELOPACK_CI === '1';

type Setting =
  | 'KEZ_VELOPACK_FEED'
  | 'KEZ_VELOPACK_CI_MODE'
  | 'KEZ_VELOPACK_CI_NOSTAGE'
  | 'KEZ_VELOPACK_CI_PUBLISHER'
  | 'KEZ_VELOPACK_CI_TRIGGER'
  | 'KEZ_MIGRATION_FEED'
  | 'KEZ_MIGRATION_DELAY_MS'
  | 'KEZ_MIGRATION_CI_ACTION';

/** Returns a setting of an update rehearsal. Always undefined in users' installations. */
export const ciSetting = (name: Setting): string | undefined =>
  (isRehearsal() && process.env[name]) || undefined;

/** Continues once a version is ready: "restart", "quit", or anything else to wait. */
export async function rehearse(version: string, restart: () => Promise<void>): Promise<void> {
  const mode = ciSetting('KEZ_VELOPACK_CI_MODE') ?? 'restart';
  const trigger = ciSetting('KEZ_VELOPACK_CI_TRIGGER');
  ciMark('downloaded', { target: version, mode });
  if (trigger) {
    while (!existsSync(trigger)) await pause(TRIGGER_POLL_MS);
    ciMark('triggered');
  }
  if (mode === 'quit') app.quit();
  if (mode === 'restart') await restart();
}

/**
 * Writes an event for the observer of a rehearsal. Retries, since two copies of the program may
 * write at once.
 */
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
