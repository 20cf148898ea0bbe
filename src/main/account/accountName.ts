import type { UserConfig } from '#shared/config';
import { IpcChannel } from '#shared/ipc/contract';
import { loadConfig, onConfigChanged, updateConfig } from '../config/store';
import { serviceTime } from '../hosted/serviceClock';
import { fetchMyProfile, upsertMyProfile } from '../hosted/userNames';
import { isProfileOpen, isScopeSwitchPending } from '../profile/barrier';
import { currentUserId } from '../profile/scope';
import { logger } from '../service/log';
import { pushTo } from '../windows/push';

const FIRST_PAUSE_MS = 60_000;
const LONGEST_PAUSE_MS = 30 * 60_000;
let pauseMs = FIRST_PAUSE_MS;
let retryTimer: NodeJS.Timeout | undefined;

/** Stores the user's name in the account each time it changes on this computer. */
export function followAccountName(): void {
  onConfigChanged(['preferred_name'], ({ preferred_name, account_name }) => {
    const account = currentUserId();
    if (!account || !preferred_name.trim() || preferred_name === account_name) return;
    const name_changed_at = now();
    updateConfig((config) => ({ ...config, name_changed_at }), { scope: account }).then(
      syncAccountName,
      (error: Error) => logger.warn(`profile name sync failed: ${error.message}`),
    );
  });
}

const now = () => new Date(serviceTime()).toISOString();

/**
 * Makes the user's name the same here and in the account. Tries again, less and less often, while
 * the account can't be reached. Never rejects.
 */
export async function syncAccountName(): Promise<void> {
  clearTimeout(retryTimer);
  const account = currentUserId();
  const isDone = await adoptAccountName().catch((error: Error) => {
    logger.warn(`profile name sync failed: ${error.message}`);
    return false;
  });
  if (isDone) pauseMs = FIRST_PAUSE_MS;
  if (isDone || !account || !isProfileOpen(account)) return;
  clearTimeout(retryTimer);
  retryTimer = setTimeout(syncAccountName, pauseMs);
  retryTimer.unref();
  pauseMs = Math.min(2 * pauseMs, LONGEST_PAUSE_MS);
}

/**
 * Takes the user's name from the account, so that it is the same on all computers. A changed name
 * that couldn't be stored in the account yet is stored now, unless another computer has a newer
 * one. Returns whether the account could be read.
 */
export async function adoptAccountName(): Promise<boolean> {
  const account = currentUserId();
  if (!account) return true;
  const profile = await fetchMyProfile(account);
  if (!profile) return false;
  const config = await loadConfig({ scope: account });
  const { preferred_name, account_name, name_changed_at } = config;
  const { name, changedAt } = profile;
  const isChangedHere = preferred_name.trim() !== '' && preferred_name.trim() !== account_name;
  const isLatest = name === account_name || Date.parse(name_changed_at) > Date.parse(changedAt);
  if (!name || (isChangedHere && isLatest)) await store(config, account);
  else if (name !== preferred_name || name !== account_name) await adopt(name, config, account);
  return true;
}

async function store(
  { preferred_name: name, name_changed_at }: UserConfig,
  account: string,
): Promise<void> {
  if (!(await upsertMyProfile(name, name_changed_at || now(), account))) return;
  await updateConfig((config) => ({ ...config, account_name: name.trim() }), { scope: account });
}

async function adopt(name: string, { preferred_name }: UserConfig, account: string): Promise<void> {
  const adopted = await updateConfig(
    (config) => ({
      ...config,
      account_name: name,
      // Keep a name that the user chose while the request ran.
      preferred_name: config.preferred_name === preferred_name ? name : config.preferred_name,
    }),
    { scope: account },
  );
  // During a change of accounts, the page reads the whole profile again.
  if (!isProfileOpen(account) || isScopeSwitchPending()) return;
  pushTo('main', IpcChannel.user.nameChanged, { name: adopted.preferred_name });
}
