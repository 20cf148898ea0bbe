/** Skins from very light to very dark. */
export const SKINS = [
  '#FBDAC2',
  '#F8C8A4',
  '#F4B98F',
  '#EAAA7E',
  '#DB986C',
  '#C98A5C',
  '#B87A52',
  '#A46A47',
  '#90593C',
  '#7E4C35',
  '#6E412F',
  '#60392B',
] as const;

/**
 * The keys double as the type `HairColour`, so renaming one breaks code that uses the old name at
 * compile time.
 */
export const HAIR_COLOURS = {
  black: '#2B2530',
  darkbrown: '#43302A',
  brown: '#6E4530',
  chestnut: '#8A4A30',
  auburn: '#A34C2C',
  ginger: '#CF6E34',
  blond: '#DFAE62',
  ash: '#B79B7C',
  platinum: '#EBD9B4',
  grey: '#9C979E',
  silver: '#C6C4CF',
  white: '#ECE8EC',
  pink: '#E58BA8',
  blue: '#4C78B8',
  teal: '#3D8E8C',
  green: '#5E9262',
  purple: '#7D5AA6',
  red: '#B83A3A',
} as const;
export type HairColour = keyof typeof HAIR_COLOURS;

/**
 * As with hair, the names form a type, so a new entry here extends `Iris` by itself.
 */
export const IRISES = {
  brown: '#94552F',
  dark: '#6B3B24',
  amber: '#C9822E',
  hazel: '#9A7A38',
  green: '#4E9A68',
  blue: '#4583C4',
  grey: '#7E93A6',
  violet: '#8465BE',
  red: '#BE4444',
} as const;
export type Iris = keyof typeof IRISES;

export const WALL_COLOURS = [
  '#33426C',
  '#2F5D50',
  '#57396A',
  '#8C4A3C',
  '#C08A45',
  '#3C6B7B',
  '#75845A',
  '#B36D6A',
  '#CDAF84',
  '#5A6E96',
  '#8FA9A4',
  '#41404F',
] as const;

/** The colours of garments, each with its second colour. */
export const OUTFITS = [
  ['#86B2F7', '#FFF4DD'],
  ['#E0664F', '#FFE7C2'],
  ['#F0B548', '#3F5A7A'],
  ['#4E8C80', '#F3E3C3'],
  ['#7C5C9C', '#F2C14E'],
  ['#35486F', '#F4EDE0'],
  ['#EDE3D0', '#B4553F'],
  ['#B95068', '#FBE3DC'],
  ['#5F7F4E', '#F0DDAF'],
  ['#2F3340', '#D9E1EA'],
  ['#D98A5B', '#FFF1DC'],
  ['#9DB8C4', '#34506B'],
  ['#F0A8A0', '#6A3F4F'],
  ['#8B5A3C', '#F3D9B1'],
] as const;

/**
 * Order matters to code that takes the first match: "dark blue" fits the first two patterns, and
 * only their order makes it navy. The word boundaries keep "red" from matching inside longer words
 * such as "colored". The patterns have no flag for case, so text must be in lower case to match.
 */
export const CLOTH_COLOURS = [
  [/navy|dark blue|indigo/, '#35486F'],
  [/blue|denim/, '#86B2F7'],
  [/teal|turquoise/, '#3F8C80'],
  [/green|olive/, '#5F7F4E'],
  [/crimson|burgundy|maroon/, '#9A3B4B'],
  [/\bred\b|scarlet/, '#D9554A'],
  [/orange|rust/, '#E08547'],
  [/yellow|mustard|gold/, '#F0B548'],
  [/pink|rose/, '#F0A8A0'],
  [/purple|violet|lilac|lavender/, '#7C5C9C'],
  [/black|charcoal/, '#2F3340'],
  [/gr[ea]y|silver/, '#9DA6B2'],
  [/white|cream|ivory|beige/, '#EDE3D0'],
  [/brown|leather|tan/, '#8B5A3C'],
] as const;

/**
 * The built-in people repeat some of these colours as their own literals, here and in the two
 * lists below. Changing an entry doesn't recolour Zidu or Vido.
 */
export const TROUSERS = ['#46578E', '#3B3B58', '#5B4A5E', '#4A5A50', '#6B5240', '#39424E'] as const;
export const BOOTS = ['#F7BD4A', '#8C5A3C', '#E9E4F2', '#C4574A', '#3F5A7A', '#4E6B52'] as const;
export const SOCKS = ['#E0664F', '#FFF4DD', '#EFB349', '#86B2F7', '#43A886'] as const;
