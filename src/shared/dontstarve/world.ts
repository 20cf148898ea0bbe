/** The program listens on the first free port. The mod tries them in order. */
export const DST_DISCOVERY_PORTS = [27_424, 27_425, 27_426, 27_427, 27_428] as const;

export type DstWorldState = { game: 'dontstarve' } & (
  | { kind: 'not_installed' }
  /** No world has reported itself. */
  | { kind: 'closed' }
  /** The program can't listen on any port. */
  | { kind: 'unavailable'; reason: string }
  | {
      kind: 'open';
      label: string;
      /** May be empty, as may the season and the phase. */
      worldName: string;
      day: number;
      season: string;
      phase: string;
      caves: boolean;
      players: { userid: string; name: string }[];
      lastSeenAt: number;
    }
);
