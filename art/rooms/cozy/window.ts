import { box, polygon } from '../../kit/curve';
import { type Card, paper } from '../card';
import { FRAME, SILL, WINDOW } from './stage';

const [x, y, w, h] = WINDOW;

/** The hole that every wall leaves for it; an even-odd fill keeps it open. */
export const WINDOW_HOLE = box(x - 4, y - 4, w + 8, h + 8);

/** Its frame and bars, and the sill in front of it. */
export function windowCards(colour: string, sill = colour): Card[] {
  const bar = (path: string) => paper(path, { colour, height: 5, form: 0.56 });
  const outer = box(x - FRAME, y - FRAME, w + 2 * FRAME, h + 2 * FRAME, 3);
  return [
    bar(box(x + w / 3 - 7, y, 14, h)),
    bar(box(x + (2 * w) / 3 - 7, y, 14, h)),
    bar(box(x, y + 178, w, 14)),
    paper(outer + box(x, y, w, h), { colour, height: 14, form: 0.6 }),
    paper(
      polygon(
        [SILL.left + 16, SILL.y - 16],
        [SILL.right - 16, SILL.y - 16],
        [SILL.right, SILL.y + 6],
        [SILL.left, SILL.y + 6],
      ),
      { colour: sill, height: 20, form: 0.78 },
    ),
    paper(box(SILL.left, SILL.y + 6, SILL.right - SILL.left, 24, 3), {
      colour: sill,
      height: 22,
      form: 0.46,
    }),
  ];
}
