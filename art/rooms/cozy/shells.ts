/*
 * Defines the room's shells: wall, floor, skirting, window and, except in the plain room, a roof
 * and tie beam. Helpers return cards or fold paths, and each shell lists them from back to front,
 * so their order decides what covers what. Both sides of a roof come from the same code, mirrored
 * about the middle of a canvas 2560 wide. Random variation is drawn from named sources while the
 * module loads.
 */
import { chanceOf } from '../../kit/chance';
import { mix } from '../../kit/colour';
import { box, ellipse, open, polygon } from '../../kit/curve';
import { type Card, dent, paper, post, ridge, wood } from '../card';
import { floorBoards } from '../floor';
import type { Piece } from '../piece';
import { CANVAS, FLOOR } from '../stage';
import { SILL, SLOPE, WINDOW } from './stage';
import { WINDOW_BLOCKS, WINDOW_HOLE, windowCards } from './window';

/** Colours that differ enough for the program to offer all of them. */
const WALL_TINTS = ['#e3e2d0', '#c4d6d6', '#ecc9ae', '#b9cbae', '#c9bcd9', '#f1dda4', '#aebfd0'];
/**
 * The y where the wall ends and the skirting starts. The pattern plane and the plaster strokes
 * stop here too. FLOOR must be more than 12 below it, or the lower skirting box has no height.
 */
const SKIRTING = 985;

/**
 * Asks for defaultTint because, unlike the other fields here, it has no shared default. Fields are
 * spread last, so a shell can replace swatches, patterns or wobble.
 */
const shell = (
  fields: Pick<Piece, 'id' | 'name' | 'cards' | 'defaultTint'> & Partial<Piece>,
): Piece => ({
  slot: 'shell',
  box: CANVAS,
  sunlit: true,
  wobble: 1,
  swatches: WALL_TINTS,
  patternSurface: 'walls',
  planes: [
    {
      quad: [
        [0, 0],
        [2560, 0],
        [2560, SKIRTING],
        [0, SKIRTING],
      ],
    },
  ],
  // The sill between the curtain and the companion.
  surfaceLines: [[640, SILL.y, 1110, SILL.y]],
  blocks: WINDOW_BLOCKS,
  glass: WINDOW,
  ...fields,
});

/** Draws the back wall, with a hole for the window. */
const backWall = (more: Partial<Card> = {}) =>
  paper(polygon([0, 0], [2560, 0], [2560, FLOOR], [0, FLOOR]) + WINDOW_HOLE, {
    tint: true,
    height: 0,
    form: 0.6,
    ...more,
  });

const skirting = (colour: string) => [
  wood(box(0, SKIRTING, 2560, 12), { colour: mix(colour, '#ffffff', 0.16), form: 0.66, height: 8 }),
  wood(box(0, SKIRTING + 12, 2560, FLOOR - SKIRTING - 12), { colour, form: 0.46, height: 8 }),
];

/** Draws the joints between horizontal boards. */
function boardJoints(step: number): string {
  const chance = chanceOf('wall');
  // Rounds up, so the last row reaches FLOOR even when it isn't a multiple of step.
  const rows = Array.from({ length: Math.ceil(FLOOR / step) }, (_, i) => i * step);
  return rows
    .map((y) => {
      // Three separate ranges keep the joints in a row at least 200 apart, as between 800 and
      // 1000.
      const ends = [chance.from(100, 800), chance.from(1000, 1500), chance.from(1700, 2400)];
      const joints = ends.map((x) => `M${x} ${y}v${step}`).join('');
      return dent(`M0 ${y}H2560${joints}`, 3, 0.42);
    })
    .join('');
}

/**
 * The colours of a timber roof, handed to both of its sides.
 */
interface Roof {
  /** The lightest and darkest colour of the boards. */
  boards: readonly [string, string];
  /**
   * Also fills the ground behind the boards, and is mixed with a lighter colour for the strip
   * along the beam.
   */
  beam: string;
}
const TIMBER: Roof = { boards: ['#dcb88c', '#c79862'], beam: '#7c5234' };

/** Draws one side of the roof, mirrored for the other. */
function roof(side: 1 | -1, { boards: [light, deep], beam: dark }: Roof): Card[] {
  // Mirrors for the right side: 100 becomes 2460. Points must pass through this once, so the
  // offsets below are worked out for the left side and mirrored last.
  const x = (at: number) => (side === 1 ? at : 2560 - at);
  const corner = (at: number, y: number) => [x(at), y] as const;
  const { top, foot } = SLOPE;
  // The way from foot to top, which `beam` uses to lengthen itself.
  const run = [top[0] - foot[0], top[1] - foot[1]] as const;
  const chance = chanceOf('roof');
  const boards = Array.from({ length: 9 }, (_, i) => {
    // Boards repeat every 112 but are 109 wide: the first covers 0 to 109 and the second starts at
    // 112. The dark ground shows through the gaps of 3.
    const [from, to] = [i * 112, (i + 1) * 112 - 3];
    const edge = (by: number) => [corner(top[0] - by, top[1]), corner(foot[0] - by, foot[1])];
    const [a, b] = edge(from);
    const [c, d] = edge(to);
    // The corners go a, b, d, c to walk round the board. In the order a, b, c, d the outline would
    // cross itself.
    return wood(polygon(a as never, b as never, d as never, c as never), {
      colour: mix(light, deep, chance.from(0.1, 0.9)),
      form: 0.46 + (side === 1 ? 0 : 0.06) + chance.from(-0.04, 0.04),
      height: 0,
    });
  });
  // Draws a strip along the slope between two horizontal offsets, where positive ones lie towards
  // the middle of the room. Both ends run a tenth of the slope's length past top and foot. The
  // upper y leaves out top[1], so the strip follows the slope when the top is at y 0.
  const beam = (from: number, to: number, colour: string, form: number, height: number) =>
    wood(
      polygon(
        corner(top[0] + from + run[0] * 0.1, run[1] * 0.1),
        corner(top[0] + to + run[0] * 0.1, run[1] * 0.1),
        corner(foot[0] + to - run[0] * 0.1, foot[1] - run[1] * 0.1),
        corner(foot[0] + from - run[0] * 0.1, foot[1] - run[1] * 0.1),
      ),
      { colour, form, height },
    );
  const ground = wood(polygon(corner(0, 0), corner(...top), corner(...foot)), {
    colour: dark,
    form: 0.3,
    height: 0,
  });
  // The ground must come first, or it would hide the boards. The two beams meet at offset -14 and
  // cover the boards' inner edge.
  return [
    ground,
    ...boards,
    beam(-14, 34, dark, 0.4, 30),
    beam(-30, -14, mix(dark, '#e0a868', 0.44), 0.62, 30),
  ];
}

/**
 * Symmetrical about x 1280, with pegs at 466 and 2094. The upper face ends at 174 and the lower
 * starts at 172, so no gap shows between them.
 */
const tieBeam: Card[] = [
  wood(box(390, 160, 1780, 14, 4), { colour: '#b9854f', form: 0.72, height: 38 }),
  wood(box(390, 172, 1780, 42, 4), { colour: '#9a6840', form: 'down', height: 38 }),
  ...[466, 2094].map((x) => wood(box(x - 7, 186, 14, 14, 7), { colour: '#5d3a28', height: 2 })),
];

/**
 * The distance from one log to the next. Logs are drawn 2 shorter than this, and the chinks behind
 * show through.
 */
const LOG = 66;
/** Logs across the wall, interrupted by the window. */
const logs = Array.from({ length: 16 }, (_, i) => WINDOW[1] - 4 + (i - 5) * LOG).flatMap((y) => {
  const chance = chanceOf(`log ${y}`);
  const [left, right] = [WINDOW[0] - 4, WINDOW[0] + WINDOW[2] + 4];
  // True when the log's span overlaps the window's. Log 5 starts 4 above the window and is split.
  // Log 4 starts 70 above, so its span ends 4 short of the window and it stays whole.
  const beside = y + LOG > WINDOW[1] && y < WINDOW[1] + WINDOW[3];
  // Worked out once per log, so both halves of a split log carry the same fold paths.
  const knots = [0, 1, 2]
    .map(() => ellipse(chance.from(0, 2560), y + chance.from(20, 46), 7, 4))
    .map((knot) => dent(knot, 3, 0.3))
    .join('');
  // Gives two boxes that stop 4 short of the window on either side, or one across the full width.
  return (beside ? [[0, left] as const, [right, 2560] as const] : [[0, 2560] as const]).map(
    ([from, to]) =>
      wood(box(from, y, to - from, LOG - 2, 0), {
        tint: true,
        form: 'down',
        height: 0,
        folds:
          ridge(`M${from} ${y + 14}H${to}`, 14, 0.22) +
          dent(`M${from} ${y + LOG - 4}H${to}`, 8, 0.4) +
          knots,
      }),
  );
});
/** Moss and clay between the logs. */
const chinks = backWall({ colour: '#6b4a34', tint: false, form: 0.3 });

/** Marks of a trowel. */
const trowel = chanceOf('plaster');
/**
 * Scatters 46 strokes, each 186 wide, with middles above the skirting. Every stroke takes its x,
 * its y and then the dent or ridge choice from the same source, so an extra draw would change the
 * strokes after it.
 */
const plaster = Array.from({ length: 46 }, () => {
  const [x, y] = [trowel.from(0, 2560), trowel.from(0, SKIRTING)];
  const stroke = open(`${x - 90},${y + 18} ${x},${y - 14} ${x + 96},${y + 6}`);
  return trowel.one() < 0.5 ? dent(stroke, 34, 0.05) : ridge(stroke, 34, 0.08);
}).join('');

/** A plastered slope between dark rafters. */
function plasterRoof(side: 1 | -1): Card[] {
  const x = (at: number) => (side === 1 ? at : 2560 - at);
  const { top, foot } = SLOPE;
  // Fills the whole triangle with the tint, so this slope takes the wall's colour, where `roof`
  // covers it with boards in fixed colours.
  const plane = paper(polygon([x(0), 0], [x(top[0]), top[1]], [x(foot[0]), foot[1]]), {
    tint: true,
    form: side === 1 ? 0.44 : 0.52,
    height: 0,
  });
  const beam = (from: number, to: number, colour: string, form: number) =>
    wood(
      polygon(
        [x(top[0] + from), top[1]],
        [x(top[0] + to), top[1]],
        [x(foot[0] + to), foot[1]],
        [x(foot[0] + from), foot[1]],
      ),
      { colour, form, height: 26 },
    );
  // The plane goes first, under the rafters. Each rafter is 44 wide with a lighter strip of 12 on
  // its inner side: the first covers -230 to -186 and its strip ends at -174.
  return [
    plane,
    ...[-230, -490, -750].flatMap((at) => [
      beam(at, at + 44, '#8a5a38', 0.44),
      beam(at + 44, at + 56, '#b07a4c', 0.62),
    ]),
    beam(-14, 34, '#7c5234', 0.4),
    beam(-30, -14, '#a87448', 0.62),
  ];
}

/** The timber frame that shows in the plaster. */
const frame = [
  ...[236, 2324].map((x) => post(box(x - 19, 0, 38, SKIRTING), { colour: '#8a5a38' })),
  wood(box(0, 872, 2560, 34), { colour: '#946240', form: 0.54, height: 10 }),
].map((beam) => ({ ...beam, height: 10 }));

/**
 * The log wall puts its chinks before the logs, since they fill the wall behind. Roofs come after
 * the window, and the tie beam goes last, across both slopes.
 */
export const shells: Piece[] = [
  shell({
    id: 'timber_gable',
    name: 'Timber gable',
    defaultTint: '#e3e2d0',
    cards: [
      backWall({ folds: boardJoints(70), creased: true }),
      ...floorBoards('#d9b184', '#c79862'),
      ...skirting('#a87448'),
      ...windowCards('#f6efe2'),
      ...roof(1, TIMBER),
      ...roof(-1, TIMBER),
      ...tieBeam,
    ],
  }),
  shell({
    id: 'log_wall',
    name: 'Log wall',
    defaultTint: '#d8a872',
    swatches: ['#d8a872', '#b98a5e', '#a8754c', '#e6cfa8', '#b7b0a4', '#9aa58c'],
    patterns: [],
    wobble: 1.5,
    cards: [
      chinks,
      ...logs,
      ...floorBoards('#c99f70', '#b3824f'),
      ...skirting('#7c5234'),
      ...windowCards('#f6efe2'),
      ...roof(1, { boards: ['#b98a5c', '#a06c42'], beam: '#5f3d2a' }),
      ...roof(-1, { boards: ['#b98a5c', '#a06c42'], beam: '#5f3d2a' }),
      ...tieBeam,
    ],
  }),
  shell({
    id: 'plaster_attic',
    name: 'Plaster attic',
    defaultTint: '#f1e7d6',
    swatches: WALL_TINTS.slice(1),
    cards: [
      backWall({ folds: plaster }),
      ...frame,
      ...floorBoards('#e2c49c', '#d0a878'),
      ...skirting('#8a5a38'),
      ...windowCards('#f6efe2', '#b9854f'),
      ...plasterRoof(1),
      ...plasterRoof(-1),
      ...tieBeam,
    ],
  }),
  shell({
    id: 'blank_room',
    name: 'Plain room',
    defaultTint: '#ece6d8',
    cards: [
      backWall(),
      ...floorBoards('#e2c49c', '#d6b287'),
      ...skirting('#efe6d6'),
      ...windowCards('#f6efe2'),
    ],
  }),
];
