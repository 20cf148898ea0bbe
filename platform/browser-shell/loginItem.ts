import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { LoginItemSettings, Settings } from 'electron';
import { getPath } from './paths';

const file = () => join(getPath('userData'), 'login-item.json');

/** Only saves the setting. The program doesn't actually open at login. */
export function setLoginItemSettings(settings: Settings): void {
  writeFileSync(file(), JSON.stringify(settings));
}

export function getLoginItemSettings(): LoginItemSettings {
  const { openAtLogin = false } = read();
  return {
    openAtLogin,
    wasOpenedAtLogin: false,
    status: openAtLogin ? 'enabled' : 'not-registered',
    executableWillLaunchAtLogin: openAtLogin,
    launchItems: [],
  };
}

function read(): Settings {
  try {
    return JSON.parse(readFileSync(file(), 'utf8'));
  } catch {
    return {};
  }
}
