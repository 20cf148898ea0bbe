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
import type { UpdateEngine } from './engine';
import { loadEngine } from './engines';
import { updaterLog } from './log';
import type { pushWhenReady } from './news';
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
  /** "on-wish" for one that the user has chosen. */
  apply: ApplyMode | 'on-wish';
}

const { app: channels } = IpcChannel;

/** Finds new versions, fetches those that the user wants or needs, and restarts into them. */
export class Updater {
  private engine: Promise<UpdateEngine | null> | undefined;
  private prereleases = false;
  private usesMirror = false;
  private check: { isShown: boolean; done: Promise<void> } | undefined;
  private found: string | null = null;
  /** What the user has heard of; only a check of theirs tells it again. */
  private readonly told = new Set<string>();
  private offered: Update | undefined;
  private chosen: string | undefined;
  private download: { percent: number; done: Promise<void> } | undefined;
  private ready: Update | undefined;
  /** Restarts into another install that has taken this one's place. */
  private successor: { version: string; restart: () => void } | undefined;

  constructor(private readonly push: typeof pushWhenReady) {}

  isReady = (): boolean => this.ready !== undefined;

  /** Looks for a new version. Unless the user asked, only one that they don't know of is told. */
  async look({ isShown }: { isShown: boolean }): Promise<void> {
    if (isShown) this.push(channels.updateChecking);
    if (this.download) {
      if (isShown) this.push(channels.updateProgress, { percent: this.download.percent });
      return this.download.done;
    }
    if (this.check) {
      this.check.isShown ||= isShown;
      return this.check.done;
    }
    const check = { isShown, done: Promise.resolve() };
    this.check = check;
    check.done = this.find()
      .then((version) => this.consider(version, check))
      .catch((error: Error) => {
        updaterLog.warn(`updater: checkForUpdates failed (${error.message})`);
        if (check.isShown) this.push(channels.updateError, error.message);
      })
      .finally(() => {
        this.check = undefined;
      });
    return check.done;
  }

  /** What the feed has, if that is another version. */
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
      if (this.usesMirror || !this.turnToMirror(engine, `check failed (${message})`)) throw error;
      return this.find();
    }
    return this.found;
  }

  private async consider(version: string | null, check: { isShown: boolean }): Promise<void> {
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
    if (this.told.has(version) && !check.isShown) return;
    this.told.add(version);

    const { changelog, apply, downloadUrl, minSupported } = await fetchPolicy(this.prereleases);
    const update = { version, changelog: changelog ?? '' };
    if (applyMinSupported(level, current, minSupported) === 'mandatory') {
      updaterLog.info(`updater: ${version} is mandatory (minSupported ${minSupported})`);
      void this.fetch({ ...update, apply });
      return;
    }
    this.offered = { ...update, apply: 'on-wish' };
    // The download had failed.
    if (version === this.chosen) return this.accept();
    this.push(channels.updateAvailable, {
      level: 'optional',
      latestVersion: version,
      currentVersion: current,
      downloadUrl,
      changelog,
    });
  }

  /** The user wants the version that they were offered. */
  async accept(): Promise<void> {
    if (this.successor) return this.pushUpdateReady();
    this.chosen = this.offered?.version;
    if (this.offered) void this.fetch(this.offered);
  }

  private fetch(update: Update): Promise<void> {
    if (this.download) return this.download.done;
    const done = this.fetchNow(update)
      .catch((error: Error) => {
        // The next check tries again.
        this.told.delete(update.version);
        updaterLog.warn(`updater: downloadUpdate failed (${error.message})`);
        this.push(channels.updateError, error.message);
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
    // The engine keeps the latest download alone.
    if (this.ready) {
      this.ready = undefined;
      this.pushNothingNew();
    }
    engine.autoInstallOnAppQuit = true;
    await engine.downloadUpdate();
    this.ready = update;
    if (!this.isWanted(version)) await this.discard(engine);
    else if (isRehearsal()) void rehearse(version, () => this.install());
    else if (apply === 'now') void this.insist(update);
    else this.pushUpdateReady();
  }

  /** An update that can't wait restarts the program by itself, but never in the middle of something. */
  private async insist(update: Update): Promise<void> {
    do {
      if (isOccupied()) this.pushUpdateReady();
      while (isOccupied()) await pause(OCCUPIED_POLL_MS);
      if (this.ready !== update) return;
      this.push(channels.updateDownloaded, { version: update.version, forced: true });
      await pause(FORCED_RESTART_DELAY_MS);
    } while (isOccupied());
    await this.install().catch((error) => updaterLog.warn(`updater: ${error.message}`));
    // Whoever is still here afterwards gets the program back.
    await pause(RESTART_STUCK_MS);
    this.pushUpdateReady();
  }

  /** Restarts into the new version. */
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

  /** Lets new versions through before they are released, or no longer. */
  async setPrereleases(on: boolean): Promise<void> {
    this.prereleases = on;
    const engine = await this.getEngine();
    updaterLog.info(`updater: channel = ${on ? 'beta (pre-releases included)' : 'stable only'}`);
    if (!engine) return;
    engine.allowPrerelease = on;
    if (this.usesMirror) this.turnToMirror(engine, 'another channel');
    if (this.ready && !this.isWanted(this.ready.version)) await this.discard(engine);
  }

  private isWanted(version: string): boolean {
    return this.prereleases || !isPrereleaseVersion(version);
  }

  private async discard(engine: UpdateEngine): Promise<void> {
    updaterLog.info(`updater: ${this.ready?.version} is a pre-release, and no longer wanted`);
    this.told.delete(this.ready?.version ?? '');
    this.ready = undefined;
    engine.autoInstallOnAppQuit = false;
    await engine.discardUpdate?.();
    this.pushNothingNew();
  }

  /** Another install of the program stands beside this one, and goes on in its place. */
  handOff = async (restart: () => void, version: string): Promise<void> => {
    this.successor = { version, restart };
    const engine = await this.getEngine();
    if (engine) engine.autoInstallOnAppQuit = false;
    this.ready = undefined;
    updaterLog.info(`updater: Velopack ${version} is installed beside this copy, which stops here`);
    this.pushUpdateReady();
  };

  /** For a page that has missed it. */
  pushUpdateReady(): void {
    const update = this.successor ?? this.ready;
    if (!update) return;
    const onRestart = 'apply' in update && update.apply === 'on-wish' ? undefined : true;
    this.push(channels.updateDownloaded, { version: update.version, forced: false, onRestart });
  }

  private pushNothingNew(): void {
    if (this.successor || this.ready) this.pushUpdateReady();
    else this.push(channels.updateNotAvailable);
  }

  private getEngine(): Promise<UpdateEngine | null> {
    this.engine ??= loadEngine().then((engine) => {
      // One that failed to load is tried again.
      if (!engine) this.engine = undefined;
      else this.follow(engine);
      return engine;
    });
    return this.engine;
  }

  private follow(engine: UpdateEngine): void {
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
      this.push(channels.updateProgress, { percent });
    });
    // Whoever asked hears of it too.
    engine.on('error', ({ message }) => updaterLog.warn(`updater error: ${message}`));
  }

  /** Goes on with the mirror's feed until the program ends, if there is a mirror. */
  private turnToMirror(engine: UpdateEngine, why: string): boolean {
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

/** The installer of old Windows installs, which takes its time. */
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

/** A release whose files are still on their way isn't there yet. */
function isMissingRelease(error: unknown): boolean {
  const code = codeOf(error);
  return (
    code === 'ERR_UPDATER_CHANNEL_FILE_NOT_FOUND' ||
    code === 'ERR_UPDATER_NO_PUBLISHED_VERSIONS' ||
    /cannot find .*\.yml in the latest release artifacts|no published versions/i.test(String(error))
  );
}
