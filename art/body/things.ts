/*
 * Small objects as ready SVG strings, each drawn around or from its own origin. They have no place
 * of their own: whoever uses one moves and turns it with `group`, as the poses do. Later parts are
 * painted over earlier ones.
 */
import { closed, ellipse } from '../kit/curve';
import { fill, shape, strokes } from '../kit/paint';

/** A pencil along the x axis, with its tip at 0. */
export const PENCIL =
  shape(closed('0,0! 17,-6! 96,-6! 96,6! 17,6!'), '#F3A63B', {
    line: 3,
    round: 0,
    on:
      fill('M0-8H19l-3 4 3 4-3 4 3 4H0Z', '#FFE6C4') +
      fill('M0-4H7V4H0Z', '#3A2A2C') +
      fill('M17 2H96V8H17Z', '#D98429') +
      fill('M84-8h8V8h-8Z', '#B9C4D4'),
  }) + shape(closed('92,-6! 101,-6 104,0 101,6 92,6!'), '#EC7F74', { line: 3, round: 3 });

/**
 * The pages come first and reach 10 further to the right than the cover, so a strip of them stays
 * visible beside it.
 */
export const BOOK =
  shape(closed('-44,-58! 50,-58! 50,62! -44,62!'), '#FFF4DD', { line: 3, round: 0 }) +
  strokes('#D9C3A4', '44,-56,1.4 44,60,1.4', '47,-56,1.4 47,60,1.4') +
  shape(closed('-50,-60! 40,-60! 40,60! -50,60!'), '#E0664F', {
    line: 3.2,
    round: 14,
    on: fill('M-50-62h13V62h-13Z', '#B84A3E'),
  }) +
  fill(closed('-24,-44! 26,-44! 26,-14! -24,-14!'), '#FFF4DD') +
  strokes('#B84A3E', '-16,-35,2.6 18,-35,2.6', '-16,-25,2.6 6,-25,2.6');

export const PAGE = shape(
  closed('-22,-26! 0,-20 22,-26! 26,0 20,26! 0,32 -22,26! -18,0'),
  '#FFF4DD',
  {
    line: 2.6,
    round: 10,
    shade: '#DDB4C4',
  },
);

/**
 * The shaft starts at 8, inside the ring's radius of 9, so the two overlap without a gap. The hole
 * is painted last.
 */
export const KEY =
  shape(ellipse(0, 0, 9), '#F7BD4A', { line: 3, round: 4 }) +
  shape('M-3 8h6v26h7v5h-7v-1h-6Z', '#F7BD4A', { line: 3, round: 0 }) +
  fill(ellipse(0, -1, 3), '#9C5A24');

/** A mug, with its handle towards the person who holds it. */
export const MUG =
  shape(closed('-24,-30! 24,-30! 21,26! 12,32 -12,32 -21,26!'), '#FFF4DD', { line: 3, round: 8 }) +
  strokes('#3F8C80', '-22,-2,5 0,3,5 22,-2,5') +
  shape(ellipse(0, -30, 24, 6), '#FFF4DD', { line: 2.6, round: 0 }) +
  fill(ellipse(0, -29, 18, 3.6), '#B9772E');

/**
 * The two strokes cross at -26,-4 to form the control on the left; the two dots are the buttons on
 * the right.
 */
export const GAMEPAD =
  shape(
    closed('-34,-18 0,-14 34,-18 50,4 50,28 36,30 22,14 -22,14 -36,30 -50,28 -50,4'),
    '#46578E',
    { line: 3, round: 8 },
  ) +
  strokes('#FFF4DD', '-34,-4,4 -18,-4,4', '-26,-12,4 -26,4,4') +
  fill(ellipse(22, -8, 4), '#F7BD4A') +
  fill(ellipse(32, 0, 4), '#E0664F');
