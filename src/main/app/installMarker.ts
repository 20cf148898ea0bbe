import { existsSync, mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { codeOf } from '#shared/codedError';
import { logger } from '../service/log';

const INSTALL_MARKER_FILE = 'install-marker.json';

/** Files of earlier runs. This run writes them only after the check. */
const PRIOR_STATE_ENTRIES = [
  'profiles',
  'profiles-partitioned.json',
  'config.json',
  'characters',
  'update-state.json',
  'skin-setup-state.json',
  'session.bin',
  'device-id.json',
  'migration-uuid-rename.json',
  'notices.json',
];

type LaunchKind = 'fresh' | 'upgrade' | 'seen' | 'unrecorded';

let launchKind: LaunchKind | undefined;

/**
 * Returns whether this is the installation's first launch. The result stays the same for the whole
 * run.
 */
export function noteLaunch(userDataDir: string, appVersion: string): LaunchKind {
  launchKind ??= recordLaunch(userDataDir, appVersion);
  return launchKind;
}

export function recordLaunch(userDataDir: string, appVersion: string): LaunchKind {
  const path = join(userDataDir, INSTALL_MARKER_FILE);
  if (existsSync(path)) return 'seen';
  const upgraded = PRIOR_STATE_ENTRIES.some((name) => existsSync(join(userDataDir, name)));
  const kind = upgraded ? 'upgrade' : 'fresh';
  const first_launch_at = new Date().toISOString();
  const marker = { kind, first_version: appVersion, first_launch_at };
  try {
    mkdirSync(userDataDir, { recursive: true });
    writeFileSync(path, `${JSON.stringify(marker, null, 2)}\n`, { flag: 'wx' });
    return kind;
  } catch (error) {
    if (codeOf(error) === 'EEXIST') return 'seen';
    logger.warn(`install marker: ${(error as Error).message}`);
    return 'unrecorded';
  }
}
