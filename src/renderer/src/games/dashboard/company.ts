import type { GameId } from '#shared/games/names';
import { useDataStore } from '../../stores/dataStore';
import { useDashboards, useWatching } from './dashboards';
import { activityOf } from './doing';

/** Somebody who plays beside the companion whose dashboard shows. */
interface Peer {
  id: string;
  /** Null for one whose record isn't here. */
  name: string | null;
  /** Null until her bot tells; empty while she does nothing. */
  activity: string | null;
  paused: boolean;
}

/** The other companions in the same game. */
export function useGameCompanions(characterId: string, game: GameId): Peer[] {
  const summons = useDataStore((state) => state.summons);
  const characters = useDataStore((state) => state.characters);
  const told = useDashboards();
  const peers = Object.values(summons)
    .filter((one) => one.kind === 'online' && one.game === game && one.characterId !== characterId)
    .sort((a, b) => (a.characterId < b.characterId ? -1 : 1));
  useWatching(peers.map((peer) => peer.characterId));
  return peers.map(({ characterId: id, paused = false }) => ({
    id,
    name: characters.find((companion) => companion.id === id)?.name ?? null,
    activity: activityOf(id, told),
    paused,
  }));
}

/** What a companion does, as her bot words it. */
export function companionActivityText(
  { activity, paused }: Pick<Peer, 'activity' | 'paused'>,
  pausedLabel: string,
): string {
  if (paused) return pausedLabel;
  if (activity === null) return '...';
  const words = activity.trim() || 'idling';
  return words.charAt(0).toUpperCase() + words.slice(1);
}
