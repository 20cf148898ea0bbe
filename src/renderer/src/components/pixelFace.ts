import { DEFAULT_CHARACTER_UUIDS } from '#shared/builtIns';
import { fnv1a } from '#shared/fnv1a';

/** Five tones from dark to light, then a contrasting one. */
type Palette = readonly [string, string, string, string, string, string];

const PALETTES_LIGHT: readonly Palette[] = [
  ['#F2D9B6', '#D9B388', '#A36F4F', '#5C3F2E', '#2E1F18', '#A8C7E6'],
  ['#D6E8C9', '#A8C99A', '#688555', '#3F5236', '#1C2618', '#E8D6A8'],
  ['#E8D0E0', '#C996B6', '#8E5478', '#4F2E48', '#2A1828', '#F2E8C9'],
  ['#FFE0B0', '#D69A60', '#8B5A2B', '#3D2818', '#1A0F08', '#C9E0F2'],
  ['#C9E8E0', '#8FBFB3', '#4D7E73', '#2A4A45', '#172927', '#E8D9C9'],
  ['#E8C9C9', '#C97878', '#8B3A3A', '#4F1F1F', '#2A0F0F', '#C9D9E8'],
  ['#C9D6E8', '#9DB3CE', '#E6C9A8', '#5A6F92', '#3A4A66', '#1F2A40'],
  ['#F3D9B1', '#E0A56A', '#B86838', '#7A3E1E', '#3D1F0E', '#C9D6E8'],
];

const PALETTES_DARK: readonly Palette[] = [
  ['#3A2E22', '#594539', '#A8845E', '#D9B388', '#F0D5B0', '#7A8AA0'],
  ['#1C2618', '#3F5236', '#688555', '#A8C99A', '#D6E8C9', '#A89368'],
  ['#2A1828', '#4F2E48', '#8E5478', '#C996B6', '#E8D0E0', '#A89A78'],
  ['#1A1408', '#3D2818', '#8B5A2B', '#D69A60', '#FFE0B0', '#7A8FA0'],
  ['#0F1F1D', '#2A4A45', '#4D7E73', '#8FBFB3', '#C9E8E0', '#A89878'],
  ['#2A0F0F', '#4F1F1F', '#8B3A3A', '#C97878', '#E8C9C9', '#7A8AA0'],
  ['#1F2A40', '#3A4A66', '#5A6F92', '#9DB3CE', '#C9D6E8', '#5A4A38'],
  ['#3D1F0E', '#7A3E1E', '#B86838', '#E0A56A', '#F3D9B1', '#5A6F92'],
];

const SIZE = 12;
/** Extra rows above the head, for frames that are taller than wide. */
const WALL_ABOVE = 4;
/** The position of the eyes in a generated face, with the skin below them. */
export const EYES = { x: 4, y: WALL_ABOVE + 5, width: 4, height: 3 } as const;
const EYE_COLOR = '#0E0E0E';
const ROSE = '#C8503A';

/** Returns the palette of a companion. */
export const pickPalette = (seed: string, scheme: 'dark' | 'light'): Palette =>
  at(scheme === 'dark' ? PALETTES_DARK : PALETTES_LIGHT, fnv1a(seed));

function at<T>(list: readonly T[], index: number): T {
  return list[index % list.length] as T;
}

/** Returns a generator of numbers from 0 to 1. The same seed gives the same numbers. */
function numbersOf(seed: string): () => number {
  let state = fnv1a(seed) || 1;
  return () => {
    const a = Math.imul(state ^ (state >>> 15), 0x85ebca6b);
    const b = Math.imul(state ^ (state >>> 13), 0xc2b2ae35);
    state = (a ^ b) >>> 0;
    return state / 2 ** 32;
  };
}

/** Returns a companion's own pattern. It is symmetrical. */
export function generatePixelGrid(seed: string, palette: Palette): string[][] {
  const nextNumber = numbersOf(seed);
  const tone = (row: number) => {
    const [filled, shade] = [nextNumber(), nextNumber()];
    if (row < 7) return filled > 0.18 ? 1 + Math.floor(shade * 4) : 1;
    return filled > 0.25 ? 2 + Math.floor(shade * 3) : 1;
  };
  return Array.from({ length: SIZE }, (_, row) => {
    const half = Array.from({ length: SIZE / 2 }, (_, column) =>
      at(palette, row === SIZE - 1 || column === 0 ? 1 : tone(row)),
    );
    if (row === 3) half[4] = EYE_COLOR;
    return [...half, ...half.toReversed()];
  });
}

/*
 * Left halves of the shapes drawn over the pattern. s skin, E and e upper and lower eye, b cheek, m
 * mouth, n neck, h hair, c cloth, d its shade.
 */
const BUST = [
  '',
  '',
  '',
  '..ssss',
  '..ssss',
  '..ssEs',
  '..sses',
  '..sbss',
  '...ssm',
  '....nn',
  '..cccc',
  'cccccc',
];

const BOB = ['', '..hhhh', '.hhhhh', '.hh', '.h', '.h', '.h'];
const HEADS = [
  BOB,
  ['', '...hhh', '..hhhh', '..hhhh', '..h'],
  ['', '..hhhh', '.hhhhh', '.hhhhh', '.hh', '.h', '.h', '.h', '.hh', '.hhh'],
  ['...h.h', '..hhhh', '..hhhh', '..hh.h', '..h'],
  ['.hh', '.hhhhh', '..hhhh', '..hh', '..h'],
  ['....hh', '...hhh', '..hhhh', '..hh', '..h'],
  ['', '..hhhh', '.hhhhh', 'hhhhhh', 'hhh', 'hh', 'hh', '.h'],
  ['.h', '.hh', '.hhhhh', '..hhhh', '..h'],
  ['.....d', '..cccc', '.ccccc', '.ddddd', '.hh', '.h', '.h'],
];

interface FaceDesign {
  head: readonly string[];
  /** The colours of the background and of the patches on it. */
  wall: readonly [string, string];
  /** The colours for the letters of the drawing. */
  colours: Readonly<Record<string, string>>;
}

const blend = (a: string, b: string, share: number) =>
  `color-mix(in srgb, ${a}, ${b} ${Math.round(share * 100)}%)`;

/** Juk is the first companion whom users meet, so her face is designed by hand. */
const JUK_DESIGN: FaceDesign = {
  head: BOB,
  wall: ['#33426C', '#3E5084'],
  colours: {
    s: '#F4B285',
    E: '#53331F',
    e: '#53331F',
    b: '#F2A074',
    m: '#DC7F55',
    n: '#DB9468',
    h: '#5E3B2A',
    c: '#84B2FA',
    d: '#6A9AE6',
  },
};

function designOf(seed: string): FaceDesign {
  const nextNumber = numbersOf(`${seed} face`);
  const choose = <T>(...from: T[]) => at(from, Math.floor(nextNumber() * from.length));

  const family = fnv1a(seed);
  const palette = pickPalette(seed, 'dark');
  const neighbour = at(PALETTES_DARK, family + 1);
  const wool = at(PALETTES_DARK, family + choose(2, 3, 4, 5, 6));

  const head = choose(...HEADS);
  const skin = blend(palette[3], palette[4], choose(0.25, 0.7));
  const eye = blend(palette[0], '#000', 0.3);
  return {
    head,
    wall: [blend(palette[1], palette[2], 0.2), blend(palette[1], palette[2], 0.36)],
    colours: {
      s: skin,
      E: choose(eye, eye, eye, skin),
      e: eye,
      b: choose(skin, blend(skin, ROSE, 0.25)),
      m: blend(skin, ROSE, 0.5),
      n: blend(skin, palette[2], 0.3),
      h: choose(palette[0], neighbour[0], neighbour[1]),
      c: wool[3],
      d: blend(wool[3], wool[2], 0.5),
    },
  };
}

/** Draws the portrait of a companion without a picture, as rows of colours. */
export function drawFace(seed: string): string[][] {
  const isJuk = seed.startsWith(DEFAULT_CHARACTER_UUIDS.juk);
  const { head, wall, colours } = isJuk ? JUK_DESIGN : designOf(seed);
  const [plain, patch] = wall;
  const pattern = generatePixelGrid(seed, [plain, plain, plain, patch, patch, plain]);
  return Array.from({ length: WALL_ABOVE + SIZE }, (_, i) => {
    const row = i - WALL_ABOVE;
    return at(pattern, row + SIZE).map((behind, column) => {
      const x = Math.min(column, SIZE - 1 - column);
      return colours[head[row]?.[x] ?? ''] ?? colours[BUST[row]?.[x] ?? ''] ?? behind;
    });
  });
}
