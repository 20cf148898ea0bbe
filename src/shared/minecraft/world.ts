import { forgeHostBlock, type LanHost } from './lanHost';
import { worldTooNewForKez } from './versions';

/** The state of the Minecraft worlds on this computer. */
export type LanState =
  /** No world is open to LAN. */
  | { kind: 'closed' }
  /** The search failed. */
  | { kind: 'unavailable' }
  | {
      kind: 'open';
      port: number;
      motd: string;
      /** The game name of the player who has opened it. `null` for a server, or if unknown. */
      owner: string | null;
      /** When it last answered, in milliseconds since 1970. */
      lastSeenAt: number;
      host: LanHost;
      /** May be empty. */
      versionName: string;
      protocol: number | null;
    };

export type McWorldState = { game: 'minecraft' } & LanState;

/** Whether companions can join the world, with or without their skins. */
export const isJoinable = (world?: LanState): boolean =>
  world?.kind === 'open' && !worldTooNewForKez(world.versionName) && !forgeHostBlock(world.host);
