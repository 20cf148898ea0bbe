/*
 * Defines three shelves: wall planks, a bookcase and a leaning ladder. Each pairs its drawn cards
 * with surface lines and with blocks that mark the wall or floor it takes up. Both sides are
 * mostly computed from the same constants, so that the drawing and the usable surfaces move
 * together. Where a y is written out twice, it has to be changed in both places.
 */
import { box, polygon } from '../../kit/curve';
import { type Card, post, wood } from '../card';
import type { Piece } from '../piece';
import { hiddenFloor } from '../placing';

const [LEFT, RIGHT] = [1482, 1958];

/** Draws a shelf board, with a bracket under each end. */
const plank = (y: number): Card[] => [
  ...[LEFT + 56, RIGHT - 76].flatMap((x) => [
    post(polygon([x, y + 22], [x + 18, y + 22], [x + 18, y + 72], [x + 10, y + 78], [x, y + 72]), {
      colour: '#8a5a38',
      height: 12,
    }),
  ]),
  wood(polygon([LEFT + 10, y - 9], [RIGHT - 10, y - 9], [RIGHT, y + 4], [LEFT, y + 4]), {
    colour: '#c79862',
    form: 0.74,
    height: 30,
  }),
  wood(box(LEFT, y + 3, RIGHT - LEFT, 22, 2), { colour: '#a87448', form: 0.5, height: 30 }),
];

/**
 * The heights 554 and 736 appear in surfaceLines, blocks and cards and must stay equal. Each line
 * runs through the plank's top face, which spans 545 to 558 for the first. The block reaches 80
 * below to take in the brackets, which end at 78.
 */
const planks: Piece = {
  id: 'plank_shelf',
  name: 'Plank shelf',
  slot: 'shelf',
  box: [1440, 520, 570, 330],
  wobble: 0.7,
  shadow: 20,
  sunlit: true,
  surfaceLines: [
    [LEFT + 12, 554, RIGHT - 12, 554],
    [LEFT + 12, 736, RIGHT - 12, 736],
  ],
  blocks: {
    wall: [554, 736].map((y) => [
      [LEFT, y - 10],
      [RIGHT, y - 10],
      [RIGHT, y + 80],
      [LEFT, y + 80],
    ]),
  },
  cards: [...plank(554), ...plank(736)],
};

const CASE = { left: 1500, right: 1900, top: 470, foot: 1046 };
/**
 * Heights that get both a drawn board and a surface line. The bottom board at 1024 is added to the
 * cards alone, so it has no line.
 */
const BOARDS = [610, 752, 894];
/**
 * The width between the two side posts of 20: 400 - 40 = 360.
 */
const inner = CASE.right - CASE.left - 40;

const bookcase: Piece = {
  id: 'bookcase',
  name: 'Bookcase',
  slot: 'shelf',
  box: [1440, 430, 530, 650],
  wobble: 0.8,
  shadow: 16,
  feet: [[1700, 1042, 216, 16]],
  surfaceLines: [CASE.top, ...BOARDS].map((y) => [CASE.left + 24, y, CASE.right - 24, y]),
  blocks: {
    wall: [
      [
        [CASE.left, CASE.top],
        [CASE.right, CASE.top],
        [CASE.right, 1000],
        [CASE.left, 1000],
      ],
    ],
    floor: [hiddenFloor(CASE.left, CASE.right, CASE.foot + 10)],
  },
  cards: [
    wood(box(CASE.left, CASE.top, CASE.right - CASE.left, CASE.foot - CASE.top), {
      colour: '#8a5a38',
      form: 0.4,
      height: 4,
    }),
    ...[...BOARDS, 1024].map((y) =>
      wood(box(CASE.left + 20, y, inner, 16), { colour: '#b9854f', form: 0.6, height: 16 }),
    ),
    ...[CASE.left, CASE.right - 20].map((x) =>
      post(box(x, CASE.top, 20, CASE.foot - CASE.top), { colour: '#a87448', height: 26 }),
    ),
    wood(box(CASE.left - 10, CASE.top - 4, CASE.right - CASE.left + 20, 22, 3), {
      colour: '#b9854f',
      form: 0.62,
      height: 28,
    }),
  ],
};

/** A ladder that leans on the wall. Lower boards are wider and deeper. */
const LADDER = { x: 1700, top: 440, foot: 1062 };
/**
 * Half the ladder's width at height y, growing evenly from 118 at the top to 210 at the foot. At y
 * 751, halfway down, it gives 164. Nothing limits y, so a value below the foot goes past 210.
 */
const half = (y: number) => 118 + ((y - LADDER.top) / (LADDER.foot - LADDER.top)) * 92;
/**
 * Must stay in order from top to bottom, because `ladder` drops the lowest by taking the first
 * three.
 */
const steps = [
  { y: 524, deep: 10 },
  { y: 664, deep: 15 },
  { y: 812, deep: 21 },
  { y: 964, deep: 27 },
];
const rails = [-1, 1].map((side) => {
  // A positive `by` moves away from the middle on either side. On the right rail, 9 at the top
  // gives 1700 + 118 + 9 = 1827.
  const at = (y: number, by: number) => [LADDER.x + side * (half(y) + by), y] as const;
  const { top, foot } = LADDER;
  // The rail widens from 18 at the top to 26 at the foot, so it seems nearer there.
  return post(polygon(at(top, -9), at(top, 9), at(foot, 13), at(foot, -13)), {
    colour: side < 0 ? '#b07a4c' : '#a06c42',
    height: 26,
    form: 0.54,
  });
});

const ladder: Piece = {
  id: 'ladder_shelf',
  name: 'Ladder shelf',
  slot: 'shelf',
  box: [1440, 400, 530, 690],
  wobble: 0.7,
  shadow: 20,
  feet: [-1, 1].map((side) => [LADDER.x + side * 210, 1060, 40, 9] as const),
  // Omit the lowest one, which a chair hides.
  surfaceLines: steps
    .slice(0, 3)
    .map(({ y }) => [LADDER.x - half(y) + 20, y, LADDER.x + half(y) - 20, y]),
  blocks: {
    wall: [
      [
        [LADDER.x - 118, LADDER.top],
        [LADDER.x + 118, LADDER.top],
        [LADDER.x + 200, 1000],
        [LADDER.x - 200, 1000],
      ],
    ],
    floor: [hiddenFloor(LADDER.x - 222, LADDER.x + 222, LADDER.foot + 8)],
  },
  cards: [
    ...rails,
    ...steps.flatMap(({ y, deep }) => {
      // The front edge is 12 wider at each end than the back one, which gives the board
      // perspective. At y 524 the half widths are about 122 and 134.
      const [back, front] = [half(y) - 8, half(y) + 4];
      const { x } = LADDER;
      // The top face, then the front edge, which starts 1 higher than the face ends so that no
      // seam shows.
      return [
        wood(
          polygon(
            [x - back, y - deep * 0.6],
            [x + back, y - deep * 0.6],
            [x + front, y + deep * 0.4],
            [x - front, y + deep * 0.4],
          ),
          {
            colour: '#d0a26c',
            form: 0.74,
            height: 30,
          },
        ),
        wood(box(x - front, y + deep * 0.4 - 1, 2 * front, 17, 2), {
          colour: '#b07a4c',
          form: 0.48,
          height: 30,
        }),
      ];
    }),
  ],
};

export const shelves: Piece[] = [planks, ladder, bookcase];
