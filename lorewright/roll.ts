import { type Appearance, type Being, rollAppearance } from './appearance';
import { ARRIVALS } from './arrivals';
import { Deck, pick, type Rng } from './chance';
import { COMBAT, type Combat } from './combat';
import { DYNAMICS, type Dynamic } from './dynamics';
import { type PeopleName, peopleOf } from './names';
import { portraitOf } from './portrait';
import { FEARS, PASTIMES, VALUES } from './private';
import { capitalize, fillTemplate, type Gender } from './telling';
import { type Manner, TEMPERS } from './tempers';
import { HOMES } from './towns';
import { rollVoice, type Voice } from './voices';
import { ageless } from './works/ageless';
import { care } from './works/care';
import { craft } from './works/craft';
import { desk } from './works/desk';
import { land } from './works/land';
import { road } from './works/road';
import { stage } from './works/stage';
import { table } from './works/table';
import type { Work } from './works/work';

/** What the user wishes for in a new companion. */
export interface Wish {
  gender: Gender;
  /** The relationship of the companion to the player. */
  dynamic: Dynamic;
  userProfile?: { companion_age_range?: AgeRange | null } | null;
  takenVoiceIds?: readonly string[];
  /** Names that are taken. */
  avoidNames?: readonly string[];
  /** Lives that are taken, by the `life` of their sheets. */
  takenLives?: readonly string[];
  rng?: Rng;
}

/** A person before a model has written about them. */
export interface Rolled {
  name: string;
  gender: Gender;
  age: number;
  age_note?: string;
  background: string;
  species_detail: string;
  heritage: string;
  personality: { tone: string; values: string[]; quirks: string[]; fears: string[] };
  player_dynamic: string;
  voice_style: string;
  punctuation: 'deliberate' | 'casual';
  appearance: Appearance;
  backstory: string;
  card_line: string;
  image_prompt: string;
  combat: Combat;
  voice: Voice;
  /** The name of the life, so that no other companion gets the same. */
  life: string;
}

const AGES = {
  'young-adult': [19, 27],
  adult: [28, 42],
  mature: [43, 60],
  elder: [61, 82],
} as const;
type AgeRange = keyof typeof AGES | 'timeless';

/** Most people are twenty to fifty. One in twenty doesn't age at all. */
const ANY_AGE: readonly AgeRange[] = [
  ...Array<AgeRange>(6).fill('young-adult'),
  ...Array<AgeRange>(7).fill('adult'),
  ...Array<AgeRange>(4).fill('mature'),
  ...Array<AgeRange>(2).fill('elder'),
  'timeless',
];

const works = new Deck<Work>([...craft, ...care, ...road, ...stage, ...desk, ...land, ...table]);
const agelessLives = new Deck(ageless);
const homes = new Deck(HOMES);
const tempers = new Deck(TEMPERS);
const combat = new Deck(COMBAT);

const decksOf = (table: Record<Manner, readonly string[]>): Record<Manner, Deck<string>> => ({
  light: new Deck(table.light),
  plain: new Deck(table.plain),
});
const pastimes = decksOf(PASTIMES);
const values = decksOf(VALUES);
const fears = decksOf(FEARS);
const arrivals = decksOf(ARRIVALS);
const company = Object.fromEntries(
  Object.entries(DYNAMICS).map(([dynamic, table]) => [dynamic, decksOf(table)]),
) as Record<Dynamic, Record<Manner, Deck<string>>>;

/** Rolls a new person. Nothing repeats until every alternative has been used. */
export function rollFields(wish: Wish): Rolled {
  const { gender, dynamic, userProfile, avoidNames = [], takenLives = [] } = wish;
  const { takenVoiceIds, rng = Math.random } = wish;
  const range = userProfile?.companion_age_range ?? pick(ANY_AGE, rng);
  const life = rollLife(range, takenLives, rng);
  const { work, background, people, from } = life;

  const name = rollName(people, gender, avoidNames, rng);
  const men = peopleOf(people).male.split(' ');
  const facts = {
    name,
    town: life.town ?? '',
    from: from ?? '',
    man: pick(
      men.filter((man) => man !== name),
      rng,
    ),
  };
  const say = (text: string) => fillTemplate(text, gender, facts);

  const temper = tempers.draw(rng);
  const { manner } = temper;
  const { appearance, seen, ...kind } = rollAppearance(
    { gender, looks: life.looks, people, wears: work.wears, background, being: life.being, manner },
    rng,
  );
  const species = life.species ?? kind.species;
  const home = from ? arrivals[manner].draw(rng) : `{she} {lives} ${life.lives}`;
  return {
    name,
    gender,
    age: life.age,
    age_note: life.note,
    background,
    species_detail: species,
    heritage: peopleOf(people).called,
    personality: {
      tone: [temper.air, temper.tone].map(say).map(capitalize).join('. '),
      // People who joke get one serious value.
      values: [values.plain, values[manner], values[manner]].map((deck) => say(deck.draw(rng))),
      quirks: [work.quirk, life.pastime ?? pastimes[manner].draw(rng)].map(say),
      fears: (life.fears ?? [fears.plain.draw(rng), fears[manner].draw(rng)]).map(say),
    },
    player_dynamic: say(company[dynamic][manner].draw(rng)),
    voice_style: say(temper.talk),
    punctuation: temper.isDeliberate ? 'deliberate' : 'casual',
    appearance: {
      ...appearance,
      overall: say(appearance.overall),
      accessories: appearance.accessories.map(say),
    },
    // The most important facts come first: some readers use only the first four sentences.
    backstory: [`{name} is ${work.card}; ${home}.`, work.story, work.quarrel]
      .map(say)
      .map(capitalize)
      .join(' '),
    card_line: say(work.card),
    image_prompt: portraitOf({ gender, looks: life.looks, background, species, seen, work }),
    combat: combat.draw(rng),
    voice: rollVoice(
      { gender, age: life.looks, background, personality_seeds: temper.seeds },
      { takenVoiceIds, rng },
    ),
    life: nameOf(work),
  };
}

interface Life {
  work: Work;
  background: string;
  /** The kind of being, if `background` doesn't name it exactly. */
  species?: string;
  being?: Being;
  age: number;
  /** The age that they look. */
  looks: number;
  note?: string;
  people: PeopleName;
  lives: string;
  /** The town where they live, and the one where they grew up if it is another. */
  town?: string;
  from?: string;
  pastime?: string;
  fears?: readonly string[];
}

/** Returns the name of a life, which is the same for all genders. */
const nameOf = ({ card }: Work) => fillTemplate(card, 'other');

function rollLife(range: AgeRange, taken: readonly string[], rng: Rng): Life {
  const isFree = (work: Work) => !taken.includes(nameOf(work));
  if (range === 'timeless') {
    const work = agelessLives.draw(rng, undefined, isFree);
    return { ...work, work, age: work.years };
  }
  const [youngest, oldest] = AGES[range];
  const isOfAge = ({ age: [from, to] = [22, 74] }: Work) => from <= oldest && to >= youngest;
  const work = works.draw(rng, isOfAge, isFree);
  const [from, to] = work.age ?? [22, 74];
  const least = Math.max(youngest, from);
  const age = least + Math.floor(rng() * (Math.min(oldest, to) - least + 1));
  const { near } = work;
  const home = homes.draw(rng, ({ regions }) => !near || regions.includes(near));
  const isRooted = ROOTS.test(work.story + work.quarrel);
  const origin =
    !isRooted && age > 26 && rng() < 0.35
      ? pick(
          HOMES.filter(({ people }) => people !== home.people),
          rng,
        )
      : undefined;
  return {
    work,
    background: rng() < 0.07 ? 'beastkin' : 'human',
    age,
    looks: age,
    people: origin?.people ?? home.people,
    lives: home.lives,
    town: home.town,
    from: origin?.town,
  };
}

/** People whose story mentions these grew up where they live. */
const ROOTS =
  /famil|parent|father|mother|aunt|uncle|cousin|brother|sister|niece|relative|school|childhood|flown/i;

const names = new Map<string, Deck<string>>();

/** Ignores how a name is written. Turkish ı also becomes I in capitals. */
const folded = (name: string) => name.trim().toUpperCase().toLowerCase();

function rollName(
  people: PeopleName,
  gender: Gender,
  avoidNames: readonly string[],
  rng: Rng,
): string {
  const { female, male, either } = peopleOf(people);
  const among = { female, male, other: either }[gender];
  const deck = names.get(among) ?? new Deck(among.split(' '));
  names.set(among, deck);
  const taken = new Set(avoidNames.map(folded));
  const isFree = (name: string) => !taken.has(folded(name));
  return deck.draw(rng, undefined, isFree);
}
