import { AT_REST } from '../body/poses';
import type { BEARDS, Beard } from '../head/beard';
import type { Garment, Pattern } from '../head/clothes';
import type { Mood } from '../head/expressions';
import type { BeastEars, Glasses, Touch } from '../head/extras';
import type { Nose } from '../head/face';
import type { HairdoName } from '../head/hair/hairdos';
import type { Wall } from '../head/wall';
import { type Chance, chanceOf } from '../kit/chance';
import { lightness, mix, times } from '../kit/colour';
import { type Animal, asAnimal } from './animals';
import {
  BOOTS,
  HAIR_COLOURS,
  type HairColour,
  IRISES,
  type Iris,
  OUTFITS,
  SKINS,
  SOCKS,
  TROUSERS,
  WALL_COLOURS,
} from './palette';
import type { Person } from './person';

export type Gender = 'female' | 'male' | 'other';

/** Known facts about a person's looks. A seed decides the rest. */
export interface Description {
  age?: number;
  gender?: Gender;
  /** From 0, very light, to 1, very dark. */
  skin?: number;
  hair?: { worn?: HairdoName; colour?: HairColour };
  eyes?: Iris;
  beard?: Beard;
  glasses?: Glasses;
  clothes?: { kind?: Garment; colour?: string };
  mood?: Mood;
  ears?: BeastEars;
  /** Only for characters that are animals. */
  animal?: Animal;
}

const WORN: Record<'female' | 'male', Partial<Record<HairdoName, number>>> = {
  female: {
    bob: 2,
    pixie: 3,
    straight: 2,
    fringe: 3,
    waves: 3,
    curtains: 3,
    ponytail: 3,
    bun: 3,
    twoBuns: 2,
    plaits: 2,
    afro: 2,
    curlyLong: 3,
    curlyShort: 1,
    braids: 2,
    locs: 1,
    headscarf: 3,
    beanie: 2,
    slick: 1,
    buzz: 0.6,
  },
  male: {
    sidePart: 4,
    quiff: 3,
    slick: 2,
    buzz: 3,
    windswept: 2,
    curtains: 1.4,
    curlyShort: 3,
    afro: 2,
    locs: 2,
    turban: 1.4,
    beanie: 1.4,
    bald: 1.6,
    wreath: 0,
    pixie: 1.6,
    bun: 0.8,
    straight: 0.5,
  },
};

/** Returns a person who fits the description, always the same for the same seed. */
export function personFor(description: Description, seed: string): Person {
  const person = humanOf(description, seed);
  return description.animal ? asAnimal(person, description.animal) : person;
}

function humanOf(description: Description, seed: string): Person {
  const chance = chanceOf(seed);
  const gender =
    description.gender ?? chance.pick(['female', 'male', 'female', 'male', 'other'] as const);
  const age = description.age ?? Math.round(18 + 62 * chance.one() ** 1.5);
  // Others may have either build.
  const frame = gender === 'other' ? chance.pick(['female', 'male'] as const) : gender;
  const years = Math.min(Math.max((age - 20) / 55, 0), 1);
  const depth = description.skin ?? chance.one() ** 1.2;
  const skin = SKINS[Math.min(Math.floor(depth * SKINS.length), SKINS.length - 1)] as string;

  const worn = description.hair?.worn ?? wornBy(chance, frame, age, depth);
  const hue = description.hair?.colour ?? hairColour(chance, age, depth);
  const covered = worn === 'headscarf' || worn === 'turban';
  const [garment, second] = chance.pick(OUTFITS);
  const cloth = covered
    ? chance.pick(OUTFITS.filter(([first]) => first !== garment))[0]
    : undefined;
  const male = frame === 'male';
  const beard = description.beard ?? (male && gender !== 'other' ? beardOf(chance, age) : 'none');
  // A red moustache would look like lips.
  const colour = HAIR_COLOURS[hue === 'red' && beard === 'moustache' ? 'auburn' : hue];
  const wall = chance.pick(
    WALL_COLOURS.filter((each) => Math.abs(lightness(each) - lightness(cloth ?? colour)) > 0.13),
  );
  const round = chance.from(-1, 1);

  const person = {
    head: {
      skin,
      age,
      build: {
        cheeks: 1 + 0.05 * round + 0.02 * years,
        jaw: (male ? 1.06 : 0.97) + 0.07 * round + 0.03 * years,
        chin: (male ? 1.3 : 1) + chance.from(-0.24, 0.34),
        length: (male ? 1.06 : 1) + chance.from(-0.06, 0.09),
      },
      eyes: {
        iris: IRISES[description.eyes ?? irisOf(chance, depth)],
        size: (male ? 0.82 : 0.93) - 0.14 * years + chance.from(-0.07, 0.07),
        slant: chance.from(-1.4, 2),
        lashes: !male,
        lids: chance.pick([1, 1, 1, 0.9, 0.8]),
        rim: depth > 0.6 ? mix(skin, '#FFE2C4', 0.3) : undefined,
      },
      brows: {
        colour: covered ? '#3A2A28' : browOf(colour, skin),
        weight: (male ? 1.4 : 0.9) + chance.from(-0.2, 0.35),
      },
      nose: chance.weigh<Nose>(
        male
          ? { hook: 1, long: 3, broad: depth > 0.5 ? 4 : 1.4, pointed: 2, bent: 3 }
          : { hook: 3, button: 3, long: 1.4, broad: depth > 0.5 ? 3 : 0.7, pointed: 2, bent: 1 },
      ),
      lips: !male && chance.one() < 0.3 ? { line: mix('#B8323F', skin, 0.18) } : {},
      freckles: depth < 0.5 && chance.one() < 0.28,
      hair: { colour, cloth, worn, accent: chance.pick(OUTFITS)[0] },
      beard,
      glasses: {
        kind: description.glasses ?? glassesOf(chance, age),
        frame: chance.pick(['#F2B84B', '#2E2A36', '#C9584A', '#6B4A36', '#E8ECF2', '#3F6E8C']),
      },
      touch: chance.weigh<Touch>({
        none: 6,
        earring: male ? 0.6 : 2,
        hoop: male ? 0.2 : 2,
        mole: 1.4,
        scar: 0.5,
        studs: 0.7,
        plaster: 0.25,
      }),
      ears: description.ears ?? 'none',
    },
    mood:
      description.mood ??
      chance.weigh<Mood>({
        happy: 5,
        neutral: 3,
        smirk: 3,
        excited: 2,
        smug: 1,
        thinking: 0.6,
        laugh: 1,
        deadpan: 0.4,
      }),
    lean: chance.from(-5, 6),
    turned: chance.one() < 0.4,
    clothes: {
      kind:
        description.clothes?.kind ??
        (worn === 'headscarf'
          ? chance.pick(['tee', 'blazer', 'dungarees', 'cloak'] as const)
          : garmentOf(chance, age)),
      pattern: chance.weigh<Pattern>({ plain: 5, stripes: 1.4, dots: 1, yoke: 1 }),
      colour: description.clothes?.colour ?? garment,
      second,
      broad: (male ? 1.12 : 0.98) + chance.from(-0.06, 0.08),
    },
    wall: {
      kind: chance.weigh<Wall>({ squares: 4, disc: 2, leaves: 2, lights: 2, window: 2, shelf: 2 }),
      colour: wall,
    },
  };
  // Drawn last, so that the choices above don't change for existing seeds.
  const { clothes } = person;
  const [near, far] = [chance.pick(SOCKS), chance.pick(SOCKS)];
  const legwear = {
    trousers: clothes.kind === 'dungarees' ? clothes.colour : chance.pick(TROUSERS),
    skirt: !male && chance.one() < 0.4 ? chance.pick(OUTFITS)[0] : undefined,
    socks: { near, far },
    boots: chance.pick(BOOTS),
  };
  return { ...person, legwear, pose: chance.pick(Object.values(AT_REST)) };
}

function wornBy(chance: Chance, frame: 'female' | 'male', age: number, depth: number): HairdoName {
  const weights = { ...WORN[frame] };
  const scale = (names: readonly HairdoName[], by: number) => {
    for (const name of names) weights[name] = (weights[name] ?? 0) * by;
  };
  scale(['afro', 'locs', 'braids', 'curlyShort'], depth > 0.55 ? 2.4 : 0.3);
  scale(['straight', 'fringe', 'windswept', 'sidePart', 'curtains'], depth > 0.75 ? 0.3 : 1);
  if (age > 45) {
    scale(['twoBuns', 'plaits', 'fringe', 'beanie', 'windswept'], 0.25);
    if (frame === 'male') Object.assign(weights, { wreath: 4, bald: 3, sidePart: 5 });
    else scale(['bun', 'pixie', 'curlyShort', 'bob'], 2.4);
  }
  return chance.weigh(weights);
}

function hairColour(chance: Chance, age: number, depth: number): HairColour {
  if (chance.one() < (age - 42) / 26) return chance.pick(['grey', 'silver', 'white'] as const);
  if (age < 40 && chance.one() < 0.12)
    return chance.pick(['pink', 'blue', 'teal', 'purple', 'green', 'red'] as const);
  if (depth > 0.6) return chance.pick(['black', 'black', 'darkbrown'] as const);
  if (depth > 0.35)
    return chance.pick(['black', 'darkbrown', 'brown', 'darkbrown', 'chestnut'] as const);
  return chance.pick([
    'black',
    'darkbrown',
    'brown',
    'chestnut',
    'auburn',
    'ginger',
    'blond',
    'blond',
    'ash',
    'platinum',
  ] as const);
}

const irisOf = (chance: Chance, depth: number): Iris =>
  depth > 0.45
    ? chance.pick(['brown', 'dark', 'brown', 'amber', 'hazel'] as const)
    : chance.pick(['brown', 'hazel', 'green', 'blue', 'blue', 'grey', 'brown'] as const);

const beardOf = (chance: Chance, age: number): Beard =>
  chance.weigh<keyof typeof BEARDS>({
    none: age < 24 ? 8 : 4,
    stubble: 2,
    short: 2.4,
    full: age > 30 ? 2.4 : 0.6,
    goatee: 1,
    moustache: age > 28 ? 1.6 : 0.4,
  });

const glassesOf = (chance: Chance, age: number): Glasses =>
  chance.one() < 0.2 + (age - 18) / 130
    ? chance.weigh<Glasses>({ round: 3, square: 3, cat: 1, half: age > 55 ? 3 : 0 })
    : 'none';

const garmentOf = (chance: Chance, age: number): Garment =>
  chance.weigh<Garment>({
    turtleneck: 2,
    tee: age < 45 ? 2 : 0.6,
    hoodie: age < 40 ? 2.4 : 0.3,
    shirt: 2.4,
    blazer: age > 26 ? 2 : 0.6,
    scarf: 1.8,
    dungarees: 1.2,
    vneck: 2,
    wrap: 0.8,
    cloak: 0.5,
  });

/** Returns the colour of the brows. They are darker than fair hair, and must show on dark skin. */
const browOf = (hair: string, skin: string) => {
  const brow =
    lightness(hair) > 0.45 ? times(hair, [0.7, 0.6, 0.58]) : times(hair, [0.8, 0.74, 0.76]);
  return Math.abs(lightness(brow) - lightness(skin)) < 0.08 ? times(skin, [0.42, 0.36, 0.4]) : brow;
};
