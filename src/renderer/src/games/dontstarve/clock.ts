import { type Message, msg } from '#shared/i18n/message';

/** The parts of a day, in their order. */
export const PHASES = {
  day: msg('Daytime'),
  dusk: msg('Dusk'),
  night: msg('Night'),
} as const;
export type Phase = keyof typeof PHASES;

interface Season {
  name: Message;
  /** Of the sixteen segments of a day, so many are of each part. */
  split: Readonly<Record<Phase, number>>;
}

const SEASONS = {
  autumn: { name: msg('Autumn'), split: { day: 8, dusk: 4, night: 4 } },
  winter: { name: msg('Winter'), split: { day: 5, dusk: 5, night: 6 } },
  spring: { name: msg('Spring'), split: { day: 5, dusk: 8, night: 3 } },
  summer: { name: msg('Summer'), split: { day: 11, dusk: 2, night: 3 } },
} satisfies Record<string, Season>;

const known = <Key extends string>(table: Record<Key, unknown>, told: string, usual: Key): Key => {
  const key = told.toLowerCase();
  return Object.hasOwn(table, key) ? (key as Key) : usual;
};

/** As the game's helper words them, in any case. */
export const seasonOf = (told: string): Season => SEASONS[known(SEASONS, told, 'autumn')];
export const phaseOf = (told: string): Phase => known(PHASES, told, 'day');

/** Which part of the day each segment belongs to, from the morning on. */
export const segmentsOf = ({ split }: Season): Phase[] =>
  (Object.keys(PHASES) as Phase[]).flatMap((phase) => Array<Phase>(split[phase]).fill(phase));
