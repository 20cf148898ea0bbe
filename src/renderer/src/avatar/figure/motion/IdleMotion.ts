import { clamp } from '#shared/numbers';
import { type FrameLoop, frameLoop } from '../../frameLoop';
import { GazeDriver } from '../../idle/gaze';
import type { IdleConfig } from './config';
import { IdleScheduler } from './IdleScheduler';
import {
  type Exits,
  type IdlePhase,
  isTravelPhase,
  measureExits,
  motionFps,
  type Pose,
  poseTransform,
  REST_POSE,
} from './pose';

const REST_FPS = 30;
const EXIT_MEASURE_MS = 1000;
/** The longest step of the clock, so that the companion continues where she was after a pause. */
const MAX_STEP_MS = 250;
/** How far a figure without movable eyes leans towards what it looks at. */
const GAZE_LEAN_DEG = 0.9;
const GAZE_LEAN_X = 0.004;
/** The assumed loudness of a voice that can't be measured. */
const USUAL_LEVEL = 0.35;

export interface IdleOptions {
  /** The room's maximum frame rate. 0 stops the motion. */
  fps: number;
  busy: boolean;
  speaking: boolean;
  /** In pixels. */
  height: number;
  /** The face can't move, so the whole figure shows speech and attention. */
  isFaceless: boolean;
  level: number | null | undefined;
  onPhase: (phase: IdlePhase) => void;
}

/** Moves a figure on its stage, frame by frame. */
export class IdleMotion {
  private readonly scheduler: IdleScheduler;
  private readonly gaze = new GazeDriver(0);
  private readonly loop: FrameLoop;
  /** Time in milliseconds. Stops while nothing is drawn. */
  private clock = 0;
  private last: number | undefined;
  private exits: Exits | undefined;
  private measuredAt = 0;
  private phase: IdlePhase = 'seated';
  private pose: Pose = REST_POSE;
  /** The current strength of the bounce while speaking. */
  private talk = 0;

  constructor(
    private readonly stage: Element,
    private readonly body: HTMLElement,
    private readonly options: () => IdleOptions,
    config: Partial<IdleConfig> = {},
  ) {
    this.scheduler = new IdleScheduler(0, config);
    const fps = () => motionFps(options().fps, REST_FPS, isTravelPhase(this.phase));
    this.loop = frameLoop(stage, fps, (now) => this.draw(now));
  }

  /** Applies a new size and frame rate. */
  refresh(): void {
    this.body.style.transform = poseTransform(this.pose, this.options().height);
    this.loop.resume();
  }

  walkAway(awayMs?: number): boolean {
    return this.scheduler.forceWalk(this.clock, measureExits(this.stage), awayMs);
  }

  end(): void {
    this.loop.stop();
    this.body.style.transform = '';
  }

  private draw(now: number): number {
    const { busy, speaking, height, isFaceless, onPhase } = this.options();
    this.clock += clamp(now - (this.last ?? now), 0, MAX_STEP_MS);
    this.last = now;
    if (!this.exits || this.clock - this.measuredAt > EXIT_MEASURE_MS) {
      this.exits = measureExits(this.stage);
      this.measuredAt = this.clock;
    }
    const pose = this.scheduler.update(this.clock, { busy: busy || speaking, exits: this.exits });
    this.pose = isFaceless ? this.addExpression(pose, speaking) : pose;
    this.body.style.transform = poseTransform(this.pose, height);
    if (pose.phase !== this.phase) {
      this.phase = pose.phase;
      onPhase(pose.phase);
    }
    return 0;
  }

  /** Adds leaning towards the point of interest, and bouncing with the voice. */
  private addExpression(pose: Pose, speaking: boolean): Pose {
    const turn =
      pose.phase === 'seated' ? this.gaze.update(this.clock, { engaged: speaking }).headX : 0;
    const measuredLevel = this.options().level ?? -1;
    const level = speaking ? Math.min(1, measuredLevel >= 0 ? measuredLevel : USUAL_LEVEL) : 0;
    this.talk += (level - this.talk) * (level > this.talk ? 0.45 : 0.15);
    const talk = this.talk > 0.002 ? this.talk : 0;
    return {
      ...pose,
      x: pose.x + turn * GAZE_LEAN_X,
      lean: pose.lean + turn * GAZE_LEAN_DEG,
      lift: pose.lift + 0.006 * talk,
      breath: pose.breath * (1 + 0.008 * talk),
    };
  }
}
