/*
 * Paints the land as SVG text from back to front: the far hill with its trees, two nearer hills,
 * the path, the counter and finally tufts of grass. Later pieces cover earlier ones, so the order
 * of the sum is the depth of the scene. The light supplies the colours and decides whether lamps
 * glow, while the shapes stay fixed. Only the tufts are scattered by chance, and they are kept off
 * the areas that other pieces occupy.
 */
import { chanceOf } from '../kit/chance';
import { mix, shadeOf } from '../kit/colour';
import { closed, ellipse } from '../kit/curve';
import { fill, group, inside, shape, soft, stroke, strokes } from '../kit/paint';
import type { Light } from './colours';

/**
 * This outline and the next two run from x -40 to 1540 and down to y 1040, so each nearer hill can
 * overlap the foot of the one behind.
 */
const FAR = closed(
  '-40,590! 120,578 330,604 560,574 700,566 860,594 1010,610 1180,574 1340,552 1540,566! 1540,1040! -40,1040!',
);
const HILL = closed(
  '-40,650! 130,640 330,626 520,660 700,708 900,716 1100,668 1290,612 1540,606! 1540,1040! -40,1040!',
);
const NEAR = closed(
  '-40,764! 200,776 480,800 720,800 980,762 1200,720 1400,700 1540,704! 1540,1040! -40,1040!',
);

export function drawGround(light: Light): string {
  return (
    hill(FAR, light.far) +
    [
      [636, 562, 0.8],
      [690, 556, 1.05],
      [740, 562, 0.78],
      [1296, 548, 0.9],
      [1346, 545, 0.7],
    ]
      .map(([x, y, scale]) => group(tree(light), `translate(${x} ${y}) scale(${scale})`))
      .join('') +
    hill(HILL, light.hill) +
    hill(NEAR, light.near) +
    path(light) +
    group(counter(light), 'translate(330 642)') +
    tufts(light)
  );
}

/**
 * Both the broad crest stroke and the haze reach beyond the hill, hence the second use of its
 * outline in `inside`.
 */
const hill = (outline: string, colour: string) =>
  fill(outline, colour) +
  inside(
    outline,
    // Light along the crest, and haze below.
    stroke(outline, mix(colour, '#FFF6C8', 0.22), 34, soft('haze')) +
      fill(
        closed('-40,900 500,960 900,930 1540,860 1540,1060 -40,1060'),
        shadeOf(colour),
        `${soft('haze')} opacity="0.35"`,
      ),
  );

/**
 * Drawn around its own origin, with the trunk ending at y 16. Placed at y 562 with scale 0.8, it
 * therefore stands at about y 575.
 */
const tree = ({ leaf, trunk }: Light) =>
  strokes(trunk, '0,-10,8 0,16,9') +
  shape(closed('0,-62 26,-44 32,-14 16,4 -16,4 -32,-14 -26,-44'), leaf, { line: 2.4, round: 10 });

/**
 * The edge is stroked before the fill, which hides the inner half of the stroke.
 */
const path = (light: Light) => {
  const way = closed(
    '392,640! 396,664 430,690 500,722 566,766 560,812 500,860 440,920 400,1040! 640,1040! 640,930 650,850 644,780 588,716 500,684 430,662 414,640!',
  );
  return (
    stroke(way, light.pathEdge, 7) +
    fill(way, light.path) +
    inside(
      way,
      fill(
        closed('640,780 660,860 640,1050 590,1050 610,880 600,790'),
        shadeOf(light.path),
        `${soft('haze')} opacity="0.5"`,
      ),
    )
  );
};

/** Draws Juk's counter with a bell, a lamp and a spare chair. */
function counter(light: Light): string {
  const scallops = [-104, -74, -44, -14, 16, 46, 76];
  // Each scallop is 30 wide at the bottom and ends where the next begins. The top is drawn in by a
  // tenth, so the awning flares: x -104 starts at -92.6 above. With seven scallops, the even ones
  // at both ends get the roof colour.
  const awning = (x: number, i: number) =>
    shape(
      closed(
        `${x * 0.9 + 1},-128! ${(x + 30) * 0.9 + 1},-128! ${x + 30},-84! ${x + 15},-74 ${x},-84!`,
      ),
      i % 2 ? light.stripe : light.roof,
      { line: 2.2, round: 0 },
    );
  // Each glow comes before the thing that shines, and is left out if the light has none.
  return (
    (light.glow
      ? fill(ellipse(-20, -40, 190, 110), light.glow, `${soft('haze')} opacity="0.34"`)
      : '') +
    strokes(light.wood, '44,-200,4 40,-126,5', '26,-182,3 62,-176,3', '30,-166,3 56,-161,3') +
    shape(ellipse(44, -204, 7), light.roof, { line: 2.2, round: 3 }) +
    shape(closed('-92,-100! 94,-100! 94,2! -92,2!'), light.wall, { line: 2.6, round: 16 }) +
    shape(closed('-78,-78! 34,-78! 34,-34! -78,-34!'), light.glass, { line: 2.4, round: 7 }) +
    strokes(
      mix(light.glass, '#FFFFFF', 0.4),
      '-66,-46,1 -50,-70,5 -44,-74,1',
      '-50,-44,1 -36,-66,3 -30,-72,1',
    ) +
    shape(closed('52,2! 52,-54 66,-66 80,-54 80,2!'), light.wood, { line: 2.4, round: 5 }) +
    fill(ellipse(74, -26, 2.4), light.lamp) +
    shape(closed('-88,-36! 44,-36! 44,-26! -88,-26!'), light.wood, { line: 2.2, round: 0 }) +
    shape(closed('10,-37! 11,-48 20,-53 29,-48 30,-37!'), light.lamp, { line: 2, round: 3 }) +
    fill(ellipse(20, -55, 2.4), light.lamp) +
    shape(closed('-62,-37! -62,-43! -34,-45! -34,-37!'), light.stripe, { line: 1.8, round: 0 }) +
    scallops.map(awning).join('') +
    shape(closed('-98,-134! 98,-134! 98,-124! -98,-124!'), light.roof, { line: 2.2, round: 0 }) +
    strokes(light.wood, '-122,2,5 -122,-64,4 -118,-80,3 -108,-82,3') +
    (light.glow ? fill(ellipse(-106, -72, 26), light.glow, `${soft('wide')} opacity="0.8"`) : '') +
    shape(closed('-115,-78! -97,-78! -100,-62 -112,-62'), light.lamp, { line: 2.2, round: 3 }) +
    strokes(
      light.chair,
      '-168,4,4 -166,-44,4',
      '-166,-20,5 -142,-20,5',
      '-144,-20,4 -142,4,4',
      '-166,-42,6 -165,-30,6',
    )
  );
}

function tufts(light: Light): string {
  const chance = chanceOf('tufts');
  const blades: string[] = [];
  const flowers: string[] = [];
  // Every accepted spot adds four blades, so the loop ends after 175 tufts. Rejected spots add
  // nothing and are drawn again.
  while (blades.length < 700) {
    // The exponent below 1 pushes tufts downwards, towards the viewer: 0.5 becomes about 0.57, so
    // y is 808 instead of 789.
    const [x, y] = [chance.from(10, 1490), 664 + 250 * chance.one() ** 0.8];
    const onPath = x > 380 && x < 690;
    const atHouse = x < 460 && y < 700;
    // The crest of `HILL` dips to y 716 around x 900, and tufts above it would float in front of
    // the far hill.
    const behindHill = x > 420 && x < 1120 && y < 734;
    if (onPath || atHouse || behindHill) continue;
    // Runs from about 0.17 at y 664 to 1.13 at y 914, and enlarges both blades and flowers.
    const near = (y - 620) / 260;
    for (const lean of [-5, -1, 3, 6]) {
      const high = (7 + 10 * near) * chance.from(0.6, 1.1);
      const root = x + lean * 0.6;
      blades.push(
        `M${(root - 1).toFixed(1)} ${y.toFixed(1)}l${lean.toFixed(1)} ${(-high).toFixed(1)}l${(2.2 - lean).toFixed(1)} ${high.toFixed(1)}Z`,
      );
    }
    if (chance.one() < 0.2) {
      flowers.push(
        fill(ellipse(x + 6, y - 9 - 8 * near, 1.4 + 2 * near), chance.pick(light.petals)),
      );
    }
  }
  // Flowers come last, so no blade of another tuft crosses them.
  return fill(blades.join(''), light.tuft, 'opacity="0.75"') + flowers.join('');
}
