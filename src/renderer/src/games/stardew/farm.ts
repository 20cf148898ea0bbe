import { useEffect, useState } from 'react';
import type { StardewWorldState } from '#shared/stardew/world';
import { GAME_SETUP_EVENT, setupStepProps } from '#shared/telemetry/setupSteps';
import { kez } from '../../link/kez';
import { useWorld } from '../worlds';

/** Returns the open farm; `undefined` until checked. */
export const useFarm = () => useWorld('stardew') as StardewWorldState | undefined;

const CHECK_INTERVAL_MS = 5000;
/** The mod normally answers as soon as the game shows its title. */
const SILENT_MS = 15_000;

/** Tells whether the game has been running for a while without an answer from Kez's mod. */
export function useModSilent(isWaiting: boolean): boolean {
  const [isSilent, setSilent] = useState(false);
  useEffect(() => {
    if (!isWaiting) return;
    let since: number | undefined;
    let isReported = false;
    let isCancelled = false;
    const check = async () => {
      const found = await kez.stardewGameRunning().catch(() => null);
      if (!found || isCancelled) return;
      since = found.running ? (since ?? Date.now()) : undefined;
      const silent = since !== undefined && Date.now() - since >= SILENT_MS;
      setSilent(silent);
      if (!silent || isReported) return;
      isReported = true;
      const errorCode = found.smapi ? 'STARDEW_MOD_SILENT' : 'STARDEW_STARTED_WITHOUT_SMAPI';
      const step = { game: 'stardew', step: 'mod_silent', outcome: 'fail', errorCode };
      kez.track(GAME_SETUP_EVENT, setupStepProps(step));
    };
    void check();
    const timer = setInterval(check, CHECK_INTERVAL_MS);
    return () => {
      isCancelled = true;
      clearInterval(timer);
      setSilent(false);
    };
  }, [isWaiting]);
  return isSilent;
}
