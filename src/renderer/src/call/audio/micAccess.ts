import type { PermissionKind } from '#shared/permissions';
import { kez } from '../../link/kez';

type Refusal = 'restricted' | 'blocked';

/** Whether an error says that somebody keeps the program from the microphone. */
export function isRefusal(error: unknown): boolean {
  const { name, message } = error as Error;
  return ['NotAllowedError', 'SecurityError'].includes(name) || /permission/i.test(message);
}

/** Finds out before a call whether a Mac lets us hear; other systems tell when it is opened. */
export async function micPreflight(platform: string): Promise<'ok' | Refusal> {
  if (platform !== 'darwin') return 'ok';
  const status = await kez.permissionsStatus('mic').catch(() => 'unknown');
  if (status === 'granted' || status === 'unknown') return 'ok';
  if (status === 'restricted') return 'restricted';
  if (status !== 'not-determined') return 'blocked';
  return (await kez.permissionsRequestMic().catch(() => true)) ? 'ok' : 'blocked';
}

/** Whether the microphone is open to us by now. */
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
  // Some systems have no such page, and the text beside the button says where to look.
  kez.permissionsOpenSettings(kind).catch(() => {});
}
