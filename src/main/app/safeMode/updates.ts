import { app } from 'electron';
import { isPrereleaseVersion } from '#shared/versions';
import { Updater } from '../../updates/updater';
import { pushTo } from '../../windows/push';
import { readLatestSettings } from './profiles';

let updater: Promise<Updater> | undefined;

/** Finds a version that may start: it looks only when the user asks, and tells the safe-mode page. */
export function safeModeUpdater(): Promise<Updater> {
  updater ??= make();
  return updater;
}

async function make(): Promise<Updater> {
  const made = new Updater((channel, ...payload) => pushTo('main', channel, ...payload));
  // What mends a pre-release may be the next one.
  const isPrerelease = isPrereleaseVersion(app.getVersion());
  await made.setPrereleases(isPrerelease || readLatestSettings().advanced_updates === true);
  return made;
}
