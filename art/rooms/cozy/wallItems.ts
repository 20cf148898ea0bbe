import { box, closed, ellipse, open, polygon } from '../../kit/curve';
import { type Card, leaf, paper, wood } from '../card';
import { wallItem as item, ON_WALL } from '../items';
import type { Piece } from '../piece';

const { x: X, y: Y } = ON_WALL;

const hand = (turn: number, long: number, width: number) => {
  const [s, c] = [Math.sin(turn), -Math.cos(turn)];
  return polygon(
    [X - c * width, Y + s * width],
    [X + s * long, Y + c * long],
    [X + c * width, Y - s * width],
  );
};
const clock = item(
  'wall_clock',
  'Wall clock',
  [132, 132],
  [
    wood(ellipse(X, Y, 49), { tint: true, form: 'diagonal', height: 12 }),
    paper(ellipse(X, Y, 40), { colour: '#f9f3e8', form: 0.62, height: 0 }),
    ...Array.from({ length: 12 }, (_, hour) => {
      const turn = (hour * Math.PI) / 6;
      return paper(
        ellipse(X + 33 * Math.sin(turn), Y - 33 * Math.cos(turn), hour % 3 ? 1.6 : 2.8),
        { colour: '#5d4636', form: 0.5, height: 0 },
      );
    }),
    paper(hand(-1.05, 21, 3) + hand(1.05, 30, 2.4), { colour: '#3f3238', form: 0.5, height: 2 }),
    paper(ellipse(X, Y, 4), { colour: '#c4705a', height: 2 }),
  ],
  { defaultTint: '#b9854f', swatches: ['#b9854f', '#5f8480', '#c97e62', '#f3eee8'], patterns: [] },
);

const framed = (width: number, height: number, ground: Card['colour']): Card[] => [
  wood(box(X - width / 2, Y - height / 2, width, height, 2), { colour: '#8a5a38', height: 12 }),
  paper(box(X - width / 2 + 9, Y - height / 2 + 9, width - 18, height - 18), {
    colour: ground,
    form: 0.6,
    height: 0,
  }),
];

const fern = item(
  'fern_print',
  'Fern print',
  [158, 206],
  [
    ...framed(118, 166, '#f6efe2'),
    leaf(open(`${X},${Y + 58} ${X + 2},${Y} ${X},${Y - 56}`).concat(`L${X + 3} ${Y + 58}Z`), {
      colour: '#4b7a4a',
      form: 0.5,
      height: 0,
    }),
    ...Array.from({ length: 9 }, (_, i) => {
      const [y, reach] = [Y + 40 - i * 11, 36 - Math.abs(i - 2) * 4];
      const side = (s: number) =>
        closed(
          `${X},${y}! ${X + s * reach * 0.5},${y - 13} ${X + s * reach},${y - 15}! ${X + s * reach * 0.5},${y - 3}`,
        );
      return leaf(side(-1) + side(1), { colour: '#4f8a5b', form: 0.5, height: 0 });
    }),
  ],
);

const moon = item(
  'moon_print',
  'Moon print',
  [140, 170],
  [
    ...framed(100, 130, ['#22345c', '#4c5f8c']),
    paper(ellipse(X, Y - 8, 21), { colour: '#f3e3b4', form: 0.62, height: 0 }),
    paper(ellipse(X + 9, Y - 13, 17), { colour: '#30446f', form: 0.6, height: 0 }),
    paper(
      [
        [-26, -38],
        [24, -42],
        [28, 20],
        [-24, 26],
        [4, 36],
      ]
        .map(([dx = 0, dy = 0]) => ellipse(X + dx, Y + dy, 1.9))
        .join(''),
      { colour: '#f3e3b4', form: 0.62, height: 0 },
    ),
  ],
);

const mirror = item(
  'mirror',
  'Mirror',
  [180, 232],
  [
    wood(ellipse(X, Y, 70, 96), { colour: '#c79862', form: 'diagonal', height: 14 }),
    paper(ellipse(X, Y, 59, 85), {
      colour: ['#d5e4e6', '#b9cdd3'],
      form: 0.6,
      height: 0,
      marks: `<path d="M${X - 60} ${Y + 30}L${X + 30} ${Y - 90}h22L${X - 50} ${Y + 60}Z" fill="#fff" opacity=".35"/>`,
    }),
  ],
);

const wreath = item(
  'wreath',
  'Wreath',
  [190, 190],
  [
    ...Array.from({ length: 44 }, (_, i) => {
      const turn = (i * 2.399) % (2 * Math.PI);
      const r = 54 + ((i * 7) % 5) * 3 - 6;
      const [x, y] = [X + r * Math.cos(turn), Y + r * Math.sin(turn)];
      const lean = turn + 1.2 + ((i % 3) - 1) * 0.6;
      const at = (along: number, across: number) =>
        `${x + along * Math.cos(lean) - across * Math.sin(lean)},${y + along * Math.sin(lean) + across * Math.cos(lean)}`;
      return leaf(closed(`${at(-15, 0)}! ${at(0, 7)} ${at(17, 0)}! ${at(0, -7)}`), {
        colour: ['#4f8a5b', '#7aa06c', '#3f7357'][i % 3] as string,
        height: 5,
      });
    }),
    ...[0.4, 1.5, 2.2, 3.6, 4.4, 5.5].map((turn) =>
      paper(ellipse(X + 54 * Math.cos(turn), Y + 54 * Math.sin(turn), 6), {
        colour: '#c4553f',
        form: 'ball',
        height: 6,
      }),
    ),
  ],
);

const bunting = item(
  'bunting',
  'Bunting',
  [520, 150],
  [
    ...Array.from({ length: 9 }, (_, i) => {
      const t = (i + 0.5) / 9;
      const [x, y] = [X - 230 + 460 * t, Y - 44 + 150 * t * (1 - t)];
      const lean = 9 * (1 - 2 * t);
      return paper(
        polygon([x - 22, y - lean], [x + 22, y + lean], [x - lean * 0.6, y + 50]),
        i % 2 ? { colour: '#f6efe2', height: 5 } : { tint: true, height: 5 },
      );
    }),
    paper(
      `M${X - 234} ${Y - 46}Q${X} ${Y + 34} ${X + 234} ${Y - 46}v5Q${X} ${Y + 39} ${X - 234} ${Y - 41}Z`,
      { colour: '#8a5a38', form: 0.5, height: 4 },
    ),
  ],
  { defaultTint: '#c97e62', swatches: ['#c97e62', '#5f8480', '#d9b26a', '#8fa9c4'], patterns: [] },
);

export const wallItems: Piece[] = [clock, fern, moon, mirror, wreath, bunting];
