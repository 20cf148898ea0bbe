import { chanceOf } from '../kit/chance';
import { mix } from '../kit/colour';
import { polygon } from '../kit/curve';
import { type Card, wood } from './card';
import { FLOOR, VANISHING } from './stage';

const BOTTOM = 1440;
/** The width of a board at the wall. */
const BOARD = 118;

/** Draws boards that run to the vanishing point, each slightly different. */
export function floorBoards(colour: string, other: string): Card[] {
  const chance = chanceOf(colour);
  const at = (x: number, y: number) =>
    VANISHING.x + ((x - VANISHING.x) * (y - VANISHING.y)) / (FLOOR - VANISHING.y);
  const board = (left: number, top: number, bottom: number) => {
    const [a, b] = [left + 1.2, left + BOARD - 1.2];
    return wood(
      polygon(
        [at(a, top), top],
        [at(b, top), top],
        [at(b, bottom), bottom],
        [at(a, bottom), bottom],
      ),
      {
        colour: mix(colour, other, chance.one()),
        height: 0,
        form: 0.55 + chance.from(-0.05, 0.05),
      },
    );
  };
  const ground = wood(polygon([0, FLOOR], [2560, FLOOR], [2560, BOTTOM], [0, BOTTOM]), {
    colour: mix(other, '#3a2030', 0.45),
    height: 0,
    form: 0.42,
  });
  const boards: Card[] = [ground];
  for (let left = VANISHING.x - 11.5 * BOARD; left < VANISHING.x + 11.5 * BOARD; left += BOARD) {
    let top = FLOOR;
    while (top < BOTTOM) {
      const bottom = Math.min(BOTTOM, top + (top - 900) * chance.from(0.5, 1.5));
      boards.push(board(left, top, bottom - 2));
      top = bottom;
    }
  }
  return boards;
}
