/** The game on this computer, and our helper in it. */
export type DstInstallState =
  | { kind: 'not_found'; searched: string[] }
  | {
      kind: 'found';
      installPath: string;
      modsDir: string;
      modInstalled: boolean;
      modVersion?: string;
      enabled: boolean;
      gameRunning: boolean;
      /** The game began before the helper was there. */
      needsRestart: boolean;
      /** macOS lets nobody write there before the user has agreed. */
      grantNeeded?: true;
    }
  | { kind: 'error'; error: 'GAME_INSTALL_FAILED'; message: string; permission?: true };

export type DstInstallStep = 'replacing' | 'copying' | 'enabling' | 'asking' | 'finder';
export type DstInstallProgress = DstInstallState | { kind: 'installing'; step: DstInstallStep };
