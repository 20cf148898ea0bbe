import { type Appearance, rollAppearance } from './appearance';
import { ARRIVALS } from './arrivals';
import { Deck, pick, type Rng } from './chance';
import { COMBAT, type Combat } from './combat';
import { DYNAMICS, type Dynamic, linesOf } from './dynamics';
import { type PeopleName, peopleOf } from './names';
import { FEARS, PASTIMES, VALUES } from './private';
import { capitalize, type Gender, tell } from './telling';
import { TEMPERS } from './tempers';
import { HOMES, type Home } from './towns';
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

/** Whom somebody would like to meet. */
export interface Wish {
  gender: Gender;
  /** How the companion should stand to the player. */
  dynamic: Dynamic;
  userProfile?: { companion_age_range?: AgeRange | null } | null;
  takenVoiceIds?: readonly string[];
  /** Names that others have. */
  avoidNames?: readonly string[];
  rng?: Rng;
}

/** Who somebody is, before a model has written about them. */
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
}

const AGES = {
  'young-adult': [19, 27],
  adult: [28, 42],
  mature: [43, 60],
  elder: [61, 82],
} as const;
type AgeRange = keyof typeof AGES | 'timeless';

/** Most people are twenty to fifty, and one in twenty doesn't grow older at all. */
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
const pastimes = new Deck(PASTIMES);
const values = new Deck(VALUES);
const fears = new Deck(FEARS);
const arrivals = new Deck(ARRIVALS);
const combat = new Deck(COMBAT);
const company = Object.fromEntries(
  Object.keys(DYNAMICS).map((dynamic) => [dynamic, new Deck(linesOf(dynamic as Dynamic))]),
) as Record<Dynamic, Deck<string>>;

/** Somebody new. No part of anybody comes twice before all others have come. */
export function rollFields(wish: Wish): Rolled {
  const { gender, dynamic, userProfile, takenVoiceIds, avoidNames = [], rng = Math.random } = wish;
  const life = rollLife(userProfile?.companion_age_range ?? pick(ANY_AGE, rng), rng);
  const { work, background, people } = life;

  const name = rollName(people, gender, avoidNames, rng);
  const men = peopleOf(people).male.split(' ');
  const facts = {
    name,
    from: life.from?.town ?? '',
    man: pick(
      men.filter((man) => man !== name),
      rng,
    ),
  };
  const say = (text: string) => tell(text, gender, facts);

  const temper = tempers.draw(rng);
  const { appearance, species } = rollAppearance(
    { gender, looks: life.looks, people, wears: work.wears, background },
    rng,
  );
  return {
    name,
    gender,
    age: life.age,
    age_note: life.note,
    background,
    species_detail: life.species ?? species,
    heritage: peopleOf(life.from?.people ?? people).called,
    personality: {
      tone: say(temper.tone),
      values: [values.draw(rng), values.draw(rng), values.draw(rng)].map(say),
      quirks: [work.quirk, pastimes.draw(rng)].map(say),
      fears: [fears.draw(rng), fears.draw(rng)].map(say),
    },
    player_dynamic: say(company[dynamic].draw(rng)),
    voice_style: say(temper.talk),
    punctuation: temper.isDeliberate ? 'deliberate' : 'casual',
    appearance: {
      ...appearance,
      overall: say(appearance.overall),
      accessories: appearance.accessories.map(say),
    },
    // The beginning says most: some readers get no further.
    backstory: [
      work.story,
      `{She} {lives} ${life.lives}.`,
      work.quarrel,
      ...(life.from ? [`${arrivals.draw(rng)}.`] : []),
    ]
      .map(say)
      .map(capitalize)
      .join(' '),
    card_line: say(work.card),
    image_prompt: say(portraitOf(gender, life.looks, appearance, work)),
    combat: combat.draw(rng),
    voice: rollVoice(
      { gender, age: life.looks, background, personality_seeds: temper.seeds },
      { takenVoiceIds, rng },
    ),
  };
}

interface Life {
  work: Work;
  background: string;
  /** For whoever is more than their background says. */
  species?: string;
  age: number;
  /** The age that shows. */
  looks: number;
  note?: string;
  people: PeopleName;
  lives: string;
  /** Where they grew up, if that is somewhere else. */
  from?: Home;
}

function rollLife(range: AgeRange, rng: Rng): Life {
  if (range === 'timeless') {
    const work = agelessLives.draw(rng);
    return { ...work, work, age: work.years };
  }
  const [youngest, oldest] = AGES[range];
  const work = works.draw(
    rng,
    ({ age: [from, to] = [22, 74] }) => from <= oldest && to >= youngest,
  );
  const [from, to] = work.age ?? [22, 74];
  const least = Math.max(youngest, from);
  const age = least + Math.floor(rng() * (Math.min(oldest, to) - least + 1));
  const { near } = work;
  const home = homes.draw(rng, ({ regions }) => !near || regions.includes(near));
  const isRooted = ROOTS.test(work.story + work.quarrel + home.lives);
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
    from: origin,
  };
}

/** Whoever has these in their story grew up where they live. */
const ROOTS =
  /famil|parent|father|mother|aunt|uncle|cousin|brother|sister|niece|relative|school|childhood|flown/i;

const names = new Map<string, Deck<string>>();

/** The same for each way to write a name; ı, too, is an I in capitals. */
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
  return deck.draw(rng, among.split(' ').some(isFree) ? isFree : undefined);
}

function portraitOf(
  gender: Gender,
  looks: number,
  { skin, hair, eyes, outfit, accessories, distinguishing_features }: Appearance,
  { scene }: Work,
): string {
  const who = { female: 'woman', male: 'man', other: 'person' }[gender];
  const glasses = accessories.find((item) => item.endsWith('glasses'));
  const details = [skin, hair, eyes, glasses, ...distinguishing_features].filter(Boolean);
  return `A ${looks}-year-old ${who} with ${details.join(', ')}, wearing ${outfit}. In the background: ${scene}`;
}
