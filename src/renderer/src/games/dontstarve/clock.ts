import { type Message, msg } from '#shared/i18n/message';

/** The parts of a day in order. */
export const PHASES = {
  day: msg('Daytime'),
  dusk: msg('Dusk'),
  night: msg('Night'),
} as const;
export type Phase = keyof typeof PHASES;

interface Season {
  name: Message;
  /** How many of the day's sixteen segments belong to each part. */
  split: Readonly<Record<Phase, number>>;
}

const SEASONS = {
  autumn: { name: msg('Autumn'), split: { day: 8, dusk: 4, night: 4 } },
  winter: { name: msg('Winter'), split: { day: 5, dusk: 5, night: 6 } },
  spring: { name: msg('Spring'), split: { day: 5, dusk: 8, night: 3 } },
  summer: { name: msg('Summer'), split: { day: 11, dusk: 2, night: 3 } },
} satisfies Record<string, Season>;

const findKey = <Key extends string>(
  table: Record<Key, unknown>,
  reported: string,
  fallback: Key,
): Key => {
  const key = reported.toLowerCase();
  return Object.hasOwn(table, key) ? (key as Key) : fallback;
};

/** Returns the season or part of the day for a name from the game's mod, in upper or lower case. */
export const seasonOf = (reported: string): Season => SEASONS[findKey(SEASONS, reported, 'autumn')];
export const phaseOf = (reported: string): Phase => findKey(PHASES, reported, 'day');

/** Returns the part of the day for each segment, starting in the morning. */
export const segmentsOf = ({ split }: Season): Phase[] =>
  (Object.keys(PHASES) as Phase[]).flatMap((phase) => Array<Phase>(split[phase]).fill(phase));
