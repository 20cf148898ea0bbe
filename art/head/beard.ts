import { closed, points } from '../kit/curve';
import { fill, inside, shape, soft, strokes } from '../kit/paint';
import { type Build, mould, outlineOf } from './face';
import type { Hair } from './hair/hairdo';

const onFace = (build: Build, outline: string) =>
  closed(points(outline).map((point) => mould(build, point)));

const MOUSTACHE = '-12,60! -26,58 -42,66 -56,80! -38,78 -22,76 -12,71 2,74 18,71 34,62! 22,58 6,55';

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
        '-94,12! -92,44 -80,76 -54,103 -26,119 -4,120 36,106 74,76 94,36 95,4! 86,24 74,50 46,62 16,56 -12,58 -40,60 -66,62 -84,44',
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
        '-95,6! -102,40 -94,80 -74,112 -58,138 -34,144 -14,158! 6,148 34,140 64,112 90,84 104,44 97,0! 88,24 74,50 46,62 16,54 -12,58 -40,58 -66,62 -86,42',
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
        '-13,56! -30,53 -47,62 -64,80! -44,80 -25,77 -12,71 4,75 22,74 43,63! 27,52 7,50',
      ),
      hair.tone,
      {
        line: 3,
        round: 5,
        on: strokes(hair.strand, '-20,62,0.6 -34,70,3 -52,78,0.6', '2,60,0.6 18,66,3 34,66,0.6'),
      },
    ),
} satisfies Record<string, (hair: Hair, build: Build) => string>;
export type Beard = keyof typeof BEARDS;

/** Beards that lie over the upper lip; the others grow around the mouth. */
export const OVER_LIP: readonly Beard[] = ['goatee', 'moustache'];
