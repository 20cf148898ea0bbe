import { nameChannels, request } from './entry';

export const SAFE_MODE_ACTIONS = [
  'check',
  'download',
  'install',
  'open-logs',
  'reset-settings',
  'normal-start',
] as const;
export type SafeModeAction = (typeof SAFE_MODE_ACTIONS)[number];

/** The channel of the safe-mode page, which has no `kez`. */
export const SafeModeChannel = nameChannels({
  safeMode: { action: request<(name: SafeModeAction) => { ok: boolean }>() },
}).safeMode;
