/*
 * Turns rows of text into one path of squares, centred on a point, so that a small picture can be
 * filled as a single card.
 */
import { box } from '../../kit/curve';

/** Returns the path of pixel art around a middle, with a square for each "#". */
export function pixels(rows: readonly string[], x: number, y: number, size: number, gap = 0) {
  const [wide, high] = [Math.max(...rows.map((row) => row.length)), rows.length];
  // The longest row sets the width, so shorter rows start at the left. CAT at size 2.2 is 15.4 by
  // 13.2.
  const [left, top] = [x - (wide * size) / 2, y - (high * size) / 2];
  return rows
    .flatMap((row, down) =>
      [...row].map((square, across) =>
        square === '#' ? box(left + across * size, top + down * size, size - gap, size - gap) : '',
      ),
    )
    .join('');
}

export const CAT = ['#.....#', '##...##', '#######', '#.###.#', '###.###', '.#####.'];
export const SHIP = ['...#...', '..###..', '.#####.', '#######', '##...##'];
export const HEART = ['.##.##.', '#######', '#######', '.#####.', '..###..', '...#...'];
