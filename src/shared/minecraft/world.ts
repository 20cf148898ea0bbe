import type { LanHost } from './lanHost';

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
      /** When it last answered, in milliseconds since 1970. */
      lastSeenAt: number;
      host: LanHost;
      /** May be empty. */
      versionName: string;
      protocol: number | null;
    };

export type McWorldState = { game: 'minecraft' } & LanState;
