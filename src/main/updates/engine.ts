interface EngineLogger {
  info(message?: unknown): void;
  warn(message?: unknown): void;
  error(message?: unknown): void;
  debug?(message: string): void;
}

/**
 * Finds, downloads and installs new versions. `electron-updater` is one such engine. `engines.ts`
 * lists all, and the first that supports this installation is used.
 */
export interface UpdateEngine {
  logger: EngineLogger | null;
  /** Always false: `Updater` decides what is downloaded, and when. */
  autoDownload: boolean;
  /** Whether a quit installs the downloaded version. It may change until the quit. */
  autoInstallOnAppQuit: boolean;
  autoRunAppAfterInstall: boolean;
  allowPrerelease: boolean;
  /** The downloaded and verified installer. Only the standard engine on Windows has one. */
  readonly installerPath?: string | null;

  on(event: 'checking-for-update' | 'update-not-available', listener: () => void): unknown;
  on(
    event: 'update-available' | 'update-downloaded',
    listener: (update: { version: string }) => void,
  ): unknown;
  on(event: 'download-progress', listener: (progress: { percent: number }) => void): unknown;
  on(event: 'error', listener: (error: Error) => void): unknown;
  /** Switches to another source of updates. */
  setFeedURL(feed: { provider: 'generic'; url: string; channel: string }): void;
  /** Emits an event with the result. If the check fails, emits "error" and rejects. */
  checkForUpdates(): Promise<unknown>;
  /** Resolves once the update is verified and ready. If that fails, emits "error" and rejects. */
  downloadUpdate(): Promise<unknown>;
  /** Quits and installs the update. Starts the new version unless `runAfter` is false. */
  quitAndInstall(silent?: boolean, runAfter?: boolean): void;
  /** Deletes the download, so that a later start doesn't install it. */
  discardUpdate?(): Promise<void>;
}
