import { ellipse } from '../kit/curve';
import { type Card, cloth, paper } from './card';

export const fur = (path: string, more: Partial<Card> = {}) =>
  cloth(path, { tint: true, form: 'ball', height: 8, ...more });

/** Returns the shapes that all soft toys share. `size` 1 fits a shelf. */
export function plushAt(x: number, ground: number, size = 1) {
  const round = (dx: number, up: number, rx: number, ry = rx) =>
    ellipse(x + dx * size, ground - up * size, rx * size, ry * size);
  return {
    round,
    body: [
      fur(round(0, 36, 32, 34)),
      ...[-1, 1].map((side) => fur(round(side * 32, 42, 11, 19))),
      ...[-1, 1].map((side) => fur(round(side * 21, 12, 17, 13), { height: 12 })),
    ],
    /** Draws the eyes, muzzle and nose around the middle of the head. */
    face: (up: number): Card[] => [
      ...[-13, 13].map((dx) =>
        paper(round(dx, up + 5, 3.4, 4), { colour: '#33242c', form: 0.5, height: 0 }),
      ),
      cloth(round(0, up - 9, 13, 10), { colour: '#f6e7d0', form: 0.66, height: 3 }),
      paper(round(0, up - 5, 4.5, 3.4), { colour: '#4a3030', form: 0.5, height: 0 }),
    ],
  };
}
