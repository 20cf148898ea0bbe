import { box, closed, open, polygon } from '../kit/curve';
import { type Card, dent, leaf, paper, ridge } from './card';
import { ON_FLOOR } from './items';

const { x: X, y: GROUND } = ON_FLOOR;

/** Draws a leaf on its stem, turned around the stem's foot. */
export function frond(turn: number, reach: number, size: number, colour: string): Card[] {
  const [s, c] = [Math.sin(turn), Math.cos(turn)];
  const foot = GROUND - 128;
  const [x, y] = [X + s * reach, foot - c * reach];
  const lean = turn * 1.35;
  const [ls, lc] = [Math.sin(lean), Math.cos(lean)];
  const at = (across: number, along: number) =>
    `${x + size * (across * lc + along * ls)},${y + size * (across * ls - along * lc)}`;
  const stem = `M${X + s * 14} ${foot + 12}Q${X + s * reach * 0.35} ${foot - c * reach * 0.7} ${x} ${y}`;
  const blade = closed(
    `${at(0, -0.1)} ${at(0.42, 0.08)} ${at(0.5, 0.5)} ${at(0.28, 0.98)} ${at(0, 1.3)}! ${at(-0.28, 0.98)} ${at(-0.5, 0.5)} ${at(-0.42, 0.08)}`,
  );
  const vein = open(`${at(0, 0)} ${at(0.02, 0.6)} ${at(0, 1.2)}`);
  const ribs = [0.3, 0.55, 0.8]
    .flatMap((up) =>
      [-1, 1].map((side) => open(`${at(0, up - 0.12)} ${at(side * 0.42, up + 0.1)}`)),
    )
    .join('');
  return [
    leaf(
      `${stem}L${x + 5} ${y}Q${X + s * reach * 0.35 + 5} ${foot - c * reach * 0.7} ${X + s * 14 + 6} ${foot + 12}Z`,
      {
        colour: '#4b7a4a',
        height: 4,
      },
    ),
    leaf(blade, {
      colour,
      height: 10,
      creased: true,
      folds: ridge(vein, 4, 0.6) + dent(ribs, 3, 0.35),
    }),
  ];
}

/** Draws a pot for plants on the floor. */
export const pot = (width: number, height: number): Card[] => {
  const top = GROUND - height;
  const [w, rim] = [width / 2, height * 0.24];
  return [
    paper(
      polygon(
        [X - w * 0.9, top + 8],
        [X + w * 0.9, top + 8],
        [X + w * 0.66, GROUND],
        [X - w * 0.66, GROUND],
      ),
      { tint: true, form: 'cylinder', height: 10 },
    ),
    paper(box(X - w, top, width, rim, 5), { tint: true, form: 'cylinder', height: 14 }),
  ];
};
export const POT_TINTS = ['#e8cfae', '#c97e62', '#8fa9c4', '#f3eee8', '#8a9a6b'];
