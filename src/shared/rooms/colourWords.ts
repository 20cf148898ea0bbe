import { hexToRgb, lightOf, rgbToHsl } from './colour';

/** Names of colours. If two are equally near, the first counts. */
const COLOUR_WORDS = [
  ['white', '#f6f3ec'],
  ['cream', '#eee4cf'],
  ['beige', '#d8c6a6'],
  ['tan', '#c2a27a'],
  ['brown', '#7a5638'],
  ['peach', '#f0c4a8'],
  ['coral', '#e8836b'],
  ['terracotta', '#bd6b4e'],
  ['rust', '#a5502e'],
  ['red', '#c8383c'],
  ['burgundy', '#7d2a3c'],
  ['pink', '#e8a6b4'],
  ['dusty rose', '#c99594'],
  ['hot pink', '#f05fa8'],
  ['mauve', '#a07a96'],
  ['plum', '#6a3d5e'],
  ['lavender', '#b8a8d8'],
  ['purple', '#7a52a8'],
  ['navy', '#2f3a5e'],
  ['slate blue', '#6b82a0'],
  ['blue', '#4a78c8'],
  ['sky blue', '#9cc4ff'],
  ['teal', '#2f7f84'],
  ['turquoise', '#3cd6e6'],
  ['mint', '#8fdcb4'],
  ['sage', '#a7b591'],
  ['olive', '#7f875c'],
  ['green', '#4f9a5a'],
  ['forest green', '#3f5a3c'],
  ['mustard', '#d3a64d'],
  ['yellow', '#f2d65c'],
  ['orange', '#f08a3c'],
  ['gray', '#9a9ca2'],
  ['charcoal', '#3b3e48'],
  ['black', '#1b1d24'],
  // Strong colours are far from the usual ones with the same name.
  ['blue', '#2a3ce0'],
  ['purple', '#800080'],
  ['magenta', '#ee00bb'],
  // Pale colours would otherwise count as gray, white or cream, and light gray as lavender.
  ['blue', '#9cb8d2'],
  ['blue', '#b8d0d8'],
  ['blue', '#c9def6'],
  ['slate blue', '#aebfd0'],
  ['teal', '#84b2b4'],
  ['green', '#d6efc6'],
  ['lavender', '#cbc5da'],
  ['gray', '#c0c0c0'],
] as const;

export const COLOUR_NAMES: readonly string[] = [...new Set(COLOUR_WORDS.map(([word]) => word))];

/** Where each hue ends, in degrees. */
const HUES = [
  ['red', 15],
  ['orange', 45],
  ['yellow', 70],
  ['green', 160],
  ['teal', 200],
  ['blue', 255],
  ['purple', 290],
  ['pink', 345],
] as const;
/** How far a colour's hue may be from that of its name. */
const SAME_HUE = 25;
/** From this saturation on, the hue is obvious. */
const STRONG = 0.35;

type Lab = [lightness: number, greenToRed: number, blueToYellow: number];

/** Returns the colour in CIE L*a*b* for daylight, where distances match what people see. */
function labOf(colour: string): Lab {
  const [r, g, b] = lightOf(colour);
  const f = (t: number) => (t > 0.008856 ? Math.cbrt(t) : 7.787 * t + 16 / 116);
  const x = f((0.4124 * r + 0.3576 * g + 0.1805 * b) / 0.95047);
  const y = f(0.2126 * r + 0.7152 * g + 0.0722 * b);
  const z = f((0.0193 * r + 0.1192 * g + 0.9505 * b) / 1.08883);
  return [116 * y - 16, 500 * (x - y), 200 * (y - z)];
}

/** Returns the hue in degrees, and how strong it is. */
function hueOf(colour: string) {
  const rgb = hexToRgb(colour) ?? [0, 0, 0];
  return { hue: 360 * rgbToHsl(rgb)[0], strength: (Math.max(...rgb) - Math.min(...rgb)) / 255 };
}

const NAMED = COLOUR_WORDS.map(([word, colour]) => ({
  word,
  lab: labOf(colour),
  ...hueOf(colour),
}));

/** Returns the name of a colour; `undefined` for an invalid one. */
export function tintName(colour?: string | null): string | undefined {
  if (!colour || !hexToRgb(colour)) return undefined;
  const [l, a, b] = labOf(colour);
  const distances = NAMED.map(({ lab }) => Math.hypot(lab[0] - l, lab[1] - a, lab[2] - b));
  const nearest = NAMED[distances.indexOf(Math.min(...distances))];
  const { hue, strength } = hueOf(colour);
  const apart = Math.abs(hue - (nearest?.hue ?? 0));
  if (strength < STRONG || Math.min(apart, 360 - apart) <= SAME_HUE) return nearest?.word;
  return HUES.find(([, end]) => hue < end)?.[0] ?? 'red';
}

/** Returns a different word for each colour of a palette. */
export function paletteWords(palette: readonly string[]): { colour: string; word: string }[] {
  const named = palette.map((colour) => ({ colour, word: tintName(colour) ?? colour }));
  return named.map(({ colour, word }) => {
    const alike = named
      .filter((other) => other.word === word)
      .sort((one, other) => labOf(other.colour)[0] - labOf(one.colour)[0]);
    const at = alike.findIndex((other) => other.colour === colour);
    if (alike.length === 1) return { colour, word };
    if (at === 0) return { colour, word: `light ${word}` };
    if (at === alike.length - 1) return { colour, word: `dark ${word}` };
    return { colour, word: at === 1 ? word : `${word} ${at}` };
  });
}
