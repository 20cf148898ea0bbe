import { z } from 'zod';

// A companion's appearance on a farm, in the terms of the game's character creator.

/** The game's options by number. Models aren't offered those without a description. */
type Legend = Readonly<Record<number, string>>;

const without = (...ids: number[]): Legend => Object.fromEntries(ids.map((id) => [id, '']));

const HAIR: Readonly<Record<string, Legend>> = {
  short: {
    ...without(1, 5, 7, 8, 9, 13, 108),
    0: 'short, messy, swept to one side',
    11: 'buzz cut',
    52: 'bald',
  },
  'chin to shoulder length': {
    ...without(6, 17, 27, 38, 40, 48, 107),
    3: 'big round afro',
    47: 'plain straight shoulder-length',
  },
  'long, worn loose': {
    ...without(24, 26, 39, 101, 102, 105, 110, 115, 118, 120),
    100: 'long and straight with full bangs',
  },
  'tied up (ponytail, buns, braids, twin tails)': {
    ...without(16, 21, 22, 28, 30, 33, 34, 35, 37, 103),
    12: 'long low ponytail down the back',
    104: 'one long braid down the back',
  },
};

const SKIN: Legend = {
  0: 'light peach',
  1: 'tan',
  2: 'light tan',
  3: 'fair',
  4: 'medium brown',
  5: 'brown',
  6: 'deep warm brown',
  7: 'golden tan',
  8: 'olive brown',
  9: 'fair with a pink cast',
  10: 'pale, cool and greyish',
  11: 'warm tan',
  12: 'pale ivory',
  13: 'rosy pink',
  14: 'dark brown, the darkest natural tone',
  15: 'tan with a red cast',
  16: 'blue (non-human)',
  17: 'green (non-human)',
  18: 'red (non-human)',
  19: 'purple (non-human)',
  20: 'golden yellow (non-human)',
  21: 'grey-white (non-human, undead, stone, robot)',
  22: 'very fair, warm',
  23: 'very fair, the lightest natural tone',
};

const from = (first: number, last: number) =>
  Array.from({ length: last - first + 1 }, (_, i) => first + i);

const SHIRTS: Legend = {
  // biome-ignore format: a table
  ...without(
    ...from(1000, 1030), ...from(1032, 1041),
    1043, 1044, 1045, 1046, 1048, 1049, 1051, 1053, 1058, 1059, 1061, 1062, 1069, 1070, 1073,
    1080, 1082, 1084, 1085, 1087, 1090, 1097, 1098, 1100, 1101, 1108, 1109, 1110, 1111,
  ),
  1000: 'blue overalls over a red shirt',
  1005: 'plain light blue shirt',
  1019: 'white sailor shirt with a navy collar',
  1039: 'retro rainbow striped shirt',
  1084: 'plain black shirt',
  1085: 'red jacket',
  1111: 'olive green button shirt',
};

const PANTS: Legend = { 0: 'long pants', 1: 'shorts', 2: 'long skirt', 3: 'short skirt' };

const ACCESSORIES: Legend = {
  [-1]: 'none',
  0: 'full beard',
  1: 'mustache',
  3: 'goatee',
  5: 'big bushy beard',
  6: 'gold earrings',
  7: 'green earrings',
  8: 'glasses with blue lenses',
  9: 'red lipstick',
  10: 'round glasses',
  13: 'brown-framed tinted glasses',
  15: 'dark sunglasses',
  16: 'blue neckerchief',
};

const ALL_HAIR: Legend = Object.assign({}, ...Object.values(HAIR));

const among = (legend: Legend) =>
  z.int().refine((id) => legend[id] !== undefined, 'not in the legend');
const Color = z
  .string()
  .regex(/^#[0-9a-f]{6}$/i)
  .toLowerCase();

export const StardewAppearanceSchema = z.object({
  gender: z.enum(['female', 'male']),
  skin: among(SKIN),
  hair: among(ALL_HAIR),
  hairColor: Color,
  eyeColor: Color,
  shirt: among(SHIRTS),
  pants: among(PANTS),
  pantsColor: Color,
  accessory: among(ACCESSORIES),
});
export type StardewAppearance = z.infer<typeof StardewAppearanceSchema>;

/** Also the mod's default. */
export const STARDEW_DEFAULT_APPEARANCE: StardewAppearance = {
  gender: 'female',
  skin: 0,
  hair: 47,
  hairColor: '#7a4a2a',
  eyeColor: '#5a3a1e',
  shirt: 1005,
  pants: 0,
  pantsColor: '#2e55b7',
  accessory: -1,
};

/**
 * Replaces invalid fields of a model's answer with the defaults. `salvaged` is the number of valid
 * ones.
 */
export function coerceStardewAppearance(input: object): {
  appearance: StardewAppearance;
  salvaged: number;
} {
  const values: Readonly<Record<string, unknown>> = { ...input };
  let salvaged = 0;
  const entries = Object.entries(StardewAppearanceSchema.shape).map(([field, schema]) => {
    const value = values[field];
    const word = typeof value === 'string' ? value.trim().toLowerCase() : value;
    const isNumber = typeof word === 'string' && /^-?\d+$/.test(word);
    const { success, data } = schema.safeParse(isNumber ? Number(word) : word);
    if (success) salvaged++;
    return [field, success ? data : STARDEW_DEFAULT_APPEARANCE[field as keyof StardewAppearance]];
  });
  return { appearance: Object.fromEntries(entries), salvaged };
}

const rowsOf = (legend: Legend, indent: string) =>
  Object.entries(legend)
    .filter(([, look]) => look)
    .map(([id, look]) => `${indent}${id} = ${look}`);

/** Returns the options that a model can choose from. */
export function renderStardewAppearanceMenu(): string {
  return [
    'HAIR (field "hair"), grouped by length:',
    ...Object.entries(HAIR).flatMap(([group, rows]) => [`  ${group}:`, ...rowsOf(rows, '    ')]),
    '',
    'SKIN (field "skin"):',
    ...rowsOf(SKIN, '  '),
    '',
    'TOP (field "shirt"):',
    ...rowsOf(SHIRTS, '  '),
    '',
    'BOTTOM (field "pants", dyed with pantsColor):',
    ...rowsOf(PANTS, '  '),
    '',
    'FACE ACCESSORY (field "accessory"):',
    ...rowsOf(ACCESSORIES, '  '),
    '',
    'COLORS (fields "hairColor", "eyeColor", "pantsColor"): any #rrggbb.',
  ].join('\n');
}

export function describeStardewAppearance(look: StardewAppearance): string {
  const named = (field: string, id: number, legend: Legend) =>
    `${field} ${id} (${legend[id] || '?'})`;
  return [
    look.gender,
    named('skin', look.skin, SKIN),
    `${named('hair', look.hair, ALL_HAIR)} ${look.hairColor}`,
    `eyes ${look.eyeColor}`,
    named('shirt', look.shirt, SHIRTS),
    `${named('pants', look.pants, PANTS)} ${look.pantsColor}`,
    named('accessory', look.accessory, ACCESSORIES),
  ].join(', ');
}
