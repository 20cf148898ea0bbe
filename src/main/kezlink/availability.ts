import type { KezlinkAvailability } from '#shared/ipc/presence';
import { addonAvailability } from './host/addon';
import { devPacksDir } from './rooms/packs';

let support: Pick<KezlinkAvailability, 'supported' | 'reason'> | undefined;

/** Whether this computer can show rooms on its desktop. Checked once. */
function kezlinkSupport() {
  if (support) return support;
  const failure = addonAvailability();
  if (!failure) support = { supported: true };
  else support = { supported: false, reason: failure === 'addon_missing' ? 'addon' : 'platform' };
  return support;
}

/** A development run with its own packs can show rooms on any system. */
export const kezlinkEnabled = (): boolean => devPacksDir() !== null || kezlinkSupport().supported;

export const kezlinkAvailability = (): KezlinkAvailability => ({
  ...kezlinkSupport(),
  enabled: kezlinkEnabled(),
  dev: devPacksDir() !== null,
});
