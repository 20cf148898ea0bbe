/*
 * Makes the window blinds and the two floor rugs. The blinds are measured from the window and its
 * frame, so they follow if the window moves. The rugs are laid out in flat floor units and pass
 * through `onFloor`, which turns them into canvas points with depth; `flat` does this for whole
 * shapes, and `plane` uses the same conversion so that patterns lie in the same perspective as the
 * cards. `rug` adds the settings that both rugs share.
 */
import type { PatternQuad } from '#shared/rooms/manifest';
import { box, polygon } from '../../kit/curve';
import { type Card, cloth, paper } from '../card';
import type { Piece } from '../piece';
import { DARK } from './screens';
import { FRAME, WINDOW } from './stage';

const [left, top, width] = WINDOW;
/**
 * The blinds reach 14 past the frame on both sides and 18 above it, so no frame shows beside them.
 */
const HANGS = { left: left - FRAME - 14, right: left + width + FRAME + 14, top: top - FRAME - 18 };
const SLATS = 10;

/**
 * Slats are 13 tall and 18 apart, leaving gaps of 5 through which the cords show. The cords come
 * first to lie behind the slats. They start under the 28 tall head rail and end at 20 + 200 = 220,
 * inside the bottom rail, which covers 210 to 227.
 */
const blinds: Piece = {
  id: 'blinds',
  name: 'Blinds',
  slot: 'curtains',
  box: [420, 240, 780, 440],
  shadow: 9,
  wobble: 0.5,
  defaultTint: '#efe9f2',
  swatches: ['#efe9f2', '#a9a3c4', '#8fb9bd', '#e0b8a4', '#6d6780'],
  patterns: [],
  cards: [
    ...[0.16, 0.5, 0.84].map((share) => {
      const x = HANGS.left + share * (HANGS.right - HANGS.left);
      return paper(box(x - 1.5, HANGS.top + 20, 3, 18 * SLATS + 20), {
        colour: '#8d86a0',
        height: 0,
      });
    }),
    ...Array.from({ length: SLATS }, (_, i) =>
      paper(box(HANGS.left + 6, HANGS.top + 30 + i * 18, HANGS.right - HANGS.left - 12, 13, 2), {
        tint: true,
        form: 'down',
        height: 6,
      }),
    ),
    paper(box(HANGS.left + 4, HANGS.top + 30 + SLATS * 18, HANGS.right - HANGS.left - 8, 17, 4), {
      tint: true,
      form: 'down',
      height: 9,
    }),
    paper(box(HANGS.left, HANGS.top, HANGS.right - HANGS.left, 28, 4), {
      tint: true,
      form: 'down',
      height: 14,
    }),
    paper(box(HANGS.right - 42, HANGS.top + 28, 3, 300), { colour: '#8d86a0', height: 4 }),
    paper(box(HANGS.right - 46, HANGS.top + 322, 11, 30, 5), { colour: '#efe9f2', height: 5 }),
  ],
};

export const allCurtains: Piece[] = [blinds];

const [X, Y] = [1280, 1316];

/**
 * Converts a place on the floor to the canvas. `across` and `near` count from the companion's feet.
 */
const onFloor = (across: number, near: number): readonly [x: number, y: number] => {
  // Above 1 towards the viewer and below 1 towards the wall. At `near` 480 it is 1.2016, so 560
  // across becomes about 673 on the canvas; at -480 it is 0.7984 and gives about 447. Keep `near`
  // above roughly -1190, where y would start to turn back.
  const depth = 1 + near * 0.00042;
  return [X + across * depth, Y + near * 0.19 * depth];
};
const flat = (...places: readonly (readonly [number, number])[]) =>
  polygon(...places.map(([across, near]) => onFloor(across, near)));

const rug = (fields: Pick<Piece, 'id' | 'name' | 'cards'> & Partial<Piece>): Piece => ({
  slot: 'rug',
  box: [580, 1180, 1400, 260],
  sunlit: true,
  patternSurface: 'rugs',
  patternScale: 0.9,
  defaultTint: '#7f72b8',
  swatches: ['#7f72b8', '#5fa9ae', '#d9755f', '#e3b25c', '#c9c2d4', '#54607f'],
  ...fields,
});

const SPREAD = { across: 560, near: 480 };
/**
 * Corners run back left, back right, front right, front left. `size` is the same area before
 * perspective, 1120 by 960.
 */
const plane: PatternQuad = {
  quad: [
    [...onFloor(-SPREAD.across, -SPREAD.near)],
    [...onFloor(SPREAD.across, -SPREAD.near)],
    [...onFloor(SPREAD.across, SPREAD.near)],
    [...onFloor(-SPREAD.across, SPREAD.near)],
  ],
  size: [2 * SPREAD.across, 2 * SPREAD.near],
};

const thread = (path: string, more: Partial<Card>) =>
  cloth(path, { form: 0.52, height: 1, ...more });

const TILE = { across: 212, near: 296 };
const GAP = { across: 5, near: 14 };
/** Draws the tiles of a dance mat with their arrows. */
const tiles = (): Card[] => {
  const { across, near } = TILE;
  // Works in floor units from the tile's centre. `w` and `d` are half sizes here, not the mat's
  // measures of the same names below.
  const tile = (column: number, row: number) => {
    const [x, y] = [column * across, row * near];
    const [w, d] = [across / 2 - GAP.across, near / 2 - GAP.near];
    return flat([x - w, y - d], [x + w, y - d], [x + w, y + d], [x - w, y + d]);
  };
  // `side` mirrors the shape: 1 points right and -1 left.
  const arrow = (column: number, side: 1 | -1) => {
    const at = (dx: number, dy: number) => [column * across + side * dx, dy] as const;
    return flat(at(66, 0), at(0, -92), at(0, -36), at(-62, -36), at(-62, 36), at(0, 36), at(0, 92));
  };
  // The remainder can be -1 for negative sums, as with column -2 and row 1, but that still counts
  // as true, so the chequered pattern holds across the middle.
  const squares = [-2, -1, 0, 1, 2].flatMap((column) =>
    [-1, 0, 1].map((row) =>
      thread(tile(column, row), { tint: true, form: (column + row) % 2 ? 0.42 : 0.56 }),
    ),
  );
  return [
    ...squares,
    thread(arrow(-2, -1), { colour: '#f3eef4', form: 0.58 }),
    thread(arrow(2, 1), { colour: '#f3eef4', form: 0.58 }),
  ];
};

const { across: w, near: d } = SPREAD;
const playMat = rug({
  id: 'play_mat',
  name: 'Play mat',
  planes: [plane],
  cards: [
    thread(flat([-w, -d], [w, -d], [w, d], [-w, d]), { colour: DARK, form: 0.5, height: 5 }),
    ...tiles(),
  ],
});

/**
 * Corners lie 60 degrees apart, the first straight to the right. The factor 0.92 keeps the largest
 * rug inside the plane's depth: 600 * 0.92 * sin 60° is about 478, under 480.
 */
const hex = (r: number) =>
  flat(
    ...Array.from({ length: 6 }, (_, i) => {
      const turn = (i * Math.PI) / 3;
      return [r * Math.cos(turn), r * 0.92 * Math.sin(turn)] as const;
    }),
  );

/**
 * Each smaller hexagon covers the middle of the one before, so the order must go from large to
 * small. What stays visible are bands: 40 tinted, 20 pale, 100 tinted, 16 pale, then the tinted
 * centre.
 */
const hexRug = rug({
  id: 'hex_rug',
  name: 'Hex rug',
  planes: [plane],
  defaultTint: '#5fa9ae',
  cards: [
    thread(hex(600), { tint: true, form: 0.42, height: 5 }),
    thread(hex(560), { colour: '#f3eef4', form: 0.58 }),
    thread(hex(540), { tint: true, form: 0.48 }),
    thread(hex(440), { colour: '#f3eef4', form: 0.58 }),
    thread(hex(424), { tint: true }),
  ],
});

export const rugs: Piece[] = [playMat, hexRug];
