import { BlinkScheduler } from '#shared/faces/blink';
import type { FaceState } from '#shared/faces/layers';
import { posesOf } from '#shared/faces/pack';
import { nextPose, nextPoseDelay } from '#shared/faces/poseWalk';
import { type FrameLoop, frameLoop } from '../frameLoop';
import { Acting } from './acting';
import { FacePainter } from './FacePainter';
import { LookChange, nearestLook } from './lookChange';
import { placeFace } from './placeFace';
import type { FaceScene, PosedExpression } from './scene';
import { Sheet } from './sheet';

const FADE_MS = { expression: 120, pose: 420 };
const BOB_PX = 1.5;
const BOB_PERIOD_MS = 3400;
const BOB_STEP_MS = BOB_PERIOD_MS / 12;

/** Animates a face without WebGL. A still face needs very little power. */
export function runFlatFace(scene: FaceScene): FrameLoop {
  const brush = scene.canvas.getContext('2d');
  if (!brush) throw new Error('2d context unavailable');
  const face = new FlatFace(scene, brush);
  return frameLoop(
    scene.host,
    () => scene.inputs().fps,
    (now) => face.draw(now),
  );
}

class FlatFace {
  private readonly startedAt = performance.now();
  private readonly acting: Acting;
  private readonly eyes = new BlinkScheduler(this.startedAt);
  private readonly change: LookChange;
  private current: Composition;
  private old: Composition;
  private pose: string;
  private nextPoseAt = this.startedAt + nextPoseDelay();
  private drawn = '';

  constructor(
    private readonly scene: FaceScene,
    private readonly brush: CanvasRenderingContext2D,
  ) {
    const { pack, images, start } = scene;
    this.acting = new Acting(scene, this.startedAt);
    this.change = new LookChange(pack, images, start, FADE_MS);
    const painter = new FacePainter(pack, images);
    this.current = new Composition(painter);
    this.old = new Composition(painter);
    this.pose = start.pose;
    this.change.loadPoses();
  }

  draw(now: number): number {
    const { acting, brush, change, scene } = this;
    acting.update(now);
    if (change.turnTo(this.nextLook(now), now)) {
      [this.current, this.old] = [this.old, this.current];
      change.trim();
    }
    const eye = this.eyes.stateAt(now, change.blinks);
    const { viseme, speaking } = acting;
    const { overlays = true } = scene.inputs();

    const share = change.progress(now);
    const { previous } = change;
    const place = placeFace(scene);
    const state = { eye, viseme, overlays };
    const face = this.current.compose({ ...change.shown, ...state }, place.scale);
    const fading = previous && this.old.compose({ ...previous, ...state }, place.scale);

    this.bob(now);
    const [x, y] = [Math.round(place.x), Math.round(place.y)];
    const drawn = [face.key, fading?.key, share, x, y, place.width, place.height].join();
    if (drawn !== this.drawn) {
      this.drawn = drawn;
      brush.clearRect(0, 0, place.width, place.height);
      brush.globalAlpha = 1 - share;
      if (fading) brush.drawImage(fading.canvas, x, y);
      // Add up the two pictures: with normal blending, the background would shine through.
      brush.globalCompositeOperation = 'lighter';
      brush.globalAlpha = share;
      brush.drawImage(face.canvas, x, y);
      brush.globalCompositeOperation = 'source-over';
    }
    if (scene.debug) {
      const { level } = acting;
      scene.debug.current = { ...change.shown, eye, viseme, fading: !!fading, speaking, level };
    }
    if (speaking || viseme !== 'rest' || change.isChanging) return 0;
    return Math.min(this.eyes.changesAt - now, BOB_STEP_MS);
  }

  /** Moves the canvas up and down, which is much cheaper than redrawing it. */
  private bob(now: number): void {
    const { style } = this.scene.canvas;
    // Only move down, to keep the picture's lower edge hidden.
    const wave = 1 + Math.sin(((now - this.startedAt) / BOB_PERIOD_MS) * 2 * Math.PI);
    const translate = `0 ${Math.round(wave * BOB_PX)}px`;
    if (style.translate !== translate) style.translate = translate;
  }

  private nextLook(now: number): PosedExpression {
    const { pack, senses, inputs } = this.scene;
    const { expression } = this.acting;
    const { pose: pinned } = inputs();
    if (pinned === undefined && now >= this.nextPoseAt) {
      const poses = posesOf(pack, expression);
      this.pose = nextPose(this.pose, poses, senses.cursor()?.x ?? null);
      this.nextPoseAt = now + nextPoseDelay();
    }
    return nearestLook(pack, expression, pinned ?? this.pose);
  }
}

/** A complete face. Repainted only if its state has changed. */
class Composition {
  key = '';
  private readonly sheet = new Sheet();
  readonly canvas = this.sheet.canvas;

  constructor(private readonly painter: FacePainter) {}

  compose(state: FaceState, scale: number): this {
    const { expression, pose, eye, viseme, overlays } = state;
    const key = [scale.toFixed(5), expression, pose, eye, viseme, overlays].join('/');
    if (key !== this.key && this.painter.paint(this.sheet, state, scale)) this.key = key;
    return this;
  }
}
