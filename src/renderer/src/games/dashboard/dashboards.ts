import { useEffect } from 'react';
import type { BotAction, GameSnapshot } from '#shared/ipc/games/bots';
import { kez } from '../../link/kez';
import { inProfile, profileStore } from '../../link/profileStore';
import { useDataStore } from '../../stores/dataStore';

export interface Dashboards {
  /** The state of the companions whose dashboards are shown. */
  snapshots: Readonly<Record<string, GameSnapshot>>;
  /** The latest action of each companion. */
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

// Drop the data of ended sessions.
useDataStore.subscribe(({ summons }, before) => {
  if (summons === before.summons) return;
  const filterPlaying = <Entry>(entries: Readonly<Record<string, Entry>>) =>
    Object.fromEntries(Object.entries(entries).filter(([id]) => summons[id]));
  set(({ snapshots, actions }) => ({
    snapshots: filterPlaying(snapshots),
    actions: filterPlaying(actions),
  }));
});

/** The ids of the companions on the screen. An id occurs once for each component that shows her. */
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
      // Ignore the error: the next push brings the state.
      () => {},
    );
  }
  watched.push(characterId);
  return () => {
    watched.splice(watched.indexOf(characterId), 1);
    if (!watched.includes(characterId)) setWatching(false);
  };
}

/** Makes the bots of these companions report their state while the component is mounted. */
export function useWatching(characterIds: readonly string[]): void {
  const ids = characterIds.join();
  useEffect(() => {
    const stops = ids.split(',').filter(Boolean).map(watch);
    return () => {
      for (const stop of stops) stop();
    };
  }, [ids]);
}

/** Returns the state of a companion in a game; `undefined` until her bot reports it. */
export function useSnapshot(characterId: string): GameSnapshot | undefined {
  useWatching([characterId]);
  return useDashboards(({ snapshots }) => snapshots[characterId]);
}
