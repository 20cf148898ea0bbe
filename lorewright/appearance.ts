/*
 * Rolls how a character looks. Body, hair, eyes, beard and glasses are chosen first, and tags
 * derived from them then limit which mark and which overall impression may be drawn, so that the
 * texts fit the body. The result holds the full description, the details that a picture can show,
 * and the species. The decks belong to the module, so all rolls share them.
 */
import { BEASTKIN } from './beastkin';
import { Deck, pick, type Rng } from './chance';
import {
  BELONGINGS,
  BUILDS,
  EYES,
  FAIR_EYES,
  HEIGHTS,
  IMPRESSIONS,
  MARKS,
  type Trait,
} from './impressions';
import { type PeopleName, peopleOf } from './names';
import type { Gender } from './telling';
import type { Manner } from './tempers';

/**
 * The star stands for the colour: "a * bob" with teal becomes "a teal bob".
 */
const HAIRDOS = {
  female: [
    'long wavy * hair',
    'long straight * hair',
    'shoulder-length * hair',
    '* hair in a loose bun',
    '* hair in a ponytail',
    'short * hair',
    'a * bob',
    'long curly * hair',
    '* hair in two plaits',
  ],
  male: [
    'short * hair',
    'tousled * hair',
    '* hair swept back',
    'close-cropped * hair',
    'short curly * hair',
    'chin-length * hair',
  ],
};
const CURLS = {
  female: ['a round * afro', '* hair in box braids', '* locs', 'short coiled * hair'],
  male: ['short coiled * hair', 'close-cropped * hair', '* locs', 'a round * afro'],
};
const DYES = ['pink', 'teal', 'blue', 'silver', 'green', 'bright red'];
const GREYS = ['grey', 'silver', 'white'];
const BEARDS = ['stubble', 'a short beard', 'a moustache', 'a full beard'];
const GLASSES = ['round glasses', 'square glasses', 'thick-rimmed glasses'];

const impressions = { light: new Deck(IMPRESSIONS.light), plain: new Deck(IMPRESSIONS.plain) };
const marks = new Deck(MARKS);
const belongings = new Deck(BELONGINGS);
const beasts = new Deck(BEASTKIN);

export interface Appearance {
  overall: string;
  skin: string;
  hair: string;
  eyes: string;
  height: string;
  build: string;
  outfit: string;
  accessories: string[];
  distinguishing_features: string[];
}

/** The looks of a being that is neither human nor beastkin. */
export interface Being {
  /** The feature by which a picture shows the kind of being, such as horns. */
  mark: string;
  skin?: string;
  hair?: string;
  eyes?: string;
}

interface Body {
  gender: Gender;
  /** The age that they look. */
  looks: number;
  people: PeopleName;
  wears: string;
  /**
   * "beastkin" draws a beast and "robot" rules out beard and rolled glasses. Without a beast, this
   * is also the species.
   */
  background: string;
  /** Only for a being that is neither human nor beastkin. */
  being?: Being;
  manner: Manner;
}

/** Rolls a person's looks, and which of them a picture can show. */
export function rollAppearance(
  { gender, looks, people, wears, background, being, manner }: Body,
  rng: Rng,
): { appearance: Appearance; seen: string[]; species: string } {
  const { skin: skins, hair: shades, curls } = peopleOf(people);
  // Only chooses the list of hairdos. The beard depends on `gender` itself, so "other" gets none.
  const frame = gender === 'other' ? pick(['female', 'male'] as const, rng) : gender;
  // The chance grows with age: none up to 44, half at 56, certain from 68.
  const isGrey = rng() < (looks - 44) / 24;
  // Dye needs looks under 38, where hair is never grey, so the two can't meet.
  const isDyed = looks < 38 && rng() < 0.1;
  const colour = pick(isGrey ? GREYS : isDyed ? DYES : shades, rng);
  // Looks at all shades of the people, not at the rolled colour, so dyed hair doesn't change the
  // choice of eyes.
  const isFair = shades.some((shade) => /blond|ginger/.test(shade));
  const skin = being?.skin ?? pick(skins, rng);
  const hair = being?.hair ?? pick((curls ? CURLS : HAIRDOS)[frame], rng).replace('*', colour);
  const eyes = being?.eyes ?? `${pick(isFair ? FAIR_EYES : EYES, rng)} eyes`;
  const height = pick(HEIGHTS, rng);
  const build = pick(BUILDS, rng);
  const beast = background === 'beastkin' ? beasts.draw(rng) : undefined;
  const isMachine = background === 'robot';
  const beard =
    gender === 'male' && looks > 22 && !isMachine && rng() < 0.45 ? pick(BEARDS, rng) : '';
  // A chance of a quarter at 40 and half at 80, unless the outfit already has glasses.
  const glasses =
    !isMachine && !/glasses/.test(wears) && rng() < looks / 160 ? pick(GLASSES, rng) : '';

  const traits = [
    ...height.tags,
    ...build.tags,
    looks >= 45 && 'lined',
    !isGrey && !isDyed && 'own hair',
    /fair|pale|rosy/.test(skin) && 'fair skin',
    /blue|grey|green/.test(eyes) && 'pale eyes',
    /glasses/.test(glasses + wears) && 'glasses',
    !beast && 'ears',
    !beard && 'chin',
  ];
  // All tags of an entry must hold, so one without tags fits everybody.
  const fits = ({ tags }: { tags: readonly Trait[] }) => tags.every((tag) => traits.includes(tag));
  const mark = being ? { shown: being.mark, text: being.mark } : marks.draw(rng, fits);

  const appearance = {
    overall: impressions[manner].draw(rng, fits).text,
    skin,
    hair,
    eyes,
    height: height.text,
    build: build.text,
    outfit: wears,
    accessories: present(belongings.draw(rng), glasses),
    distinguishing_features: present(beast?.text, beard, mark.text),
  };
  return {
    appearance,
    seen: present(
      skin,
      hair,
      eyes,
      beast?.shown,
      beard,
      glasses,
      mark.shown,
      isMachine ? '' : build.shown,
    ),
    species: beast?.species ?? background,
  };
}

/**
 * Drops undefined and empty details: '', 'stubble' and undefined leave only 'stubble'.
 */
const present = (...details: (string | undefined)[]) => details.flatMap((detail) => detail || []);
