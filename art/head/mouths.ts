/*
 * Draws mouths for moods and speech, and picks the shape for a sound. Closed mouths are single
 * strokes in the colour of the lips, and open ones go through opened, which fills an outline with
 * tongue and teeth. The keys of MOUTHS form the type Mouth, by which the folds, the speech sounds
 * and their drooping variants refer to a shape. For a speaking face, the result of speaking is
 * such a key and can be looked up in MOUTHS.
 */
import { closed } from '../kit/curve';
import { fill, inside, shape, strokes } from '../kit/paint';

export interface Lips {
  line: string;
  /**
   * Matters to open mouths alone, as the stroked ones read nothing but the line colour.
   */
  fang?: boolean;
}

const INSIDE = '#7A2430';
const TONGUE = '#EE7F72';
const TEETH = '#FFFDF6';

/**
 * Teeth and tongue are optional, as small mouths such as uu show just the dark inside.
 */
interface Open {
  outline: string;
  teeth?: string;
  tongue?: string;
}

/**
 * The order inside is tongue, teeth, fang, so the teeth cover the tongue where they meet and the
 * fang lies over both.
 */
function opened({ line, fang }: Lips, { outline, teeth, tongue }: Open): string {
  // Kept for a second use: the fang has one fixed place for all mouths and is cut to this outline.
  // In uu, which ends near x -3, the fang at x 8 to 22 falls outside and does not show.
  const mouth = closed(outline);
  return shape(mouth, INSIDE, {
    line: 3.6,
    lineColour: line,
    round: 0,
    on:
      (tongue ? fill(closed(tongue), TONGUE) : '') +
      (teeth ? fill(closed(teeth), TEETH) : '') +
      (fang ? inside(mouth, fill(closed('8,68! 15,70 22,66! 15,84!'), TEETH)) : ''),
  });
}

/**
 * Checked with satisfies instead of being given a type, which keeps the exact keys for Mouth.
 * Coordinates are those of the head, so a shape moved here must still fit its folds and, for open
 * mouths, its teeth and tongue.
 */
export const MOUTHS = {
  smile: ({ line }) => strokes(line, '-45,74,2 -32,83,5 -10,85,6.4 10,74,5 21,60,2'),
  calm: ({ line }) => strokes(line, '-38,76,2 -26,81,4.6 -8,81,5 8,73,1.8'),
  softSmile: ({ line }) => strokes(line, '-42,73,2 -30,80,5 -10,82,6 7,76,5 17,66,2'),
  smirk: ({ line }) => strokes(line, '-36,79,2 -18,82,5 4,76,5 20,63,2'),
  grin: (lips) =>
    opened(lips, {
      outline: '-46,70! -26,75 -2,73 22,60! 18,84 -2,99 -24,98 -40,86',
      teeth: '-50,66 -26,72 -2,70 26,54 24,72 0,83 -24,85 -48,78',
      tongue: '-32,100 -22,90 -6,89 8,96 -4,106',
    }),
  laugh: (lips) =>
    opened(lips, {
      outline: '-50,66! -28,71 -2,69 26,56! 23,84 2,104 -24,103 -43,86',
      teeth: '-54,62 -28,68 -2,66 30,50 28,68 2,79 -24,81 -52,74',
      tongue: '-36,106 -24,92 -4,90 12,98 -4,112',
    }),
  talk: (lips) =>
    opened(lips, {
      outline: '-42,71! -24,75 -4,74 17,64! 14,86 -4,98 -22,97 -36,86',
      teeth: '-46,66 -24,72 -4,71 20,60 18,72 -2,80 -22,82 -44,77',
      tongue: '-28,98 -18,90 -6,90 6,96 -4,104',
    }),
  oh: (lips) =>
    opened(lips, {
      outline: '-30,80 -22,70 -8,69 2,77 0,90 -12,97 -25,92',
      tongue: '-26,98 -14,89 -2,95 -8,104',
    }),
  scream: (lips) =>
    opened(lips, {
      outline: '-38,84 -32,66 -12,58 8,64 15,82 6,99 -14,105 -32,99',
      teeth: '-28,62 -12,66 6,62 4,72 -12,75 -27,72',
      tongue: '-30,104 -22,92 -8,92 4,98 -8,112',
    }),
  slack: ({ line }) => strokes(line, '-29,80,2 -15,84,4.6 0,79,2'),
  flat: ({ line }) => strokes(line, '-36,80,2.4 -14,80,5 8,77,2.4'),
  pressed: ({ line }) => strokes(line, '-32,78,2 -20,76,4.6 -6,79,4.6 6,74,2'),
  frown: ({ line }) => strokes(line, '-37,90,2 -25,80,5 -6,77,5.4 10,86,2'),
  pout: ({ line }) => strokes(line, '-26,80,2 -16,75,5 -8,78,4 0,74,4.6 6,79,1.6'),
  wobble: ({ line }) => strokes(line, '-36,80,2 -27,76,4 -17,81,4.4 -7,76,4.4 2,80,4 9,75,2'),
  aa: (lips) =>
    opened(lips, {
      outline: '-36,72 -14,69 8,69 10,82 0,98 -18,100 -33,90',
      teeth: '-38,66 -14,72 12,64 8,75 -14,79 -34,77',
      tongue: '-28,101 -14,90 2,97 -8,106',
    }),
  ii: (lips) =>
    opened(lips, {
      outline: '-42,74 -16,74 14,68 12,80 -10,87 -34,85',
      teeth: '-44,70 -16,72 18,62 14,78 -12,83 -40,82',
    }),
  uu: (lips) => opened(lips, { outline: '-23,80 -14,75 -4,78 -3,86 -13,90 -22,87' }),
  ee: (lips) =>
    opened(lips, {
      outline: '-40,73 -16,72 12,67 10,84 -8,92 -30,89',
      teeth: '-42,68 -16,71 16,61 12,75 -12,80 -38,78',
      tongue: '-26,94 -14,87 2,90 -8,98',
    }),
  oo: (lips) =>
    opened(lips, {
      outline: '-29,81 -20,71 -8,70 1,78 -1,91 -13,97 -25,92',
    }),
  // In the low shapes, the corners hang below the middle of the upper edge: here they are at y 92
  // and 89, with the middle at 71. In aa, the upper edge stays nearly level, from y 72 to 69.
  lowAa: (lips) =>
    opened(lips, {
      outline: '-33,92! -26,78 -10,71 5,76 12,89! 4,99 -10,102 -25,100',
      teeth: '-30,72 -10,68 8,72 6,80 -9,77 -24,82',
      tongue: '-24,103 -12,93 2,100 -10,108',
    }),
  lowIi: (lips) =>
    opened(lips, {
      outline: '-36,92! -24,80 -8,76 13,88! 2,91 -10,90 -24,92',
      teeth: '-34,86 -24,76 -8,72 10,82 2,87 -10,86 -24,88',
    }),
  lowEe: (lips) =>
    opened(lips, {
      outline: '-34,92! -25,79 -9,74 12,88! 2,95 -10,96 -24,96',
      teeth: '-32,76 -10,70 10,80 4,83 -9,80 -24,84',
    }),
} satisfies Record<string, (lips: Lips) => string>;
export type Mouth = keyof typeof MOUTHS;

/** The folds beside and below a smile. */
const FOLDS: Partial<Record<Mouth, readonly string[]>> = {
  smile: ['15,57,1.4 23,58,3.2 26,65,1', '-20,97,0.8 -10,99,2.4 0,96,0.8'],
  softSmile: ['-18,94,0.8 -9,96,2.6 1,93,0.8'],
  smirk: ['15,60,1.4 22,60,3 25,66,1'],
  grin: ['17,56,1.4 25,56,3.2 28,63,1'],
  pout: ['-18,89,1 -10,91,3 -1,88,1'],
};
/**
 * Mouths without an entry pass no lines. headLayers skips the folds when a beard surrounds the
 * mouth.
 */
export const drawFolds = (mouth: Mouth, colour: string) => strokes(colour, ...(FOLDS[mouth] ?? []));

export const VISEMES = ['aa', 'ii', 'uu', 'ee', 'oo'] as const satisfies Mouth[];
/**
 * Sounds that have a drooping shape. The rounded uu and oo have none, so speaking falls back to
 * the sound itself: at rest in a frown, aa becomes lowAa but uu stays uu.
 */
const LOW: Partial<Record<Mouth, Mouth>> = { aa: 'lowAa', ii: 'lowIi', ee: 'lowEe' };
/**
 * Resting mouths that select the low shapes. With any other, such as smile, speaking returns the
 * sound's mouth unchanged.
 */
const CHEERLESS: readonly Mouth[] = ['frown', 'pout', 'wobble', 'flat'];

/** Returns the mouth for a speech sound. If the corners droop at rest, they do while speaking. */
export const speaking = (viseme: Mouth, atRest: Mouth): Mouth =>
  (CHEERLESS.includes(atRest) && LOW[viseme]) || viseme;
