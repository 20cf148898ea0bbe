/*
 * Builds the two choices for the campfire slot, a stone ring and a raised bowl, as stacks of cards
 * measured from the single point FIRE. The fire helper adds the light, glow, embers and floor
 * block that both share, while flames and log return cards to spread into either stack. Card order
 * is depth: a later card covers an earlier one, so the flames sit between what is behind them and
 * what hides their foot.
 */
import { closed, ellipse, open, polygon, ribbon } from '../../kit/curve';
import { type Card, dent, paper, post, ridge, wood } from '../card';
import type { Piece } from '../piece';
import { hiddenFloor } from '../placing';
import { FIRE } from './stage';

const { x: X, y: Y } = FIRE;

/**
 * The fields are spread last and replace whole values, without merging. The bowl passes its own
 * feet and so loses the default one, but keeps the light, glows, embers and floor block.
 */
const fire = (fields: Pick<Piece, 'id' | 'name' | 'cards'> & Partial<Piece>): Piece => ({
  slot: 'campfire',
  box: [0, 640, 1900, 800],
  lamplight: { ...FIRE, rx: 1150, ry: 640, adds: [2.2, 1.24, 0.24] },
  shadow: 6,
  feet: [[X, Y + 26, 190, 32]],
  effect: 'flicker',
  glows: [
    { x: X, y: Y - 90, rx: 440, ry: 290, peak: 0.42 },
    { x: X, y: Y - 90, rx: 190, ry: 170, peak: 0.26 },
  ],
  particles: [{ kind: 'embers', area: [X - 130, Y - 420, 260, 420] }],
  blocks: {
    floor: [hiddenFloor(X - 156, X + 156, Y + 56, Y - 260)],
  },
  ...fields,
});

/** Draws three flames inside each other. */
function flames(foot: number, size: number): Card[] {
  // Points are written as sideways and upward distances from the foot of the fire. The "!" is
  // removed before the numbers are parsed, as Number would give NaN, and is put back afterwards.
  // At size 1.06, "-58,16" becomes X - 61.48, foot - 16.96.
  const tongue = (text: string) =>
    closed(
      text
        .split(' ')
        .map((point) => {
          const [dx = 0, up = 0] = point.replace('!', '').split(',').map(Number);
          return `${X + dx * size},${foot - up * size}${point.endsWith('!') ? '!' : ''}`;
        })
        .join(' '),
    );
  const burning = { form: 0.72, height: 0, shines: 1 } as const;
  return [
    paper(
      tongue(
        '-4,0 -58,16 -78,62 -60,110 -34,140 -38,104! -10,150 6,236! 26,190 34,150 52,124 50,160! 78,112 80,60 58,14',
      ),
      {
        colour: ['#f7913c', '#f26a34'],
        ...burning,
      },
    ),
    paper(tongue('0,2 -42,14 -54,54 -34,96 -20,76! 0,120 10,176! 34,124 52,74 46,20'), {
      colour: ['#ffbe4c', '#fba23a'],
      ...burning,
    }),
    paper(tongue('2,4 -24,14 -30,44 -12,74 4,112! 22,72 32,40 24,12'), {
      colour: ['#ffe9a0', '#fff3c8'],
      ...burning,
    }),
  ];
}

/**
 * The cut face is drawn at the from end only, so from must be the end that the viewer sees.
 */
const log = (
  from: readonly [number, number],
  to: readonly [number, number],
  width: number,
): Card[] => [
  wood(ribbon(`${from.join()},${width} ${to.join()},${width}`), { colour: '#7a4c34', height: 14 }),
  wood(ellipse(from[0], from[1], width * 0.42, width * 0.46), {
    colour: '#d0a070',
    form: 0.6,
    height: 2,
  }),
];

const STONES = ['#a49c98', '#8f8a8c', '#b3aaa2', '#98918f'];
/** Draws half of the ring of stones. The far half is behind the fire. */
const stones = (near: boolean): Card[] =>
  Array.from({ length: near ? 8 : 7 }, (_, i) => {
    // The near half runs from t = 0 to 1 and so owns both ends of the ring. The far half uses
    // midpoints, 1/14 to 13/14, so that no far stone lands on an end stone.
    const t = near ? i / 7 : (i + 0.5) / 7;
    // Since y grows downwards, angles from π to 0 put the near stones below the centre line, and
    // angles from π to 2π put the far ones above it.
    const turn = Math.PI * (near ? 1 - t : 1 + t);
    const [x, y] = [X + 128 * Math.cos(turn), Y + 6 + 25 * Math.sin(turn)];
    const [w, h] = near ? [27 + (i % 3) * 3, 19 + (i % 2) * 4] : [21, 14];
    return paper(
      closed(
        `${x - w},${y + 2} ${x - w * 0.7},${y - h * 0.8} ${x + w * 0.1},${y - h} ${x + w * 0.85},${y - h * 0.5} ${x + w},${y + h * 0.4} ${x + w * 0.4},${y + h} ${x - w * 0.6},${y + h * 0.9}`,
      ),
      { colour: STONES[i % 4] as string, form: 'ball', height: near ? 16 : 6 },
    );
  });

const stone = fire({
  id: 'stone_fire',
  name: 'Stone fire',
  cards: [
    ...stones(false),
    paper(ellipse(X, Y + 6, 112, 22), { colour: '#5b4a46', form: 0.36, height: 0 }),
    ...log([X + 84, Y + 6], [X - 30, Y - 34], 24),
    ...log([X - 84, Y + 6], [X + 30, Y - 34], 24),
    ...flames(Y - 2, 1.06),
    ...log([X - 50, Y + 14], [X + 54, Y + 8], 22),
    ...stones(true),
  ],
});

const IRON = '#4a4448';
/**
 * The logs and flames come before the iron front, which hides their lower parts. The flames stand
 * at Y - 72, just above the rim at Y - 66.
 */
const bowl = fire({
  id: 'fire_bowl',
  name: 'Fire bowl',
  feet: [[X, Y + 30, 150, 22]],
  cards: [
    post(ribbon(`${X + 6},${Y - 40},12 ${X + 4},${Y + 14},11`), { colour: '#38333a', height: 4 }),
    paper(ellipse(X, Y - 66, 134, 20), { colour: '#332c30', form: 0.36, height: 4 }),
    ...log([X + 76, Y - 72], [X - 30, Y - 104], 22),
    ...log([X - 76, Y - 72], [X + 30, Y - 104], 22),
    ...flames(Y - 72, 0.98),
    paper(
      closed(
        `${X - 138},${Y - 66}! ${X - 80},${Y - 50} ${X},${Y - 46} ${X + 80},${Y - 50} ${X + 138},${Y - 66}! ${X + 112},${Y - 18} ${X + 60},${Y + 4} ${X},${Y + 8} ${X - 60},${Y + 4} ${X - 112},${Y - 18}`,
      ),
      {
        colour: IRON,
        form: 'cylinder',
        height: 18,
        folds:
          ridge(open(`${X - 126},${Y - 58} ${X},${Y - 36} ${X + 126},${Y - 58}`), 6, 0.4) +
          dent(open(`${X - 80},${Y - 6} ${X},${Y + 2} ${X + 80},${Y - 6}`), 12, 0.3),
      },
    ),
    ...[-1, 1].map((side) =>
      post(
        polygon(
          [X + side * 70, Y - 12],
          [X + side * 86, Y - 18],
          [X + side * 112, Y + 34],
          [X + side * 98, Y + 36],
        ),
        {
          colour: '#3d383e',
          height: 14,
        },
      ),
    ),
  ],
});

export const fires: Piece[] = [stone, bowl];
