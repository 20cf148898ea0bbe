/*
 * Draws the two seats for the chair slot, a log with a blanket and a folding chair. Both go
 * through the seat helper, which supplies the shared box, colours, shadow, surfaces and floor
 * block, and lets each seat replace them. The cards are placed from X and GROUND, but the box and
 * the surfaces for small items are absolute canvas numbers. Moving a seat therefore means changing
 * both kinds of number.
 */
import { box, closed, ellipse, open, polygon, ribbon } from '../../kit/curve';
import { cloth, dent, post, ridge, wood } from '../card';
import { corners, type Piece } from '../piece';
import { hiddenFloor, softTop } from '../placing';
import { FIELD } from './stage';

const X = 592;
/**
 * Heights are subtracted from this line, as y grows downwards: GROUND - 92, the top of the
 * blanket, is 1068.
 */
const GROUND = 1160;

/**
 * A field given by a seat replaces the default as a whole. The log passes blocks with a wider
 * floor block and a different last value, and the chair passes its own feet and tint. Neither
 * passes surfaceAreas, so the grass beside the seat stays usable whichever is chosen. The
 * marshmallows and compass start there, at y 1425, so those areas must not depend on the choice of
 * seat.
 */
const seat = (fields: Pick<Piece, 'id' | 'name' | 'cards'> & Partial<Piece>): Piece => ({
  slot: 'chair',
  box: [390, 880, 440, 330],
  shadow: 9,
  patternSurface: 'cushions',
  patternScale: 0.42,
  defaultTint: '#c4604c',
  swatches: ['#c4604c', '#5f8480', '#d9b26a', '#6f8fae', '#8a9a6b', '#e6dccb'],
  feet: [[X, GROUND - 2, 190, 17]],
  // Small items can be on the grass, beside the fire and the table.
  surfaceAreas: [corners([350, 1340, 260, 96]), corners([1830, 1340, 380, 96])],
  blocks: {
    floor: [hiddenFloor(X - 140, X + 140, GROUND + 8, FIELD)],
  },
  ...fields,
});

/**
 * The surface line at 1074 is GROUND - 86, close to the top of the wood, and runs from X - 122 to
 * X + 108. The quad lists its corners clockwise from the top left and follows the blanket, so the
 * pattern falls on the cloth and not on the bark. If the blanket's outline moves, the quad has to
 * move with it. The blanket is also the only tinted card and comes last, over the log.
 */
const log = seat({
  id: 'log_seat',
  name: 'Log seat',
  surfaceLines: [[470, 1074, 700, 1074]],
  blocks: { floor: [hiddenFloor(X - 186, X + 186, GROUND + 8, 1040)] },
  defaultPattern: 'plaid',
  defaultAccent: '#f3dcc4',
  planes: [
    {
      quad: [
        [X - 96, GROUND - 92],
        [X + 50, GROUND - 92],
        [X + 56, GROUND - 4],
        [X - 102, GROUND - 4],
      ],
      size: [150, 120],
    },
  ],
  cards: [
    wood(
      closed(
        `${X - 172},${GROUND - 84}! ${X + 160},${GROUND - 84}! ${X + 186},${GROUND - 44} ${X + 160},${GROUND - 2}! ${X - 172},${GROUND - 2}! ${X - 186},${GROUND - 44}`,
      ),
      {
        colour: '#8d5f42',
        height: 16,
        folds:
          ridge(`M${X - 170} ${GROUND - 66}H${X + 150}`, 18, 0.24) +
          dent(`M${X - 160} ${GROUND - 34}h90M${X + 70} ${GROUND - 28}h74`, 4, 0.4),
      },
    ),
    wood(ellipse(X + 160, GROUND - 43, 25, 41), { colour: '#8d5f42', height: 4, form: 0.5 }),
    wood(ellipse(X + 161, GROUND - 43, 20, 35), { colour: '#dcb88c', height: 0, form: 0.6 }),
    wood(
      [0.72, 0.6, 0.4, 0.28].map((r) => ellipse(X + 161, GROUND - 43, 20 * r, 35 * r)).join(''),
      { colour: '#b98a5e', height: 0, form: 0.56 },
    ),
    // A stump of a branch.
    wood(ribbon(`${X - 128},${GROUND - 76},17 ${X - 146},${GROUND - 104},15`), {
      colour: '#8d5f42',
      height: 8,
    }),
    wood(ellipse(X - 147, GROUND - 106, 9, 6), { colour: '#dcb88c', height: 1, form: 0.62 }),
    // The blanket over it.
    cloth(
      closed(
        `${X - 96},${GROUND - 92}! ${X - 20},${GROUND - 97} ${X + 50},${GROUND - 92}! ${X + 58},${GROUND - 40} ${X + 52},${GROUND - 8}! ${X - 20},${GROUND - 3} ${X - 100},${GROUND - 10}! ${X - 102},${GROUND - 50}`,
      ),
      {
        tint: true,
        height: 12,
        form: 'down',
        folds: dent(
          open(`${X - 40},${GROUND - 80} ${X - 36},${GROUND - 40} ${X - 42},${GROUND - 6}`),
          12,
          0.26,
        ),
      },
    ),
  ],
});

/**
 * Each point of the line carries its own width as a third number, after x and y. The height must
 * be chosen to suit the pole's depth: the legs behind the cloth use 4 to 6, those in front 16 to
 * 20.
 */
const pole = (line: string, height: number, colour = '#b9854f') =>
  post(ribbon(line), { colour, height, form: 0.56 });
/**
 * The cloth lies between two pairs of crossed legs, so the rear pair has to come before it and the
 * front pair after it. The front legs mirror each other and meet at X, about 40 above the ground,
 * where the last card puts the pin. The second plane starts at uv 140, the height of the first, so
 * the seat takes up the pattern where the back ends. The soft top, from 1060 to 1076, lies within
 * the seat cloth.
 */
const camp = seat({
  id: 'camp_chair',
  name: 'Camp chair',
  surfaceTops: [softTop({ back: [504, 684, 1060], front: [500, 688, 1076], below: 1110, sink: 6 })],
  defaultTint: '#5f8480',
  planes: [
    {
      quad: [
        [X - 92, GROUND - 246],
        [X + 92, GROUND - 246],
        [X + 96, GROUND - 108],
        [X - 96, GROUND - 108],
      ],
      size: [190, 140],
    },
    {
      quad: [
        [X - 96, GROUND - 112],
        [X + 96, GROUND - 112],
        [X + 106, GROUND - 70],
        [X - 106, GROUND - 70],
      ],
      size: [190, 90],
      uv: [0, 140],
    },
  ],
  feet: [[X, GROUND - 2, 140, 14]],
  cards: [
    pole(`${X - 100},${GROUND - 252},12 ${X - 96},${GROUND - 110},12`, 6, '#94623c'),
    pole(`${X + 100},${GROUND - 252},12 ${X + 96},${GROUND - 110},12`, 6, '#94623c'),
    pole(`${X - 92},${GROUND - 92},11 ${X + 84},${GROUND - 22},11`, 4, '#85583c'),
    pole(`${X + 92},${GROUND - 92},11 ${X - 84},${GROUND - 22},11`, 5, '#94623c'),
    cloth(
      closed(
        `${X - 104},${GROUND - 246}! ${X},${GROUND - 236} ${X + 104},${GROUND - 246}! ${X + 100},${GROUND - 150}! ${X},${GROUND - 138} ${X - 100},${GROUND - 150}!`,
      ),
      {
        tint: true,
        height: 12,
        folds:
          ridge(
            open(`${X - 86},${GROUND - 228} ${X},${GROUND - 218} ${X + 80},${GROUND - 228}`),
            12,
            0.34,
          ) +
          dent(
            open(`${X - 80},${GROUND - 164} ${X},${GROUND - 154} ${X + 80},${GROUND - 164}`),
            12,
            0.24,
          ),
      },
    ),
    cloth(
      closed(
        `${X - 98},${GROUND - 112}! ${X},${GROUND - 102} ${X + 98},${GROUND - 112}! ${X + 110},${GROUND - 76}! ${X},${GROUND - 62} ${X - 110},${GROUND - 76}!`,
      ),
      { tint: true, height: 14, form: 0.66 },
    ),
    pole(`${X - 108},${GROUND - 78},12 ${X + 100},${GROUND - 4},12`, 18),
    pole(`${X + 108},${GROUND - 78},12 ${X - 100},${GROUND - 4},12`, 20, '#c08a58'),
    ...[-1, 1].flatMap((side) => [
      pole(`${X + side * 112},${GROUND - 162},11 ${X + side * 110},${GROUND - 76},11`, 16),
      wood(box(X + side * 112 - 19, GROUND - 174, 38, 17, 7), {
        colour: '#c79862',
        height: 24,
        form: 0.66,
      }),
    ]),
    post(
      polygon(
        [X - 5, GROUND - 44],
        [X + 5, GROUND - 44],
        [X + 5, GROUND - 36],
        [X - 5, GROUND - 36],
      ),
      {
        colour: '#5d4636',
        height: 22,
      },
    ),
  ],
});

export const seats: Piece[] = [log, camp];
