import { existsSync, readFileSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { app } from 'electron';
import { parseObjectText } from '#shared/json';
import { userDataRoot } from '../profile/scope';
import { logger } from '../service/log';
import { ownsLoginItem, readRecord } from './record';

type LoginItems = Pick<typeof app, 'isPackaged' | 'setLoginItemSettings'>;
type Run = Pick<typeof process, 'platform' | 'execPath'>;

/** Removes the tray settings and the login item of an earlier version. */
export function cleanupLegacyTraySettings(items: LoginItems = app, run: Run = process): void {
  const file = join(userDataRoot(), 'tray-settings.json');
  try {
    if (!existsSync(file)) return;
    const settings = parseObjectText(readFileSync(file, 'utf8'));
    const hasLoginItem = items.isPackaged && settings?.login_item_registered === true;
    if (hasLoginItem) removeTrayLoginItem(items, run);
    rmSync(file);
    logger.info('legacy tray cleanup: removed tray settings');
  } catch (error) {
    const { message } = error as Error;
    logger.warn(`legacy tray cleanup: failed, retrying next launch: ${message}`);
  }
}

function removeTrayLoginItem(items: LoginItems, { platform, execPath }: Run): void {
  if (platform === 'win32') {
    items.setLoginItemSettings({ openAtLogin: false, path: execPath, args: ['--hidden'] });
  }
  // A Mac has one item per program, which may now belong to the new setting.
  if (platform === 'darwin' && !ownsLoginItem(readRecord())) {
    items.setLoginItemSettings({ openAtLogin: false });
  }
}
