/*
 * Turns a pose into one SVG string, painted from back to front: what comes later in the string
 * covers what came before. The line of a limb serves twice: widths along it make the sleeve or
 * trouser leg, and its last point places the hand or boot. The head is painted in passes before
 * and after the torso, so that the body lies between them.
 */
import type { Expression } from '../head/expressions';
import { drawNeck, skinOf } from '../head/face';
import { drawHead } from '../head/head';
import { closed, open, points, ribbon } from '../kit/curve';
import { fill, group, shape, stroke, strokes } from '../kit/paint';
import {
  BOOT,
  BOOT_FAR,
  BOOT_TOP,
  JUMPER,
  JUMPER_FAR,
  JUMPER_LIGHT,
  SOLE,
  TROUSERS,
  TROUSERS_FAR,
} from './colours';
import { HANDS, type Hand } from './hands';
import { HEAD } from './look';
import { KEY } from './things';

/** Frames are this large; she stands a little right of their middle and looks left. */
export const FRAME = { width: 1241, height: 828 };

export interface Limb {
  /** From the shoulder or the hip to the end, as "x,y". */
  line: string;
  /** How hand or foot is turned, in degrees. */
  turn: number;
}

export interface Pose {
  expression: Expression;
  head: { x: number; y: number; turn: number };
  /** How the whole body leans around her hips. */
  lean?: number;
  farArm: Limb & { hand: Hand };
  nearArm: Limb & { hand: Hand };
  farLeg: Limb;
  nearLeg: Limb;
  /** What is between her and her near arm. */
  held?: string;
  /** What flies around her. */
  around?: string;
}

/**
 * Widths go to points by position and replace any written in the line. A point beyond the list
 * gets 0 and the band tapers to nothing, so an arm is meant for four points and a leg for three.
 */
const withWidths = (line: string, widths: readonly number[]) =>
  ribbon(points(line).map((point, i) => ({ ...point, width: widths[i] ?? 0 })));
const end = (line: string) => points(line).at(-1) ?? { x: 0, y: 0 };
/**
 * SVG applies the transforms from right to left: the part turns around its own 0,0 and then moves
 * to the end of the line. A line that ends in 506,372 puts the wrist there.
 */
const put = (drawing: string, { line, turn }: Limb) =>
  group(drawing, `translate(${end(line).x} ${end(line).y}) rotate(${turn})`);

function drawArm(arm: Limb & { hand: Hand }, colour: string, shade: string): string {
  const sleeve = withWidths(arm.line, [58, 60, 56, 40]);
  const cuff =
    shape(closed('-20,-8 -22,14 -16,26 0,29 16,26 22,14 20,-8 0,-12'), JUMPER_LIGHT, {
      line: 3.2,
      round: 7,
    }) + strokes('#7C9BDB', '-10,0,2 -9,16,2', '1,-1,2 1,18,2', '11,0,2 10,16,2');
  // Hand and cuff go on top of the sleeve, where the cuff, 44 wide, covers the sleeve's end, 40
  // wide.
  return shape(sleeve, colour, { line: 3.4, shade }) + put(HANDS[arm.hand] + cuff, arm);
}

/**
 * The boot hangs from the last point of the leg, and its sole reaches 127 below it. Without a
 * turn, an ankle at y 682 puts the sole at 809, inside the frame's height of 828.
 */
function drawLeg(leg: Limb, colour: string, sock: string, boot: string): string {
  return (
    shape(withWidths(leg.line, [60, 50, 40]), colour, { line: 3.2, round: 10 }) +
    put(
      shape(closed('-24,10! -26,-8 -14,-15 -4,-9 8,-16 24,-8 24,10!'), sock, {
        line: 3,
        round: 4,
      }) +
        shape(closed('-31,4! -30,46 -36,64 -62,76 -84,90 -88,112! 38,114! 36,70 32,4!'), boot, {
          line: 3.2,
          round: 14,
        }) +
        shape(
          closed('-92,102 -94,118 -84,125 -20,127 34,127 42,120 40,108! -20,112 -70,108'),
          SOLE,
          { line: 3, round: 5 },
        ) +
        strokes(BOOT_TOP, '-76,96,1 -66,86,4 -50,80,1') +
        strokes('#B9772E', '-24,58,1 -12,66,3.4 4,62,1', '-22,76,1 -8,82,3 8,77,1') +
        shape(closed('-40,2 -36,19 0,24 36,19 41,2 32,-8 0,-4 -32,-8'), BOOT_TOP, {
          line: 3.2,
          round: 7,
        }),
      leg,
    )
  );
}

/** Juk from head to boots, in the units of a frame. */
export function drawJuk(pose: Pose): string {
  const { behind, front } = drawHead(HEAD, pose.expression);
  // The part behind, the neck and the front all go through this one transform, which keeps them
  // aligned when the head moves or turns.
  const head = (drawing: string) =>
    group(
      drawing,
      `translate(${pose.head.x} ${pose.head.y}) rotate(${pose.head.turn}) scale(0.75)`,
    );
  const torso = closed(
    '636,288 610,306 600,360 598,420 606,468! 742,468! 752,420 752,350 744,306 716,288 676,282',
  );
  const hem = closed('608,456 604,478 616,490 676,493 734,490 746,478 742,456 676,462');
  const upper =
    head(behind) +
    drawArm(pose.farArm, JUMPER_FAR, '#5E79C4') +
    head(drawNeck(skinOf(HEAD.skin), 0.78)) +
    shape(torso, JUMPER, { line: 3.4, round: 18, shade: '#7583D0' }) +
    strokes('#6F8FDC', '628,432,1 650,446,3 676,448,1') +
    shape(hem, JUMPER_FAR, {
      line: 3.2,
      round: 6,
      on: [626, 644, 662, 680, 698, 716, 732]
        .map((x) => stroke(open(`${x},466 ${x},484`), '#5079C8', 2.2))
        .join(''),
    }) +
    (pose.held ?? '') +
    drawArm(pose.nearArm, JUMPER, '#7583D0') +
    // Jumper and sleeve are one piece at the shoulder.
    fill(closed('684,290 716,289 742,304 752,330 738,352 712,346 692,322'), JUMPER) +
    strokes('#6F8FDC', '706,330,0.8 712,350,3 728,364,0.8') +
    shape(
      closed('632,258 626,276 638,296 672,304 706,296 720,276 716,256 700,266 674,272 646,268'),
      JUMPER_LIGHT,
      {
        line: 3.2,
        round: 8,
        on: ['646,276 649,289', '664,281 665,295', '683,281 682,295', '701,275 698,288']
          .map((rib) => stroke(open(rib), '#7C9BDB', 2.4))
          .join(''),
      },
    ) +
    head(front);
  // Legs, key and `around` stay outside the lean, so the feet keep their place while the rest
  // turns around the hips at 676,470. A lean of -2.6 moves a head that is 312 above that point
  // about 14 to the left.
  return (
    drawLeg(pose.farLeg, TROUSERS_FAR, '#FFF4DD', BOOT_FAR) +
    drawLeg(pose.nearLeg, TROUSERS, '#E0664F', BOOT) +
    group(KEY, 'translate(640 506) rotate(4)') +
    group(upper, `rotate(${pose.lean ?? 0} 676 470)`) +
    (pose.around ?? '')
  );
}
