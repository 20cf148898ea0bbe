import type { GameId } from '#shared/games/names';
import { useDataStore } from '../../stores/dataStore';
import { useDashboards, useWatching } from './dashboards';
import { activityOf } from './doing';

/** Another companion in the same game. */
interface Peer {
  id: string;
  /** `null` if her record isn't loaded. */
  name: string | null;
  /** `null` until her bot reports. */
  activity: string | null;
  paused: boolean;
}

/** Returns the other companions in the same game. */
export function useGameCompanions(characterId: string, game: GameId): Peer[] {
  const summons = useDataStore((state) => state.summons);
  const characters = useDataStore((state) => state.characters);
  const dashboards = useDashboards();
  const peers = Object.values(summons)
    .filter((one) => one.kind === 'online' && one.game === game && one.characterId !== characterId)
    .sort((a, b) => (a.characterId < b.characterId ? -1 : 1));
  useWatching(peers.map((peer) => peer.characterId));
  return peers.map(({ characterId: id, paused = false }) => ({
    id,
    name: characters.find((companion) => companion.id === id)?.name ?? null,
    activity: activityOf(id, dashboards),
    paused,
  }));
}

/** Returns the text for a companion's activity. */
export function companionActivityText(
  { activity, paused }: Pick<Peer, 'activity' | 'paused'>,
  pausedLabel: string,
): string {
  if (paused) return pausedLabel;
  if (activity === null) return '...';
  const words = activity.trim() || 'idling';
  return words.charAt(0).toUpperCase() + words.slice(1);
}
