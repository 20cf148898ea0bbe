import type { MinimizeSurface } from '#shared/rooms/stage';
import { kez } from '../../link/kez';

const SYSTEMS: Partial<Record<string, 'mac' | 'windows'>> = { darwin: 'mac', win32: 'windows' };

export const system = SYSTEMS[kez.platform] ?? 'linux';

/** Whether the program can clear other windows away from the desktop here. */
export const canMinimizeOthers = system !== 'linux';

/** With `reveal` its own window steps aside too. Whatever stays in the way, the user sees it. */
export const minimizeOthers = (surface: MinimizeSurface, reveal = false): Promise<unknown> =>
  kez
    .kezlinkStage({ action: 'minimize_others', surface, ...(reveal && { reveal }) })
    .catch(() => {});
