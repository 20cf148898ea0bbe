/*
 * Draws a framed screen as two cards, a dark frame and a picture whose sky is the card's colour.
 * Sun, hills and a pale slanting reflection are marks on the picture, in that order, so the near
 * hill covers the far one.
 */
import type { Box } from '#shared/rooms/manifest';
import { box, ellipse } from '../../kit/curve';
import { type Card, paper } from '../card';

export const DARK = '#3d384b';
export const BLACK = '#2c2938';

const svg = (path: string, colour: string, opacity = 1) =>
  `<path d="${path}" fill="${colour}" opacity="${opacity}"/>`;

interface Scenery {
  sky: readonly [top: string, bottom: string];
  sun: string;
  hills: readonly [far: string, near: string];
}
export const SCENERY = {
  sea: { sky: ['#6cc7e8', '#bfeaf0'], sun: '#ffeab0', hills: ['#58a6cf', '#3f78b4'] },
  dusk: { sky: ['#8e74cf', '#f0a4c8'], sun: '#ffe2a0', hills: ['#8a58a8', '#5f4390'] },
  wood: { sky: ['#7fd0b8', '#e6f0c0'], sun: '#fff2b8', hills: ['#56a88c', '#357a70'] },
} satisfies Record<string, Scenery>;

/** Draws a screen that shows a calm game. */
export function screen([x, y, w, h]: Box, { sky, sun, hills }: Scenery, frame = 8): Card[] {
  // Both numbers are shares of the screen's height. The far hill, with 0.4 and 0.14, starts 60% of
  // the way down and ends at 46%; a negative wave dips first and ends lower.
  const hill = (up: number, wave: number) =>
    `M${x} ${y + h * (1 - up)}C${x + w * 0.25} ${y + h * (1 - up - wave)} ${x + w * 0.4} ${y + h * (1 - up - wave)} ${x + w * 0.6} ${y + h * (1 - up + wave * 0.4)}S${x + w * 0.9} ${y + h * (1 - up + wave * 0.3)} ${x + w} ${y + h * (1 - up - wave)}V${y + h}H${x}Z`;
  const r = Math.min(w, h) * 0.09;
  // The given box is the picture alone. The frame reaches outside it, so a picture 100 wide takes
  // 116.
  return [
    paper(box(x - frame, y - frame, w + 2 * frame, h + 2 * frame, 7), {
      colour: BLACK,
      form: 'diagonal',
      height: 14,
    }),
    paper(box(x, y, w, h, 2), {
      colour: sky,
      form: 0.62,
      height: 0,
      shines: 0.92,
      marks:
        svg(ellipse(x + w * 0.72, y + h * 0.27, r), sun) +
        svg(hill(0.4, 0.14), hills[0]) +
        svg(hill(0.2, -0.1), hills[1]) +
        svg(
          `M${x} ${y + h}L${x + w * 0.34} ${y}H${x + w * 0.5}L${x + w * 0.16} ${y + h}Z`,
          '#ffffff',
          0.08,
        ),
    }),
  ];
}
