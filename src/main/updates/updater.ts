import { app } from 'electron';
import { codeOf } from '#shared/codedError';
import { IpcChannel } from '#shared/ipc/contract';
import {
  type ApplyMode,
  applyMinSupported,
  deriveLevel,
  isPrereleaseVersion,
} from '#shared/versions';
import { downloadMirrorUrl } from '../hosted/hosted';
import { noteNeutralExit } from '../run/bootGuard';
import { pause } from '../service/pause';
import type { pushWhenReady } from '../windows/pushWhenReady';
import type { UpdateEngine } from './engine';
import { loadEngine } from './engines';
import { updaterLog } from './log';
import { isOccupied } from './occupied';
import { fetchPolicy } from './policy';
import { updateState } from './state';
import { isRehearsal, rehearse } from './velopack/ci';

const FORCED_RESTART_DELAY_MS = 3500;
const OCCUPIED_POLL_MS = 10_000;
const RESTART_STUCK_MS = 20_000;
const WINDOWS_RESTART_NOTE_MS = 3000;

interface Update {
  version: string;
  changelog: string;
  /** "on-wish" if the user has chosen the update. */
  apply: ApplyMode | 'on-wish';
}

/** Finds new versions, downloads patches and what the user accepts, and installs them. */
export class Updater {
  private engine: Promise<UpdateEngine | null> | undefined;
  private prereleases = false;
  private usesMirror = false;
  private check: { isShown: boolean; done: Promise<void> } | undefined;
  private found: string | null = null;
  /** Versions that were announced. Only a check by the user announces them again. */
  private readonly announced = new Set<string>();
  private offered: Update | undefined;
  private chosen: string | undefined;
  private download: { percent: number; done: Promise<void> } | undefined;
  private ready: Update | undefined;
  /** Another installation that has replaced this one, and how to restart into it. */
  private successor: { version: string; restart: () => void } | undefined;

  constructor(private readonly push: typeof pushWhenReady) {}

  isReady = (): boolean => this.ready !== undefined;

  /**
   * Looks for a new version. With `isShown`, because the user asked, it shows every result.
   * Otherwise it only shows a new version.
   */
  async look({ isShown }: { isShown: boolean }): Promise<void> {
    if (isShown) this.push(IpcChannel.app.updateChecking);
    if (this.download) {
      if (isShown) this.push(IpcChannel.app.updateProgress, { percent: this.download.percent });
      return this.download.done;
    }
    if (this.check) {
      this.check.isShown ||= isShown;
      return this.check.done;
    }
    const check = { isShown, done: Promise.resolve() };
    this.check = check;
    check.done = this.find()
      .then((version) => this.handleVersion(version, check))
      .catch((error: Error) => {
        updaterLog.warn(`updater: checkForUpdates failed (${error.message})`);
        if (check.isShown) this.push(IpcChannel.app.updateError, error.message);
      })
      .finally(() => {
        this.check = undefined;
      });
    return check.done;
  }

  /** Returns the version in the feed, or `null` if it isn't newer. */
  private async find(): Promise<string | null> {
    const engine = await this.getEngine();
    if (!engine || this.successor) return null;
    this.found = null;
    try {
      await engine.checkForUpdates();
    } catch (error) {
      const { message } = error as Error;
      if (isMissingRelease(error)) {
        updaterLog.info(`updater: check found no installable release (${message})`);
        return null;
      }
      if (this.usesMirror || !this.switchToMirror(engine, `check failed (${message})`)) throw error;
      return this.find();
    }
    return this.found;
  }

  private async handleVersion(version: string | null, check: { isShown: boolean }): Promise<void> {
    const current = app.getVersion();
    const level = deriveLevel(current, version);
    if (!version || level === 'none' || !this.isWanted(version)) {
      if (check.isShown) this.pushNothingNew();
      return;
    }
    if (version === this.ready?.version) {
      if (check.isShown) this.pushUpdateReady();
      return;
    }
    if (this.announced.has(version) && !check.isShown) return;
    this.announced.add(version);

    const { changelog, apply, downloadUrl, minSupported } = await fetchPolicy(this.prereleases);
    const update = { version, changelog: changelog ?? '' };
    if (applyMinSupported(level, current, minSupported) === 'mandatory') {
      updaterLog.info(`updater: ${version} is mandatory (minSupported ${minSupported})`);
      void this.fetch({ ...update, apply });
      return;
    }
    this.offered = { ...update, apply: 'on-wish' };
    // The user has chosen this version before, but its download failed.
    if (version === this.chosen) return this.accept();
    this.push(IpcChannel.app.updateAvailable, {
      level: 'optional',
      latestVersion: version,
      currentVersion: current,
      downloadUrl,
      changelog,
    });
  }

  /** Downloads the offered version, because the user has accepted it. */
  async accept(): Promise<void> {
    if (this.successor) return this.pushUpdateReady();
    this.chosen = this.offered?.version;
    if (this.offered) void this.fetch(this.offered);
  }

  private fetch(update: Update): Promise<void> {
    if (this.download) return this.download.done;
    const done = this.fetchNow(update)
      .catch((error: Error) => {
        // Let the next check try again, unless the user has to move the program first.
        if (codeOf(error) !== 'UPDATE_ON_READ_ONLY_DISK') this.announced.delete(update.version);
        updaterLog.warn(`updater: downloadUpdate failed (${error.message})`);
        this.push(IpcChannel.app.updateError, error.message);
      })
      .finally(() => {
        this.download = undefined;
      });
    this.download = { percent: 0, done };
    return done;
  }

  private async fetchNow(update: Update): Promise<void> {
    const engine = await this.getEngine();
    if (!engine) return;
    const { version, changelog, apply } = update;
    await updateState
      .change((state) => ({
        ...state,
        pending: { version, changelog, ...(apply === 'on-wish' && { brief: true }) },
      }))
      .catch((error) =>
        updaterLog.warn(`updater: failed to stash pending what's-new (${error.message})`),
      );
    // The engine keeps only the latest download.
    if (this.ready) {
      this.ready = undefined;
      this.pushNothingNew();
    }
    engine.autoInstallOnAppQuit = true;
    await engine.downloadUpdate();
    this.ready = update;
    if (!this.isWanted(version)) await this.discard(engine);
    else if (isRehearsal()) void rehearse(version, () => this.install());
    else if (apply === 'now') void this.installForced(update);
    else this.pushUpdateReady();
  }

  /** Installs an urgent update without asking, but never during a game or a call. */
  private async installForced(update: Update): Promise<void> {
    do {
      if (isOccupied()) this.pushUpdateReady();
      while (isOccupied()) await pause(OCCUPIED_POLL_MS);
      if (this.ready !== update) return;
      this.push(IpcChannel.app.updateDownloaded, { version: update.version, forced: true });
      await pause(FORCED_RESTART_DELAY_MS);
    } while (isOccupied());
    await this.install().catch((error) => updaterLog.warn(`updater: ${error.message}`));
    // If the restart failed, unblock the window.
    await pause(RESTART_STUCK_MS);
    this.pushUpdateReady();
  }

  /** Installs the update and restarts the program. */
  async install(): Promise<void> {
    if (this.successor) return this.successor.restart();
    await this.download?.done;
    const engine = await this.getEngine();
    if (!engine || !this.ready) throw new Error('no update is ready to install');
    noteNeutralExit();
    const { version } = this.ready;
    if (process.platform !== 'win32') engine.quitAndInstall();
    else if (!engine.installerPath) engine.quitAndInstall(false, true);
    else await runInstaller(engine, engine.installerPath, version);
  }

  /** Sets whether pre-releases are offered. */
  async setPrereleases(on: boolean): Promise<void> {
    this.prereleases = on;
    const engine = await this.getEngine();
    updaterLog.info(`updater: channel = ${on ? 'beta (pre-releases included)' : 'stable only'}`);
    if (!engine) return;
    engine.allowPrerelease = on;
    if (this.usesMirror) this.switchToMirror(engine, 'another channel');
    if (this.ready && !this.isWanted(this.ready.version)) await this.discard(engine);
  }

  private isWanted(version: string): boolean {
    return this.prereleases || !isPrereleaseVersion(version);
  }

  private async discard(engine: UpdateEngine): Promise<void> {
    updaterLog.info(`updater: ${this.ready?.version} is a pre-release, and no longer wanted`);
    this.announced.delete(this.ready?.version ?? '');
    this.ready = undefined;
    engine.autoInstallOnAppQuit = false;
    await engine.discardUpdate?.();
    this.pushNothingNew();
  }

  /** Call this when another installation has replaced this one. `restart` switches to it. */
  handOff = async (restart: () => void, version: string): Promise<void> => {
    this.successor = { version, restart };
    const engine = await this.getEngine();
    if (engine) engine.autoInstallOnAppQuit = false;
    this.ready = undefined;
    updaterLog.info(`updater: Velopack ${version} is installed beside this copy, which stops here`);
    this.pushUpdateReady();
  };

  /** Pushes again that an update is ready, for a page that may have missed it. */
  pushUpdateReady(): void {
    const update = this.successor ?? this.ready;
    if (!update) return;
    const onRestart = 'apply' in update && update.apply === 'on-wish' ? undefined : true;
    this.push(IpcChannel.app.updateDownloaded, {
      version: update.version,
      forced: false,
      onRestart,
    });
  }

  private pushNothingNew(): void {
    if (this.successor || this.ready) this.pushUpdateReady();
    else this.push(IpcChannel.app.updateNotAvailable);
  }

  private getEngine(): Promise<UpdateEngine | null> {
    this.engine ??= loadEngine().then((engine) => {
      // If the engine failed to load, try again next time.
      if (!engine) this.engine = undefined;
      else this.configure(engine);
      return engine;
    });
    return this.engine;
  }

  private configure(engine: UpdateEngine): void {
    engine.logger = updaterLog;
    engine.autoDownload = false;
    engine.autoInstallOnAppQuit = true;
    engine.autoRunAppAfterInstall = true;
    engine.allowPrerelease = this.prereleases;
    engine.on('update-available', ({ version }) => {
      this.found = version;
    });
    engine.on('download-progress', ({ percent }) => {
      if (this.download) this.download.percent = percent;
      this.push(IpcChannel.app.updateProgress, { percent });
    });
    // Only log the error: the method that failed also rejects.
    engine.on('error', ({ message }) => updaterLog.warn(`updater error: ${message}`));
  }

  /** Switches to the mirror's feed until the program ends. Returns false if there is none. */
  private switchToMirror(engine: UpdateEngine, why: string): boolean {
    const mirror = downloadMirrorUrl();
    if (!mirror) return false;
    this.usesMirror = true;
    const url = `${mirror}/updates`;
    updaterLog.info(`updater: ${why}; using mirror feed ${url}`);
    try {
      const channel = this.prereleases ? 'beta' : 'latest';
      engine.setFeedURL({ provider: 'generic', url, channel });
      return true;
    } catch (error) {
      updaterLog.warn(`updater: mirror feed setup failed (${(error as Error).message})`);
      return false;
    }
  }
}

/** Runs the older Windows installer, which takes a while. */
async function runInstaller(
  engine: UpdateEngine,
  installerPath: string,
  version: string,
): Promise<void> {
  const { installWithProgressWindow } = await import('./progressWindow/install');
  await installWithProgressWindow({
    quitAndInstall: (...flags) => engine.quitAndInstall(...flags),
    installerPath,
    version,
    minHoldMs: WINDOWS_RESTART_NOTE_MS,
  });
}

/** Whether the feed has no complete release, for example while its files are being uploaded. */
function isMissingRelease(error: unknown): boolean {
  const code = codeOf(error);
  return (
    code === 'ERR_UPDATER_CHANNEL_FILE_NOT_FOUND' ||
    code === 'ERR_UPDATER_NO_PUBLISHED_VERSIONS' ||
    /cannot find .*\.yml in the latest release artifacts|no published versions/i.test(String(error))
  );
}
