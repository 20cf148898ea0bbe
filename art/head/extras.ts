import { lineOf, mix } from '../kit/colour';
import { closed, ellipse, open } from '../kit/curve';
import { fill, group, shape, stroke, strokes } from '../kit/paint';
import type { Skin } from './face';
import type { Hair } from './hair/hairdo';

const lens = (outline: string, frame: string, width: number) =>
  fill(outline, '#FFFFFF', 'opacity="0.07"') +
  stroke(outline, lineOf(frame), width + 1.6, 'transform="translate(0.8 1.6)"') +
  stroke(outline, frame, width);

const glints =
  '<g opacity="0.7">' +
  strokes('#FFFFFF', '-70,14,0.6 -66,4,2.8 -59,-4,0.6', '7,14,0.6 11,3,3 19,-6,0.6') +
  '</g>';

/** Draws glasses: a frame for each eye, a bridge, and the arm to the visible ear. */
const frames = (
  frame: string,
  width: number,
  far: string,
  near: string,
  arm = '63,14 78,12 94,12',
) =>
  stroke(open('-21,14 -12,9 0,12'), frame, width) +
  stroke(open(arm), frame, width) +
  lens(far, frame, width) +
  lens(near, frame, width) +
  glints;

export const GLASSES = {
  none: () => '',
  round: (frame) => frames(frame, 4.4, ellipse(-48, 19, 27, 29), ellipse(32, 19, 32, 31)),
  square: (frame) =>
    frames(
      frame,
      6,
      closed('-76,-4 -48,-8 -22,-4 -21,18 -26,42 -48,45 -70,42 -76,18'),
      closed('0,-5 32,-9 64,-5 65,18 60,43 32,46 6,43 0,18'),
    ),
  cat: (frame) =>
    frames(
      frame,
      5,
      closed('-84,-14! -50,-8 -22,0 -21,22 -32,40 -52,42 -72,30 -78,8'),
      closed('74,-16! 32,-9 2,0 1,22 12,41 34,43 56,32 66,8'),
      '70,-6 82,2 94,10',
    ),
  half: (frame) =>
    frames(
      frame,
      3.6,
      closed('-74,26! -48,28 -23,26! -26,42 -48,49 -70,42'),
      closed('3,26! 32,28 62,26! 58,43 32,50 8,43'),
      '62,26 78,20 94,14',
    ),
} satisfies Record<string, (frame: string) => string>;
export type Glasses = keyof typeof GLASSES;

/** Draws the wrinkles of an age. */
export function drawYears({ line }: Skin, age: number): string {
  const from = (years: number, ...lines: string[]) => (age >= years ? lines : []);
  return group(
    strokes(
      line,
      ...from(40, '-46,56,0.8 -54,66,2.6 -54,74,0.8', '20,42,0.6 30,51,2.2 32,58,0.6'),
      ...from(
        50,
        '58,10,0.6 68,6,2.2 76,1,0.6',
        '59,17,0.6 68,17,2 76,16,0.6',
        '-74,16,0.6 -81,14,2 -86,10,0.6',
      ),
      ...from(56, '18,47,0.6 33,51,2.4 50,45,0.6', '-62,45,0.6 -50,48,2.2 -38,44,0.6'),
      ...from(62, '-30,-58,0.6 8,-64,2.4 44,-57,0.6', '-20,-70,0.6 10,-75,2 36,-70,0.6'),
      ...from(70, '-66,78,0.6 -58,90,2.6 -46,98,0.6', '52,76,0.6 42,88,2.6 28,96,0.6'),
    ),
    '',
    'opacity="0.8"',
  );
}

const GOLD = '#F2B84B';

export const TOUCHES = {
  none: () => '',
  earring: () => shape(ellipse(103, 55, 6), GOLD, { line: 3, round: 3 }),
  hoop: () =>
    stroke(ellipse(104, 62, 12, 14), '#9A5A24', 4.6) +
    stroke(ellipse(103.4, 61, 12, 14), GOLD, 3.4),
  plaster: () =>
    group(
      shape(closed('-21,-7! 21,-7! 25,0 21,7! -21,7! -25,0'), '#FFE9C4', { line: 2.6, round: 3 }) +
        fill(closed('-7,-6! 7,-6! 7,6! -7,6!'), '#EBC089'),
      'translate(-22 40) rotate(-6) scale(0.8)',
    ),
  mole: ({ line }) => fill(ellipse(42, 70, 3), mix(line, '#3A1A18', 0.5)),
  scar: ({ tone, line }) =>
    strokes(mix(tone, '#FFFFFF', 0.4), '44,-46,1 50,-20,4 46,-4,1') +
    strokes(line, '56,44,1 60,58,3 56,70,1'),
  studs: () =>
    [44, 50, 36].map((y, i) => fill(ellipse([108, 99, 113][i] ?? 0, y, 3), '#E9EEF5')).join(''),
} satisfies Record<string, (skin: Skin) => string>;
export type Touch = keyof typeof TOUCHES;

const beast = (
  hair: Hair,
  inner: string,
  far: string,
  farInner: string,
  near: string,
  nearInner: string,
) =>
  shape(closed(far), hair.tone) +
  fill(closed(farInner), inner) +
  shape(closed(near), hair.tone) +
  fill(closed(nearInner), inner);

/** Animal ears and horns, drawn over the hair. */
export const BEAST_EARS = {
  none: () => '',
  cat: (hair) =>
    beast(
      hair,
      '#E79A92',
      '-108,-90! -112,-150 -98,-200! -66,-176 -36,-144!',
      '-96,-104! -98,-146 -92,-178! -72,-160 -56,-140!',
      '48,-148! 82,-182 118,-206! 128,-150 118,-84!',
      '68,-142! 90,-164 110,-184! 116,-146 108,-102!',
    ),
  fox: (hair) =>
    beast(
      hair,
      '#FFF1DA',
      '-112,-80! -132,-150 -124,-212! -76,-184 -34,-140!',
      '-102,-98! -116,-148 -112,-190! -82,-166 -58,-138!',
      '44,-146! 88,-188 138,-214! 146,-150 122,-76!',
      '70,-142! 98,-172 126,-192! 132,-146 112,-96!',
    ),
  bear: (hair) =>
    beast(
      hair,
      '#D9A07A',
      '-104,-96 -124,-136 -106,-172 -68,-172 -46,-144',
      '-98,-112 -108,-136 -96,-156 -74,-156 -64,-140',
      '56,-146 78,-176 116,-176 134,-140 116,-98',
      '74,-140 86,-158 108,-158 118,-138 108,-114',
    ),
  antlers: (hair) =>
    beast(
      hair,
      '#D9A07A',
      '-90,-84! -128,-104 -152,-92 -132,-66 -94,-60!',
      '-98,-80! -124,-92 -138,-88 -124,-74 -100,-70!',
      '98,-84! 136,-106 162,-92 140,-64 102,-58!',
      '108,-80! 134,-94 148,-88 132,-72 110,-68!',
    ) +
    [-1, 1]
      .map((side) =>
        group(
          shape(
            closed(
              '0,0! 16,-30 40,-44 44,-78! 56,-52 70,-60 82,-90! 88,-58 104,-60 122,-80! 118,-44 92,-18 50,-10 14,10!',
            ),
            '#D8BE94',
          ),
          `translate(${side < 0 ? -44 : 52} -120) scale(${side} 1)`,
        ),
      )
      .join(''),
} satisfies Record<string, (hair: Hair) => string>;
export type BeastEars = keyof typeof BEAST_EARS;
