import { box, closed, ellipse, open, polygon, ribbon } from '../kit/curve';
import { paper, post, ridge, wood } from './card';

/** Draws a guitar on its stand. `x` and `ground` are the middle of its foot. */
export function guitarCards(x: number, ground: number) {
  const at = (dx: number, up: number) => `${x + dx},${ground - up}`;
  const body = closed(
    `${at(0, 214)} ${at(44, 206)} ${at(56, 172)} ${at(44, 138)} ${at(66, 96)} ${at(70, 54)} ${at(42, 22)} ${at(0, 16)} ${at(-42, 22)} ${at(-70, 54)} ${at(-66, 96)} ${at(-44, 138)} ${at(-56, 172)} ${at(-44, 206)}`,
  );
  return [
    // The back of the stand.
    ...[-1, 1].map((side) =>
      post(ribbon(`${at(side * 14, 150)},7 ${at(side * 62, 2)},8`), {
        colour: '#4b3a33',
        height: 4,
      }),
    ),
    wood(body, { colour: '#8a4f30', form: 0.4, height: 10 }),
    wood(
      closed(
        `${at(-2, 208)} ${at(38, 200)} ${at(49, 171)} ${at(37, 138)} ${at(59, 95)} ${at(62, 56)} ${at(37, 29)} ${at(-2, 23)} ${at(-40, 29)} ${at(-64, 56)} ${at(-61, 95)} ${at(-40, 138)} ${at(-51, 171)} ${at(-42, 200)}`,
      ),
      {
        tint: true,
        height: 12,
        folds: ridge(open(`${at(-50, 60)} ${at(-48, 92)} ${at(-28, 136)}`), 12, 0.3),
      },
    ),
    paper(ellipse(x, ground - 126, 23), { colour: '#f0dcae', form: 0.6, height: 0 }),
    paper(ellipse(x, ground - 126, 19), { colour: '#4a2c20', form: 0.4, height: 0 }),
    wood(box(x - 26, ground - 66, 52, 10, 3), { colour: '#5d3a28', height: 5 }),
    // The neck with its frets, and the head with its pegs.
    post(
      polygon(
        [x - 9, ground - 350],
        [x + 9, ground - 350],
        [x + 11, ground - 138],
        [x - 11, ground - 138],
      ),
      {
        colour: '#5d3a28',
        height: 16,
        form: 0.5,
        creased: true,
        folds: Array.from({ length: 9 }, (_, i) =>
          ridge(`M${x - 12} ${ground - 338 + i * (20 + i * 0.7)}h24`, 2, 0.5),
        ).join(''),
      },
    ),
    ...[0, 1, 2].flatMap((i) =>
      [-1, 1].map((side) =>
        paper(ellipse(x + side * 20, ground - 366 - i * 15, 5, 4), {
          colour: '#f0dcae',
          form: 'ball',
          height: 8,
        }),
      ),
    ),
    wood(
      closed(
        `${at(-10, 346)}! ${at(-17, 370)} ${at(-15, 408)}! ${at(0, 413)} ${at(15, 408)}! ${at(17, 370)} ${at(10, 346)}!`,
      ),
      {
        colour: '#7c4a2e',
        height: 18,
      },
    ),
    paper([-5, -1.7, 1.7, 5].map((dx) => box(x + dx - 0.5, ground - 348, 1, 284)).join(''), {
      colour: '#f3e6c8',
      form: 0.7,
      height: 1,
      opacity: 0.6,
    }),
    // The front of the stand.
    ...[-1, 1].map((side) =>
      post(ribbon(`${at(side * 26, 30)},7 ${at(side * 30, 14)},7 ${at(side * 52, 10)},7`), {
        colour: '#5f4a40',
        height: 14,
      }),
    ),
  ];
}
