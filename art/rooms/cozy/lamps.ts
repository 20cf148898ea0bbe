/*
 * Defines the room's lamps as Piece data around one shared centre, X. A common function fills in
 * defaults, and each definition adds its glows and drawn cards. Cards are listed from back to
 * front, so a later one covers an earlier one. The pieces are built once, when the module loads.
 */
import { box, closed, ellipse, open, ribbon } from '../../kit/curve';
import { cloth, dent, post, ridge, wood } from '../card';
import { corners, type Piece } from '../piece';
import { hiddenFloor } from '../placing';
import { LAMP } from './stage';

const { x: X } = LAMP;

/**
 * Spreads fields last, so a given field replaces its default whole, with no merge of nested
 * values. A lamp that passes blocks must give both floor and wall, or the one left out is lost.
 */
const lamp = (fields: Pick<Piece, 'id' | 'name' | 'cards'> & Partial<Piece>): Piece => ({
  slot: 'lamp',
  box: [900, 0, 1660, 1440],
  lamplight: { ...LAMP, rx: 1250, ry: 1000, adds: [1.87, 1.1, 0.26] },
  defaultTint: '#f0dcae',
  swatches: ['#f0dcae', '#f3eee8', '#e0a58c', '#a9c0b0', '#c9b3d6'],
  patterns: [],
  wobble: 0.8,
  shadow: 10,
  feet: [[X, 1246, 88, 17]],
  blocks: {
    floor: [hiddenFloor(X - 66, X + 66, 1262)],
    wall: [corners([X - 104, 550, 208, 180])],
  },
  ...fields,
});

/**
 * The folds fan out with the shade: for i = 3 the crease runs from X + 57 at the top to X + 90 at
 * the bottom, inside corners at X + 66 and X + 104.
 */
const floor = lamp({
  id: 'floor_lamp',
  name: 'Floor lamp',
  glows: [
    { x: X, y: 650, rx: 370, ry: 310, peak: 0.34 },
    { x: X, y: 655, rx: 190, ry: 150, peak: 0.2 },
  ],
  cards: [
    wood(ellipse(X, 1240, 66, 13), { colour: '#5d4636', form: 'down', height: 6 }),
    post(box(X - 5, 700, 10, 538, 4), { colour: '#6f5643', form: 'cylinder', height: 8 }),
    post(box(X + 24, 716, 2, 66), { colour: '#c79862', height: 2 }),
    post(ellipse(X + 25, 786, 6), { colour: '#c79862', form: 'ball', height: 2 }),
    cloth(
      closed(`${X - 66},556! ${X},550 ${X + 66},556! ${X + 104},718! ${X},730 ${X - 104},718!`),
      {
        tint: true,
        form: 'cylinder',
        height: 20,
        shines: 0.92,
        creased: true,
        folds: [-3, -2, -1, 0, 1, 2, 3]
          .map((i) => dent(open(`${X + 19 * i},552 ${X + 30 * i},728`), 6, 0.26))
          .join(''),
      },
    ),
    cloth(
      closed(`${X - 103},708! ${X},720 ${X + 103},708! ${X + 106},720! ${X},733 ${X - 106},720!`),
      {
        tint: true,
        form: 0.5,
        height: 22,
        shines: 0.7,
        folds: ridge(open(`${X - 90},714 ${X},724 ${X + 40},722`), 5, 0.3),
      },
    ),
  ],
});

/**
 * Moves one rib by dy, 18 apart. For dy = -54 it runs from y 586 at the ends to 592 in the middle.
 */
const ribs = [-54, -36, -18, 0, 18, 36, 54]
  .map((dy) => dent(open(`${X - 90},${640 + dy} ${X},${646 + dy} ${X + 90},${640 + dy}`), 3, 0.3))
  .join('');

const paperLamp = lamp({
  id: 'paper_lamp',
  name: 'Paper lamp',
  defaultTint: '#f6ead0',
  glows: [
    { x: X, y: 640, rx: 370, ry: 300, peak: 0.34 },
    { x: X, y: 640, rx: 180, ry: 160, peak: 0.2 },
  ],
  cards: [
    wood(ellipse(X, 1240, 60, 13), { colour: '#8a5a38', form: 'down', height: 6 }),
    post(box(X - 5, 720, 10, 518, 4), { colour: '#a87448', form: 'cylinder', height: 8 }),
    cloth(ellipse(X, 640, 92, 84), {
      tint: true,
      form: 'ball',
      height: 20,
      shines: 0.9,
      creased: true,
      folds: ribs,
    }),
    wood(box(X - 20, 552, 40, 9, 3), { colour: '#8a5a38', height: 6 }),
  ],
});

/** The x of the arc lamp's foot, which is beside its light. */
const BASE = X + 176;

/**
 * Replaces feet and both blocks because the pole stands 176 to the right of the light. The ribbon
 * climbs from BASE, turns over at y 404 and comes down to X at y 530. The shade must come after
 * the bulb: it covers that ellipse down to about y 674, which leaves a strip showing to 683.
 */
const arc = lamp({
  id: 'arc_lamp',
  name: 'Arc lamp',
  defaultTint: '#e0a58c',
  feet: [[BASE, 1246, 104, 19]],
  blocks: {
    floor: [hiddenFloor(BASE - 80, BASE + 80, 1262)],
    wall: [corners([X - 112, 528, 224, 146])],
  },
  glows: [
    { x: X, y: 660, rx: 370, ry: 310, peak: 0.32 },
    { x: X, y: 690, rx: 190, ry: 140, peak: 0.22 },
  ],
  cards: [
    post(
      ribbon(
        `${BASE},1234,10 ${BASE + 8},960,10 ${BASE - 4},690,9 ${BASE - 62},476,9 ${X + 56},404,8 ${X + 10},446,7 ${X},530,6`,
      ),
      { colour: '#8d7455', form: 0.56, height: 8 },
    ),
    wood(
      closed(
        `${BASE - 78},1240! ${BASE - 66},1222 ${BASE},1212 ${BASE + 66},1222 ${BASE + 78},1240! ${BASE + 50},1253 ${BASE},1257 ${BASE - 50},1253`,
      ),
      {
        colour: '#5d4636',
        form: 'down',
        height: 8,
      },
    ),
    // The visible part of the bulb.
    cloth(ellipse(X, 668, 40, 15), { colour: '#fff2d0', form: 0.8, height: 0, shines: 1 }),
    cloth(
      closed(
        `${X - 112},664! ${X - 104},604 ${X - 66},548 ${X},528 ${X + 66},548 ${X + 104},604 ${X + 112},664! ${X + 60},672 ${X},674 ${X - 60},672`,
      ),
      {
        tint: true,
        form: 'cylinder',
        height: 20,
        shines: 0.6,
        folds: ridge(open(`${X - 78},600 ${X - 44},562 ${X},548`), 14, 0.35),
      },
    ),
    wood(box(X - 13, 514, 26, 20, 6), { colour: '#8d7455', height: 22 }),
  ],
});

export const lamps: Piece[] = [floor, paperLamp, arc];
