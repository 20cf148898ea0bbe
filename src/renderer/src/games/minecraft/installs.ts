import { create } from 'zustand';
import type { DetectedInstalls } from '#shared/minecraft/installs';
import { anyMcInstallReady, type ReadyInstall } from '#shared/minecraft/versions';
import { kez } from '../../link/kez';

interface InstallsStore extends Pick<DetectedInstalls, 'extras'> {
  /** `null` until checked. */
  installs: DetectedInstalls['installs'] | null;
}

/** The Minecraft installs on this computer. */
export const useInstalls = create<InstallsStore>(() => ({ installs: null, extras: null }));

let looking: Promise<void> | undefined;

/** Looks for Minecraft. Concurrent calls share one search. */
export function lookForInstalls(): Promise<void> {
  looking ??= kez
    .detectMcInstalls()
    .then(
      (found) => useInstalls.setState(found),
      () => useInstalls.setState(({ installs }) => ({ installs: installs ?? [] })),
    )
    .finally(() => {
      looking = undefined;
    });
  return looking;
}

/** Returns the install that can be played with companions as it is; `null` if there is none. */
export function useReadyInstall(): ReadyInstall | null {
  const { installs } = useInstalls();
  return installs && anyMcInstallReady(installs);
}

/** Returns the version that "Start Minecraft" opens; `null` if the launcher has no profile for it. */
export function useStartableVersion(): string | null {
  const ready = useReadyInstall();
  return ready?.install.kind === 'vanilla' ? ready.version : null;
}
