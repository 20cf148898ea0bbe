import type { FromBot } from '#shared/games/botMessages';
import type { GameId } from '#shared/games/names';
import { type LanHost, lanHostWarning } from '#shared/minecraft/lanHost';
import { capture } from '../telemetry/analytics';
import type { Props } from '../telemetry/eventProps';
import { type ActionStats, detailActions, summarizeActions } from './actionStats';

type Lives = Omit<Extract<FromBot, { type: 'dst-lives' }>, 'type'>;

/** The latest counters of a bot's session. */
export interface Counts {
  stats?: ActionStats;
  lives?: Lives;
}

interface EndedSession {
  characterId: string;
  game: GameId;
  durationMs: number;
  /** The client that hosts the player's Minecraft world. */
  host: LanHost | undefined;
}

/**
 * Reports a companion's actions in a game. Returns the properties for the event of the session's
 * end.
 */
export function trackCounts(ended: EndedSession, { stats, lives }: Counts, reason: string): Props {
  if (ended.game === 'dontstarve') return livesProps(lives);
  if (ended.game !== 'minecraft') return {};
  const { host } = ended;
  capture('mc_session_actions', {
    character_id: ended.characterId,
    game: ended.game,
    session_minutes: Math.round(ended.durationMs / 6000) / 10,
    host_client: host?.client ?? null,
    modded: ['modded', 'forge'].includes(lanHostWarning(host) ?? ''),
    stats_missing: !stats,
    reason,
    ...(stats && detailActions(stats)),
  });
  return stats ? summarizeActions(stats) : {};
}

const livesProps = ({ respawns, deaths, lastDeathCause }: Lives = { respawns: 0, deaths: 0 }) => ({
  respawns,
  deaths,
  ...(lastDeathCause && { last_death_cause: lastDeathCause }),
});
