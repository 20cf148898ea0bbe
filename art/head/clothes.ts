import { lineOf, mix, shadeOf } from '../kit/colour';
import { closed, ellipse, open, points } from '../kit/curve';
import { fill, group, shape, stroke, strokes } from '../kit/paint';

interface Cloth {
  colour: string;
  /** The colour of a shirt underneath, a lining or buttons. */
  second: string;
  /** The width of the shoulders. 1 is the width of Juk's. */
  broad: number;
  pattern?: Pattern;
}

const PATTERNS = {
  plain: () => '',
  stripes: ({ colour }) =>
    [200, 232, 264, 296, 328, 360, 392]
      .map((y) =>
        stroke(open(`-220,${y - 10} 12,${y + 6} 240,${y - 10}`), mix(colour, '#FFFFFF', 0.45), 9),
      )
      .join(''),
  dots: ({ colour }) =>
    [190, 218, 246, 274, 302, 330, 358, 386]
      .flatMap((y, row) =>
        Array.from({ length: 12 }, (_, i) => ellipse(-190 + i * 36 + (row % 2) * 18, y, 3.6)),
      )
      .map((dot) => fill(dot, mix(colour, '#FFFFFF', 0.5)))
      .join(''),
  yoke: ({ colour, second }) =>
    stroke(open('-110,170 -40,212 12,222 66,212 136,170'), mix(colour, second, 0.7), 8) +
    [-78, -48, -18, 12, 42, 72, 102]
      .map((x) =>
        fill(ellipse(x, 200 + 32 * (1 - ((x - 12) / 100) ** 2), 4.6), mix(colour, second, 0.7)),
      )
      .join(''),
} satisfies Record<string, (cloth: Cloth) => string>;
export type Pattern = 'plain' | 'stripes' | 'dots' | 'yoke';

/** The x of the middle of the neck. */
const NECK = 13;

const shoulders = (broad: number) => {
  const outline = points(
    '-38,150! -84,160 -146,182 -178,214 -186,340! -186,430! 212,430! 212,340! 204,214 172,182 110,160 64,150! 44,168 12,174 -18,168',
  );
  return closed(outline.map((point) => ({ ...point, x: NECK + (point.x - NECK) * broad })));
};

const body = (cloth: Cloth) =>
  shape(shoulders(cloth.broad), cloth.colour, {
    round: 16,
    on: PATTERNS[cloth.pattern ?? 'plain'](cloth),
  });

/** Draws the seams of the sleeves. */
const seams = ({ colour, broad }: Cloth) =>
  strokes(
    mix(colour, lineOf(colour), 0.5),
    `${NECK - 134 * broad},226,1 ${NECK - 128 * broad},206,2.6 ${NECK - 116 * broad},188,0.6`,
    `${NECK + 134 * broad},226,1 ${NECK + 128 * broad},206,2.6 ${NECK + 116 * broad},188,0.6`,
  );

/** Draws a few stitches, which are enough to look knitted. */
const stitches = ({ colour }: Cloth) => {
  const spots = '-74,226 -22,252 46,228 100,250 10,292 -112,276 -62,306 74,300 142,288';
  const marks = points(spots).flatMap(({ x, y }) =>
    [0, 11, 22].map((i) => open(`${x + i},${y}! ${x + i + 4},${y + 6}! ${x + i + 8},${y}!`)),
  );
  return stroke(marks.join(''), mix(colour, lineOf(colour), 0.26), 2);
};

const ribs = (colour: string, lines: readonly string[]) =>
  lines.map((line) => stroke(open(line), colour, 2.6)).join('');

const neckline = ({ second }: Cloth) =>
  shape(
    closed('-42,146! -30,170 12,184 54,170 68,146! 58,144 42,162 12,170 -18,162 -32,144'),
    second,
    { line: 3, round: 6 },
  );

/** The parts of a garment that a portrait shows, down to the chest. */
interface Parts {
  /** Behind the neck. */
  behind?: (cloth: Cloth) => string;
  chest: (cloth: Cloth) => string;
  /** Around the neck, in front of all other clothes. */
  collar?: (cloth: Cloth) => string;
  /** The colour of the sleeves, if it differs from the garment's. */
  sleeves?: (cloth: Cloth) => string;
  /** Whether it ends in a ribbed hem. */
  knitted?: true;
}

const jumper = (cloth: Cloth) => body(cloth) + seams(cloth);
const lighter = ({ colour }: Cloth, share = 0.28) => mix(colour, '#FFFFFF', share);

const CLOTHES = {
  turtleneck: {
    knitted: true,
    chest: (cloth) => jumper(cloth) + stitches(cloth),
    collar: (cloth) => {
      const { colour } = cloth;
      const light = lighter(cloth, 0.4);
      return shape(
        closed(
          '-46,130 -52,150 -46,178 -14,194 18,197 54,190 80,172 84,146 74,130 52,144 14,154 -24,146',
        ),
        light,
        {
          shade: mix(shadeOf(light), colour, 0.3),
          on: ribs(mix(colour, lineOf(colour), 0.25), [
            '-34,156 -31,172',
            '-14,164 -12,181',
            '8,168 9,186',
            '30,166 30,184',
            '51,159 49,176',
            '68,148 65,162',
          ]),
        },
      );
    },
  },
  tee: { chest: jumper, collar: neckline },
  hoodie: {
    knitted: true,
    behind: ({ colour }) =>
      shape(
        closed('-60,96 -84,130 -78,168 -30,186 12,190 58,186 102,168 108,128 86,96 54,130 -28,130'),
        mix(colour, shadeOf(colour), 0.4),
      ),
    chest: jumper,
    collar: ({ colour, second }) =>
      shape(
        closed(
          '-58,120! -76,142 -70,172 -20,200 10,206! 34,200 90,174 98,142 84,120! 62,150 12,178 -36,150',
        ),
        colour,
      ) + strokes(second, '-16,190,3.4 -18,208,4 -14,232,4', '38,190,3.4 42,210,4 39,226,4'),
  },
  shirt: {
    chest: (cloth) =>
      jumper(cloth) +
      strokes(mix(cloth.colour, lineOf(cloth.colour), 0.6), '13,190,2 14,212,3 13,240,2') +
      fill(ellipse(22, 208, 3.4), cloth.second),
    collar: (cloth) =>
      ['-30,132! -52,150 -44,188! 12,190! -16,164', '58,132! 80,150 72,188! 14,190! 42,164']
        .map((half) => shape(closed(half), lighter(cloth), { round: 6 }))
        .join(''),
  },
  blazer: {
    chest: (cloth) =>
      shape(shoulders(cloth.broad * 0.9), cloth.second, { round: 0 }) +
      strokes(mix(cloth.second, lineOf(cloth.second), 0.4), '-28,150,1 12,174,3 56,150,1') +
      halves(cloth, (half, side) =>
        shape(
          half('46,138! 104,162 162,184 194,216 202,340! 202,430! 10,430! 10,340! 16,230 34,184'),
          cloth.colour,
          { round: side < 0 ? 6 : 16 },
        ),
      ),
    collar: (cloth) =>
      halves(cloth, (half) =>
        shape(
          half('44,136! 70,150 78,178! 64,184 66,196! 40,214 12,250! 20,206 34,170'),
          lighter(cloth, 0.12),
          { round: 5, line: 3.4 },
        ),
      ),
  },
  scarf: {
    knitted: true,
    chest: body,
    collar: ({ second }) =>
      strokes(
        second,
        ...[20, 30, 40, 50, 60].map((x, i) => `${x},336,5 ${x - 1 + (i % 2) * 3},352,5 ${x},362,2`),
      ) +
      shape(closed('26,176! 20,206 14,340! 66,340! 72,214 62,176'), second, {
        on: strokes(shadeOf(second), '34,196,1 30,222,3 28,256,2', '52,192,1 50,222,3 50,256,2'),
      }) +
      shape(
        closed('-50,126 -66,150 -54,180 -10,194 34,192 78,180 94,152 80,128 54,146 12,154 -26,144'),
        second,
        {
          on: strokes(
            shadeOf(second),
            '-50,152,1 -14,172,4 40,174,3.4 80,154,1',
            '-46,168,1 -10,184,2.6 22,186,1',
          ),
        },
      ),
  },
  dungarees: {
    sleeves: ({ second }) => second,
    chest: (cloth) =>
      shape(shoulders(cloth.broad), cloth.second, {
        round: 16,
        on: Array.from({ length: 12 }, (_, i) =>
          stroke(
            open(`-200,${166 + i * 22} 12,${184 + i * 22} 230,${166 + i * 22}`),
            mix(cloth.second, '#FFFFFF', 0.4),
            6,
          ),
        ).join(''),
      }) +
      strokes(lineOf(cloth.second), '-30,148,2 12,170,4 56,148,2') +
      [
        '-84,160! -62,154! -34,340! -34,430! -62,430! -62,340!',
        '108,160! 86,154! 60,340! 60,430! 88,430! 88,340!',
      ]
        .map((strap) => shape(closed(strap), cloth.colour, { round: 5 }))
        .join('') +
      fill(ellipse(-52, 212, 6) + ellipse(76, 212, 6), '#F2C14E'),
  },
  vneck: {
    knitted: true,
    chest: jumper,
    collar: ({ second }) =>
      shape(
        closed('-36,142! -20,146 12,204! 46,146 62,142! 60,152 40,190 12,220! -14,190 -36,154'),
        second,
        { line: 3, round: 6 },
      ),
  },
  wrap: {
    chest: (cloth) =>
      body(cloth) +
      shape(
        closed('60,138! 78,150 60,190 -20,340! -64,430! -100,430! -56,340! 10,200 46,160'),
        cloth.second,
        { round: 7 },
      ) +
      shape(
        closed('-34,138! -54,150 -40,186 40,340! 84,430! 120,430! 76,340! 16,200 -18,160'),
        mix(cloth.second, '#FFFFFF', 0.16),
        { round: 7 },
      ),
  },
  cloak: {
    chest: (cloth) =>
      shape(shoulders(cloth.broad * 0.92), cloth.second, { round: 12 }) +
      strokes(lineOf(cloth.second), '-28,150,1 12,172,4 56,150,1') +
      [
        '-44,132! -84,140 -176,186 -212,340! -212,430! -40,430! -40,340! -50,214 -14,190 -34,162',
        '72,132! 110,140 200,186 238,340! 238,430! 66,430! 66,340! 76,214 40,190 60,162',
      ]
        .map((side) => shape(closed(side), cloth.colour))
        .join(''),
    collar: () =>
      shape(ellipse(13, 192, 13), '#F2C14E', { round: 5 }) +
      strokes('#B9772E', '-12,188,3 0,191,3', '26,191,3 38,188,3'),
  },
  headphones: {
    chest: jumper,
    collar: (cloth) =>
      neckline(cloth) +
      strokes('#2C3A66', '-62,150,12 -40,196,15 14,214,16 66,196,15 90,150,12') +
      strokes('#46578E', '-60,148,5 -38,190,7 14,207,7 64,190,7 87,148,5') +
      [-70, 98]
        .map((x) =>
          group(
            shape(ellipse(0, 0, 22, 31), '#46578E', { round: 8 }) +
              shape(ellipse(0, 0, 13, 20), '#F7BD4A', { line: 3, round: 6 }),
            `translate(${x} 150) rotate(${x < 0 ? 12 : -12})`,
          ),
        )
        .join(''),
  },
} satisfies Record<string, Parts>;
export type Garment = keyof typeof CLOTHES;

/** Draws the left and right halves of a jacket. */
function halves(
  { broad }: Cloth,
  draw: (half: (line: string) => string, side: -1 | 1) => string,
): string {
  const half = (side: -1 | 1) => (line: string) =>
    closed(
      points(line).map((point) => ({
        ...point,
        x: NECK + side * point.x * (Math.abs(point.x) > 60 ? broad : 1),
      })),
    );
  return draw(half(-1), -1) + draw(half(1), 1);
}

export interface Worn extends Cloth {
  kind: Garment;
}
export const partsOf = ({ kind }: Worn): Parts => CLOTHES[kind];

/** Draws clothes as far as a portrait shows them. */
export function drawClothes(worn: Worn): string {
  const { behind, chest, collar } = partsOf(worn);
  return (behind?.(worn) ?? '') + chest(worn) + (collar?.(worn) ?? '');
}
