import type { MinimizeSurface } from '#shared/rooms/stage';
import { kez } from '../../link/kez';

const SYSTEMS: Partial<Record<string, 'mac' | 'windows'>> = { darwin: 'mac', win32: 'windows' };

export const system = SYSTEMS[kez.platform] ?? 'linux';

/** Whether the program can minimize other windows on this system. */
export const canMinimizeOthers = system !== 'linux';

/**
 * Minimizes other windows, and with `reveal` also this one. Errors are ignored, because the user
 * sees the result.
 */
export const minimizeOthers = (surface: MinimizeSurface, reveal = false): Promise<unknown> =>
  kez
    .kezlinkStage({ action: 'minimize_others', surface, ...(reveal && { reveal }) })
    .catch(() => {});
