import { useEffect } from 'react';
import { create } from 'zustand';
import type { DstInstallProgress } from '#shared/dontstarve/install';
import { errorMessageOf } from '#shared/ipc/rejection';
import { kez } from '../../link/kez';

interface Found {
  /** The game on this computer, and our helper in it. Null until somebody has looked. */
  install: DstInstallProgress | null;
  isLaunching: boolean;
}

export const useInstall = create<Found>(() => ({ install: null, isLaunching: false }));
const { getState: get, setState: set } = useInstall;

kez.onDstInstallProgress((install) => set({ install }));

/** Whether the game loads our helper, in the version that belongs to this one. */
export const isHelperReady = (install: DstInstallProgress | null): boolean =>
  install?.kind === 'found' && install.modInstalled && install.enabled && !install.grantNeeded;

export async function lookForInstall(): Promise<void> {
  const before = get().install;
  if (before?.kind === 'installing') return;
  const found = await kez.dstInstallState().catch(() => null);
  // What an install has told meanwhile is newer.
  if (!found || get().install !== before) return;
  // A failure stays to be read until it is mended.
  const isMended = found.kind === 'not_found' || isHelperReady(found);
  if (before?.kind !== 'error' || isMended) set({ install: found });
}

/** Puts our helper into the game, and switches it on. */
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

/** Steam takes its time to show anything. */
const LAUNCH_MS = 1500;

export async function startDontStarve(): Promise<void> {
  if (get().isLaunching) return;
  set({ isLaunching: true });
  // The step that has the button goes on waiting for the game.
  await kez.dstLaunch().catch(() => {});
  setTimeout(() => set({ isLaunching: false }), LAUNCH_MS);
}

const LOOK_AGAIN_MS = 3000;

/** Looks for the game and, as long as the user is told what to do there, again and again. */
export function useLookingForInstall(isWaiting: boolean): void {
  useEffect(() => {
    void lookForInstall();
    const timer = isWaiting ? setInterval(lookForInstall, LOOK_AGAIN_MS) : undefined;
    return () => clearInterval(timer);
  }, [isWaiting]);
}
