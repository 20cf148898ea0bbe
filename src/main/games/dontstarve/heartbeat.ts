import { z } from 'zod';

// The helper in the game sends heartbeats about its world. Each shard, such as the caves, sends its
// own.

/** After this long without a heartbeat, a shard counts as closed. */
export const HEARTBEAT_STALE_MS = 6000;

const PlayerSchema = z.object({
  userid: z.string().max(64).default(''),
  name: z.string().max(64).default(''),
  prefab: z.string().max(32).optional(),
});
type DstPlayer = z.infer<typeof PlayerSchema>;

export const HeartbeatSchema = z.object({
  session: z.string().max(64).default(''),
  world: z.string().max(80).default(''),
  day: z.int().min(0).default(1),
  season: z.string().max(16).default(''),
  phase: z.string().max(16).default(''),
  players: z.array(PlayerSchema).max(64).default([]),
  /** The player who hosts the world: the companion's user. */
  host: z.string().max(64).optional(),
  ismastersim: z.boolean().default(true),
  caves: z.boolean().default(false),
  shard: z.string().max(32).optional(),
  mastershard: z.boolean().optional(),
  mod: z.string().max(32).optional(),
  build: z.string().max(32).optional(),
  /** The companion's body, if it exists. */
  bot: z.number().optional(),
});
export type Heartbeat = z.infer<typeof HeartbeatSchema>;

interface Shard {
  heartbeat: Heartbeat;
  heardAt: number;
}

const keyOf = ({ shard, caves }: Heartbeat): string =>
  shard ? `id:${shard}` : caves ? 'caves' : 'master';

const isMaster = ({ mastershard, caves }: Heartbeat): boolean => mastershard ?? !caves;

const isSame = (a: DstPlayer, b: DstPlayer) =>
  a.userid || b.userid ? a.userid === b.userid : a.name === b.name;

/** A world, combined from the heartbeats of its shards. */
export interface DstWorld extends Heartbeat {
  /** The user's own player comes first. */
  players: DstPlayer[];
  lastSeenAt: number;
}

/** The shards of the user's world with a recent heartbeat. */
export class Shards {
  private readonly known = new Map<string, Shard>();

  constructor(private readonly now: () => number) {}

  onHeartbeat(heartbeat: Heartbeat): void {
    this.known.set(keyOf(heartbeat), { heartbeat, heardAt: this.now() });
  }

  /** Returns the live shards: the master first, then the most recent. */
  private live(): Shard[] {
    for (const [key, { heardAt }] of this.known) {
      if (this.now() - heardAt > HEARTBEAT_STALE_MS) this.known.delete(key);
    }
    return [...this.known.values()].sort(
      (a, b) =>
        Number(isMaster(b.heartbeat)) - Number(isMaster(a.heartbeat)) || b.heardAt - a.heardAt,
    );
  }

  world(): DstWorld | null {
    const live = this.live();
    const [first] = live;
    if (!first) return null;
    const allPlayers: DstPlayer[] = [];
    for (const player of live.flatMap(({ heartbeat }) => heartbeat.players)) {
      if (!allPlayers.some((known) => isSame(known, player))) allPlayers.push(player);
    }
    const hostId = live.find(({ heartbeat }) => heartbeat.host)?.heartbeat.host;
    const host = allPlayers.find(({ userid }) => userid && userid === hostId) ?? allPlayers[0];
    const players = host ? [host, ...allPlayers.filter((player) => player !== host)] : [];
    // Season and time are those of the shard where the host is.
    const primary = host
      ? live.find(({ heartbeat }) => heartbeat.players.some((player) => isSame(player, host)))
      : first;
    const lastSeenAt = Math.max(...live.map(({ heardAt }) => heardAt));
    // If the game marks no host, a single player is the host.
    const userid = hostId ?? (allPlayers.length === 1 ? host?.userid : undefined);
    return { ...(primary ?? first).heartbeat, host: userid, players, lastSeenAt };
  }

  /** Whether this shard is the one in which the player is. */
  hasPlayer(userid: string, heartbeat: Heartbeat): boolean {
    const live = this.live().map(({ heartbeat }) => heartbeat);
    const place =
      live.find(({ players }) =>
        userid ? players.some((player) => player.userid === userid) : players.length > 0,
      ) ?? live.find(isMaster);
    return place !== undefined && keyOf(place) === keyOf(heartbeat);
  }
}
