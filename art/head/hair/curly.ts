/*
 * Draws curls, dreadlocks and braids by turning short lists of points into many repeated shapes.
 * Afro and the curly hairdos go through curls, which joins circles and a core into one silhouette
 * and then marks each circle on it. Locs and braids go through ropes, and share CAP and partings
 * for the hair on the skull. Layers behind the neck use a copy of the hair with the deep tone,
 * which leaves the Hair for the front unchanged.
 */
import { lineOf, mix } from '../../kit/colour';
import { closed, ellipse, points, ribbon } from '../../kit/curve';
import { shape, strokes } from '../../kit/paint';
import type { Hair, Hairdo } from './hairdo';

/** Draws round curls, "x,y,radius", around a core that joins them. Both are listed clockwise. */
function curls(hair: Hair, core: string, rounds: string): string {
  // The third number of a point is read as its width, and serves as the radius here.
  const each = points(rounds);
  // One path for everything, so no border is drawn where curls overlap. The core must turn the
  // same way as the circles: under SVG's nonzero rule, opposite windings would cancel and leave
  // holes.
  const outline = closed(core) + each.map(({ x, y, width }) => ellipse(x, y, width)).join('');
  const edge = mix(hair.tone, lineOf(hair.tone), 0.7);
  // The shared silhouette hides the curls inside it, so each gets an arc at its lower right. For
  // "88,-92,24", it runs from about 112,-94 through 106,-78 and 90,-69 to 74,-74. Every second
  // curl in the list also gets a spiral in the strand colour, so the order of the list decides
  // which ones do.
  return shape(outline, hair.tone, {
    on:
      strokes(
        edge,
        ...each.map(
          ({ x, y, width: r }) =>
            `${x + r * 0.98},${y - r * 0.1},0.6 ${x + r * 0.76},${y + r * 0.6},2.6 ${x + r * 0.1},${y + r * 0.97},2.6 ${x - r * 0.6},${y + r * 0.76},0.6`,
        ),
      ) +
      strokes(
        hair.strand,
        ...each
          .filter((_, i) => i % 2 === 0)
          .map(
            ({ x, y, width: r }) =>
              `${x - r * 0.56},${y + r * 0.2},1 ${x - r * 0.5},${y - r * 0.36},3.6 ${x + r * 0.1},${y - r * 0.58},4 ${x + r * 0.46},${y - r * 0.1},3.4 ${x + r * 0.1},${y + r * 0.24},2.6 ${x - r * 0.14},${y - r * 0.06},0.8`,
          ),
      ),
  });
}

/** A round afro, like Zidu's. */
export const afro: Hairdo = {
  behind: (hair) =>
    curls(
      { ...hair, tone: hair.deep },
      '110,-60 124,0 100,30 -90,30 -110,0 -96,-60',
      '-112,4,24 -100,34,20 124,6,24 114,36,20',
    ),
  front: (hair) =>
    curls(
      hair,
      '-96,-34 -116,-80 -92,-134 -30,-166 40,-168 100,-138 128,-84 112,-34 96,-44 60,-72 0,-80 -60,-70',
      '-110,-18,25 -126,-54,26 -120,-96,27 -94,-134,28 -54,-162,28 -8,-176,29 38,-174,28 82,-154,29 116,-118,28 134,-76,27 132,-34,25 116,-4,20 88,-50,22 56,-70,23 20,-78,23 -18,-78,23 -54,-66,23 -84,-40,21 -60,-112,26 -8,-122,27 46,-118,26 88,-92,24',
    ),
};

/** Curls that fall to the shoulders. */
export const curlyLong: Hairdo = {
  behind: (hair) =>
    curls(
      { ...hair, tone: hair.deep },
      '110,-60 142,20 146,110 110,160 -90,160 -130,110 -130,20 -100,-60',
      '-134,20,25 -142,62,27 -136,106,27 -116,144,25 -76,160,22 144,20,25 154,62,27 150,106,27 132,144,25 94,160,22 -108,80,20 118,84,20',
    ),
  // The hair right of the parting is drawn first, and the larger left part then overlaps it at the
  // top.
  front: (hair) =>
    curls(
      hair,
      '40,-140 92,-122 122,-70 126,-10 108,0 92,-30 70,-70 44,-96',
      '66,-136,24 102,-110,24 124,-72,24 134,-30,23 130,10,21 100,-24,17 88,-58,18 62,-88,18',
    ) +
    curls(
      hair,
      '50,-114 20,-86 -30,-60 -74,-36 -96,0 -100,50 -116,60 -122,-10 -116,-80 -80,-132 -20,-156 40,-140',
      '34,-150,25 -8,-160,27 -50,-148,27 -88,-120,27 -112,-82,26 -124,-40,26 -126,4,25 -128,46,24 -118,84,22 -102,40,16 -94,0,17 -76,-32,19 -46,-52,20 -14,-68,20 18,-90,20 -50,-100,24 -6,-114,23',
    ),
};

/** Short and tight. */
export const curlyShort: Hairdo = {
  front: (hair) =>
    curls(
      hair,
      '-90,-30 -100,-80 -72,-126 -20,-148 40,-148 88,-122 110,-74 104,-30 92,-40 62,-76 0,-86 -60,-72',
      '-100,-14,16 -108,-42,18 -102,-74,19 -84,-106,20 -56,-132,20 -22,-150,21 14,-156,21 50,-150,21 82,-130,20 104,-100,20 116,-66,19 116,-34,17 106,-8,13 88,-54,15 66,-76,16 38,-88,17 6,-92,17 -26,-90,17 -56,-78,17 -80,-54,16 -46,-108,18 -2,-120,18 44,-114,18',
    ),
};

/** Draws dreadlocks, each "x,y,width …" from root to tip. */
const ropes = (hair: Hair, lines: readonly string[], beads = false) =>
  lines
    .map((line) => {
      // Undefined for a line without points, which is why the bead below is drawn only if there is
      // a tip.
      const tip = points(line).at(-1);
      // Marks the twists of the rope, four to each stretch between two points. The last point
      // starts no stretch and adds none, so a line of three points gets eight.
      const knots = points(line).flatMap(({ x, y, width }, i, all) => {
        const next = all[i + 1];
        if (!next) return [];
        // Places the marks by their share of the stretch, so they spread out on longer ones. For
        // "104,-40,20 122,50,20" and t 0.4, the centre is 111.2,-4 and the mark sags from 102.2,-7
        // through 111.2,-2 to 120.2,-6. Its width comes from the point where the stretch starts.
        return [0.15, 0.4, 0.65, 0.9].map((t) => {
          const [cx, cy] = [x + (next.x - x) * t, y + (next.y - y) * t];
          return `${cx - width * 0.45},${cy - 3},0.8 ${cx},${cy + 2},2.2 ${cx + width * 0.45},${cy - 2},0.8`;
        });
      });
      const rope = shape(ribbon(line), hair.tone, {
        line: 3,
        round: 0,
        on: strokes(hair.strand, ...knots),
      });
      // The bead is centred 4 above the tip and painted after the rope, so it seems to be threaded
      // on it.
      return beads && tip
        ? rope + shape(ellipse(tip.x, tip.y - 4, 8, 6), '#F2B84B', { line: 2.6, round: 0 })
        : rope;
    })
    .join('');

/**
 * Its lower edge is the hairline, and both sides end at y 10.
 */
const CAP =
  '-94,10! -110,-40 -100,-102 -50,-148 10,-158 74,-144 114,-104 126,-46 118,0 104,-10 96,10! 90,-20 84,-50 58,-80 14,-92 -36,-84 -74,-56 -88,-22';

/**
 * Lines from the hairline up to the crown, thickest halfway. They must match CAP, since they are
 * painted on it.
 */
const partings = [
  '-88,-40,1 -78,-100,3.4 -30,-146,1',
  '-56,-74,1 -38,-120,3.4 0,-152,1',
  '-16,-88,1 -4,-124,3.4 18,-154,1',
  '28,-90,1 32,-124,3.4 36,-152,1',
  '64,-74,1 72,-116,3.4 56,-148,1',
  '92,-36,1 104,-86,3.4 84,-136,1',
];

export const locs: Hairdo = {
  behind: (hair) =>
    ropes({ ...hair, tone: hair.deep }, [
      '-80,-40,20 -106,40,20 -104,130,16',
      '-60,-40,20 -82,60,20 -78,140,16',
      '104,-40,20 122,50,20 116,140,16',
      '90,-20,20 98,70,20 92,146,16',
    ]),
  // The cap lies beneath the ropes, whose roots start on it. Ropes later in the list cover earlier
  // ones.
  front: (hair) =>
    shape(closed(CAP), hair.tone, { on: strokes(hair.strand, ...partings) }) +
    ropes(hair, [
      '96,-70,20 132,-20,21 136,50,20 128,112,15',
      '70,-128,20 122,-92,22 152,-20,21 150,70,16',
      '-70,-90,20 -112,-40,21 -122,40,20 -116,110,15',
      '-40,-136,20 -100,-104,22 -136,-30,21 -140,64,16',
      '0,-150,20 -50,-130,22 -84,-86,21 -98,-30,19 -100,20,13',
      '20,-152,20 -10,-122,21 -44,-92,20 -66,-52,13',
    ]),
};

export const braids: Hairdo = {
  behind: (hair) =>
    ropes({ ...hair, tone: hair.deep }, [
      '-100,0,13 -112,100,13 -116,230,11',
      '-86,20,13 -94,110,13 -96,236,11',
      '110,0,13 122,110,13 124,236,11',
      '96,20,13 104,110,13 104,240,11',
    ]),
  front: (hair) => shape(closed(CAP), hair.tone, { on: strokes(hair.strand, ...partings) }),
  // These hang in front of the face's edge, and headLayers adds them after the glasses and brows.
  // The ropes in behind fill the space at the neck.
  over: (hair) =>
    ropes(
      hair,
      [
        '118,-30,12 136,30,13 140,110,13 138,196,11',
        '104,-96,12 146,-30,13 158,70,13 156,176,11',
        '-104,-30,12 -124,30,13 -130,110,13 -126,200,11',
        '-90,-96,12 -134,-30,13 -148,70,13 -146,184,11',
      ],
      true,
    ),
};
