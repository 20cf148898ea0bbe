import { ask, type ById, push, request } from '../entry';

/** Loads before every page, so schemas of the game's protocol stand elsewhere. */
export const dst = {
  installState: ask(),
  install: ask(),
  launch: ask<void>(),
  survivorGet: request<ById<unknown>>(),
  survivorSet: request<(characterId: string, prefab: string | null) => unknown>().record(
    'characterId',
    'prefab',
  ),
  openAppManagement: ask<void>(),
  installProgress: push(),
};
