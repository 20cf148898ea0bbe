import { useEffect } from 'react';
import type { BotAction, GameSnapshot } from '#shared/ipc/games/bots';
import { kez } from '../../link/kez';
import { inProfile, profileStore } from '../../link/profileStore';
import { useDataStore } from '../../stores/dataStore';

export interface Dashboards {
  /** How companions fare in their games, as far as somebody looks. */
  snapshots: Readonly<Record<string, GameSnapshot>>;
  /** What each of them began last. */
  actions: Readonly<Record<string, BotAction>>;
}

export const useDashboards = profileStore<Dashboards>({ snapshots: {}, actions: {} });
const { getState: get, setState: set } = useDashboards;

const show = (snapshot: GameSnapshot) =>
  set(({ snapshots }) => ({ snapshots: { ...snapshots, [snapshot.characterId]: snapshot } }));

kez.onGameDashboardSnapshot(show);
kez.onMcDashboardSnapshot(show);
kez.onBotAction((action) =>
  set(({ actions }) => ({ actions: { ...actions, [action.characterId]: action } })),
);

// The next session begins with nothing of the last one.
useDataStore.subscribe(({ summons }, before) => {
  if (summons === before.summons) return;
  const those = <Told>(told: Readonly<Record<string, Told>>) =>
    Object.fromEntries(Object.entries(told).filter(([id]) => summons[id]));
  set(({ snapshots, actions }) => ({ snapshots: those(snapshots), actions: those(actions) }));
});

/** Whom somebody looks at, once for each place that shows her. */
const watched: string[] = [];

function watch(characterId: string): () => void {
  const setWatching = (isWatched: boolean) =>
    void kez.gameDashboardSetWatching(characterId, isWatched).catch(() => {});
  if (!watched.includes(characterId)) {
    setWatching(true);
    inProfile(kez.gameDashboardGet(characterId)).then(
      (snapshot) => {
        if (snapshot && !get().snapshots[characterId]) show(snapshot);
      },
      // The next push tells.
      () => {},
    );
  }
  watched.push(characterId);
  return () => {
    watched.splice(watched.indexOf(characterId), 1);
    if (!watched.includes(characterId)) setWatching(false);
  };
}

/** Has companions in games tell how they fare, for as long as this shows. */
export function useWatching(characterIds: readonly string[]): void {
  const ids = characterIds.join();
  useEffect(() => {
    const stops = ids.split(',').filter(Boolean).map(watch);
    return () => {
      for (const stop of stops) stop();
    };
  }, [ids]);
}

/** How a companion in a game fares; undefined until her bot tells. */
export function useSnapshot(characterId: string): GameSnapshot | undefined {
  useWatching([characterId]);
  return useDashboards(({ snapshots }) => snapshots[characterId]);
}
