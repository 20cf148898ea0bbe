import { BlinkScheduler } from '#shared/faces/blink';
import { type FaceState, poseOf } from '#shared/faces/layers';
import { type FaceBox, posesOf } from '#shared/faces/pack';
import { nextPose, nextPoseDelay } from '#shared/faces/poseWalk';
import { type FrameLoop, frameLoop } from '../frameLoop';
import { Acting } from './acting';
import { FacePainter } from './FacePainter';
import { LookChange, nearestLook } from './lookChange';
import { type Place, placeFace } from './placeFace';
import type { FaceScene, PosedExpression } from './scene';
import { roundOut, Sheet } from './sheet';

const FADE_MS = { expression: 120, pose: 420 };
const BOB_PERIOD_MS = 3400;
/** A sine wave in whole pixels. Each step ends at a share of the period. */
const BOB_STEPS = [
  { until: 0.116, px: 2 },
  { until: 0.384, px: 3 },
  { until: 0.5, px: 2 },
  { until: 0.616, px: 1 },
  { until: 0.884, px: 0 },
  { until: 1, px: 1 },
];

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
  private readonly painter: FacePainter;
  private current: Composition;
  private old: Composition;
  private pose: string;
  private nextPoseAt = this.startedAt + nextPoseDelay();
  /** A part of the face that is repainted by itself. */
  private readonly part = new Sheet();
  private painted: { still: string; eye: string; viseme: string } | undefined;

  constructor(
    private readonly scene: FaceScene,
    private readonly brush: CanvasRenderingContext2D,
  ) {
    const { pack, images, start } = scene;
    this.acting = new Acting(scene, this.startedAt);
    this.change = new LookChange(pack, images, start, FADE_MS);
    this.painter = new FacePainter(pack, images);
    this.current = new Composition(this.painter);
    this.old = new Composition(this.painter);
    this.pose = start.pose;
    this.change.loadPoses();
  }

  draw(now: number): number {
    const { acting, change, scene } = this;
    acting.update(now);
    if (change.turnTo(this.nextLook(now), now)) {
      [this.current, this.old] = [this.old, this.current];
      change.trim();
    }
    const eye = this.eyes.stateAt(now, change.blinks);
    const { viseme, speaking } = acting;
    const { overlays = true } = scene.inputs();

    const share = change.progress(now);
    this.paint({ ...change.shown, eye, viseme, overlays }, placeFace(scene), share);
    const bobMs = this.bob(now);
    if (scene.debug) {
      const { level } = acting;
      scene.debug.current = { ...change.shown, eye, viseme, fading: share < 1, speaking, level };
    }
    if (speaking || viseme !== 'rest' || change.isChanging) return 0;
    return Math.min(this.eyes.changesAt - now, bobMs);
  }

  /** Paints the whole face, or only the eyes and the mouth if nothing else has changed. */
  private paint(state: FaceState, place: Place, share: number): void {
    const { eye, viseme, ...look } = state;
    const still = JSON.stringify([look, place, share]);
    const before = this.painted;
    this.painted = { still, eye, viseme };
    if (still !== before?.still || share < 1) {
      this.paintWhole(state, place, share);
      return;
    }
    const { eyes, mouth } = poseOf(this.scene.pack, state.expression, state.pose) ?? {};
    if (eyes?.box && eye !== before.eye) this.paintPart(state, place, eyes.box);
    if (mouth?.box && viseme !== before.viseme) this.paintPart(state, place, mouth.box);
  }

  private paintWhole(state: FaceState, place: Place, share: number): void {
    const { brush, change } = this;
    const face = this.current.compose(state, place.scale);
    const { previous } = change;
    const fading = previous && this.old.compose({ ...state, ...previous }, place.scale);
    const [x, y] = [Math.round(place.x), Math.round(place.y)];
    brush.clearRect(0, 0, place.width, place.height);
    brush.globalAlpha = 1 - share;
    if (fading) brush.drawImage(fading.canvas, x, y);
    // Add up the two pictures: with normal blending, the background would shine through.
    brush.globalCompositeOperation = 'lighter';
    brush.globalAlpha = share;
    brush.drawImage(face.canvas, x, y);
    brush.globalCompositeOperation = 'source-over';
  }

  private paintPart(state: FaceState, { x, y, scale }: Place, box: FaceBox): void {
    const { brush, part } = this;
    if (!this.painter.paint(part, state, scale, box)) return;
    const [left, top] = roundOut(box, scale);
    const at = [
      Math.round(x) + Math.round(left * scale),
      Math.round(y) + Math.round(top * scale),
    ] as const;
    brush.clearRect(...at, part.canvas.width, part.canvas.height);
    brush.drawImage(part.canvas, ...at);
  }

  /**
   * Moves the canvas up and down, which is much cheaper than redrawing it. Returns the time until
   * the next step.
   */
  private bob(now: number): number {
    const { style } = this.scene.canvas;
    const share = ((now - this.startedAt) / BOB_PERIOD_MS) % 1;
    const { until = 1, px = 1 } = BOB_STEPS.find((step) => share < step.until) ?? {};
    // Only move down, to keep the picture's lower edge hidden.
    const translate = `0 ${px}px`;
    if (style.translate !== translate) style.translate = translate;
    return (until - share) * BOB_PERIOD_MS;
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
