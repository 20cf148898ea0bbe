import { BEASTKIN } from './beastkin';
import { Deck, pick, type Rng } from './chance';
import { BELONGINGS, BUILDS, EYES, FAIR_EYES, FEATURES, HEIGHTS, IMPRESSIONS } from './impressions';
import { type PeopleName, peopleOf } from './names';
import type { Gender } from './telling';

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

const impressions = new Deck(IMPRESSIONS);
const features = new Deck(FEATURES);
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

interface Body {
  gender: Gender;
  /** The age that shows. */
  looks: number;
  people: PeopleName;
  wears: string;
  background: string;
}

export function rollAppearance(
  { gender, looks, people, wears, background }: Body,
  rng: Rng,
): { appearance: Appearance; species: string } {
  const { skin, hair, curls } = peopleOf(people);
  const frame = gender === 'other' ? pick(['female', 'male'] as const, rng) : gender;
  const isGrey = rng() < (looks - 44) / 24;
  const isDyed = looks < 38 && rng() < 0.1;
  const colour = pick(isGrey ? GREYS : isDyed ? DYES : hair, rng);
  const [species, ears] = background === 'beastkin' ? beasts.draw(rng) : [background, undefined];
  const hasBeard = gender === 'male' && looks > 22 && rng() < 0.45;
  const isFair = hair.some((shade) => /blond|ginger/.test(shade));
  const appearance = {
    overall: impressions.draw(rng),
    skin: background === 'robot' ? 'a face of polished copper' : pick(skin, rng),
    hair: pick((curls ? CURLS : HAIRDOS)[frame], rng).replace('*', colour),
    eyes: `${pick(isFair ? FAIR_EYES : EYES, rng)} eyes`,
    height: pick(HEIGHTS, rng),
    build: pick(BUILDS, rng),
    outfit: wears,
    accessories: [belongings.draw(rng), ...(rng() < looks / 160 ? [pick(GLASSES, rng)] : [])],
    distinguishing_features: [
      ...(ears ? [ears] : []),
      ...(hasBeard ? [pick(BEARDS, rng)] : []),
      features.draw(rng),
    ],
  };
  return { appearance, species };
}
