import { closed, points } from '../kit/curve';
import { fill, inside, shape, soft, strokes } from '../kit/paint';
import { type Build, mould, outlineOf } from './face';
import type { Hair } from './hair/hairdo';

const onFace = (build: Build, outline: string) =>
  closed(points(outline).map((point) => mould(build, point)));

const MOUSTACHE = '-13,59! -26,57 -41,62 -54,74! -38,73 -23,71 -12,67 2,69 17,67 32,59! 21,55 6,53';

export const BEARDS = {
  none: () => '',
  stubble: ({ tone }, build) => {
    const grown = '-88,32 -80,66 -54,97 -26,111 -4,111 34,97 68,68 88,30 70,56 34,64 -12,62 -54,66';
    return inside(
      outlineOf(build),
      fill(onFace(build, grown), tone, `${soft('wide')} opacity="0.34"`),
    );
  },
  short: (hair, build) =>
    shape(
      onFace(
        build,
        '-94,12! -92,44 -80,76 -54,103 -26,119 -4,120 36,106 74,76 94,36 95,4! 88,26 78,54 60,74 40,74 24,63 2,57 -12,61! -28,57 -46,64 -58,74 -72,70 -86,46',
      ),
      hair.tone,
      {
        line: 3,
        round: 6,
        on: strokes(hair.strand, '-60,72,0.6 -48,90,3 -30,104,0.6', '60,66,0.6 46,84,3 24,98,0.6'),
      },
    ),
  full: (hair, build) =>
    shape(
      onFace(
        build,
        '-95,6! -102,40 -94,80 -74,112 -58,138 -34,144 -14,158! 6,148 34,140 64,112 90,84 104,44 97,0! 90,24 80,50 62,70 42,71 25,61 3,55 -12,60! -29,55 -47,62 -59,71 -73,67 -88,42',
      ),
      hair.tone,
      {
        on: strokes(
          hair.strand,
          '-78,60,0.6 -66,96,4 -44,126,0.6',
          '-40,98,0.6 -30,120,3.6 -16,142,0.6',
          '14,100,0.6 12,122,3.6 0,142,0.6',
          '76,56,0.6 62,90,4 36,122,0.6',
        ),
      },
    ),
  goatee: (hair, build) =>
    shape(onFace(build, MOUSTACHE), hair.tone, { line: 2.6, round: 4 }) +
    shape(
      onFace(build, '-38,95! -36,112 -22,128 -12,136! 0,128 12,110 12,93! -2,99 -24,100'),
      hair.tone,
      {
        line: 3,
        round: 5,
      },
    ),
  moustache: (hair, build) =>
    shape(
      onFace(
        build,
        '-13,57! -30,54 -47,60 -64,75! -44,75 -25,73 -12,68 4,71 22,69 43,58! 27,51 7,50',
      ),
      hair.tone,
      {
        line: 3,
        round: 5,
        on: strokes(hair.strand, '-20,61,0.6 -34,66,3 -52,73,0.6', '2,58,0.6 18,63,3 34,61,0.6'),
      },
    ),
} satisfies Record<string, (hair: Hair, build: Build) => string>;
export type Beard = keyof typeof BEARDS;

/** Beards that cover the upper lip. */
export const OVER_LIP: readonly Beard[] = ['goatee', 'moustache'];
/** Beards so thick that a mouth needs skin around it to be visible. */
export const AROUND_MOUTH: readonly Beard[] = ['short', 'full'];
