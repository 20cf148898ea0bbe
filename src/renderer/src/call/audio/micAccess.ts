import type { PermissionKind } from '#shared/permissions';
import { kez } from '../../link/kez';

type Refusal = 'restricted' | 'blocked';

/** Whether an error means that microphone access was denied. */
export function isRefusal(error: unknown): boolean {
  const { name, message } = error as Error;
  return ['NotAllowedError', 'SecurityError'].includes(name) || /permission/i.test(message);
}

/**
 * Checks microphone access before a call on macOS, and asks for it. Other systems report a refusal
 * when the microphone opens.
 */
export async function micPreflight(platform: string): Promise<'ok' | Refusal> {
  if (platform !== 'darwin') return 'ok';
  const status = await kez.permissionsStatus('mic').catch(() => 'unknown');
  if (status === 'granted' || status === 'unknown') return 'ok';
  if (status === 'restricted') return 'restricted';
  if (status !== 'not-determined') return 'blocked';
  return (await kez.permissionsRequestMic().catch(() => true)) ? 'ok' : 'blocked';
}

/** Whether the program may use the microphone now. */
export async function micAccessOk(platform: string): Promise<boolean> {
  if (platform === 'darwin') {
    return (await kez.permissionsStatus('mic').catch(() => 'unknown')) === 'granted';
  }
  try {
    const stream = await navigator.mediaDevices.getUserMedia({ audio: true });
    for (const track of stream.getTracks()) track.stop();
    return true;
  } catch (error) {
    return !isRefusal(error);
  }
}

type PermissionEvent =
  'permission_prompt_shown' | 'permission_granted' | 'permission_settings_opened';

export const trackPermission = (event: PermissionEvent, kind: PermissionKind): void =>
  kez.track(event, { kind, platform: kez.platform });

export function openPermissionSettings(kind: PermissionKind): void {
  trackPermission('permission_settings_opened', kind);
  // Ignore the error: some systems have no such page, and the text explains what to do.
  kez.permissionsOpenSettings(kind).catch(() => {});
}
