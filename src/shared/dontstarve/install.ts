/** The state of the game on this computer and of our mod in it. */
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
      /** Whether the game was started before the mod was installed. */
      needsRestart: boolean;
      /** Whether macOS needs the user's permission to write there. */
      grantNeeded?: true;
    }
  | { kind: 'error'; error: 'GAME_INSTALL_FAILED'; message: string; permission?: true };

export type DstInstallStep = 'replacing' | 'copying' | 'enabling' | 'asking' | 'finder';
export type DstInstallProgress = DstInstallState | { kind: 'installing'; step: DstInstallStep };
