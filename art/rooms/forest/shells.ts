/*
 * Draws the three grounds of the camp: meadow, autumn wood and snow field. Each is a stack of
 * overlapping swells from the far edge to the near one, with trees set between them and details
 * scattered on top. A swell drawn after a tree hides its foot, so the order of the cards is what
 * makes the depth. The scattered shapes and the snowdrifts draw from chanceOf while the module
 * loads, so they are fixed before a piece is used.
 */
import type { Box } from '#shared/rooms/manifest';
import { chanceOf } from '../../kit/chance';
import { closed, ellipse, open } from '../../kit/curve';
import { type Card, dent, leaf, paper, post, ridge } from '../card';
import type { Piece } from '../piece';
import { BEHIND_HER } from '../stage';
import { LAND } from './stage';
import { crown } from './trees';

const WIDTH = LAND[2];
/**
 * The ground is drawn 60 past this line and past both sides, so its outline stays out of view. The
 * heights passed to swell are spread evenly over that width, and it divides by their count minus
 * one, so it needs at least two.
 */
const BOTTOM = LAND[1] + LAND[3];

/**
 * A shell that draws trees above LAND has to pass a taller box, as the autumn and snow ones do.
 * None of the three replaces blocks, so the floor behind her stays blocked on each.
 */
const shell = (fields: Pick<Piece, 'id' | 'name' | 'cards'> & Partial<Piece>): Piece => ({
  slot: 'shell',
  box: LAND,
  sunlit: true,
  blocks: { floor: [BEHIND_HER.floor] },
  ...fields,
});

/** Draws raised ground from one side to the other. */
const swell = (colour: string, form: number, ...tops: readonly number[]) =>
  leaf(
    closed(
      `-60,${BOTTOM + 60}! ${tops.map((y, i) => `${-60 + (i * (WIDTH + 120)) / (tops.length - 1)},${y}`).join(' ')} ${WIDTH + 60},${BOTTOM + 60}!`,
    ),
    { colour, form, height: 4, material: 'plain' },
  );

/** Scatters grass, flowers or leaves over the ground, larger towards the viewer. */
function strewn(seed: string, count: number, draw: (x: number, y: number, size: number) => string) {
  const chance = chanceOf(seed);
  return Array.from({ length: count }, () => {
    // The power of 1.3 gathers the shapes towards the far edge: a draw of 0.5 gives y = 1116, not
    // 1165. The size then grows with y, from about 0.41 at 905 to 1.15 at 1425, before the random
    // factor.
    const y = 905 + 520 * chance.one() ** 1.3;
    return draw(chance.from(0, WIDTH), y, ((y - 620) / 700) * chance.from(0.7, 1.25));
  }).join('');
}
/**
 * The middle blade is 20 tall and the outer two are 14. Their tips spread further than their
 * bases, 10 against 4, so the tuft opens like a fan.
 */
const tuft = (x: number, y: number, s: number) =>
  [-1, 0, 1]
    .map((side) =>
      closed(
        `${x + side * 4 * s - 2 * s},${y}! ${x + side * 10 * s},${y - (side ? 14 : 20) * s}! ${x + side * 4 * s + 2 * s},${y}!`,
      ),
    )
    .join('');
const dot = (x: number, y: number, s: number) => ellipse(x, y, 4.2 * s, 3 * s);

/** Draws bare ground in the middle of the camp. */
const clearing = (colour: string, more: Partial<Card> = {}) =>
  paper(
    closed(
      '470,1322 520,1262 700,1226 980,1212 1300,1214 1600,1222 1830,1254 1900,1310 1850,1372 1600,1408 1250,1420 880,1412 590,1382',
    ),
    { colour, form: 0.56, height: 0, ...more },
  );

const meadow = shell({
  id: 'meadow',
  name: 'Meadow',
  // By day this gives undefined, so there are no particles. Every other time of day gets
  // fireflies.
  particles: (time) =>
    time === 'day' ? undefined : [{ kind: 'fireflies', area: [300, 760, 1960, 600] }],
  cards: [
    swell('#9dbb72', 0.56, 906, 884, 896, 880, 902, 890, 876, 896),
    swell('#8fb068', 0.54, 960, 980, 950, 966, 990, 962, 950, 978),
    swell('#7fa45c', 0.52, 1070, 1046, 1064, 1090, 1058, 1050, 1080, 1060),
    swell('#739a54', 0.5, 1170, 1190, 1166, 1150, 1172, 1196, 1168, 1180),
    leaf(strewn('meadow', 190, tuft), { colour: '#628a48', form: 0.5, height: 0 }),
    leaf(strewn('meadow light', 130, tuft), { colour: '#a3c27a', form: 0.56, height: 0 }),
    paper(strewn('daisies', 70, dot), { colour: '#fbf6e6', form: 0.6, height: 0 }),
    paper(strewn('buttercups', 46, dot), { colour: '#f0cf6a', form: 0.6, height: 0 }),
    paper(strewn('clover', 34, dot), { colour: '#dd98a6', form: 0.56, height: 0 }),
    clearing('#c9ab78'),
  ],
});

/** Draws a tree of the forest in the background. */
function woodTree(x: number, foot: number, size: number, colours: readonly [string, string]) {
  const at = (dx: number, up: number) => `${x + dx * size},${foot - up * size}`;
  // The puffs are listed from the lowest to the highest and scaled about the foot of the tree. The
  // list is handed on as a reversed copy, the highest first.
  const puffs = [
    [-62, 210, 60],
    [62, 214, 62],
    [0, 232, 66],
    [-84, 282, 60],
    [86, 288, 58],
    [-30, 306, 72],
    [40, 320, 70],
    [0, 380, 58],
  ].map(([dx = 0, up = 0, r = 0]) => [x + dx * size, foot - up * size, r * size] as const);
  // The trunk comes first, so the crown covers its top end. The name built from x gives each tree
  // its own variation, and two trees at the same x would share it. The height of each puff is
  // replaced after crown has made it.
  return [
    post(
      closed(
        `${at(-12, 230)}! ${at(12, 230)}! ${at(14, 60)} ${at(28, 0)}! ${at(0, 4)} ${at(-28, 0)}! ${at(-14, 60)}`,
      ),
      {
        colour: '#7a5444',
        height: 10,
      },
    ),
    ...crown(`wood ${x}`, puffs.toReversed(), colours).map((puff) => ({ ...puff, height: 14 })),
  ];
}
/**
 * The box begins at 440 to make room for the trees, and its height is shortened to match, so it
 * still ends at BOTTOM. The highest puff, on the tree at 2440, reaches about 972 - 438 × 1.14 =
 * 473. A larger tree may need a higher box.
 */
const AUTUMN: Box = [0, 440, WIDTH, BOTTOM - 440];
const GOLD = ['#eec06a', '#d3924a'] as const;
const RUST = ['#e09a5a', '#b9603c'] as const;
const WINE = ['#cf7a5a', '#9c4a3e'] as const;

/**
 * Trees with feet near 900 are followed by a swell with tops from 884 to 906, and those near 966
 * by one from 950 to 986. Keep each group just before its swell, or the feet will show.
 */
const autumn = shell({
  id: 'autumn_wood',
  name: 'Autumn wood',
  box: AUTUMN,
  particles: [{ kind: 'petals', density: 0.5, colour: '#d98a3c' }],
  cards: [
    ...woodTree(1010, 900, 0.72, GOLD),
    ...woodTree(1560, 902, 0.76, RUST),
    ...woodTree(2110, 896, 0.74, GOLD),
    ...woodTree(70, 904, 0.8, RUST),
    swell('#dcbf80', 0.56, 906, 890, 900, 884, 902, 894, 884, 900),
    ...woodTree(760, 962, 1, WINE),
    ...woodTree(1800, 966, 1.06, GOLD),
    ...woodTree(2440, 972, 1.14, WINE),
    swell('#d3b272', 0.54, 956, 976, 950, 966, 986, 960, 950, 974),
    swell('#c9a566', 0.52, 1070, 1046, 1064, 1086, 1058, 1050, 1080, 1060),
    swell('#be985a', 0.5, 1170, 1190, 1166, 1150, 1172, 1196, 1168, 1180),
    leaf(strewn('autumn grass', 120, tuft), { colour: '#a3854c', form: 0.5, height: 0 }),
    clearing('#d3b48a'),
    ...['#d9823c', '#c4553a', '#ecc060'].map((colour, i) =>
      paper(
        strewn(`fallen ${i}`, 90, (x, y, s) =>
          closed(
            `${x - 9 * s},${y}! ${x},${y - 4 * s} ${x + 9 * s},${y - 1 * s}! ${x},${y + 4 * s}`,
          ),
        ),
        { colour, form: 0.58, height: 2 },
      ),
    ),
  ],
});

/**
 * A ridge with a dent 24 below its middle reads as a lit crest over a shaded hollow. Both are
 * strings of folds, so they can simply be joined.
 */
const drift = (x: number, y: number, long: number) =>
  ridge(open(`${x - long},${y + 8} ${x},${y - 10} ${x + long},${y + 6}`), 18, 0.4) +
  dent(open(`${x - long * 0.8},${y + 28} ${x},${y + 14} ${x + long},${y + 26}`), 18, 0.16);
/**
 * The four snow swells share this source, so their order in the list decides which drifts each one
 * gets.
 */
const drifts = chanceOf('drifts');
/**
 * The drifts are placed 34 to 90 below the first height only, whatever the other heights are. The
 * folds are added after the spread, onto the card that swell returns.
 */
const snowSwell = (colour: string, form: number, ...tops: readonly number[]) => ({
  ...swell(colour, form, ...tops),
  folds: Array.from({ length: 7 }, () =>
    drift(drifts.from(100, 2460), (tops[0] ?? 0) + drifts.from(34, 90), drifts.from(120, 260)),
  ).join(''),
});
/** Draws a small fir covered with snow. */
function snowyFir(x: number, foot: number, size: number): Card[] {
  // A positive by makes the lower edge sag and a negative one lifts it. The snow starts 22 higher
  // and is 22 shorter, so its tip meets the green one: 24 + 100 and 46 + 78 both give 124.
  const tier = (up: number, half: number, tall: number, by: number) =>
    closed(
      `${x},${foot - (up + tall) * size}! ${x + half * 0.6 * size},${foot - (up + tall * 0.36) * size} ${x + half * size},${foot - up * size}! ${x + half * 0.4 * size},${foot - (up - by) * size} ${x},${foot - (up + by * 0.4) * size} ${x - half * 0.4 * size},${foot - (up - by) * size} ${x - half * size},${foot - up * size}! ${x - half * 0.6 * size},${foot - (up + tall * 0.36) * size}`,
    );
  // The tiers go from the bottom up, so each covers the tip of the one below. The second starts at
  // 84, under the first tip at 124.
  return [
    post(
      closed(
        `${x - 8 * size},${foot - 30 * size}! ${x + 8 * size},${foot - 30 * size}! ${x + 10 * size},${foot}! ${x - 10 * size},${foot}!`,
      ),
      {
        colour: '#7a5444',
        height: 6,
      },
    ),
    ...[
      [24, 74, 100],
      [84, 58, 90],
      [138, 42, 80],
    ].flatMap(([up = 0, half = 0, tall = 0]) => [
      leaf(tier(up, half, tall, 8), { colour: '#4f8076', height: 12 }),
      paper(tier(up + 22, half * 0.74, tall - 22, -12), {
        colour: '#f6f8fa',
        height: 4,
        form: 0.62,
      }),
    ]),
  ];
}

/**
 * The tallest fir, at 2080, has its tip at 979 - 218 × 1.2, about 717, so a box from 640 leaves
 * room above it.
 */
const SNOW: Box = [0, 640, WIDTH, BOTTOM - 640];
/**
 * The swells use the same heights as the meadow. The remainders of i vary the firs without chance:
 * the small ones alternate between 0.62 and 0.78.
 */
const snow = shell({
  id: 'snow_field',
  name: 'Snow field',
  box: SNOW,
  particles: [{ kind: 'snow' }],
  cards: [
    ...[600, 690, 1010, 1530, 1640, 2260].flatMap((x, i) =>
      snowyFir(x, 900 + (i % 3) * 4, 0.62 + (i % 2) * 0.16),
    ),
    snowSwell('#e3ebf2', 0.58, 906, 884, 896, 880, 902, 890, 876, 896),
    ...[900, 2080, 2470].flatMap((x, i) => snowyFir(x, 976 + i * 3, 1 + (i % 2) * 0.2)),
    snowSwell('#e9eff4', 0.56, 960, 980, 950, 966, 990, 962, 950, 978),
    snowSwell('#eef3f6', 0.56, 1070, 1046, 1064, 1090, 1058, 1050, 1080, 1060),
    snowSwell('#f3f6f8', 0.56, 1170, 1190, 1166, 1150, 1172, 1196, 1168, 1180),
    clearing('#dcd6d2', { form: 0.54 }),
  ],
});

export const shells: Piece[] = [meadow, autumn, snow];
