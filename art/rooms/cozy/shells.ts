import { chanceOf } from '../../kit/chance';
import { mix } from '../../kit/colour';
import { box, polygon } from '../../kit/curve';
import { type Card, dent, paper, wood } from '../card';
import { floorBoards } from '../floor';
import type { Piece } from '../piece';
import { CANVAS, FLOOR } from '../stage';
import { SILL, WINDOW } from './stage';
import { WINDOW_HOLE, windowCards } from './window';

const WALL_TINTS = ['#e3e2d0', '#dfe6e4', '#ecd9c6', '#cfdccb', '#d9cfe0', '#f1e7c9'];
const SKIRTING = 985;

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
  surfaceLines: [[SILL.left + 14, SILL.y, SILL.right - 14, SILL.y]],
  glass: WINDOW,
  ...fields,
});

/** The whole back wall, with its window left open. */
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

/** The joints of boards that lie across the wall. */
function boardJoints(step: number): string {
  const chance = chanceOf('wall');
  const rows = Array.from({ length: Math.ceil(FLOOR / step) }, (_, i) => i * step);
  return rows
    .map((y) => {
      const ends = [chance.from(100, 800), chance.from(1000, 1500), chance.from(1700, 2400)];
      const joints = ends.map((x) => `M${x} ${y}v${step}`).join('');
      return dent(`M0 ${y}H2560${joints}`, 3, 0.42);
    })
    .join('');
}

const SLOPE = { top: [948, 0], foot: [0, 815] } as const;

/** One side of the roof; the other is its mirror image. */
function roof(side: 1 | -1): Card[] {
  const x = (at: number) => (side === 1 ? at : 2560 - at);
  const corner = (at: number, y: number) => [x(at), y] as const;
  const { top, foot } = SLOPE;
  const run = [top[0] - foot[0], top[1] - foot[1]] as const;
  const chance = chanceOf('roof');
  const boards = Array.from({ length: 9 }, (_, i) => {
    const [from, to] = [i * 112, (i + 1) * 112 - 3];
    const edge = (by: number) => [corner(top[0] - by, top[1]), corner(foot[0] - by, foot[1])];
    const [a, b] = edge(from);
    const [c, d] = edge(to);
    return wood(polygon(a as never, b as never, d as never, c as never), {
      colour: mix('#dcb88c', '#c79862', chance.from(0.1, 0.9)),
      form: 0.46 + (side === 1 ? 0 : 0.06) + chance.from(-0.04, 0.04),
      height: 0,
    });
  });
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
    colour: '#7c5234',
    form: 0.3,
    height: 0,
  });
  return [
    ground,
    ...boards,
    beam(-14, 34, '#7c5234', 0.4, 30),
    beam(-30, -14, '#a87448', 0.62, 30),
  ];
}

const tieBeam: Card[] = [
  wood(box(640, 160, 1280, 14, 4), { colour: '#b9854f', form: 0.72, height: 38 }),
  wood(box(640, 172, 1280, 42, 4), { colour: '#9a6840', form: 'down', height: 38 }),
  ...[716, 1844].map((x) => wood(box(x - 7, 186, 14, 14, 7), { colour: '#5d3a28', height: 2 })),
];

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
      ...roof(1),
      ...roof(-1),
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
