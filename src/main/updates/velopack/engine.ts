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
import { forgetTries } from './applyWaiting';
import { ciSetting } from './ci';
import { type Feed, feedAddress, packagesAddress, readFeedText } from './feed';
import { type VelopackPaths, velopackPaths } from './installPaths';
import { openLibrary } from './library';
import { log } from './log';
import { ensureOverlayFrames } from './overlay';
import { verifyPackage } from './publisher/verifyPackage';
import { discardUpdate, type LocalUpdate, updateAt, verifyOrigin } from './ready';
import { rolloutOpen } from './rollout';
import { Stager } from './stager';
import { interfaceLanguage, launchApplyWithScreen } from './updateScreen';
import { applyStarted, startApply } from './updateTool';

/** How long a new version that is still being unpacked isn't offered yet. */
const STAGE_OFFER_WAIT_MS = 3 * 60_000;

/** Finds and fetches new versions with Velopack's library, and installs them with the update tool. */
export class VelopackEngine extends EventEmitter implements UpdateEngine {
  logger = null;
  autoDownload = false;
  autoInstallOnAppQuit = true;
  autoRunAppAfterInstall = true;
  allowPrerelease = false;

  private found: UpdateInfo | null = null;
  private ready: LocalUpdate | null = null;
  /** What failed its check isn't offered again. */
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
    for (const window of BrowserWindow.getAllWindows()) this.heedSessionEnd(window);
    app.on('browser-window-created', (_event, window) => this.heedSessionEnd(window));
  }

  /** The first place has failed: the project's releases have the same packages. */
  setFeedURL(): void {
    this.fromReleases = Boolean(releasesUrl()) && !ciSetting('KEZ_VELOPACK_FEED');
  }

  async checkForUpdates(): Promise<void> {
    this.emit('checking-for-update');
    await this.telling(async () => {
      const version = ciSetting('KEZ_VELOPACK_CI_MODE') === 'none' ? null : await this.find();
      if (version) this.emit('update-available', { version });
      else this.emit('update-not-available');
    });
  }

  private async find(): Promise<string | null> {
    const feed = this.feed();
    const library = await this.open(feed);
    const update = await library.checkForUpdatesAsync();
    if (!update) return null;
    const { Version: version, FileName: name } = update.TargetFullRelease;
    // The library writes to wherever the feed says, before anybody can look at what it fetches.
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
    // No release has differences to an earlier one, and the update tool knows none.
    this.found = { ...update, DeltasToTarget: [] };
    return version;
  }

  async downloadUpdate(): Promise<void> {
    const { found } = this;
    if (!found) throw new Error('no update to download');
    await this.telling(async () => {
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

  /** Brings a package here, and its signature to lie beside it. */
  private async fetch(found: UpdateInfo, update: LocalUpdate): Promise<void> {
    const { version, packagePath } = update;
    const feed = this.feed();
    const name = basename(packagePath) + SIGNATURE_SUFFIX;
    const signature = await readFeedText(packagesAddress(feed, version), name);
    if (signature === undefined) throw new Error(`${version} has no signature yet`);
    await writeFile(packagePath + SIGNATURE_SUFFIX, signature);
    // The library takes what lies here as it is, also what a power failure has damaged.
    if (!(await verifyOrigin(update)).ok) await rm(packagePath, { force: true });
    const library = await this.open(feed);
    await library.downloadUpdateAsync(found, (percent) =>
      this.emit('download-progress', { percent }),
    );
  }

  /** Unpacks a version that is ours; deletes any other. */
  private async unpack(update: LocalUpdate): Promise<void> {
    const { version, packagePath } = update;
    let verdict = await verifyOrigin(update);
    if (verdict.ok) {
      if (!ciSetting('KEZ_VELOPACK_CI_NOSTAGE'))
        await this.stager.stage(packagePath, STAGE_OFFER_WAIT_MS);
      verdict = await verifyPackage(this.paths.stageDir, version, packagePath);
    }
    if (verdict.ok) {
      if ('skipped' in verdict) log('signature check off: this build is unsigned');
      return;
    }
    this.rejected.add(version);
    this.found = null;
    this.stager.stop();
    const why = `failed its signature check (${verdict.reason})`;
    await discardUpdate(this.paths, update, why);
    throw new Error(`update ${version} ${why}`);
  }

  /** The pictures take seconds to draw, which nobody has at a restart. */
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

  /** Nobody gets to see an update that comes while only her room is there. */
  private async startTool(update: LocalUpdate): Promise<boolean> {
    if (BrowserWindow.getAllWindows().some((window) => window.isVisible())) {
      return launchApplyWithScreen(this.paths, update);
    }
    return this.tryToApply(update, { restart: true });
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
    this.tryToApply(ready, { restart: false });
  }

  private tryToApply({ version, packagePath }: LocalUpdate, how: { restart: boolean }): boolean {
    try {
      startApply(this.paths, { packagePath, ...how });
      log(`apply ${version} ${how.restart ? 'unseen' : 'on quit'}`);
      return true;
    } catch (error) {
      log(`apply failed: ${(error as Error).message}`);
      return false;
    }
  }

  /** Windows would end the update tool in the middle of its work. */
  private heedSessionEnd(window: BrowserWindow): void {
    window.on('session-end', () => {
      if (!this.sessionEnding) log('session ending; leaving the update for the next launch');
      this.sessionEnding = true;
    });
  }

  private feed(): Feed {
    const channel = this.allowPrerelease ? 'beta' : 'win';
    return { channel, address: feedAddress(), fromReleases: this.fromReleases };
  }

  /** Whoever listens hears of a failure, and whoever asked. */
  private async telling(work: () => Promise<void>): Promise<void> {
    try {
      await work();
    } catch (error) {
      this.emit('error', error);
      throw error;
    }
  }
}

/** Null unless the Windows installer made this copy. */
export function createVelopackAutoUpdater(): UpdateEngine | null {
  const install = velopackPaths();
  if (!install) return null;
  void forgetTries().catch((error: Error) =>
    log(`the last update is still noted: ${error.message}`),
  );
  return new VelopackEngine(install);
}
