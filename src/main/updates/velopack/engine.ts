import { EventEmitter } from 'node:events';
import { rm, writeFile } from 'node:fs/promises';
import { basename } from 'node:path';
import { app, BrowserWindow } from 'electron';
import semver from 'semver';
import type { UpdateInfo } from 'velopack';
import { SIGNATURE_SUFFIX } from '#shared/releaseSignature';
import { windowsPackageName } from '#shared/windowsPackage';
import { releasesUrl } from '../../hosted/hosted';
import type { UpdateEngine } from '../engine';
import { resetAttempts } from './applyWaiting';
import { ciSetting } from './ci';
import { type Feed, feedAddress, isOnWeb, packagesAddress, readFeedText } from './feed';
import { type VelopackPaths, velopackPaths } from './installPaths';
import { openLibrary } from './library';
import { log } from './log';
import { ensureOverlayFrames } from './overlay';
import { fetchList, fetchPackage } from './ownRequests';
import { verifyPackage } from './publisher/verifyPackage';
import { discardUpdate, type LocalUpdate, updateAt, verifyOrigin } from './ready';
import { rolloutOpen } from './rollout';
import { Stager } from './stager';
import { interfaceLanguage, launchApplyWithScreen } from './updateScreen';
import { applyStarted, startApply } from './updateTool';

/** The longest time to wait for the unpacking before the version is offered. */
const STAGE_OFFER_WAIT_MS = 3 * 60_000;

/** Finds versions with Velopack's library, and installs them with the update tool. */
export class VelopackEngine extends EventEmitter implements UpdateEngine {
  logger = null;
  autoDownload = false;
  autoInstallOnAppQuit = true;
  autoRunAppAfterInstall = true;
  allowPrerelease = false;

  private found: UpdateInfo | null = null;
  private ready: LocalUpdate | null = null;
  /** Versions that failed their signature check. They aren't offered again. */
  private readonly rejected = new Set<string>();
  private fromReleases = false;
  private restarting = false;
  private sessionEnding = false;
  private readonly stager: Stager;

  constructor(
    private readonly paths: VelopackPaths,
    private readonly open = openLibrary,
  ) {
    super();
    this.stager = new Stager(paths);
    app.on('quit', () => this.installOnQuit());
    for (const window of BrowserWindow.getAllWindows()) this.watchSessionEnd(window);
    app.on('browser-window-created', (_event, window) => this.watchSessionEnd(window));
  }

  /** Switches to the project's releases, which have the same packages. */
  setFeedURL(): void {
    this.fromReleases = Boolean(releasesUrl()) && !ciSetting('KEZ_VELOPACK_FEED');
  }

  async checkForUpdates(): Promise<void> {
    this.emit('checking-for-update');
    await this.emitErrors(async () => {
      const version = ciSetting('KEZ_VELOPACK_CI_MODE') === 'none' ? null : await this.find();
      if (version) this.emit('update-available', { version });
      else this.emit('update-not-available');
    });
  }

  private async find(): Promise<string | null> {
    const feed = this.feed();
    const update = await this.readFeed(feed);
    if (!update) return null;
    const { Version: version, FileName: name } = update.TargetFullRelease;
    // The version becomes part of a path before its package can be verified.
    if (semver.valid(version) !== version || name !== windowsPackageName(version)) {
      throw new Error(`the feed has ${name} as ${version}`);
    }
    if (this.rejected.has(version)) {
      log(`${version} failed its signature check earlier in this run; not offering it`);
      return null;
    }
    if (!(await rolloutOpen(version, feed, this.paths.packagesDir))) {
      log(`${version} is rolling out and not offered to this install yet`);
      return null;
    }
    // Only full packages exist, and the update tool supports no others.
    this.found = { ...update, DeltasToTarget: [] };
    return version;
  }

  private async readFeed(feed: Feed): Promise<UpdateInfo | null> {
    const read = async (feed: Feed) => (await this.open(feed)).checkForUpdatesAsync();
    return read(feed).catch(async (error: Error) => {
      // The project's releases have no single address for the list.
      if (feed.fromReleases || !isOnWeb(feed.address)) throw error;
      log(`the library can't read the feed (${error.message}); fetching it`);
      const { ownFeedDir } = this.paths;
      try {
        return await read(await fetchList(feed, ownFeedDir));
      } finally {
        await rm(ownFeedDir, { recursive: true, force: true });
      }
    });
  }

  async downloadUpdate(): Promise<void> {
    const { found } = this;
    if (!found) throw new Error('no update to download');
    await this.emitErrors(async () => {
      const { Version: version } = found.TargetFullRelease;
      const update = updateAt(this.paths, version);
      if (this.ready?.version !== version) this.ready = null;
      await this.fetch(found, update);
      await this.unpack(update);
      await this.drawOverlay();
      this.ready = update;
      this.emit('update-downloaded', { version });
    });
  }

  /** Downloads a package and its signature, unless an earlier run has. */
  private async fetch(found: UpdateInfo, update: LocalUpdate): Promise<void> {
    const { version, packagePath } = update;
    const feed = this.feed();
    const name = basename(packagePath) + SIGNATURE_SUFFIX;
    const signature = await readFeedText(packagesAddress(feed, version), name);
    if (signature === undefined) throw new Error(`${version} has no signature yet`);
    await writeFile(packagePath + SIGNATURE_SUFFIX, signature);
    if ((await verifyOrigin(update)).ok) return;
    await fetchPackage(feed, update, found.TargetFullRelease.Size, (percent) =>
      this.emit('download-progress', { percent }),
    );
  }

  /** Verifies and unpacks a version. Deletes it if the signature is wrong. */
  private async unpack(update: LocalUpdate): Promise<void> {
    const { version, packagePath } = update;
    let verdict = await verifyOrigin(update);
    if (verdict.ok) {
      if (!ciSetting('KEZ_VELOPACK_CI_NOSTAGE'))
        await this.stager.stage(packagePath, STAGE_OFFER_WAIT_MS);
      verdict = await verifyPackage(this.paths.stageDir, version, packagePath);
    }
    if (verdict.ok) {
      if ('skipped' in verdict) log(`signature check off: ${verdict.skipped}`);
      return;
    }
    this.rejected.add(version);
    this.found = null;
    this.stager.stop();
    const why = `failed its signature check (${verdict.reason})`;
    await discardUpdate(this.paths, update, why);
    throw new Error(`update ${version} ${why}`);
  }

  /** Draws the pictures for the update tool now, since that takes too long for a restart. */
  private async drawOverlay(): Promise<void> {
    await ensureOverlayFrames(this.paths.overlayDir, await interfaceLanguage()).catch(
      (error: Error) => log(`overlay prerender failed: ${error.message}`),
    );
  }

  quitAndInstall(): void {
    const { ready } = this;
    if (this.restarting || applyStarted() || !ready) return;
    this.restarting = true;
    this.stager.stop();
    void this.startTool(ready).then((started) => {
      this.restarting = false;
      if (started) app.quit();
      else this.emit('error', new Error('the updater could not be started'));
    });
  }

  /** Starts the update tool. Shows the update screen only if a window is visible. */
  private async startTool(update: LocalUpdate): Promise<boolean> {
    if (BrowserWindow.getAllWindows().some((window) => window.isVisible())) {
      return launchApplyWithScreen(this.paths, update);
    }
    return this.tryApply(update, { restart: true });
  }

  async discardUpdate(): Promise<void> {
    const { ready } = this;
    this.ready = null;
    this.stager.stop();
    if (ready) await discardUpdate(this.paths, ready, 'is no longer wanted');
  }

  private installOnQuit(): void {
    this.stager.stop();
    const { ready } = this;
    if (this.sessionEnding || !this.autoInstallOnAppQuit || applyStarted() || !ready) return;
    this.tryApply(ready, { restart: false });
  }

  private tryApply({ version, packagePath }: LocalUpdate, how: { restart: boolean }): boolean {
    try {
      startApply(this.paths, { packagePath, ...how });
      log(`apply ${version} ${how.restart ? 'unseen' : 'on quit'}`);
      return true;
    } catch (error) {
      log(`apply failed: ${(error as Error).message}`);
      return false;
    }
  }

  /** Skips the update at a shutdown of Windows, which would kill the update tool. */
  private watchSessionEnd(window: BrowserWindow): void {
    window.on('session-end', () => {
      if (!this.sessionEnding) log('session ending; leaving the update for the next launch');
      this.sessionEnding = true;
    });
  }

  private feed(): Feed {
    const channel = this.allowPrerelease ? 'beta' : 'win';
    return { channel, address: feedAddress(), fromReleases: this.fromReleases };
  }

  /** Emits an "error" event if the work fails, and rejects too. */
  private async emitErrors(work: () => Promise<void>): Promise<void> {
    try {
      await work();
    } catch (error) {
      this.emit('error', error);
      throw error;
    }
  }
}

/** Returns the engine, or `null` if this copy wasn't installed with Velopack. */
export function createVelopackAutoUpdater(): UpdateEngine | null {
  const install = velopackPaths();
  if (!install) return null;
  void resetAttempts().catch((error: Error) =>
    log(`the last update is still noted: ${error.message}`),
  );
  return new VelopackEngine(install);
}
