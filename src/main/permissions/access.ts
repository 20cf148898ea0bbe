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

/** Whether the microphone may be used. Only a Mac asks the user, and only once. */
export async function requestMic(): Promise<boolean> {
  const status = permissionStatus('mic');
  if (process.platform !== 'darwin') return status !== 'denied' && status !== 'restricted';
  if (status !== 'not-determined') return status === 'granted';
  return systemPreferences.askForMediaAccess('microphone').catch(() => false);
}

/** Opens the system's settings for it; false where there are none. */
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
 * Whether the program sees the user's other windows. A Mac may go on saying that it may not until
 * the program starts again, but it names the windows only to those who may.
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
