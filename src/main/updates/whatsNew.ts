import { app } from 'electron';
import type { WhatsNew } from '#shared/ipc/program';
import { deriveLevel, shouldShowWhatsNew } from '#shared/versions';
import { loadConfig } from '../config/store';
import { capture } from '../telemetry/analytics';
import { updaterLog } from './log';
import { fetchPolicy } from './policy';
import { measuredInstallSeconds, type UpdateState, updateState } from './state';

/** Returns the news of the running version at its first start, otherwise `null`. */
export async function findWhatsNew(): Promise<WhatsNew | null> {
  if (!app.isPackaged) {
    updaterLog.info("updater: what's-new check skipped in dev (unpackaged)");
    return null;
  }
  const version = app.getVersion();
  const state = await updateState.read();
  const seconds = measuredInstallSeconds(state.installTiming, version, Date.now());
  trackInstall(state, version, seconds);
  const news = await newsOf(state, version);
  // Keep notes of a newer version that were stored while the news loaded.
  await updateState.change(({ installTiming, installSeconds = [], pending, ...rest }) => ({
    ...rest,
    lastSeenVersion: version,
    pending: deriveLevel(version, pending?.version) === 'none' ? null : pending,
    installSeconds: seconds === null ? installSeconds : [...installSeconds, seconds],
  }));
  return news;
}

async function newsOf(
  { pending, lastSeenVersion }: UpdateState,
  version: string,
): Promise<WhatsNew | null> {
  if (pending?.version === version) return pending;
  if (!shouldShowWhatsNew(lastSeenVersion, version)) return null;
  const { changelog } = await fetchPolicy((await loadConfig()).advanced_updates);
  return changelog ? { version, changelog } : null;
}

function trackInstall(
  { lastSeenVersion, pending, installTiming }: UpdateState,
  version: string,
  seconds: number | null,
): void {
  const hadWindow = installTiming?.progressWindow === true;
  if (seconds !== null) {
    updaterLog.info(`updater: restart-to-update took ${seconds} s (progress window: ${hadWindow})`);
  }
  if (!lastSeenVersion || lastSeenVersion === version) return;
  capture('update_installed', {
    from: lastSeenVersion,
    to: version,
    via: pending?.version === version ? 'in_app' : 'other',
    ...(seconds !== null && { install_s: seconds, progress_window: hadWindow }),
  });
}
