import { clamp } from '#shared/numbers';
import type { IdleConfig } from './config';

export type IdlePhase =
  'seated' | 'shifting' | 'standing' | 'walkingOut' | 'away' | 'walkingIn' | 'sitting';

/** The pose of a whole figure. Lengths are shares of the companion's height in the room. */
export interface Pose {
  x: number;
  lift: number;
  /** In degrees. Positive values lean to the right. */
  lean: number;
  scale: number;
  /** The stretch by breathing, as a factor. */
  breath: number;
  phase: IdlePhase;
  present: boolean;
}

export const REST_POSE: Pose = {
  x: 0,
  lift: 0,
  lean: 0,
  scale: 1,
  breath: 1,
  phase: 'seated',
  present: true,
};

/** The distances to both sides after which the companion is out of view. */
export interface Exits {
  left: number;
  right: number;
}

export const lerpPose = (a: Pose, b: Pose, t: number): Pose => {
  const between = (key: 'x' | 'lift' | 'lean' | 'scale' | 'breath') =>
    a[key] + (b[key] - a[key]) * t;
  return {
    ...b,
    x: between('x'),
    lift: between('lift'),
    lean: between('lean'),
    scale: between('scale'),
    breath: between('breath'),
  };
};

const WALK_ACCEL = 0.22;

/**
 * Returns the progress of a walk. `easeIn` accelerates at the start, and `easeOut` slows down at
 * the end.
 */
export function walkProgress(
  u: number,
  easeIn: boolean,
  easeOut: boolean,
  accel = WALK_ACCEL,
): number {
  const t = clamp(u, 0, 1);
  const [up, down] = [easeIn ? accel : 0, easeOut ? accel : 0];
  const speed = 1 / (1 - up / 2 - down / 2);
  if (t < up) return (speed * t * t) / (2 * up);
  if (down > 0 && t > 1 - down) return 1 - (speed * (1 - t) ** 2) / (2 * down);
  return (speed * up) / 2 + speed * (t - up);
}

/** Returns the breathing and swaying in the seat. */
export function swayAt(t: number, phases: readonly number[], config: IdleConfig) {
  const wave = (period: number, phase: number) =>
    Math.sin((2 * Math.PI * t) / period + (phases[phase] ?? 0));
  const breathing = (2 * Math.PI * t) / config.breathPeriodMs + 0.55 * wave(29_300, 0);
  return {
    breath: 1 + config.breathAmp * (0.5 - 0.5 * Math.cos(breathing + (phases[1] ?? 0))),
    lean:
      config.swayLeanDeg * (0.55 * wave(13_700, 2) + 0.32 * wave(21_300, 3) + 0.13 * wave(7900, 4)),
    drift: config.swayDrift * wave(17_300, 5),
  };
}

/** How much breathing widens the figure, compared with the stretch in height. */
const BREATH_WIDTH = 0.3;

/** Returns the pose as a CSS transform, for a figure of this height in pixels. */
export function poseTransform({ x, lift, lean, scale, breath }: Pose, height: number): string {
  const width = scale * (1 + (breath - 1) * BREATH_WIDTH);
  const move = `translate(${(x * height).toFixed(2)}px, ${(-lift * height).toFixed(2)}px)`;
  return `${move} rotate(${lean.toFixed(3)}deg) scale(${width.toFixed(4)}, ${(scale * breath).toFixed(4)})`;
}

const TRAVEL_FPS = 60;
const STILL_PHASES: readonly IdlePhase[] = ['seated', 'away'];

export const isTravelPhase = (phase: IdlePhase): boolean => !STILL_PHASES.includes(phase);

/** Returns the frame rate: low at rest, and high while walking if the room allows it. */
export function motionFps(roomFps: number, restFps: number, travelling: boolean): number {
  if (!(roomFps > 0)) return 0;
  const rest = Math.min(roomFps, restFps);
  return travelling && roomFps >= 30 ? Math.max(rest, TRAVEL_FPS) : rest;
}

/** Returns the distances from the seat to the edges that hide the companion. */
export function measureExits(stage: Element): Exits {
  const box = stage.getBoundingClientRect();
  const height = Math.max(1, box.height);
  let [left, right] = [0, window.innerWidth];
  for (let around = stage.parentElement; around; around = around.parentElement) {
    if (getComputedStyle(around).overflowX === 'visible') continue;
    const edge = around.getBoundingClientRect();
    left = Math.max(left, edge.left);
    right = Math.min(right, edge.right);
    break;
  }
  const middle = box.left + box.width / 2;
  const half = box.width * 0.55 + height * 0.08;
  return {
    left: Math.max(0.6, (middle - left + half) / height),
    right: Math.max(0.6, (right - middle + half) / height),
  };
}
