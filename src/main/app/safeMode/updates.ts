import { app } from 'electron';
import { isPrereleaseVersion } from '#shared/versions';
import { Updater } from '../../updates/updater';
import { pushTo } from '../../windows/push';
import { readLatestSettings } from './profiles';

let updater: Promise<Updater> | undefined;

/** Returns an updater for the safe-mode page. It looks for updates only when the user asks. */
export function safeModeUpdater(): Promise<Updater> {
  updater ??= createUpdater();
  return updater;
}

async function createUpdater(): Promise<Updater> {
  const newUpdater = new Updater((channel, ...payload) => pushTo('main', channel, ...payload));
  // The fix for a pre-release may itself be a pre-release.
  const isPrerelease = isPrereleaseVersion(app.getVersion());
  await newUpdater.setPrereleases(isPrerelease || readLatestSettings().advanced_updates === true);
  return newUpdater;
}
