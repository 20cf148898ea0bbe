/*
 * Draws the two desk chairs and the sofa bed from layers of cloth and hard parts. The chairs share
 * their settings through chair and are measured from X, while the sofa is measured from its outer
 * edges in SOFA. In each piece the cards run from back to front, so the order decides which part
 * hides the joints of another. The planes and soft tops repeat the position of the drawn cushions
 * in numbers of their own, so they must be moved along with the cards.
 */
import { box, closed, ellipse, open, polygon } from '../../kit/curve';
import { type Card, cloth, dent, paper, ridge } from '../card';
import { corners, facing, type Piece } from '../piece';
import { FRONT_FLOOR, hiddenFloor, softTop } from '../placing';
import { BLACK, DARK } from './screens';

/**
 * The middle of both chairs. The soft tops below use canvas numbers instead, so they don't follow
 * a change here.
 */
const X = 1630;
const TINTS = ['#e0654c', '#5fa9ae', '#8a70c4', '#e3b25c', '#e6e1ea', '#6f86b8'];

/**
 * Fields are spread last, so a chair can replace any default, as the egg chair does with its tint.
 * The box runs from 1400 to 1860 across and 780 to 1360 down, which leaves room around the
 * drawings.
 */
const chair = (fields: Pick<Piece, 'id' | 'name' | 'cards'> & Partial<Piece>): Piece => ({
  slot: 'chair',
  box: [X - 230, 780, 460, 580],
  shadow: 10,
  wobble: 1,
  patternSurface: 'cushions',
  patternScale: 0.5,
  defaultTint: '#e0654c',
  swatches: TINTS,
  feet: [[X, 1310, 150, 24]],
  surfaceAreas: FRONT_FLOOR,
  blocks: {
    floor: [hiddenFloor(X - 166, X + 166, 1334)],
    wall: [corners([X - 130, 820, 260, 180])],
  },
  ...fields,
});

/**
 * Soft dark parts. The colour is DARK, not BLACK, and the extra fields win over the defaults.
 */
const black = (path: string, more: Partial<Card> = {}) =>
  cloth(path, { colour: DARK, height: 12, ...more });
/**
 * Hard parts, in BLACK unless the caller gives another colour.
 */
const steel = (path: string, more: Partial<Card> = {}) =>
  paper(path, { colour: BLACK, height: 8, ...more });

/** The foot of an office chair: five arms on wheels. */
const star: Card[] = [
  [-104, 1296],
  [104, 1296],
  [-62, 1318],
  [62, 1318],
  [0, 1326],
].flatMap(([dx = 0, y = 0]) => [
  steel(ellipse(X + dx, y, 11, 12), { form: 'ball' }),
  steel(polygon([X - 9, 1262], [X + 9, 1262], [X + dx + 7, y - 9], [X + dx - 7, y - 9]), {
    colour: DARK,
  }),
]);

/**
 * Draws one armrest, on the left for -1 and on the right for 1: a post, a bracket towards the seat
 * and a pad that covers the top of the post.
 */
const arm = (side: 1 | -1): Card[] => {
  // The post's middle, at 1514 on the left and 1746 on the right.
  const x = X + side * 116;
  // A box starts at its left edge, so the bracket takes the smaller of its two ends. On the right
  // it runs from 1696 to 1746, and on the left from 1514 to 1564.
  return [
    steel(box(x - 7, 1080, 14, 84), { form: 'cylinder' }),
    steel(box(Math.min(x, x - side * 50), 1152, 50, 12, 3)),
    cloth(box(x - 17, 1062, 34, 24, 10), { colour: DARK, form: 'down', height: 18 }),
  ];
};

/**
 * The seat comes last, because it hides the lower end of the backrest at 1136, the inner ends of
 * the brackets and the top of the column. The four seams of the tinted panel are 52 apart, sag by
 * 8 in the middle and run past its sides, so they reach the edge at every height. Only that panel
 * and the middle of the seat take the tint.
 */
const racer = chair({
  id: 'racer_chair',
  name: 'Racer chair',
  surfaceTops: [
    softTop({ back: [1560, 1700, 1134], front: [1552, 1708, 1152], below: 1190, sink: 6 }),
  ],
  planes: [facing([X - 60, 880, 120, 248]), facing([X - 66, 1126, 132, 70], [34, 30])],
  cards: [
    ...star,
    steel(box(X - 10, 1176, 20, 96), { form: 'cylinder' }),
    black(
      closed(
        `${X - 74},1136! ${X - 98},1050 ${X - 90},960 ${X - 66},910 ${X - 62},858 ${X - 34},820 ${X},814 ${X + 34},820 ${X + 62},858 ${X + 66},910 ${X + 90},960 ${X + 98},1050 ${X + 74},1136!`,
      ),
      {
        height: 14,
        folds:
          dent(open(`${X - 54},900 ${X - 60},1000 ${X - 50},1130`), 12, 0.5) +
          dent(open(`${X + 54},900 ${X + 60},1000 ${X + 50},1130`), 12, 0.5) +
          ridge(open(`${X - 86},1040 ${X - 80},960 ${X - 58},912 ${X - 54},862`), 10, 0.3),
      },
    ),
    cloth(
      closed(
        `${X - 46},1136! ${X - 56},1040 ${X - 46},950 ${X - 36},884! ${X + 36},884! ${X + 46},950 ${X + 56},1040 ${X + 46},1136!`,
      ),
      {
        tint: true,
        height: 6,
        creased: true,
        folds: [936, 988, 1040, 1092]
          .map((y) => dent(open(`${X - 60},${y} ${X},${y + 8} ${X + 60},${y}`), 6, 0.34))
          .join(''),
      },
    ),
    black(box(X - 40, 862, 80, 36, 14), {
      form: 'down',
      height: 10,
      folds: ridge(open(`${X - 28},872 ${X},868 ${X + 28},872`), 6, 0.3),
    }),
    ...arm(-1),
    ...arm(1),
    black(
      closed(
        `${X - 100},1134 ${X - 60},1122 ${X},1126 ${X + 60},1122 ${X + 100},1134 ${X + 104},1166 ${X + 70},1186 ${X},1190 ${X - 70},1186 ${X - 104},1166`,
      ),
      { form: 'down', height: 16 },
    ),
    cloth(
      closed(
        `${X - 58},1134! ${X},1130 ${X + 58},1134! ${X + 62},1164 ${X + 48},1186! ${X},1190 ${X - 48},1186! ${X - 62},1164`,
      ),
      { tint: true, form: 'down', height: 4 },
    ),
  ],
});

/**
 * The pale shell and its foot keep their colours, while the lining, the pillow and the seat
 * cushion take the tint. The shell reaches down to 1226 and hides the top of the stem at 1200. The
 * pillow is drawn down to 1080, but its plane stops at 1048, where the plane of the seat cushion
 * in front of it begins.
 */
const egg = chair({
  id: 'egg_chair',
  name: 'Egg chair',
  surfaceTops: [
    softTop({
      back: [1540, 1720, 1066],
      front: [1530, 1730, 1090],
      below: 1160,
      ends: [1480, 1782, 1000],
    }),
  ],
  planes: [
    facing([X - 140, 840, 280, 340]),
    facing([X - 78, 936, 156, 112], [40, 20]),
    facing([X - 112, 1048, 224, 112], [70, 90]),
  ],
  defaultTint: '#5fa9ae',
  cards: [
    paper(ellipse(X, 1308, 104, 19), { colour: '#b9b2c6', form: 'down', height: 6 }),
    paper(
      closed(
        `${X - 12},1200! ${X + 12},1200! ${X + 16},1270 ${X + 50},1304! ${X - 50},1304! ${X - 16},1270`,
      ),
      {
        colour: '#c9c2d4',
        form: 'cylinder',
        height: 8,
      },
    ),
    paper(
      closed(
        `${X},820 ${X + 112},868 ${X + 158},1010 ${X + 128},1160 ${X},1226 ${X - 128},1160 ${X - 158},1010 ${X - 112},868`,
      ),
      { colour: '#f3eff4', form: 'ball', height: 16 },
    ),
    cloth(
      closed(
        `${X},850 ${X + 90},892 ${X + 128},1010 ${X + 106},1120 ${X},1166 ${X - 106},1120 ${X - 128},1010 ${X - 90},892`,
      ),
      {
        tint: true,
        form: 0.34,
        height: 0,
        folds:
          dent(open(`${X - 116},960 ${X - 76},884 ${X},858 ${X + 80},884`), 34, 0.5) +
          ridge(open(`${X + 60},930 ${X + 96},1010 ${X + 84},1080`), 26, 0.2),
      },
    ),
    cloth(
      closed(
        `${X - 74},1010 ${X - 60},954 ${X},940 ${X + 60},954 ${X + 74},1010 ${X + 60},1066 ${X},1080 ${X - 60},1066`,
      ),
      {
        tint: true,
        height: 10,
        folds: ridge(open(`${X - 40},976 ${X},950 ${X + 30},962`), 14, 0.4),
      },
    ),
    cloth(
      closed(
        `${X - 108},1072 ${X - 60},1052 ${X},1058 ${X + 60},1052 ${X + 108},1072 ${X + 98},1122 ${X + 50},1150 ${X},1156 ${X - 50},1150 ${X - 98},1122`,
      ),
      {
        tint: true,
        form: 'down',
        height: 14,
        folds: ridge(open(`${X - 84},1078 ${X},1070 ${X + 84},1078`), 12, 0.4),
      },
    ),
  ],
});

export const chairs: Piece[] = [racer, egg];

/**
 * The outer edges of the arms and the height where the legs end.
 */
const SOFA = { left: 452, right: 1058, foot: 1234 };
/**
 * The seam between the two halves, at 755. The cushions on the right start one unit after it and
 * those on the left end one unit before it.
 */
const middle = (SOFA.left + SOFA.right) / 2;

/**
 * Draws an arm of the sofa, on the left for -1 and on the right for 1, from one outline for both
 * sides.
 */
const sofaArm = (side: 1 | -1): Card => {
  const edge = side === 1 ? SOFA.right : SOFA.left;
  // Measures inwards from the outer edge, which mirrors the outline. A distance of 78 gives 530 on
  // the left and 980 on the right.
  const x = (by: number) => edge - side * by;
  return cloth(
    closed(
      `${x(4)},1010 ${x(20)},982 ${x(48)},978 ${x(74)},996 ${x(78)},1030 ${x(74)},1100 ${x(74)},1212! ${x(6)},1212! ${x(6)},1100`,
    ),
    {
      tint: true,
      height: 28,
      folds: ridge(open(`${x(14)},1008 ${x(42)},992 ${x(66)},1010`), 12, 0.45),
    },
  );
};

/**
 * Draws a back cushion that bulges 12 units at the top, from 912 at the corners to 900 in the
 * middle. The heights are fixed, and only the place and width vary. The width of 234 makes the
 * pair run from 520 to 754 and from 756 to 990, the same distance from both arms.
 */
const backCushion = (left: number, width: number) =>
  cloth(
    closed(
      `${left + 6},912 ${left + width / 2},900 ${left + width - 6},912 ${left + width - 2},1000 ${left + width - 6},1092 ${left + 6},1092 ${left + 2},1000`,
    ),
    {
      tint: true,
      height: 12,
      folds:
        ridge(open(`${left + 18},926 ${left + width / 2},914 ${left + width - 20},926`), 14, 0.4) +
        dent(
          open(`${left + 30},1070 ${left + width / 2},1052 ${left + width - 30},1070`),
          16,
          0.24,
        ),
    },
  );

/**
 * Draws a seat cushion with its top at about 1066 to 1076. That is above the lower edge of the
 * back cushions at 1092, so this card has to come after them to hide it.
 */
const seatCushion = (left: number, width: number) =>
  cloth(
    closed(
      `${left + 4},1076 ${left + width / 2},1066 ${left + width - 4},1076 ${left + width},1106 ${left + width - 4},1142 ${left + width / 2},1148 ${left + 4},1142 ${left},1106`,
    ),
    {
      tint: true,
      form: 'down',
      height: 14,
      folds: ridge(
        open(`${left + 14},1086 ${left + width / 2},1076 ${left + width - 14},1086`),
        12,
        0.5,
      ),
    },
  );

/**
 * Legs and back come first, then the back cushions, the lower half, the seat cushions and the
 * arms. The arms reach inwards to 530 and 980 and so cover the ends of the seat cushions at 518
 * and 992. The planes follow the same parts: back, seat, lower half, left arm and right arm. The
 * loose cushion lies over the left arm's inner edge and has a fixed colour, so it stands out
 * against any tint.
 */
const sofa: Piece = {
  id: 'sofa_bed',
  name: 'Sofa bed',
  slot: 'bed',
  box: [400, 850, 720, 440],
  shadow: 12,
  patternSurface: 'bedding',
  patternScale: 0.7,
  defaultTint: '#7d7cae',
  swatches: ['#7d7cae', '#5fa9ae', '#d98a78', '#d9b26a', '#c9c2d4', '#6d8f86'],
  feet: [[middle, 1232, 310, 28]],
  surfaceTops: [
    softTop({
      back: [540, 976, 1076],
      front: [534, 980, 1096],
      below: 1150,
      ends: [460, 1054, 990],
    }),
  ],
  planes: [
    facing([SOFA.left - 16, 870, 640, 196]),
    facing([SOFA.left + 66, 1064, 474, 84], [37, 60]),
    facing([SOFA.left + 66, 1148, 474, 70], [11, 150]),
    facing([SOFA.left - 12, 970, 90, 250], [90, 30]),
    facing([SOFA.right - 78, 970, 90, 250], [140, 30]),
  ],
  blocks: {
    floor: [hiddenFloor(SOFA.left, SOFA.right, SOFA.foot + 6)],
    wall: [corners([SOFA.left, 890, SOFA.right - SOFA.left, 110])],
  },
  cards: [
    ...[SOFA.left + 22, SOFA.right - 46].map((x) =>
      paper(polygon([x, 1206], [x + 24, 1206], [x + 18, SOFA.foot], [x + 6, SOFA.foot]), {
        colour: BLACK,
        height: 8,
      }),
    ),
    cloth(
      closed(
        `${SOFA.left + 40},1100! ${SOFA.left + 36},920 ${SOFA.left + 70},890 ${middle},880 ${SOFA.right - 70},890 ${SOFA.right - 36},920 ${SOFA.right - 40},1100!`,
      ),
      { tint: true, height: 8, form: 0.5 },
    ),
    backCushion(SOFA.left + 68, 234),
    backCushion(middle + 1, 234),
    // The lower half, which pulls out into a bed.
    cloth(box(SOFA.left + 66, 1136, SOFA.right - SOFA.left - 132, 78, 5), {
      tint: true,
      form: 'down',
      height: 8,
      creased: true,
      folds:
        dent(`M${SOFA.left + 60} 1146H${SOFA.right - 60}`, 12, 0.5) +
        dent(`M${SOFA.left + 60} 1180H${SOFA.right - 60}`, 4, 0.5),
    }),
    paper(box(middle - 34, 1190, 68, 9, 4), { colour: DARK, height: 4 }),
    seatCushion(SOFA.left + 66, 236),
    seatCushion(middle + 1, 236),
    sofaArm(-1),
    sofaArm(1),
    // A cushion in the corner.
    cloth(
      closed(
        `${SOFA.left + 84},1004 ${SOFA.left + 116},984 ${SOFA.left + 176},996 ${SOFA.left + 190},1040 ${SOFA.left + 176},1080 ${SOFA.left + 120},1088 ${SOFA.left + 82},1074 ${SOFA.left + 78},1040`,
      ),
      {
        colour: '#f2c878',
        height: 12,
        folds: ridge(
          open(`${SOFA.left + 96},1008 ${SOFA.left + 130},998 ${SOFA.left + 166},1008`),
          8,
          0.4,
        ),
      },
    ),
  ],
};

export const beds: Piece[] = [sofa];
