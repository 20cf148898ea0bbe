/*
 * Builds the floor lamps and the wall and ceiling lights as lists of flat cards with glows. Two
 * helpers, lamp and lights, hold the shared settings and spread the given fields last, so a piece
 * can replace any default. Cards are listed back to front, and those with a tint take the colour
 * that the user picks.
 */
import { box, closed, ellipse, polygon } from '../../kit/curve';
import { type Card, paper } from '../card';
import { corners, type Glow, type Piece } from '../piece';
import { hiddenFloor } from '../placing';
import { CANVAS } from '../stage';
import { hexagon, NEONS } from './neon';
import { BLACK, DARK } from './screens';
import { CEILING } from './stage';

/**
 * The middle of both floor lamps. Cards, glows, feet and blocked areas are measured from it, so a
 * new value moves them together.
 */
const X = 376;
const FOOT = 1236;

/**
 * The blocked wall runs from 336 to 416 across and 670 to 1000 down, and the blocked floor from
 * 322 to 430 across, which is the width of the lava lamp's base.
 */
const lamp = (fields: Pick<Piece, 'id' | 'name' | 'cards' | 'glows'> & Partial<Piece>): Piece => ({
  slot: 'lamp',
  box: [0, 300, 1060, 1140],
  // White light, which is tinted in the lamp's colour.
  lamplight: { x: X, y: 920, rx: 720, ry: 640, adds: [0.9, 0.9, 0.9] },
  defaultTint: '#ff9ccb',
  swatches: NEONS,
  patterns: [],
  cycle: true,
  glowTint: true,
  wobble: 0.6,
  shadow: 8,
  feet: [[X, FOOT, 66, 13]],
  blocks: {
    floor: [hiddenFloor(X - 54, X + 54, FOOT + 12)],
    wall: [corners([X - 40, 670, 80, 330])],
  },
  ...fields,
});

/**
 * The coloured tube and its white core share the middle X - 1. The two black caps come last and
 * cover the tube's ends: the tube runs from 672 to 1212, the caps from 664 to 678 and from 1200 to
 * 1214.
 */
const tubeLamp = lamp({
  id: 'tube_lamp',
  name: 'Tube lamp',
  glows: [
    { x: X, y: 900, rx: 250, ry: 340, peak: 0.36 },
    { x: X, y: 900, rx: 90, ry: 320, peak: 0.2 },
  ],
  cards: [
    paper(ellipse(X, FOOT - 5, 48, 10), { colour: BLACK, form: 'down', height: 6 }),
    paper(box(X - 16, 660, 10, 566, 4), { colour: DARK, form: 'cylinder', height: 8 }),
    paper(box(X - 10, 672, 18, 540, 9), { tint: true, form: 'cylinder', height: 10, shines: 1 }),
    paper(box(X - 3, 680, 4, 524, 2), { colour: '#ffffff', form: 0.8, height: 0, shines: 1 }),
    ...[664, 1200].map((y) => paper(box(X - 18, y, 28, 14, 4), { colour: BLACK, height: 10 })),
  ],
});

/**
 * Each row holds a sideways offset from X, a height on the canvas and two radii. Blobs must stay
 * inside the tapering glass: at 900 the glass reaches about 33.6 from the middle, and the blob
 * there reaches 10 + 20 = 30.
 */
const blobs = [
  [0, 1030, 26, 22],
  [-9, 958, 17, 20],
  [10, 900, 20, 24],
  [-3, 836, 12, 15],
  [5, 790, 8, 9],
] as const;

/**
 * The glass ends at 1060 with a half width of 46, just where the collar starts with the same
 * width, so change both together.
 */
const lava = lamp({
  id: 'lava_lamp',
  name: 'Lava lamp',
  defaultTint: '#ff9d8a',
  effect: 'pulse',
  glows: [{ x: X, y: 920, rx: 240, ry: 290, peak: 0.4 }],
  cards: [
    paper(polygon([X - 40, 1076], [X + 40, 1076], [X + 54, FOOT], [X - 54, FOOT]), {
      colour: '#6d6480',
      form: 'cylinder',
      height: 10,
    }),
    paper(polygon([X - 46, 1060], [X + 46, 1060], [X + 32, 1150], [X - 32, 1150]), {
      colour: '#857b9a',
      form: 'cylinder',
      height: 14,
    }),
    paper(polygon([X - 22, 750], [X + 22, 750], [X + 46, 1060], [X - 46, 1060]), {
      tint: true,
      form: 'cylinder',
      height: 6,
      shines: 0.62,
    }),
    ...blobs.map(([dx, y, rx, ry]) =>
      paper(ellipse(X + dx, y, rx, ry), {
        colour: '#fff6ea',
        form: 0.72,
        height: 0,
        shines: 1,
        opacity: 0.82,
      }),
    ),
    paper(closed(`${X - 24},752! ${X - 18},712 ${X},700 ${X + 18},712 ${X + 24},752!`), {
      colour: '#857b9a',
      form: 'cylinder',
      height: 10,
    }),
  ],
});

export const lamps: Piece[] = [tubeLamp, lava];

/**
 * Unlike lamp, this has no default box, because the strip spans the canvas and the hexagons only
 * part of it.
 */
const lights = (
  fields: Pick<Piece, 'id' | 'name' | 'box' | 'cards' | 'glows'> & Partial<Piece>,
): Piece => ({
  slot: 'lights',
  defaultTint: '#c3a2ff',
  swatches: NEONS,
  patterns: [],
  cycle: true,
  glowTint: true,
  wobble: 0.3,
  ...fields,
});

/**
 * The white core is centred in the tube: the tube runs from 249 to 258 and the core from 252 to
 * 255.
 */
const strip = lights({
  id: 'ceiling_strip',
  name: 'Ceiling strip',
  box: CANVAS,
  lamplight: { x: 1280, y: CEILING, rx: 2000, ry: 1300, adds: [0.55, 0.55, 0.55] },
  glows: [
    { x: 1280, y: CEILING + 16, rx: 1900, ry: 360, peak: 0.2 },
    { x: 1280, y: CEILING + 16, rx: 2600, ry: 70, peak: 0.26 },
  ],
  cards: [
    paper(box(0, CEILING + 13, 2560, 9), { tint: true, form: 0.66, height: 0, shines: 1 }),
    paper(box(0, CEILING + 16, 2560, 3), { colour: '#ffffff', form: 0.8, height: 0, shines: 1 }),
  ],
});

/**
 * A radius of 46 makes a hexagon about 79.7 wide, which leaves a gap of about 6.3 at a spacing of
 * 86.
 */
const PANEL = 46;
/**
 * Rows are 74.5 apart, about 86 times 0.866, so slanting neighbours are also 86 apart. That needs
 * half columns in row 1: [2.5, 1] gives 1875 and 400.5.
 */
const panels = [
  [0, 0],
  [1, 0],
  [2.5, 1],
  [3, 0],
  [4, 0],
  [0.5, 1],
  [1.5, 1],
  [3.5, 1],
  [5, 0],
].map(([column = 0, row = 0]) => [1660 + column * 86, 326 + row * 74.5] as const);

const glowing = ([x, y]: (typeof panels)[number]): Glow => ({ x, y, rx: 130, ry: 120, peak: 0.22 });
const lit = ([x, y]: (typeof panels)[number]): Card[] => [
  paper(polygon(...hexagon(x, y, PANEL)), {
    tint: true,
    form: 'diagonal',
    height: 8,
    shines: 0.94,
  }),
  paper(polygon(...hexagon(x, y, PANEL - 12)), {
    colour: '#ffffff',
    form: 0.7,
    height: 0,
    shines: 1,
    opacity: 0.2,
  }),
];

/**
 * The blocked wall must enclose the panels, which span about 1620 to 2130 across and 280 to 446.5
 * down.
 */
const hexes = lights({
  id: 'hex_lights',
  name: 'Hex lights',
  box: [1000, 0, 1560, 1100],
  defaultTint: '#8fe6ea',
  shadow: 8,
  wobble: 0.6,
  glows: panels.map(glowing),
  lamplight: { x: 1875, y: 370, rx: 950, ry: 760, adds: [0.8, 0.8, 0.8] },
  blocks: {
    wall: [corners([1610, 270, 535, 190])],
  },
  cards: panels.flatMap(lit),
});

export const allLights: Piece[] = [strip, hexes];
