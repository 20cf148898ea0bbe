import { useEffect } from 'react';
import { create } from 'zustand';
import type { DstInstallProgress } from '#shared/dontstarve/install';
import { errorMessageOf } from '#shared/ipc/rejection';
import { kez } from '../../link/kez';

interface InstallStore {
  /** The game on this computer and Kez's mod in it; `null` until checked. */
  install: DstInstallProgress | null;
  isLaunching: boolean;
}

export const useInstall = create<InstallStore>(() => ({ install: null, isLaunching: false }));
const { getState: get, setState: set } = useInstall;

kez.onDstInstallProgress((install) => set({ install }));

/** Tells whether the game loads Kez's mod in the current version. */
export const isHelperReady = (install: DstInstallProgress | null): boolean =>
  install?.kind === 'found' && install.modInstalled && install.enabled && !install.grantNeeded;

export async function lookForInstall(): Promise<void> {
  const before = get().install;
  if (before?.kind === 'installing') return;
  const found = await kez.dstInstallState().catch(() => null);
  // If an install has started since, its state is newer.
  if (!found || get().install !== before) return;
  // Keep showing an error until it is fixed.
  const isFixed = found.kind === 'not_found' || isHelperReady(found);
  if (before?.kind !== 'error' || isFixed) set({ install: found });
}

/** Installs Kez's mod into the game and enables it. */
export async function installHelper(): Promise<void> {
  if (get().install?.kind === 'installing') return;
  set({ install: { kind: 'installing', step: 'copying' } });
  const install = await kez.dstInstall().catch((failure) => ({
    kind: 'error' as const,
    error: 'GAME_INSTALL_FAILED' as const,
    message: errorMessageOf(failure),
  }));
  set({ install });
}

/** Steam takes a moment to show anything. */
const LAUNCH_MS = 1500;

export async function startDontStarve(): Promise<void> {
  if (get().isLaunching) return;
  set({ isLaunching: true });
  // Ignore the error: the step keeps waiting for the game, and its button can be pressed again.
  await kez.dstLaunch().catch(() => {});
  setTimeout(() => set({ isLaunching: false }), LAUNCH_MS);
}

const LOOK_AGAIN_MS = 3000;

/** Checks for the game, and repeats that while the user follows the setup. */
export function useLookingForInstall(isWaiting: boolean): void {
  useEffect(() => {
    void lookForInstall();
    const timer = isWaiting ? setInterval(lookForInstall, LOOK_AGAIN_MS) : undefined;
    return () => clearInterval(timer);
  }, [isWaiting]);
}
