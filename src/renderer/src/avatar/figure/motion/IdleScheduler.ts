import { clamp } from '#shared/numbers';
import { minJerk } from '../../idle/springs';
import { DEFAULT_IDLE_CONFIG, type IdleConfig } from './config';
import {
  type Exits,
  type IdlePhase,
  lerpPose,
  type Pose,
  REST_POSE,
  swayAt,
  walkProgress,
} from './pose';

const BLEND_MS = 700;
const MIN_WALK_MS = 900;
/** How long the first and last steps take to grow to full size or to fade. */
const STEP_IN_S = 0.35;
/** How often the companion leaves by the nearer side. */
const NEARER_CHANCE = 0.7;

type Side = 1 | -1;

interface Segment {
  phase: IdlePhase;
  start: number;
  end: number;
  fromX: number;
  toX: number;
  /** The pose before this segment. */
  from?: Pose;
  dir: Side;
}

/**
 * Schedules what a companion does by herself: she breathes, shifts in her seat, and goes for walks.
 */
export class IdleScheduler {
  private readonly config: IdleConfig;
  private readonly phases: readonly number[];
  private segment: Segment;
  private seatX = 0;
  private nextShift: number;
  private nextWalk: number;
  private wasBusy = false;
  private last = REST_POSE;
  private awayMs = 0;
  private exits: Exits = { left: 3, right: 3 };

  constructor(
    now: number,
    config: Partial<IdleConfig> = {},
    private readonly rng = Math.random,
  ) {
    this.config = { ...DEFAULT_IDLE_CONFIG, ...config };
    this.phases = Array.from({ length: 6 }, () => rng() * 2 * Math.PI);
    this.segment = this.seatedSegment(now);
    const { shiftMinGapMs, shiftMeanGapMs, walkMinGapMs, walkMeanGapMs } = this.config;
    this.nextShift = now + this.gap(shiftMinGapMs, shiftMeanGapMs);
    this.nextWalk = now + this.gap(walkMinGapMs, walkMeanGapMs);
  }

  get phase(): IdlePhase {
    return this.segment.phase;
  }

  update(now: number, { busy, exits }: { busy: boolean; exits: Exits }): Pose {
    const { busyHoldMs, busyShiftHoldMs } = this.config;
    this.exits = exits;
    if (busy) this.nextWalk = Math.max(this.nextWalk, now + busyHoldMs);
    if (busy || this.wasBusy) this.nextShift = Math.max(this.nextShift, now + busyShiftHoldMs);
    if (busy) this.recall(now);
    this.wasBusy = busy;

    for (let i = 0; i < 8 && now >= this.segment.end; i++) this.advance(this.segment.end);
    if (!busy && this.phase === 'seated') {
      if (now >= this.nextWalk) this.standUp(now);
      else if (now >= this.nextShift) this.shiftSeat(now);
    }
    this.last = this.poseAt(now);
    return this.last;
  }

  /** Starts a walk now. Returns `false` if the companion isn't in her seat. */
  forceWalk(now: number, exits: Exits, awayMs?: number): boolean {
    if (this.phase !== 'seated' && this.phase !== 'shifting') return false;
    this.exits = exits;
    this.standUp(now, awayMs);
    return true;
  }

  private between(min: number, max: number): number {
    return min + this.rng() * (max - min);
  }

  private gap(min: number, meanExtra: number): number {
    return min - Math.log(1 - Math.min(this.rng(), 1 - 1e-12)) * meanExtra;
  }

  private seatedSegment(now: number): Segment {
    const { seatX, last } = this;
    return {
      phase: 'seated',
      start: now,
      end: Number.POSITIVE_INFINITY,
      fromX: seatX,
      toX: seatX,
      from: last,
      dir: 1,
    };
  }

  private startSegment(
    phase: IdlePhase,
    start: number,
    ms: number,
    [fromX, toX]: readonly [number, number],
    dir: Side,
    from: Pose | undefined = this.last,
  ): void {
    this.segment = { phase, start, end: start + ms, fromX, toX, dir, from };
  }

  private standUp(now: number, awayMs?: number): void {
    const { standMs, awayMinMs, awayMaxMs } = this.config;
    const { x } = this.last;
    const nearer: Side = this.exits.right - x < this.exits.left + x ? 1 : -1;
    const dir = this.rng() < NEARER_CHANCE ? nearer : (-nearer as Side);
    this.awayMs = awayMs ?? this.between(awayMinMs, awayMaxMs);
    this.startSegment('standing', now, standMs, [x, x], dir);
  }

  private shiftSeat(now: number): void {
    const { shiftStep, shiftRange, shiftMinMs, shiftMaxMs } = this.config;
    const from = this.seatX;
    const clampToRange = (x: number) => clamp(x, -shiftRange, shiftRange);
    let to = clampToRange(from * 0.45 + this.between(-1, 1) * shiftStep * 1.6);
    if (Math.abs(to - from) < shiftStep * 0.35) {
      to = clampToRange(from + (from > 0 ? -1 : 1) * shiftStep * 0.6);
    }
    this.seatX = to;
    const ms = this.between(shiftMinMs, shiftMaxMs);
    this.startSegment('shifting', now, ms, [from, to], to >= from ? 1 : -1);
  }

  private exitOn(side: Side): number {
    return side > 0 ? this.exits.right : -this.exits.left;
  }

  private walkMs(from: number, to: number): number {
    return Math.max(MIN_WALK_MS, (Math.abs(to - from) / this.config.walkSpeed) * 1000);
  }

  /** Starts the segment after the one that ended at `now`. */
  private advance(now: number): void {
    const { config, segment } = this;
    const { fromX, toX, dir } = segment;
    switch (segment.phase) {
      case 'shifting':
        this.segment = this.seatedSegment(now);
        this.nextShift = now + this.gap(config.shiftMinGapMs, config.shiftMeanGapMs);
        break;
      case 'standing': {
        const exit = this.exitOn(dir);
        this.startSegment('walkingOut', now, this.walkMs(fromX, exit), [fromX, exit], dir);
        break;
      }
      case 'walkingOut':
        this.startSegment('away', now, this.awayMs, [toX, toX], dir);
        break;
      case 'away': {
        const side: Side = this.rng() < 0.5 ? 1 : -1;
        const seat = this.between(-1, 1) * config.shiftStep;
        this.walkIn(now, this.exitOn(side), clamp(seat, -config.shiftRange, config.shiftRange));
        break;
      }
      case 'walkingIn':
        this.seatX = toX;
        this.startSegment('sitting', now, config.sitMs, [toX, toX], dir);
        break;
      case 'sitting':
        this.segment = this.seatedSegment(now);
        this.nextWalk = now + this.gap(config.walkMinGapMs, config.walkMeanGapMs);
        this.nextShift = Math.max(this.nextShift, now + config.shiftMinGapMs);
        break;
    }
  }

  /** Starts the way back from out of view. */
  private walkIn(now: number, from: number, to: number): void {
    this.startSegment('walkingIn', now, this.walkMs(from, to), [from, to], to >= from ? 1 : -1);
    this.segment.from = undefined;
  }

  /** Makes the companion sit down again or come back, because she is needed. */
  private recall(now: number): void {
    const { config, last, seatX, segment } = this;
    if (segment.phase === 'standing') {
      const risen = clamp(last.lift / config.standLift, 0.3, 1);
      this.seatX = last.x;
      this.startSegment('sitting', now, config.sitMs * risen, [last.x, last.x], segment.dir);
    } else if (segment.phase === 'walkingOut') {
      const dir = seatX >= last.x ? 1 : -1;
      this.startSegment('walkingIn', now, this.walkMs(last.x, seatX), [last.x, seatX], dir);
    } else if (segment.phase === 'away') {
      this.walkIn(now, this.exitOn(segment.dir), seatX);
    }
  }

  private poseAt(now: number): Pose {
    const { config, segment } = this;
    const { phase, start, end, fromX, toX, from, dir } = segment;
    const { lean, drift, breath } = swayAt(now, this.phases, config);
    const seated = { x: this.seatX + drift, lift: 0, lean, scale: 1, breath, phase, present: true };
    const u =
      end === Number.POSITIVE_INFINITY ? 0 : clamp((now - start) / Math.max(1, end - start), 0, 1);
    const up = { lift: config.standLift, scale: config.walkScale, breath: 1 };
    const blended = (pose: Pose, share: number) =>
      from ? lerpPose(from, pose, minJerk(share)) : pose;

    switch (phase) {
      case 'seated':
        return seated;
      case 'shifting': {
        const arc = Math.sin(Math.PI * u);
        return {
          ...seated,
          x: fromX + (toX - fromX) * minJerk(u) + drift,
          lift: 0.002 * arc,
          lean: lean + dir * 0.35 * arc,
        };
      }
      case 'standing':
        return blended({ ...seated, ...up, x: fromX, lean: dir * config.travelLeanDeg }, u);
      case 'sitting':
        return blended(seated, u);
      case 'away':
        return { ...seated, ...up, x: toX, lean: 0, present: false };
      default: {
        const isOut = phase === 'walkingOut';
        const steps = clamp((isOut ? now - start : end - now) / 1000 / STEP_IN_S, 0, 1);
        const step = Math.sin((Math.PI * config.stepHz * (now - start)) / 1000);
        const travel = config.travelLeanDeg * clamp(Math.abs(toX - fromX) / 0.6, 0.3, 1);
        const walking = {
          ...seated,
          ...up,
          x: fromX + (toX - fromX) * walkProgress(u, isOut, !isOut),
          lift: config.standLift - config.stepBob * Math.abs(step) * steps,
          lean: dir * travel + config.stepLeanDeg * step * steps,
        };
        return blended(walking, (now - start) / Math.min(BLEND_MS, Math.max(1, end - start)));
      }
    }
  }
}
