import { z } from 'zod';

// What the helper in the game tells of its world. Each shard, as the caves, tells of itself.

/** So long after its last word a shard is gone. */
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
  /** Who hosts the world, and so is the companion's user. */
  host: z.string().max(64).optional(),
  ismastersim: z.boolean().default(true),
  caves: z.boolean().default(false),
  shard: z.string().max(32).optional(),
  mastershard: z.boolean().optional(),
  mod: z.string().max(32).optional(),
  build: z.string().max(32).optional(),
  /** Her body, where there is one. */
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

/** A world as all of its shards tell of it. */
export interface DstWorld extends Heartbeat {
  /** The user's own player comes first. */
  players: DstPlayer[];
  lastSeenAt: number;
}

/** The shards of the user's world that were heard of lately. */
export class Shards {
  private readonly known = new Map<string, Shard>();

  constructor(private readonly now: () => number) {}

  hear(heartbeat: Heartbeat): void {
    this.known.set(keyOf(heartbeat), { heartbeat, heardAt: this.now() });
  }

  /** Masters first, then who was heard last. */
  private fresh(): Shard[] {
    for (const [key, { heardAt }] of this.known) {
      if (this.now() - heardAt > HEARTBEAT_STALE_MS) this.known.delete(key);
    }
    return [...this.known.values()].sort(
      (a, b) =>
        Number(isMaster(b.heartbeat)) - Number(isMaster(a.heartbeat)) || b.heardAt - a.heardAt,
    );
  }

  world(): DstWorld | null {
    const fresh = this.fresh();
    const [first] = fresh;
    if (!first) return null;
    const everybody: DstPlayer[] = [];
    for (const player of fresh.flatMap(({ heartbeat }) => heartbeat.players)) {
      if (!everybody.some((known) => isSame(known, player))) everybody.push(player);
    }
    const hostId = fresh.find(({ heartbeat }) => heartbeat.host)?.heartbeat.host;
    const host = everybody.find(({ userid }) => userid && userid === hostId) ?? everybody[0];
    const players = host ? [host, ...everybody.filter((player) => player !== host)] : [];
    // The world is as it is where the host stands.
    const primary = host
      ? fresh.find(({ heartbeat }) => heartbeat.players.some((player) => isSame(player, host)))
      : first;
    const lastSeenAt = Math.max(...fresh.map(({ heardAt }) => heardAt));
    // If the game marks no host, a single player is the host.
    const userid = hostId ?? (everybody.length === 1 ? host?.userid : undefined);
    return { ...(primary ?? first).heartbeat, host: userid, players, lastSeenAt };
  }

  /** Whether a body beside this player belongs into the shard that has just spoken. */
  isPlaceOf(userid: string, heartbeat: Heartbeat): boolean {
    const fresh = this.fresh().map(({ heartbeat }) => heartbeat);
    const place =
      fresh.find(({ players }) =>
        userid ? players.some((player) => player.userid === userid) : players.length > 0,
      ) ?? fresh.find(isMaster);
    return place !== undefined && keyOf(place) === keyOf(heartbeat);
  }
}
