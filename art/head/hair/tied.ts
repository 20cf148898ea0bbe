/*
 * Draws hair that is combed back, parted, knotted or plaited, mostly from tress with fixed
 * outlines. Ponytail and bun share drawnBack and loose for the front and differ in what they put
 * behind. Layering hides the joins: knots behind the head have their feet covered by the front
 * hair, while bands and plaits are painted after the hair they hold.
 */
import { ellipse } from '../../kit/curve';
import { group, shape, strokes } from '../../kit/paint';
import { type Hair, type Hairdo, tress } from './hairdo';

/** Draws hair that is combed back towards the crown. */
const drawnBack = (hair: Hair) =>
  tress(
    hair,
    '-95,16! -110,-40 -98,-104 -46,-148 10,-158 72,-144 113,-104 124,-46 115,-6 105,-12 97,20! 91,-16 86,-48 62,-80 18,-94 -34,-86 -72,-58 -88,-24',
    {
      strands: [
        '-90,-30,1 -82,-96,4 -30,-138,3 20,-150,1',
        '-66,-66,1 -42,-110,3.6 24,-146,1',
        '-14,-90,1 6,-120,3.4 34,-146,1',
        '50,-88,1 54,-118,3.4 44,-146,1',
        '90,-44,1 96,-92,3.6 56,-142,1',
      ],
      glows: ['-70,-84 -44,-116 0,-130 -20,-108 -50,-80'],
      shines: ['-68,-84,0.6 -46,-114,5 -12,-132,0.6', '-36,-94,0.6 -16,-114,4 6,-126,0.6'],
    },
  );

/** Draws loose strands at the temples. */
const loose = (hair: Hair) =>
  strokes(
    hair.tone,
    '-86,-30,5 -98,0,5 -94,40,3 -104,62,0.6',
    '92,-30,4 84,4,4.6 90,40,3 84,58,0.6',
  );

/**
 * The ellipse is drawn around 0,0 and then rotated and moved, so it turns about its own centre
 * rather than the head's.
 */
const band = ({ accent }: Hair, x: number, y: number, turn: number) =>
  group(shape(ellipse(0, 0, 17, 9), accent, { round: 4 }), `translate(${x} ${y}) rotate(${turn})`);

export const ponytail: Hairdo = {
  // The tail is in the deep tone, so its strands take the normal tone and appear as lighter lines
  // on it.
  behind: (hair) =>
    tress(
      { ...hair, tone: hair.deep, strand: hair.tone },
      '60,-150! 100,-190 150,-186 182,-140 186,-70 172,0 182,60 170,110! 150,70 132,10 130,-60 116,-110',
      {
        strands: [
          '90,-162,1 140,-156,4 160,-80,4 156,0,3 168,80,1',
          '90,-150,1 132,-120,3.6 146,-40,2 144,20,0.6',
        ],
        shines: ['132,-170,0.6 158,-148,5 168,-110,0.6'],
      },
    ),
  // The band comes last. Its place at 74,-152 is where the tail behind emerges from the crown, and
  // it covers that join.
  front: (hair) => drawnBack(hair) + loose(hair) + band(hair, 74, -152, 32),
};

export const bun: Hairdo = {
  // Reaches down to about y -140, below the top of the hair in front, so no gap shows between bun
  // and head.
  behind: (hair) =>
    tress(hair, '-14,-146 -34,-176 -14,-206 26,-212 62,-198 74,-166 54,-140', {
      strands: ['-10,-160,1 10,-186,4 44,-188,3 56,-166,1', '0,-150,1 20,-170,3.4 40,-168,1'],
      shines: ['-16,-176,0.6 0,-196,5 26,-202,0.6'],
    }),
  front: (hair) => drawnBack(hair) + loose(hair),
};

export const twoBuns: Hairdo = {
  // The centres of the two buns lie evenly around x 7, close to the parting at the top of the
  // front hair, and not around 0.
  behind: (hair) =>
    [-78, 92]
      .map((x) =>
        tress(
          hair,
          `${x - 40},-132 ${x - 34},-172 ${x},-188 ${x + 34},-172 ${x + 38},-134 ${x},-104`,
          {
            strands: [`${x - 24},-134,1 ${x - 12},-164,4 ${x + 18},-160,3 ${x + 20},-138,1`],
            shines: [`${x - 28},-150,0.6 ${x - 18},-172,5 ${x + 4},-178,0.6`],
          },
        ),
      )
      .join(''),
  // Two halves that meet at the parting. The left one is painted second and overlaps the right.
  front: (hair) =>
    tress(
      hair,
      '6,-156! 70,-146 113,-104 124,-46 115,-6 105,-12 97,24! 90,-14 84,-46 58,-70 30,-100',
      {
        strands: ['14,-150,1 66,-112,3.6 104,-56,1'],
        shines: ['60,-122,0.6 88,-98,4.6 106,-64,0.6'],
      },
    ) +
    tress(hair, '10,-156! -46,-148 -98,-104 -112,-40 -96,24! -90,-16 -76,-50 -40,-72 -8,-104', {
      strands: ['4,-148,1 -50,-114,3.6 -90,-52,1'],
      shines: ['-44,-124,0.6 -74,-98,4.6 -94,-60,0.6'],
    }),
};

/** Draws a plait of three strands along points "x,y,width". */
function plait(
  hair: Hair,
  knots: readonly (readonly [x: number, y: number, width: number])[],
): string {
  return knots
    .map(([x, y, width], i) => {
      // Lobes alternate between left and right of the line, tilted in opposite directions, which
      // gives the look of crossing strands.
      const side = i % 2 ? 1 : -1;
      const lobe = ellipse(0, 0, width * 0.46, width * 0.72);
      // With width 34 at 114,70, the first lobe moves 8.16 to the left, to 105.84,70, and turns by
      // 34 degrees. Each lobe is much taller than the step of 19 between the knots from down, so
      // it covers part of the one before; the order of the knots therefore matters.
      return group(
        shape(lobe, hair.tone, {
          round: 0,
          line: 3,
          on: strokes(hair.strand, `-3,${-width * 0.5},1 2,0,3 -2,${width * 0.5},1`),
        }),
        `translate(${x + side * width * 0.24} ${y}) rotate(${side * -34})`,
      );
    })
    .join('');
}

/**
 * Gives nine knots from y 70 to 222, narrowing from 34 to 24.4. The sine stays positive over this
 * range, so the plait bows to one side and swings partly back: with x 114 and sway 8, knot 0 is at
 * x 114, knot 5 at about 122 and knot 8 at about 117.7.
 */
const down = (x: number, sway: number) =>
  Array.from(
    { length: 9 },
    (_, i) => [x + sway * Math.sin(i / 3), 70 + i * 19, 34 - i * 1.2] as const,
  );

export const plaits: Hairdo = {
  ear: 'hidden',
  front: (hair) =>
    tress(
      hair,
      '2,-156! 66,-148 114,-108 130,-46 132,20 126,70! 100,72 98,20 94,-20 82,-52 48,-80 20,-112',
      {
        strands: ['10,-150,1 74,-108,4 108,-40,4 114,50,1', '14,-138,1 56,-88,3 92,-34,1'],
        shines: ['64,-118,0.6 94,-88,5 110,-50,0.6'],
      },
    ) +
    tress(
      hair,
      '10,-156! -50,-150 -100,-108 -118,-46 -122,20 -118,70! -92,72 -96,20 -93,-20 -76,-54 -40,-80 -6,-112',
      {
        strands: ['2,-150,1 -62,-108,4 -100,-40,4 -104,50,1', '0,-138,1 -46,-88,3 -84,-34,1'],
        shines: ['-52,-120,0.6 -84,-88,5 -102,-48,0.6'],
      },
    ),
  // The plaits begin at y 70, where the front hair ends, and cover its ends. The signs of the
  // sways make both bow outwards.
  over: (hair) => plait(hair, down(-108, -6)) + plait(hair, down(114, 8)),
};
