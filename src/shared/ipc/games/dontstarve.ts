import type { DstInstallProgress, DstInstallState } from '../../dontstarve/install';
import type { DstSurvivorPick } from '../../dontstarve/survivors';
import { ask, type ById, push, request } from '../entry';

/** Loaded before every page, so its schemas are in another file. */
export const dst = {
  installState: ask<DstInstallState>(),
  install: ask<DstInstallState>(),
  launch: ask<void>(),
  survivorGet: request<ById<DstSurvivorPick>>(),
  /** `null` leaves the choice to the companion. */
  survivorSet: request<(characterId: string, prefab: string | null) => DstSurvivorPick>().record(
    'characterId',
    'prefab',
  ),
  openAppManagement: ask<void>(),
  installProgress: push<DstInstallProgress>(),
};
