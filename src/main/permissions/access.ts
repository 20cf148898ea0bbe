import { desktopCapturer, shell, systemPreferences } from 'electron';
import { isOwnWindowTitle } from '#shared/backseat/ownWindows';
import type { PermissionKind, PermissionStatus } from '#shared/permissions';

export function permissionStatus(kind: PermissionKind): PermissionStatus {
  if (process.platform !== 'darwin' && process.platform !== 'win32') return 'unknown';
  try {
    return systemPreferences.getMediaAccessStatus(kind === 'mic' ? 'microphone' : 'screen');
  } catch {
    return 'unknown';
  }
}

/**
 * Asks for the microphone and returns whether the program may use it. Only macOS asks, and only
 * once.
 */
export async function requestMic(): Promise<boolean> {
  const status = permissionStatus('mic');
  if (process.platform !== 'darwin') return status !== 'denied' && status !== 'restricted';
  if (status !== 'not-determined') return status === 'granted';
  return systemPreferences.askForMediaAccess('microphone').catch(() => false);
}

/** Opens the system's settings for a permission. Returns `false` if it has none. */
export async function openPermissionSettings(kind: PermissionKind): Promise<boolean> {
  const version = process.platform === 'darwin' ? process.getSystemVersion() : '';
  const url = settingsUrlFor(kind, process.platform, version);
  if (url) await shell.openExternal(url);
  return url !== null;
}

export function settingsUrlFor(
  kind: PermissionKind,
  platform: NodeJS.Platform,
  systemVersion: string,
): string | null {
  if (platform === 'win32') return kind === 'mic' ? 'ms-settings:privacy-microphone' : null;
  if (platform !== 'darwin') return null;
  const major = Number.parseInt(systemVersion, 10) || 0;
  const pane =
    major >= 1 && major <= 12
      ? 'com.apple.preference.security'
      : 'com.apple.settings.PrivacySecurity.extension';
  const section = kind === 'mic' ? 'Privacy_Microphone' : 'Privacy_ScreenCapture';
  return `x-apple.systempreferences:${pane}?${section}`;
}

/**
 * Returns whether the program can see other windows. After a grant, macOS may report a refusal
 * until the next start. But only permitted programs get the titles of windows.
 */
export async function probeScreen(): Promise<boolean> {
  if (process.platform !== 'darwin' || permissionStatus('screen') === 'granted') return true;
  try {
    const windows = await desktopCapturer.getSources({
      types: ['window'],
      thumbnailSize: { width: 0, height: 0 },
      fetchWindowIcons: false,
    });
    return windows.some(
      ({ id, name }) => id.startsWith('window:') && name.trim() !== '' && !isOwnWindowTitle(name),
    );
  } catch {
    return false;
  }
}
