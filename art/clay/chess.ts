/*
 * Sets up a chess position as a scene. Each piece function builds its solids at the origin from a
 * wood, and `chess` walks through PIECES and moves each result to the middle of its square.
 * Squares are 1 wide, the board's top lies at y = 0, and ranks run away from the viewer, towards
 * negative z.
 */
import type { SmallWorld } from './picture';
import { ball, box, placed, type Solid, turned } from './solids';

/**
 * The outlines of the pieces all start with these points, so their next point must be higher than
 * 0.22. The widest radius, 0.37, leaves room inside a square.
 */
const FOOT = [
  [0.36, 0],
  [0.37, 0.1],
  [0.3, 0.17],
  [0.29, 0.22],
] as const;

/**
 * `Wood` is taken from this object. With `as const` here its type would allow just these values,
 * and BLACK would no longer fit.
 */
const WHITE = { paint: '#EFE4CF', gloss: 0.5 };
const BLACK = { paint: '#5A2F1E', gloss: 0.7 };
type Wood = typeof WHITE;

const pawn = (wood: Wood): Solid[] => [
  turned([0, 0, 0], [...FOOT, [0.15, 0.42], [0.12, 0.66], [0.21, 0.72], [0.12, 0.79]], wood),
  ball([0, 0.92, 0], 0.21, wood),
];
const rook = (wood: Wood): Solid[] => [
  turned([0, 0, 0], [...FOOT, [0.21, 0.45], [0.19, 0.85], [0.3, 0.95], [0.3, 1.2]], wood),
];
/**
 * The parts overlap to leave no gap: the outline ends at 1.14, the egg spans 1.08 to 1.62, and the
 * small ball starts at 1.6.
 */
const bishop = (wood: Wood): Solid[] => [
  turned([0, 0, 0], [...FOOT, [0.16, 0.5], [0.12, 1], [0.24, 1.06], [0.12, 1.14]], wood),
  ball([0, 1.35, 0], [0.19, 0.27, 0.19], wood),
  ball([0, 1.66, 0], 0.06, wood),
];
const queen = (wood: Wood): Solid[] => [
  turned(
    [0, 0, 0],
    [...FOOT, [0.17, 0.55], [0.13, 1.15], [0.25, 1.22], [0.15, 1.3], [0.27, 1.7], [0.2, 1.74]],
    wood,
  ),
  ball([0, 1.84, 0], 0.11, wood),
];
const king = (wood: Wood): Solid[] => [
  turned(
    [0, 0, 0],
    [...FOOT, [0.19, 0.6], [0.14, 1.25], [0.27, 1.33], [0.16, 1.41], [0.25, 1.8], [0.1, 1.9]],
    wood,
  ),
  box([0, 2.1, 0], [0.05, 0.2, 0.05], wood),
  box([0, 2.13, 0], [0.15, 0.05, 0.05], wood),
];

const GREEN = ['#E9DFC9', '#356150'] as const;

/** How the board stands in the middle of a game: the square, and who is on it. */
const PIECES: readonly [number, number, (wood: Wood) => Solid[], Wood][] = [
  [1, 1, king, WHITE],
  [3, 0, rook, WHITE],
  [0, 2, pawn, WHITE],
  [2, 1, pawn, WHITE],
  [3, 3, pawn, WHITE],
  [4, 2, bishop, WHITE],
  [5, 1, pawn, WHITE],
  [4, 4, pawn, BLACK],
  [2, 4, queen, BLACK],
  [6, 5, pawn, BLACK],
  [5, 6, king, BLACK],
  [3, 6, pawn, BLACK],
  [1, 6, pawn, BLACK],
  [6, 7, rook, BLACK],
  [3, 7, bishop, BLACK],
  [0, 7, rook, BLACK],
];

export const chess: SmallWorld = {
  things: [
    box([4, -0.15, -4], [4, 0.15, 4], {
      // The board isn't moved by `placed`, so these are scene coordinates. At (0.5, -0.5) the sum
      // is 0 - 1 + 100 = 99, which is odd and gives the dark colour. The 100 is even and leaves
      // the pattern as it is.
      paint: (x, _, z) => GREEN[(Math.floor(x) + Math.floor(z) + 100) % 2 ? 1 : 0],
      gloss: 0.15,
    }),
    box([4, -0.22, -4], [4.45, 0.18, 4.45], { paint: '#4A2818', gloss: 0.3 }),
    box([4, -1.4, -4], [30, 1, 30], '#6E4226'),
    ...PIECES.flatMap(([file, rank, piece, wood]) =>
      placed([file + 0.5, 0, -rank - 0.5], 0, piece(wood)),
    ),
  ],
  camera: { from: [-1.3, 2.6, 2.2], to: [3.1, 0.35, -3.1], width: 0.95 },
  lamp: { at: [-4, 8, -1], colour: '#FFDDB0', strength: 3.2, reach: 9 },
  air: { above: '#9FA8C8', below: '#8A5A3C', strength: 0.4 },
  back: ['#1B120D', '#1B120D'],
  sight: 13,
};
