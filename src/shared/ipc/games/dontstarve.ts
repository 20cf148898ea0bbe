import type { DstInstallProgress, DstInstallState } from '../../dontstarve/install';
import type { DstSurvivorPick } from '../../dontstarve/survivors';
import { ask, type ById, push, request } from '../entry';

/** Loads before every page, so schemas of the game's protocol stand elsewhere. */
export const dst = {
  installState: ask<DstInstallState>(),
  install: ask<DstInstallState>(),
  launch: ask<void>(),
  survivorGet: request<ById<DstSurvivorPick>>(),
  /** Null leaves the choice to her. */
  survivorSet: request<(characterId: string, prefab: string | null) => DstSurvivorPick>().record(
    'characterId',
    'prefab',
  ),
  openAppManagement: ask<void>(),
  installProgress: push<DstInstallProgress>(),
};
