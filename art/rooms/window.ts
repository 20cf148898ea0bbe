import type { Box } from '#shared/rooms/manifest';
import { box, polygon } from '../kit/curve';
import { type Card, paper } from './card';
import { corners } from './piece';
import { BEHIND_HER } from './stage';

interface Shape {
  /** Its panes. */
  window: Box;
  /** How wide its frame is. */
  frame: number;
  sill: { y: number; left: number; right: number };
  /** Where its bars are, from its left and from its top. */
  bars: { upright: readonly number[]; across?: readonly number[] };
}

/** The hole that every wall leaves for a window, and what is built around it. */
export const windowOf = ({ window: [x, y, w, h], frame, sill, bars }: Shape) => ({
  /** An even-odd fill keeps it open. */
  hole: box(x - 4, y - 4, w + 8, h + 8),
  /** Where nothing can hang or stand. */
  blocks: {
    wall: [
      corners([x - frame, y - frame, w + 2 * frame, sill.y + 30 - y + frame]),
      BEHIND_HER.wall,
    ],
    floor: [BEHIND_HER.floor],
  },
  /** Its frame and bars, and the sill in front of it. */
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
