/*
 * Builds the two room shells, one with panels and wooden slats and one of brick. The helper shell
 * adds the settings that both share, such as the window and the wall's plane, and each shell lists
 * its cards from the ceiling to the window. That order matters: skirting and cove are drawn over
 * the edges of the wall, so wall patterns can run past them.
 */
import { chanceOf } from '../../kit/chance';
import { mix } from '../../kit/colour';
import { box, polygon } from '../../kit/curve';
import { type Card, dent, paper, post } from '../card';
import { floorBoards } from '../floor';
import { corners, type Piece } from '../piece';
import { CANVAS, FLOOR, VANISHING } from '../stage';
import { CEILING, SILL, SKIRTING, WINDOW, WINDOW_BLOCKS, WINDOW_HOLE, windowCards } from './stage';

/**
 * The plane covers the wall from the ceiling at 236 to the skirting at 985. The window's blocks
 * and glass come from the stage, so both shells must draw their window there.
 */
const shell = (
  fields: Pick<Piece, 'id' | 'name' | 'cards' | 'defaultTint' | 'swatches'>,
): Piece => ({
  slot: 'shell',
  box: CANVAS,
  sunlit: true,
  wobble: 0.7,
  patternSurface: 'walls',
  planes: [
    {
      quad: corners([0, CEILING, 2560, SKIRTING - CEILING]),
    },
  ],
  // The sill, as far as the companion doesn't hide it.
  surfaceLines: [[SILL.left + 14, SILL.y, 1110, SILL.y]],
  blocks: WINDOW_BLOCKS,
  glass: WINDOW,
  ...fields,
});

/**
 * The window's outline is joined to the wall's path, which leaves an opening in the same card. The
 * wall goes on down to the floor, behind the skirting.
 */
const wall = (folds: string, more: Partial<Card> = {}) =>
  paper(polygon([0, CEILING], [2560, CEILING], [2560, FLOOR], [0, FLOOR]) + WINDOW_HOLE, {
    tint: true,
    height: 0,
    form: 0.6,
    creased: true,
    folds,
    ...more,
  });

/** Draws the ceiling, with joints that run to the vanishing point. */
function ceiling(colour: string, joints: number): Card[] {
  // Follows the line from the vanishing point through x on the ceiling's lower edge up to the top
  // of the canvas. If the vanishing point were at a height of 708, an offset of 100 would grow to
  // 150.
  const at = (x: number) =>
    VANISHING.x + ((x - VANISHING.x) * VANISHING.y) / (VANISHING.y - CEILING);
  const lines = Array.from({ length: Math.ceil(2560 / joints) }, (_, i) => {
    // Counts from 1280 left of the vanishing point. With joints of 320 there are eight lines, and
    // the fifth is upright.
    const x = VANISHING.x + (i - 1280 / joints) * joints;
    return dent(`M${x} ${CEILING}L${at(x)} 0`, 3, 0.4);
  });
  // The cross joint at 118 is half of the ceiling's 236. It is a number of its own and doesn't
  // follow CEILING.
  return [
    paper(box(0, 0, 2560, CEILING), {
      colour,
      form: 0.44,
      height: 0,
      creased: true,
      folds: lines.join('') + dent(`M0 118H2560`, 3, 0.3),
    }),
  ];
}

/**
 * Two bands from 222 to 250, over the line where the ceiling meets the wall.
 */
const cove = (colour: string): Card[] => [
  paper(box(0, CEILING - 14, 2560, 10), {
    colour: mix(colour, '#ffffff', 0.3),
    form: 0.7,
    height: 14,
  }),
  paper(box(0, CEILING - 4, 2560, 18), { colour, form: 0.5, height: 14 }),
];

const skirting = (colour: string): Card[] => [
  paper(box(0, SKIRTING, 2560, 10), { colour: mix(colour, '#ffffff', 0.3), form: 0.7, height: 8 }),
  paper(box(0, SKIRTING + 10, 2560, FLOOR - SKIRTING - 10), { colour, form: 0.46, height: 8 }),
];

/**
 * A slat of 18 in a step of 27 leaves a gap of 9.
 */
const SLATS = { from: 1508, step: 27, width: 18 };

/** Draws a wall of narrow wooden slats with dark gaps. */
function slats(): Card[] {
  // The dark backing comes first and shows through the gaps. It ends at the canvas edge: 1502 +
  // 1058 = 2560. The 39 slats start at 1508, and the last one ends at 2552.
  const chance = chanceOf('slats');
  const { from, step, width } = SLATS;
  const [top, tall] = [CEILING + 14, SKIRTING - CEILING - 14];
  return [
    paper(box(from - 6, top, 2566 - from, tall), { colour: '#4a3644', form: 0.36, height: 0 }),
    ...Array.from({ length: Math.ceil((2560 - from) / step) }, (_, i) =>
      post(box(from + i * step, top, width, tall), {
        colour: mix('#b07d5c', '#94644b', chance.one()),
        form: 0.5 + chance.from(-0.04, 0.04),
        height: 5,
      }),
    ),
    post(box(from - 16, top, 14, tall), { colour: '#5a4652', form: 0.5, height: 8 }),
  ];
}

/**
 * None of these joints crosses the window or its sill, which ends at 1148.
 */
const panelJoints = [0, 230, 1160, 1330]
  .map((x) => dent(`M${x} ${CEILING}V${SKIRTING}`, 3, 0.5))
  .join('');

const den = shell({
  id: 'panel_den',
  name: 'Panel den',
  defaultTint: '#c9c4da',
  swatches: ['#c9c4da', '#b9cfd6', '#dccfc4', '#a9a3c4', '#c3d3c0', '#8f8ba8'],
  cards: [
    ...ceiling('#d6d1e0', 320),
    wall(panelJoints + dent(`M0 ${SKIRTING - 92}H1500`, 3, 0.5)),
    ...slats(),
    ...cove('#e6e1ec'),
    ...floorBoards('#a49db4', '#8d869f'),
    ...skirting('#ddd7e4'),
    ...windowCards('#4a4459', '#ddd7e4'),
  ],
});

const BRICK = { wide: 92, high: 34 };

/** Draws a brick wall with some darker bricks. */
function bricks(): { joints: string; dark: string } {
  // Collects the joints as one path for the wall's folds, and the darker bricks as separate marks.
  const chance = chanceOf('bricks');
  const joints: string[] = [];
  const dark: string[] = [];
  for (let row = 0, y = CEILING; y < SKIRTING; row++, y += BRICK.high) {
    joints.push(`M0 ${y}H2560`);
    // Even rows start half a brick to the left, at -46, so the upright joints alternate between
    // rows.
    for (let x = row % 2 ? 0 : -BRICK.wide / 2; x < 2560; x += BRICK.wide) {
      joints.push(`M${x} ${y}v${BRICK.high}`);
      // About one brick in five is darkened. The inset of 2 keeps its joints clear.
      if (chance.one() < 0.2) {
        dark.push(
          `<path d="${box(x + 2, y + 2, BRICK.wide - 4, BRICK.high - 4)}" fill="#5a3040" opacity="${chance.from(0.05, 0.15).toFixed(2)}"/>`,
        );
      }
    }
  }
  return { joints: dent(joints.join(''), 4, 0.5), dark: dark.join('') };
}

const pipe = (path: string, more: Partial<Card> = {}) =>
  paper(path, { colour: '#6a6274', form: 'down', height: 16, ...more });

const { joints, dark } = bricks();
/**
 * The clamps are 29 high around a pipe of 17, so they stick out by 6 above and below.
 */
const loft = shell({
  id: 'brick_loft',
  name: 'Brick loft',
  defaultTint: '#c98f7c',
  swatches: ['#c98f7c', '#d8d0cc', '#a9a3b8', '#b9a58f', '#8d9cab', '#d9b49c'],
  cards: [
    ...ceiling('#b9aeb4', 213),
    wall(joints, { marks: dark }),
    ...cove('#5a5263'),
    pipe(box(0, CEILING + 34, 2560, 17, 8)),
    ...[180, 1330, 1900, 2420].map((x) =>
      pipe(box(x, CEILING + 28, 15, 29, 3), { colour: '#544c5e', form: 'cylinder', height: 20 }),
    ),
    ...floorBoards('#b99a86', '#a07f70'),
    ...skirting('#5f5466'),
    ...windowCards('#3f3a4a', '#6f6478'),
  ],
});

export const shells: Piece[] = [den, loft];
