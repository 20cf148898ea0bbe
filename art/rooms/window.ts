import type { Box } from '#shared/rooms/manifest';
import { box, polygon } from '../kit/curve';
import { type Card, paper } from './card';
import { corners } from './piece';
import { BEHIND_HER } from './stage';

interface Shape {
  /** The area of the panes. */
  window: Box;
  /** The width of the frame. */
  frame: number;
  sill: { y: number; left: number; right: number };
  /** The positions of the bars, from the left and from the top. */
  bars: { upright: readonly number[]; across?: readonly number[] };
}

/** Returns the window's hole in the wall, and everything around it. */
export const windowOf = ({ window: [x, y, w, h], frame, sill, bars }: Shape) => ({
  /** Needs an even-odd fill. */
  hole: box(x - 4, y - 4, w + 8, h + 8),
  /** The areas where items can't be. */
  blocks: {
    wall: [
      corners([x - frame, y - frame, w + 2 * frame, sill.y + 30 - y + frame]),
      BEHIND_HER.wall,
    ],
    floor: [BEHIND_HER.floor],
  },
  /** Draws the frame, the bars and the sill. */
  cards(colour: string, sillColour = colour): Card[] {
    const bar = (path: string) => paper(path, { colour, height: 5, form: 0.56 });
    const outer = box(x - frame, y - frame, w + 2 * frame, h + 2 * frame, 3);
    return [
      ...bars.upright.map((at) => bar(box(x + at - 7, y, 14, h))),
      ...(bars.across ?? []).map((at) => bar(box(x, y + at, w, 14))),
      paper(outer + box(x, y, w, h), { colour, height: 14, form: 0.6 }),
      paper(
        polygon(
          [sill.left + 16, sill.y - 16],
          [sill.right - 16, sill.y - 16],
          [sill.right, sill.y + 6],
          [sill.left, sill.y + 6],
        ),
        { colour: sillColour, height: 20, form: 0.78 },
      ),
      paper(box(sill.left, sill.y + 6, sill.right - sill.left, 24, 3), {
        colour: sillColour,
        height: 22,
        form: 0.46,
      }),
    ];
  },
});
