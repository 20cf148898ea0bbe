import { partsOf, type Worn } from '../head/clothes';
import { drawNeck, skinOf } from '../head/face';
import { deepen, lineOf, mix } from '../kit/colour';
import { closed, open, points, ribbon } from '../kit/curve';
import { fill, group, inside, shape, stroke, strokes } from '../kit/paint';
import { type Place, place, placeAt } from '../kit/place';
import { HANDS, type Hand } from './hands';

/** What is worn from the waist down. */
export interface Legwear {
  trousers: string;
  skirt?: string;
  socks: { near: string; far: string };
  boots: string;
  /** A pendant on the belt. */
  charm?: string;
}

interface Wearer {
  head: { skin: string };
  clothes: Worn;
  legwear: Legwear;
}

export interface Limb {
  /** From the shoulder or the hip to the end, as "x,y". */
  line: string;
  /** How far the hand or foot is turned, in degrees. */
  turn: number;
}
type Arm = Limb & {
  hand: Hand;
  /** The SVG of an object in the hand. */
  holds?: string;
};

export interface Pose {
  head: { x: number; y: number; turn: number; large?: number };
  /** How the whole body leans around the hips. */
  lean?: number;
  farArm: Arm;
  nearArm: Arm;
  farLeg: Limb;
  nearLeg: Limb;
  /** The SVG of an object between the body and the near arm. */
  held?: string;
  /** The SVG of things in the air, drawn in front of the person. */
  around?: string;
}

const lightOf = (colour: string) => mix(colour, '#FFFFFF', 0.4);
/** The colour of knitting and folds. */
const threadOf = (colour: string) => mix(colour, lineOf(colour), 0.3);

const SOLE = '#8A4B2E';

const withWidths = (line: string, widths: readonly number[]) =>
  ribbon(points(line).map((point, i) => ({ ...point, width: widths[i] ?? 0 })));
const end = (line: string) => points(line).at(-1) ?? { x: 0, y: 0 };
const put = (drawing: string, { line, turn }: Limb) =>
  group(drawing, `translate(${end(line).x} ${end(line).y}) rotate(${turn})`);

function drawArm(arm: Arm, skin: string, colour: string, cuffs: string): string {
  const sleeve = withWidths(arm.line, [58, 60, 56, 40]);
  const cuff =
    shape(closed('-20,-8 -22,14 -16,26 0,29 16,26 22,14 20,-8 0,-12'), cuffs, {
      line: 3.2,
      round: 7,
    }) + strokes(threadOf(cuffs), '-10,0,2 -9,16,2', '1,-1,2 1,18,2', '11,0,2 10,16,2');
  const hand = (arm.holds ?? '') + HANDS[arm.hand](skin) + cuff;
  return shape(sleeve, colour, { line: 3.4 }) + put(hand, arm);
}

function drawLeg(leg: Limb, trousers: string, sock: string, boot: string): string {
  const roll = lightOf(boot);
  const foot =
    shape(closed('-24,10! -26,-8 -14,-15 -4,-9 8,-16 24,-8 24,10!'), sock, { line: 3, round: 4 }) +
    shape(closed('-31,4! -30,46 -36,64 -62,76 -84,90 -88,112! 38,114! 36,70 32,4!'), boot, {
      line: 3.2,
      round: 14,
    }) +
    shape(closed('-92,102 -94,118 -84,125 -20,127 34,127 42,120 40,108! -20,112 -70,108'), SOLE, {
      line: 3,
      round: 5,
    }) +
    strokes(roll, '-76,96,1 -66,86,4 -50,80,1') +
    strokes(lineOf(boot), '-24,58,1 -12,66,3.4 4,62,1', '-22,76,1 -8,82,3 8,77,1') +
    shape(closed('-40,2 -36,19 0,24 36,19 41,2 32,-8 0,-4 -32,-8'), roll, { line: 3.2, round: 7 });
  const leggings = shape(withWidths(leg.line, [60, 50, 40]), trousers, { line: 3.2, round: 10 });
  return leggings + put(foot, leg);
}

const drawSkirt = (colour: string) =>
  shape(
    closed('612,470! 594,540 574,610! 626,624 676,627 730,624 780,610! 760,540 742,470!'),
    colour,
    { line: 3.2, round: 14 },
  ) +
  strokes(
    threadOf(colour),
    '634,500,0.8 618,560,3 608,614,1',
    '676,500,0.8 674,560,3 674,620,1',
    '718,500,0.8 734,560,3 744,614,1',
  );

const CHIN = 85;
/** Returns the place of the head in a pose. A large head keeps its chin where it is. */
export const headOf = ({ x, y, turn, large = 1 }: Pose['head']): Place =>
  placeAt(x, y + CHIN * (1 - large), turn, 0.75 * large);

/** Draws a person from neck to boots. Parts of the head go behind it and in front of it. */
export function drawBody(
  { head: { skin }, clothes, legwear }: Wearer,
  pose: Pose,
  { behind, front }: { behind: string; front: string },
): string {
  const { trousers, skirt, socks, boots, charm = '' } = legwear;
  const { behind: behindNeck, chest, collar, sleeves, knitted } = partsOf(clothes);
  const colour = sleeves?.(clothes) ?? clothes.colour;
  const far = deepen(colour);
  const cuffs = lightOf(colour);
  const head = (drawing: string) => place(drawing, headOf(pose.head));
  /** Clothes neither turn nor grow with the head. */
  const worn = (drawing = '') => place(drawing, headOf({ ...pose.head, turn: 0, large: 1 }));
  const torso = closed(
    '636,288 610,306 600,360 598,420 606,468! 742,468! 752,420 752,350 744,306 716,288 676,282',
  );
  const hem = closed('608,456 604,478 616,490 676,493 734,490 746,478 742,456 676,462');
  const ribs = [626, 644, 662, 680, 698, 716, 732]
    .map((x) => stroke(open(`${x},466 ${x},484`), threadOf(far), 2.2))
    .join('');
  const upper =
    head(behind) +
    drawArm(pose.farArm, skin, far, cuffs) +
    worn(behindNeck?.(clothes)) +
    head(drawNeck(skinOf(skin), 0.78)) +
    shape(torso, colour, { line: 3.4, round: 18 }) +
    inside(torso, worn(chest(clothes))) +
    strokes(threadOf(colour), '628,432,1 650,446,3 676,448,1') +
    shape(hem, knitted ? far : colour, { line: 3.2, round: 6, on: knitted && ribs }) +
    (pose.held ?? '') +
    drawArm(pose.nearArm, skin, colour, cuffs) +
    // At the shoulder, jumper and sleeve are one piece.
    fill(closed('684,290 716,289 742,304 752,330 738,352 712,346 692,322'), colour) +
    strokes(threadOf(colour), '706,330,0.8 712,350,3 728,364,0.8') +
    worn(collar?.(clothes)) +
    head(front);
  return (
    drawLeg(pose.farLeg, deepen(trousers), socks.far, deepen(boots)) +
    drawLeg(pose.nearLeg, trousers, socks.near, boots) +
    (skirt ? drawSkirt(skirt) : '') +
    charm +
    group(upper, `rotate(${pose.lean ?? 0} 676 470)`) +
    (pose.around ?? '')
  );
}
