interface EngineLogger {
  info(message?: unknown): void;
  warn(message?: unknown): void;
  error(message?: unknown): void;
  debug?(message: string): void;
}

/**
 * What finds, fetches and installs new versions. `electron-updater` is one; the updater asks each
 * kind in the order of `engines.ts`, and takes the first that serves this install.
 */
export interface UpdateEngine {
  logger: EngineLogger | null;
  /** Always false: the updater decides what is downloaded, and when. */
  autoDownload: boolean;
  /** Whether a quit installs what was downloaded. Read at the quit: it may change until then. */
  autoInstallOnAppQuit: boolean;
  autoRunAppAfterInstall: boolean;
  allowPrerelease: boolean;
  /** The installer that was downloaded and checked, where there is one: the standard engine's on Windows. */
  readonly installerPath?: string | null;

  on(event: 'checking-for-update' | 'update-not-available', listener: () => void): unknown;
  on(
    event: 'update-available' | 'update-downloaded',
    listener: (update: { version: string }) => void,
  ): unknown;
  on(event: 'download-progress', listener: (progress: { percent: number }) => void): unknown;
  on(event: 'error', listener: (error: Error) => void): unknown;
  /** Goes on with another source of updates. */
  setFeedURL(feed: { provider: 'generic'; url: string; channel: string }): void;
  /** Tells by its events what it has found. Rejects when it fails, after an "error" event. */
  checkForUpdates(): Promise<unknown>;
  /** Resolves once the update is checked and ready. Rejects when it fails, after an "error" event. */
  downloadUpdate(): Promise<unknown>;
  /** Quits, and starts the new version unless `runAfter` is false. */
  quitAndInstall(silent?: boolean, runAfter?: boolean): void;
  /** Forgets what was downloaded, so that no later start installs it either. */
  discardUpdate?(): Promise<void>;
}
