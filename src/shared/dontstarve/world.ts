/** The program listens on the first free one of these, and the helper in the game tries them in order. */
export const DST_DISCOVERY_PORTS = [27_424, 27_425, 27_426, 27_427, 27_428] as const;

/** What is known of a world in Don't Starve Together that a companion could join. */
export type DstWorldState = { game: 'dontstarve' } & (
  | { kind: 'not_installed' }
  /** None tells of itself. */
  | { kind: 'closed' }
  /** Nobody could listen. */
  | { kind: 'unavailable'; reason: string }
  | {
      kind: 'open';
      label: string;
      /** May be empty, as the season and the phase of the day may. */
      worldName: string;
      day: number;
      season: string;
      phase: string;
      caves: boolean;
      players: { userid: string; name: string }[];
      lastSeenAt: number;
    }
);
