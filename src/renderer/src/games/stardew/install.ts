import { useEffect } from 'react';
import { create } from 'zustand';
import { readCode } from '#shared/codedError';
import { type Message, msg } from '#shared/i18n/message';
import { errorMessageOf, stripIpcWrapper } from '#shared/ipc/rejection';
import type {
  StardewChooseFolderResult,
  StardewInstallProgress,
  StardewInstallState,
} from '#shared/stardew/install';
import { ERROR_COPY, hasErrorCopy } from '../../errors/errorCopy';
import { userFacingDetail } from '../../errors/userFacingError';
import { kez } from '../../link/kez';

interface Found {
  /** The game on this computer, and what it has of ours. Null until somebody has looked. */
  state: StardewInstallState | null;
  /** How far a setup is; null while none runs. */
  progress: StardewInstallProgress | null;
  /** How the last one failed, with its code in front. */
  failure: string | null;
  /** Why the last folder that the user has chosen isn't the game's. */
  refusal: 'legacy' | 'not_game' | null;
  isLaunching: boolean;
  /** Why the game was not started. */
  launchFailure: string | null;
}

export const useInstall = create<Found>(() => ({
  state: null,
  progress: null,
  failure: null,
  refusal: null,
  isLaunching: false,
  launchFailure: null,
}));
const { getState: get, setState: set } = useInstall;

const messageOf = (failure: unknown) => stripIpcWrapper(errorMessageOf(failure));

// Any window may have begun it.
kez.onStardewInstallProgress((progress) => {
  if (progress.stage === 'done') set({ state: progress.state, progress: null, failure: null });
  else if (progress.stage === 'failed') {
    set({ progress: null, failure: `${progress.error}: ${progress.message}` });
  } else set({ progress });
});

export async function lookForInstall(): Promise<void> {
  const state = await kez.stardewInstallState().catch(() => null);
  if (state) set({ state });
}

/** Brings the mod loader and our mod into the game. */
export async function install(): Promise<void> {
  if (get().progress) return;
  set({ progress: { stage: 'detecting' }, failure: null });
  try {
    set({ state: await kez.stardewInstall(), progress: null });
  } catch (failure) {
    set({ progress: null, failure: messageOf(failure) });
    void lookForInstall();
  }
}

export async function chooseFolder(): Promise<void> {
  const cancelled: StardewChooseFolderResult = { ok: false, reason: 'cancelled' };
  const chosen = await kez.stardewChooseFolder().catch(() => cancelled);
  if (chosen.ok) set({ state: chosen.state, refusal: null });
  else if (chosen.reason !== 'cancelled') set({ refusal: chosen.reason });
}

export async function startStardew(): Promise<void> {
  if (get().isLaunching) return;
  set({ isLaunching: true, launchFailure: null });
  const { message } = await kez
    .stardewLaunch()
    .catch((failure) => ({ message: messageOf(failure) }));
  set({ isLaunching: false, launchFailure: message ?? null });
}

/** Looks for the game once this shows. */
export function useLookingForInstall(): void {
  useEffect(() => void lookForInstall(), []);
}

const STAGES: Partial<Record<StardewInstallProgress['stage'], Message>> = {
  detecting: msg('Looking for Stardew Valley...'),
  'smapi-downloading': msg('Downloading SMAPI... {pct}%'),
  'smapi-installing': msg('Installing SMAPI...'),
  'mod-placing': msg('Adding the Kez companion mod...'),
  'config-writing': msg('Writing the companion settings...'),
};

/** What a setup does at this moment, with how much of it is there. */
export const progressLine = (progress: StardewInstallProgress) => ({
  line: STAGES[progress.stage] ?? msg('Preparing...'),
  pct: progress.stage === 'smapi-downloading' ? progress.pct : null,
});

/** What to tell of a failed setup, and what it said itself where people can read it. */
export function failureCopy(failure: string): { copy: Message; detail: string | null } {
  const { code = '', detail = failure } = readCode(failure) ?? {};
  const copy = ERROR_COPY[hasErrorCopy(code) ? code : 'GAME_INSTALL_FAILED'];
  return { copy: copy as Message, detail: userFacingDetail(detail) };
}

/** What starts the game with its mod loader from Steam, where achievements count. */
export const steamLaunchOption = (gamePath: string): string =>
  `"${gamePath.replaceAll('/', '\\').replace(/\\+$/, '')}\\StardewModdingAPI.exe" %command%`;
