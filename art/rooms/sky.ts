import type { Box } from '#shared/rooms/manifest';
import type { RoomTime } from '#shared/rooms/names';
import { chanceOf } from '../kit/chance';
import { mix } from '../kit/colour';
import { box, closed, ellipse, polygon } from '../kit/curve';
import { type Card, paper } from './card';

export interface Sky {
  top: string;
  bottom: string;
  /** The colour into which distant things fade. */
  haze: string;
  /** How much everything darkens at this time, from 0 to 1. */
  dark: number;
}
export const SKIES: Record<RoomTime, Sky> = {
  day: { top: '#86bfe0', bottom: '#f7ead2', haze: '#cfe1e4', dark: 0 },
  dusk: { top: '#6a5596', bottom: '#ffbe86', haze: '#f2a98c', dark: 0.4 },
  night: { top: '#0b1230', bottom: '#3a4c80', haze: '#2b3b68', dark: 0.8 },
};

/** Returns the colour of a distant thing at this time of day. */
export const far = ({ haze, dark }: Sky, colour: string, away: number) =>
  mix(mix(colour, mix(haze, '#141c3c', 0.5), dark), haze, away);

/** Draws something so far outside that the room's light doesn't reach it. */
export const flat = (path: string, colour: Card['colour'], more: Partial<Card> = {}) =>
  paper(path, { colour, form: 0.5, height: 0, ...more });

export const cloud = (x: number, y: number, size: number) =>
  closed(
    [
      [-70, 10],
      [-48, -8],
      [-20, -14],
      [2, -34],
      [34, -22],
      [50, -6],
      [76, 10],
      [0, 14],
    ]
      .map(([dx = 0, dy = 0]) => `${x + dx * size},${y + dy * size}`)
      .join(' '),
  );

/** Draws the sky in a window: clouds by day, and the moon and stars at night. */
export function heaven(time: RoomTime, [left, top, width, height]: Box): Card[] {
  const sky = SKIES[time];
  const chance = chanceOf('stars');
  const ground = flat(box(left - 8, top - 8, width + 16, height + 16), [sky.top, sky.bottom]);
  if (time !== 'night') {
    const colour = time === 'day' ? '#ffffff' : '#ffc3a0';
    return [
      ground,
      flat(cloud(left + 0.15 * width, top + 74, 1), colour, { opacity: 0.85 }),
      flat(cloud(left + 0.55 * width, top + 120, 0.7), colour, { opacity: 0.6 }),
      flat(cloud(left + (5 / 6) * width, top + 66, 1.1), colour, { opacity: 0.8 }),
    ];
  }
  const stars = Array.from({ length: 46 }, () =>
    ellipse(left + chance.from(0, width), top + chance.from(0, 240), chance.from(0.9, 2.3)),
  );
  const moon = [left + 92, top + 88] as const;
  return [
    ground,
    flat(stars.join(''), '#e8ecff', { opacity: 0.8 }),
    flat(ellipse(...moon, 34), '#f6efd2'),
    flat(ellipse(moon[0] + 15, moon[1] - 9, 28), mix(sky.top, sky.bottom, 0.16)),
  ];
}

/** Draws a row of firs, each different. */
export function firs(
  seed: string,
  [from, to]: readonly [number, number],
  base: number,
  tall: number,
  step: number,
): string {
  const chance = chanceOf(seed);
  const trees: string[] = [];
  for (let x = from; x < to; x += step * chance.from(0.6, 1.3)) {
    const h = tall * chance.from(0.6, 1.1);
    const w = h * 0.2;
    const y = base - h;
    const right = [0.3, 0.62, 1].flatMap((tier) => [
      [x + w * tier, y + h * tier] as const,
      [x + w * tier * 0.45, y + h * tier] as const,
    ]);
    const other = right.toReversed().map(([tx, ty]) => [2 * x - tx, ty] as const);
    trees.push(polygon([x, y], ...right, ...other));
  }
  return trees.join('');
}
