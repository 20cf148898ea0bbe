import { forgeHostBlock, type LanHost } from './lanHost';
import { worldTooNewForKez } from './versions';

/** What is known of a Minecraft world on this computer that companions could join. */
export type LanState =
  /** No world is open to LAN. */
  | { kind: 'closed' }
  /** Nobody could look. */
  | { kind: 'unavailable' }
  | {
      kind: 'open';
      port: number;
      motd: string;
      /** The game name of the player who has opened it; `null` for a server or if nothing tells. */
      owner: string | null;
      /** When it last answered, in milliseconds since 1970. */
      lastSeenAt: number;
      host: LanHost;
      /** May be empty. */
      versionName: string;
      protocol: number | null;
    };

export type McWorldState = { game: 'minecraft' } & LanState;

/** Returns whether companions can join the world, with or without their skins. */
export const isJoinable = (world?: LanState): boolean =>
  world?.kind === 'open' && !worldTooNewForKez(world.versionName) && !forgeHostBlock(world.host);
