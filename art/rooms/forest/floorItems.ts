/*
 * Makes the loose items that can stand on the camp's floor. Each drawing is a list of cards around
 * the shared point ON_FLOOR, listed from back to front, and goes through the item helper with an
 * id, a name, a size and options. The helpers blades, bloom, mushroom and end return cards for
 * reuse, and the random ones take their variation from chanceOf. Lantern, guitar and cushion come
 * from the cozy set and join the list at the end. The ids are also the keys of the starting points
 * in places, so the two must change together.
 */
import { chanceOf } from '../../kit/chance';
import { mix } from '../../kit/colour';
import { box, closed, ellipse, open, ribbon } from '../../kit/curve';
import { type Card, cloth, dent, leaf, paper, post, ridge, wood } from '../card';
import { cushion, guitar, lantern } from '../cozy/floorItems';
import { floorItem as item, ON_FLOOR } from '../items';
import type { Piece } from '../piece';
import { fur, plushAt } from '../plush';

const { x: X, y: GROUND } = ON_FLOOR;
/**
 * Heights are given upwards from the ground, so up is subtracted from a y that grows downwards. A
 * negative up, as in at(0, -2), lies just below the ground line.
 */
const at = (dx: number, up: number) => `${X + dx},${GROUND - up}`;

/** Draws a fern's frond that bends under its own weight. */
function frond(lean: number, long: number, colour: string): Card {
  // The angle grows along the frond, from half of lean at the root to 1.4 times lean at the end,
  // and the last factor takes up to 16% off the height. Together they make the frond droop. The
  // stem of the fern repeats this formula by hand, so a change here must be made there too.
  const spine = (t: number) => {
    const turn = lean * (0.5 + 0.9 * t);
    return [
      X + Math.sin(turn) * long * t,
      GROUND - 22 - Math.cos(turn) * long * t * (1 - 0.16 * t),
    ] as const;
  };
  const steps = 13;
  const leaflets = Array.from({ length: steps }, (_, i) => {
    // The values run from 0.14 to 0.96, which leaves the root bare and keeps the look ahead of
    // 0.04 below from passing the end of the spine at 1.
    const t = 0.14 + (0.82 * i) / (steps - 1);
    const [[x, y], [nx, ny]] = [spine(t), spine(t + 0.04)];
    // Dividing by this distance gives a direction of length 1, so the leaflets keep their size
    // however far apart the two sample points are. A long of 0 would make it 0 and the points NaN.
    const length = Math.hypot(nx - x, ny - y);
    const [ax, ay] = [(nx - x) / length, (ny - y) / length];
    // Leaflets are longest a little before the middle, at t of about 0.41, and shrink to about a
    // sixth of that near the end. For a frond of 230 the longest reach is 50.
    const reach = 50 * Math.sin(Math.PI * (0.16 + 0.82 * t)) * (long / 230);
    return [-1, 1]
      .map((side) => {
        // The direction turned by a right angle, times side, puts one leaflet on each side of the
        // spine. Adding 0.6 of the reach along the spine makes both point forwards.
        const tip = `${x + ax * reach * 0.6 - side * ay * reach},${y + ay * reach * 0.6 + side * ax * reach}!`;
        return closed(`${x - ax * 7},${y - ay * 7}! ${tip} ${x + ax * 9},${y + ay * 9}!`);
      })
      .join('');
  });
  return leaf(leaflets.join(''), { colour, height: 9 });
}
/**
 * The nine fronds share this one source and draw from it in list order, so adding or moving a
 * frond can change the colours of those after it.
 */
const ferns = chanceOf('fern');
const fern = item(
  'fern',
  'Fern',
  [500, 300],
  [-1.14, 1.12, -0.9, 0.88, -0.62, 0.66, -0.26, 0.3, 0.02].flatMap((lean, i) => {
    // The leans alternate between left and right and come closer to upright, while the length
    // grows from 190 to 270. The tallest, almost straight frond is therefore drawn last, in front
    // of the others.
    const long = 190 + 10 * i;
    const colour = mix('#4f8a55', '#86b368', ferns.one());
    // This is spine at t = 0.9 worked out by hand: the angle is 0.5 + 0.81, rounded to 1.3 times
    // lean, and the height is 0.9 × 0.856, or 0.77.
    const tip = [
      X + Math.sin(lean * 1.3) * long * 0.9,
      GROUND - 22 - Math.cos(lean * 1.3) * long * 0.77,
    ] as const;
    // This is spine at t = 0.5: the angle is 0.95 times lean and the height is 0.5 × 0.92 = 0.46.
    // It keeps the stem under the same curve as the leaflets.
    const middle = [
      X + Math.sin(lean * 0.95) * long * 0.5,
      GROUND - 22 - Math.cos(lean * 0.95) * long * 0.46,
    ] as const;
    return [
      frond(lean, long, colour),
      leaf(ribbon(`${at(0, 4)},6 ${middle.join()},4 ${tip.join()},2`), {
        colour: '#5f7f45',
        height: 4,
        form: 0.6,
      }),
    ];
  }),
  { feet: [[X, GROUND - 2, 110, 13]] },
);

const CAP = '#cf4f3d';
/**
 * The cards go from stem to underside to cap to spots, so the cap covers the top of the stem. Only
 * the cap takes the tint.
 */
function mushroom(dx: number, size: number): Card[] {
  // Size scales the drawing about its own foot, and dx moves it without being scaled. For
  // mushroom(52, 0.62), on(-58, 62) gives 16.04 sideways and 38.44 up.
  const on = (x: number, up: number) => at(dx + x * size, up * size);
  return [
    paper(
      closed(
        `${on(-13, 66)} ${on(13, 66)} ${on(13, 30)} ${on(20, 2)} ${on(0, -2)} ${on(-20, 2)} ${on(-13, 30)}`,
      ),
      {
        colour: '#f6efe2',
        form: 'cylinder',
        height: 8,
      },
    ),
    paper(ellipse(X + dx, GROUND - 66 * size, 46 * size, 10 * size), {
      colour: '#e9d9c2',
      form: 0.4,
      height: 6,
    }),
    paper(
      closed(
        `${on(-58, 62)} ${on(-48, 98)} ${on(-18, 122)} ${on(18, 122)} ${on(48, 98)} ${on(58, 62)} ${on(30, 70)} ${on(0, 73)} ${on(-30, 70)}`,
      ),
      { tint: true, form: 'ball', height: 14 },
    ),
    paper(
      (
        [
          [-30, 88, 9],
          [4, 104, 10],
          [34, 84, 8],
          [-8, 82, 6],
          [22, 108, 5],
        ] as const
      )
        .map(([x, up, r]) =>
          ellipse(X + (dx + x * size), GROUND - up * size, r * size, r * 0.8 * size),
        )
        .join(''),
      { colour: '#fbf5ea', form: 0.66, height: 2 },
    ),
  ];
}
/**
 * All blades of a call are joined in one card, so they share a colour and a depth. To have grass
 * behind and in front of an item, call it twice, with the calls on either side of the item's
 * cards.
 */
const blades = (seed: string, from: number, to: number, tall: number, count: number): Card => {
  const chance = chanceOf(seed);
  return leaf(
    Array.from({ length: count }, () => {
      // Each blade takes its three numbers in this order, so adding or reordering a draw shifts
      // the values of the blades that follow. Heights lie between half of tall and tall.
      const [dx, lean, up] = [
        chance.from(from, to),
        chance.from(-14, 14),
        chance.from(0.5, 1) * tall,
      ];
      return closed(`${at(dx - 4, 0)}! ${at(dx + lean, up)}! ${at(dx + 4, 0)}!`);
    }).join(''),
    { colour: '#6f9a55', height: 4 },
  );
};
const mushrooms = item(
  'mushrooms',
  'Mushrooms',
  [240, 190],
  [
    blades('toadstool', -70, 80, 44, 12),
    ...mushroom(-22, 1.08),
    ...mushroom(52, 0.62),
    blades('front', -80, 90, 22, 9),
  ],
  {
    defaultTint: CAP,
    swatches: [CAP, '#d9a04e', '#8f7fae', '#a5744e'],
    patterns: [],
    feet: [[X, GROUND - 2, 92, 12]],
  },
);

const strap = (line: string, height = 20) =>
  cloth(ribbon(line), { colour: '#b98a58', height, form: 0.56 });
/**
 * The body, both side pockets, the flap and the front pocket with its lid take the tint. The mat,
 * straps and buckles keep fixed colours. The flap follows the body, and the straps follow the
 * flap, because each has to lie on top of the one before.
 */
const backpack = item(
  'backpack',
  'Backpack',
  [230, 270],
  [
    // A rolled mat on top of it.
    cloth(box(X - 82, GROUND - 236, 164, 42, 20), {
      colour: '#d9b26a',
      height: 10,
      form: 'down',
      folds: dent(`M${X - 40} ${GROUND - 238}v46M${X + 40} ${GROUND - 238}v46`, 7, 0.4),
    }),
    cloth(ellipse(X - 72, GROUND - 215, 13, 20), { colour: '#c79a54', height: 12, form: 0.5 }),
    cloth(
      closed(
        `${at(-74, 120)} ${at(-66, 186)} ${at(-34, 204)} ${at(34, 204)} ${at(66, 186)} ${at(74, 120)} ${at(78, 40)} ${at(60, 4)} ${at(0, 0)} ${at(-60, 4)} ${at(-78, 40)}`,
      ),
      { tint: true, height: 14 },
    ),
    ...[-1, 1].map((side) =>
      cloth(box(X + (side < 0 ? -96 : 64), GROUND - 86, 32, 72, 12), {
        tint: true,
        height: 10,
        form: 'down',
      }),
    ),
    cloth(
      closed(
        `${at(-72, 150)}! ${at(-64, 190)} ${at(-30, 208)} ${at(30, 208)} ${at(64, 190)} ${at(72, 150)}! ${at(50, 124)} ${at(0, 118)} ${at(-50, 124)}`,
      ),
      {
        tint: true,
        height: 20,
        form: 'down',
        folds: ridge(open(`${at(-44, 190)} ${at(0, 198)} ${at(44, 190)}`), 10, 0.4),
      },
    ),
    cloth(box(X - 48, GROUND - 84, 96, 68, 14), { tint: true, height: 18, form: 'down' }),
    cloth(box(X - 52, GROUND - 90, 104, 26, 10), { tint: true, height: 22, form: 0.64 }),
    strap(`${at(-36, 150)},11 ${at(-36, 98)},11`, 24),
    strap(`${at(36, 150)},11 ${at(36, 98)},11`, 24),
    ...[-36, 36].map((dx) =>
      paper(box(X + dx - 9, GROUND - 116, 18, 14, 3), { colour: '#e6d3a8', height: 26, form: 0.6 }),
    ),
    paper(ellipse(X, GROUND - 76, 6), { colour: '#e6d3a8', height: 24, form: 'ball' }),
  ],
  {
    defaultTint: '#5f8480',
    swatches: ['#5f8480', '#c4604c', '#6f8fae', '#8a9a6b', '#d9b26a'],
    patterns: [],
  },
);

/**
 * The rings share the centre of the cut face and scale with r, in two close pairs. With r = 36
 * their radii are about 24.5 and 20.9, then 13 and 9.4.
 */
const end = (dx: number, up: number, r: number): Card[] => [
  wood(ellipse(X + dx, GROUND - up, r), { colour: '#7c5234', form: 'ball', height: 12 }),
  wood(ellipse(X + dx, GROUND - up, r * 0.85), { colour: '#dcb88c', form: 0.6, height: 0 }),
  wood([0.68, 0.58, 0.36, 0.26].map((share) => ellipse(X + dx, GROUND - up, r * share)).join(''), {
    colour: '#c2925f',
    form: 0.58,
    height: 0,
  }),
];
/**
 * Rows of four, three and two logs are stacked from the ground up. Neighbours are about 75 apart
 * with radii of 36 and 38, so they almost touch, and each higher row is 64 up, in the gaps of the
 * row beneath. Changing a radius means changing the spacing as well.
 */
const logs = item(
  'log_pile',
  'Log pile',
  [360, 230],
  [
    ...[-113, -38, 37, 112].flatMap((dx, i) => end(dx, 38, 36 + (i % 2) * 2)),
    ...[-76, 0, 74].flatMap((dx, i) => end(dx, 102, 36 + (i % 2) * 2)),
    ...[-38, 38].flatMap((dx) => end(dx, 166, 35)),
  ],
);

/**
 * The lid spans 108 to 152 above the ground and overlaps the body, which ends at 116, so no gap
 * shows. The handle comes before the lid and passes behind it. The latch comes last because it
 * crosses the lid's lower edge.
 */
const cooler = item(
  'cooler',
  'Cooler',
  [270, 210],
  [
    paper(box(X - 104, GROUND - 116, 208, 116, 12), { tint: true, height: 12, form: 'down' }),
    paper(box(X - 104, GROUND - 52, 208, 15), { colour: '#f6efe2', height: 2, form: 0.56 }),
    post(
      ribbon(
        `${at(-108, 96)},9 ${at(-112, 164)},9 ${at(-94, 178)},9 ${at(94, 178)},9 ${at(112, 164)},9 ${at(108, 96)},9`,
      ),
      {
        colour: '#d8d2cc',
        height: 12,
        form: 0.6,
      },
    ),
    paper(box(X - 110, GROUND - 152, 220, 44, 13), { colour: '#f6efe2', height: 18, form: 'down' }),
    paper(box(X - 17, GROUND - 120, 34, 24, 5), { colour: '#d8d2cc', height: 22 }),
  ],
  {
    defaultTint: '#6f9fb4',
    swatches: ['#6f9fb4', '#c4604c', '#8a9a6b', '#d9b26a', '#e0a9a0'],
    patterns: [],
  },
);

/**
 * The moss repeats the top of the large stone's outline about 2 higher, as at 26,192 over 26,190,
 * so the stone's edge does not show above it. Reshape the two together.
 */
const boulder = item(
  'boulder',
  'Boulder',
  [390, 240],
  [
    paper(
      closed(
        `${at(-142, 4)}! ${at(-150, 60)} ${at(-112, 130)} ${at(-50, 178)} ${at(26, 190)} ${at(96, 150)} ${at(140, 84)} ${at(148, 4)}! ${at(60, -2)} ${at(-60, 0)}`,
      ),
      {
        colour: '#a8a3a2',
        height: 12,
        form: 'ball',
        folds:
          dent(open(`${at(20, 186)} ${at(44, 120)} ${at(30, 60)} ${at(58, 0)}`), 12, 0.24) +
          ridge(open(`${at(-110, 110)} ${at(-50, 160)} ${at(16, 172)}`), 16, 0.26),
      },
    ),
    paper(
      closed(
        `${at(72, 2)}! ${at(84, 52)} ${at(120, 70)} ${at(158, 44)} ${at(164, 2)}! ${at(120, -3)}`,
      ),
      {
        colour: '#989395',
        height: 16,
        form: 'ball',
      },
    ),
    leaf(
      closed(
        `${at(-108, 134)} ${at(-50, 180)} ${at(26, 192)} ${at(86, 158)} ${at(60, 146)} ${at(34, 158)} ${at(8, 142)} ${at(-20, 156)} ${at(-52, 132)} ${at(-78, 136)}`,
      ),
      { colour: '#86a55e', height: 6 },
    ),
    blades('boulder', -150, -70, 46, 10),
    blades('boulder right', 20, 80, 34, 8),
  ],
);

const bloom = (dx: number, up: number, r: number, colour: string): Card[] => [
  ...Array.from({ length: 7 }, (_, i) => {
    // Adding dx as an angle turns each flower differently without a random source, so blooms with
    // different dx do not look like copies.
    const turn = (i / 7) * 2 * Math.PI + dx;
    return paper(
      ellipse(
        X + dx + r * 0.8 * Math.cos(turn),
        GROUND - up + r * 0.62 * Math.sin(turn),
        r * 0.46,
        r * 0.4,
      ),
      {
        colour,
        height: 4,
        form: 'ball',
      },
    );
  }),
  paper(ellipse(X + dx, GROUND - up, r * 0.42, r * 0.36), {
    colour: '#eebf4e',
    height: 5,
    form: 'ball',
  }),
];
/**
 * Each row holds the sideways distance, the height, the radius and the colour. Later rows are
 * drawn over earlier ones where blooms overlap.
 */
const FLOWERS = [
  [-88, 132, 24, '#fbf5ea'],
  [80, 140, 23, '#e39aa4'],
  [-40, 186, 26, '#8f9fd4'],
  [42, 196, 25, '#fbf5ea'],
  [4, 146, 24, '#e39aa4'],
  [-62, 84, 20, '#8f9fd4'],
  [66, 82, 20, '#f2b566'],
  [10, 92, 20, '#fbf5ea'],
] as const;
/**
 * All the stems are drawn before the first bloom, so no stem crosses a flower. A stem starts at
 * 0.4 of its flower's dx, which gathers the bunch at the ground: -88 starts at -35.2. The front
 * grass is at most 54 tall and stays below the lowest petals, at about 61.
 */
const flowers = item(
  'wildflowers',
  'Wildflowers',
  [290, 260],
  [
    blades('wildflowers', -80, 80, 130, 34),
    ...FLOWERS.map(([dx, up]) =>
      leaf(ribbon(`${at(dx * 0.4, 0)},5 ${at(dx * 0.7, up * 0.5)},4 ${at(dx, up)},4`), {
        colour: '#6f9a55',
        height: 3,
      }),
    ),
    ...FLOWERS.flatMap(([dx, up, r, colour]) => bloom(dx, up, r, colour)),
    blades('in front', -90, 90, 54, 22),
  ],
  { feet: [[X, GROUND - 2, 96, 12]] },
);

/**
 * The grass is drawn last to hide where the blade enters the ground. The foot is moved 14 to the
 * left because the bottom of the blade, from -40 to 10, is not centred on X.
 */
const paddle = item(
  'canoe_paddle',
  'Canoe paddle',
  [200, 470],
  [
    // The pole is stuck into the ground, and leans a little.
    post(ribbon(`${at(30, 410)},13 ${at(4, 190)},13 ${at(-4, 130)},17`), {
      colour: '#c08a58',
      height: 12,
      form: 0.56,
    }),
    wood(
      closed(
        `${at(10, 418)} ${at(30, 430)} ${at(52, 424)} ${at(52, 408)} ${at(30, 404)} ${at(12, 404)}`,
      ),
      {
        colour: '#c99a66',
        height: 16,
      },
    ),
    wood(
      closed(
        `${at(2, 178)} ${at(28, 150)} ${at(30, 80)} ${at(10, 2)}! ${at(-40, 0)}! ${at(-44, 80)} ${at(-24, 152)}`,
      ),
      {
        tint: true,
        height: 14,
        folds: ridge(open(`${at(-2, 170)} ${at(-6, 90)} ${at(-14, 4)}`), 7, 0.5),
      },
    ),
    wood(closed(`${at(31, 94)}! ${at(31, 70)}! ${at(-44, 64)}! ${at(-44, 88)}!`), {
      colour: '#f6efe2',
      height: 3,
      form: 0.56,
    }),
    blades('paddle', -58, 30, 36, 14),
  ],
  {
    defaultTint: '#c4604c',
    swatches: ['#c4604c', '#5f8480', '#d9b26a', '#6f8fae'],
    patterns: [],
    feet: [[X - 14, GROUND - 2, 62, 11]],
  },
);

/**
 * The same scale goes to plushAt and into the outlines written by hand below, so the head, ears
 * and cheeks stay in proportion when it changes. The tail uses at, in plain pixels, and does not
 * follow it.
 */
const S = 1.5;
const { round, body, face } = plushAt(X, GROUND, S);
/**
 * The value of by moves the two base points towards the middle and down, while tall alone sets the
 * height of the point. With side 1, by 6 and tall 136, the base runs from X + 12 to X + 48 and the
 * point is 204 above the ground.
 */
const tip = (side: number, by: number, tall: number) =>
  closed(
    `${X + side * (14 - by) * S},${GROUND - (112 - by) * S}! ${X + side * 34 * S},${GROUND - tall * S}! ${X + side * (38 - by) * S},${GROUND - (100 - by) * S}!`,
  );
/**
 * The tail precedes the body, and the ears precede the head, so that the head covers the base of
 * both ears. The face is last, over the pale cheeks.
 */
const fox = item(
  'fox_plush',
  'Fox plush',
  [280, 280],
  [
    // Its tail lies beside it.
    fur(
      closed(
        `${at(30, 30)} ${at(80, 20)} ${at(112, 52)} ${at(116, 104)} ${at(92, 130)} ${at(74, 96)} ${at(50, 70)}`,
      ),
      { height: 6 },
    ),
    cloth(closed(`${at(116, 104)} ${at(92, 132)} ${at(76, 98)} ${at(94, 90)}`), {
      colour: '#fbf5ea',
      height: 7,
      form: 0.6,
    }),
    ...body,
    cloth(round(0, 40, 18, 23), { colour: '#fbf5ea', height: 2, form: 'ball' }),
    ...[-1, 1].flatMap((side) => [
      fur(tip(side, 0, 148), { height: 10 }),
      cloth(tip(side, 6, 136), { colour: '#5a3a34', height: 0, form: 0.5 }),
    ]),
    fur(round(0, 92, 37, 31), { height: 12 }),
    ...[-1, 1].map((side) =>
      cloth(
        closed(
          `${X + side * 4 * S},${GROUND - 84 * S} ${X + side * 22 * S},${GROUND - 88 * S} ${X + side * 38 * S},${GROUND - 86 * S}! ${X + side * 26 * S},${GROUND - 68 * S} ${X + side * 6 * S},${GROUND - 64 * S}`,
        ),
        { colour: '#fbf5ea', height: 2, form: 0.62 },
      ),
    ),
    ...face(90),
  ],
  {
    defaultTint: '#d9824a',
    swatches: ['#d9824a', '#a8a3ab', '#e6d3b8', '#8d6a58'],
    patterns: [],
    feet: [[X, GROUND - 2, 100, 13]],
  },
);

export const floorItems: Piece[] = [
  fern,
  mushrooms,
  backpack,
  lantern,
  logs,
  cooler,
  boulder,
  flowers,
  paddle,
  guitar,
  fox,
  { ...cushion, id: 'cushion', name: 'Cushion' },
];
