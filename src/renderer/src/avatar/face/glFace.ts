/*
 * Draws one face frame by frame, with its gaze, blinks, mouth and head movement. The frame loop
 * calls `draw`, which updates the acting and the gaze, may begin a change of look, paints the
 * pictures and then hands the shifts to WebGL. Order matters: the look must change before the
 * pictures are painted, and the fade's progress is read after that because reading it can end the
 * fade. Packs with movable eyes stay in the starting pose and move the irises, while others go
 * through the drawn poses.
 */
import type { EyeState } from '#shared/faces/blink';
import { irisFiles } from '#shared/faces/iris';
import { posesOf } from '#shared/faces/pack';
import { clamp } from '#shared/numbers';
import { type FrameLoop, frameLoop } from '../frameLoop';
import { Blinker, SACCADE_BLINK_CHANCE } from '../idle/blinker';
import { GazeDriver } from '../idle/gaze';
import { minJerk } from '../idle/springs';
import { Acting } from './acting';
import { type FaceGl, newDrawParams } from './FaceGl';
import { hasIrises } from './irises';
import { LookChange, nearestLook } from './lookChange';
import { placeFace } from './placeFace';
import { PoseTurn } from './poseTurn';
import type { FaceRig } from './rig';
import type { FaceScene, PosedExpression } from './scene';
import { TurningPicture } from './TurningPicture';

/**
 * A change of both expression and pose takes the shorter expression time.
 */
const FADE_MS = { expression: 160, pose: 600 };
/** How far the head is already turned in the pictures of each pose. */
const POSE_YAW: Readonly<Record<string, number>> = { c: 0, l1: -0.5, r1: 0.5, l2: -0.9, r2: 0.9 };
/** In units of the rig, for a head that is turned all the way. */
const FACE_SLIDE = { x: 0.16, y: 0.1 };
const HEAD_SHIFT = { x: 0.05, y: 0.04 };
const ROLL_RAD = 0.04;
/** In radii of the eye. */
const IRIS = { x: 0.3, y: 0.2 };
/** Without movable irises, the head turns further instead. */
const NO_IRIS_HEAD_GAIN = 1.5;
const LID_HALF_AT = 0.2;
const LID_CLOSED_AT = 0.72;
/** How long to wait after WebGL is lost: another face will soon replace this one. */
const LOST_MS = 1000;

/** Returns the drawn lids that fit a `closure` from 0 to 1. */
function eyeAt(closure: number): EyeState {
  // The higher limit is tested first, since a closure above it also passes the lower one: 0.5
  // gives half, 0.72 gives closed.
  if (closure >= LID_CLOSED_AT) return 'closed';
  return closure >= LID_HALF_AT ? 'half' : 'open';
}

/** Animates a face with WebGL, so that the head turns and the eyes look around. */
export function runGlFace(scene: FaceScene, rig: FaceRig, gl: FaceGl): FrameLoop {
  const face = new GlFace(scene, rig, gl);
  const loop = frameLoop(
    scene.host,
    () => scene.inputs().fps,
    (now) => face.draw(now),
  );
  // The loop stops first, so that it asks for no frame from a disposed `gl`.
  const stop = () => {
    loop.stop();
    gl.dispose();
  };
  return { ...loop, stop };
}

class GlFace {
  /**
   * Must stay the first field: initializers run in order, and those below read it.
   */
  private readonly startedAt = performance.now();
  private readonly acting: Acting;
  private readonly blinker = new Blinker(this.startedAt);
  private readonly gazing = new GazeDriver(this.startedAt);
  private readonly turn = new PoseTurn();
  private readonly change: LookChange;
  private readonly picture: TurningPicture;
  private readonly canLookAside: boolean;
  private readonly params = newDrawParams();
  /**
   * The last big saccade that was handled, so that each one gets a single chance of a blink.
   */
  private saccadeAt = Number.NEGATIVE_INFINITY;
  /** How far the eyes have moved since the previous pose. */
  private eyesMoved = { x: 0, y: 0 };

  constructor(
    private readonly scene: FaceScene,
    private readonly rig: FaceRig,
    private readonly gl: FaceGl,
  ) {
    const { pack, images, start } = scene;
    this.acting = new Acting(scene, this.startedAt);
    this.picture = new TurningPicture(scene, gl);
    // Decides how the face looks aside: by its eyes if true, otherwise by changing pose.
    this.canLookAside = hasIrises(pack) || this.picture.eyesOf(start).eyes !== undefined;
    const irisesOf = ({ expression, pose }: PosedExpression) => irisFiles(pack, expression, pose);
    this.change = new LookChange(pack, images, start, FADE_MS, irisesOf);
    // Nobody waits for these pictures. Drawing can begin without them.
    if (this.canLookAside) void images.load(irisesOf(start));
    else this.change.loadPoses();
  }

  draw(now: number): number {
    const { acting, change, gl, params, picture, rig, scene } = this;
    if (gl.isLost) return LOST_MS;
    acting.update(now);
    const gaze = this.look(now);
    const gain = this.canLookAside ? 1 : NO_IRIS_HEAD_GAIN;
    const [yaw, pitch] = [gaze.headX * gain, gaze.headY * gain];
    // The yaw includes the gain. Without irises, a `headX` of 0.4 becomes 0.6, which is past the
    // 0.55 where `PoseTurn` leaves the centre.
    this.turnTo(this.nextLook(yaw, now), now);

    const { x, y, scale, width, height } = placeFace(scene);
    const { viseme } = acting;
    const { overlays = true } = scene.inputs();
    const eye = eyeAt(this.blinker.lid(now, change.blinks));
    const point = { x: gaze.eyeX, y: gaze.eyeY };
    picture.show({ look: change.shown, eye, viseme, overlays, scale }, point, now);

    // At 1, this call drops `change.previous`, so the head turn below falls back to the shown
    // look.
    const mix = minJerk(change.progress(now));
    const left = 1 - mix;
    params.mix = mix;
    // The two shifts differ by the whole distance throughout the fade. If the eyes moved by 10 and
    // the mix is 0.25, they are 7.5 and -2.5. At the end, the new picture has no shift left.
    params.morphCur = [this.eyesMoved.x * left, this.eyesMoved.y * left];
    params.morphOld = [-this.eyesMoved.x * mix, -this.eyesMoved.y * mix];
    const yawOf = (look: PosedExpression) => POSE_YAW[look.pose] ?? 0;
    // Only the part of the turn that the pictures don't show yet. With a yaw of -0.6, pose l1
    // leaves -0.1, and halfway from c to l1 it is -0.35.
    const headTurn =
      yaw - yawOf(change.previous ?? change.shown) * left - yawOf(change.shown) * mix;
    params.faceShift = [headTurn * rig.unit * FACE_SLIDE.x, pitch * rig.unit * FACE_SLIDE.y];
    params.headShift = [headTurn * rig.unit * HEAD_SHIFT.x, pitch * rig.unit * HEAD_SHIFT.y];
    params.roll = gaze.headRoll * ROLL_RAD;
    params.iris = [point.x * IRIS.x, point.y * IRIS.y];
    params.dest = [x, y, rig.w * scale, rig.h * scale];
    gl.draw(params, width, height);
    this.report(eye);
    return 0;
  }

  private look(now: number) {
    const { senses, inputs } = this.scene;
    const cursor = senses.cursor();
    // The vertical direction is flipped, and both are limited: a cursor at (1, 1) becomes (0.8,
    // -0.5).
    const gaze = this.gazing.update(now, {
      cursor: cursor
        ? { x: clamp(cursor.x * 0.8, -0.85, 0.85), y: clamp(cursor.y * -0.6, -0.5, 0.5) }
        : null,
      engaged: this.acting.speaking,
      interests: inputs().interests ?? [],
    });
    if (gaze.bigSaccadeAt !== this.saccadeAt && Math.random() < SACCADE_BLINK_CHANCE) {
      this.blinker.blinkSoon(now);
    }
    // Stored even if no blink followed, or else the chance would be taken again in the next frame.
    this.saccadeAt = gaze.bigSaccadeAt;
    return gaze;
  }

  private nextLook(headX: number, now: number): PosedExpression {
    const { pack, start, inputs } = this.scene;
    const { pose: pinned } = inputs();
    const { expression } = this.acting;
    // A pinned pose wins over everything else and leaves the state of `turn` untouched.
    if (pinned !== undefined) return nearestLook(pack, expression, pinned);
    if (this.canLookAside) return nearestLook(pack, expression, start.pose);
    const pose = this.turn.update(headX, now, posesOf(pack, expression));
    return nearestLook(pack, expression, pose);
  }

  private turnTo(look: PosedExpression, now: number): void {
    const { change, picture } = this;
    // Read before the change, which replaces `shown`.
    const before = change.shown;
    // Also false while pictures load or another fade runs. As `draw` asks in each frame, the
    // change is simply tried again.
    if (!change.turnTo(look, now)) return;
    const [from, to] = [picture.eyesOf(before).centre, picture.eyesOf(look).centre];
    // Eyes are only lined up between poses of one expression, and only if both centres are known.
    // Otherwise, the pictures fade in place.
    const isPoseChange = before.expression === look.expression && from && to;
    this.eyesMoved = isPoseChange ? { x: to.x - from.x, y: to.y - from.y } : { x: 0, y: 0 };
    // The old look is still `previous` here, so its pictures survive until the fade has ended.
    change.trim();
  }

  private report(eye: EyeState): void {
    const { debug } = this.scene;
    if (!debug) return;
    const { speaking, level, viseme } = this.acting;
    // Already false in the frame that completes a fade, because `progress` has cleared it by then.
    const fading = this.change.previous !== undefined;
    debug.current = { ...this.change.shown, eye, viseme, fading, speaking, level };
  }
}
