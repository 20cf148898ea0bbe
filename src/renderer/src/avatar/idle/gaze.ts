import { clamp } from '#shared/numbers';
import { type Spring, springStep } from './springs';
import { Wander } from './wander';

/** A direction. Right and down are positive, and 1 is the furthest possible. */
export interface Point {
  x: number;
  y: number;
}

interface GazeInput {
  cursor?: Point | null;
  /** The companion pays attention to the user. */
  engaged?: boolean;
  /** Other points to look at. */
  interests?: readonly Point[];
}

export const DEFAULT_GAZE = {
  fixMedianMs: 750,
  fixMinMs: 200,
  fixMaxMs: 2600,
  /**
   * The chances for the next target: straight ahead, the pointer, a point of interest, or far
   * aside.
   */
  homeChance: 0.3,
  cursorChance: 0.2,
  interestChance: 0.12,
  glanceChance: 0.12,
  stepMin: 0.08,
  stepMax: 0.32,
  glanceMin: 0.45,
  glanceMax: 0.8,
  yScale: 0.6,
  /** How much the head follows the eyes, for small and for large movements. */
  headShareSmall: 0.3,
  headShareBig: 0.65,
  headOmega: 4.2,
  headSway: 0.05,
  rollSway: 0.22,
  drift: 0.012,
  gazeOmega: 17,
  maxSpeed: 4,
  cursorOmega: 12,
  /** The eyes follow the pointer only if it moves further than this. */
  deadZone: 0.025,
  activeCursorChance: 0.85,
  cursorActiveMs: 1800,
  cursorReactMs: 260,
};
type GazeSettings = typeof DEFAULT_GAZE;

const INITIAL_GAZE = {
  gazeX: 0,
  gazeY: 0,
  /** The direction of the eyes relative to the head. */
  eyeX: 0,
  eyeY: 0,
  headX: 0,
  headY: 0,
  headRoll: 0,
  /** The time of the last large eye movement. */
  bigSaccadeAt: Number.NEGATIVE_INFINITY,
};
export type Gaze = Readonly<typeof INITIAL_GAZE>;

const BIG_SACCADE = 0.35;
const CURSOR_MOVE = 0.01;
const REACH = { x: 0.85, y: 0.6 };
const MAX_STEP_MS = 250;

const distance = (ax: number, ay: number, bx: number, by: number) => Math.hypot(ax - bx, ay - by);

interface Spring2 {
  x: Spring;
  y: Spring;
}
const springAt = (x = 0, y = 0): Spring2 => ({ x: { x, v: 0 }, y: { x: y, v: 0 } });

/** Moves the eyes and the head. They rest on a point, jump to the next, or follow the pointer. */
export class GazeDriver {
  private readonly settings: GazeSettings;
  private readonly sway: Record<'headX' | 'headY' | 'roll' | 'eyeX' | 'eyeY', Wander>;
  private readonly eyes = springAt();
  private readonly head = springAt();
  private readonly target = { x: 0, y: 0 };
  private headShare: number;
  private fixation: { start: number; end: number };
  private last: number | undefined;

  /** The smoothed pointer, and its position when it last moved. */
  private cursor: Spring2 | undefined;
  private lastMove = { x: 0, y: 0, at: Number.NEGATIVE_INFINITY };
  private cursorActiveSince: number | undefined;
  private isFollowingCursor = false;

  private readonly gaze = { ...INITIAL_GAZE };

  constructor(
    now: number,
    settings: Partial<GazeSettings> = {},
    private readonly rng = Math.random,
  ) {
    this.settings = { ...DEFAULT_GAZE, ...settings };
    this.headShare = this.settings.headShareSmall;
    this.fixation = { start: now, end: now + 300 + rng() * 900 };
    const slow = [0.5, 0.3, 0.2];
    this.sway = {
      headX: new Wander([9100, 14300, 23900], [0.5, 0.33, 0.17], rng),
      headY: new Wander([7700, 12900, 19300], slow, rng),
      roll: new Wander([11300, 17900, 29700], slow, rng),
      eyeX: new Wander([1300, 2100, 3700], [], rng),
      eyeY: new Wander([1700, 2900, 4100], [], rng),
    };
  }

  /** Advances the gaze. Returns the same object each time. */
  update(now: number, input: GazeInput): Gaze {
    const dt = clamp(now - (this.last ?? now), 0, MAX_STEP_MS);
    this.last = now;
    this.followCursor(now, dt, input.cursor);
    if (this.shouldReact(now, input)) this.pickTarget(now, input, true);
    else if (now >= this.fixation.end) this.pickTarget(now, input, false);
    this.followTarget();
    this.moveEyes(dt);
    this.updateGaze(now, dt);
    return this.gaze;
  }

  private followCursor(now: number, dt: number, point: Point | null | undefined): void {
    if (!point) {
      this.cursor = undefined;
      this.cursorActiveSince = undefined;
      return;
    }
    const { cursorOmega, cursorActiveMs } = this.settings;
    const isNew = !this.cursor;
    this.cursor ??= springAt(point.x, point.y);
    springStep(this.cursor.x, point.x, cursorOmega, dt);
    springStep(this.cursor.y, point.y, cursorOmega, dt);
    if (isNew || distance(point.x, point.y, this.lastMove.x, this.lastMove.y) > CURSOR_MOVE) {
      this.lastMove = { x: point.x, y: point.y, at: now };
    }
    this.cursorActiveSince =
      now - this.lastMove.at < cursorActiveMs ? (this.cursorActiveSince ?? now) : undefined;
  }

  /** Whether the eyes leave their target because the pointer has started to move. */
  private shouldReact(now: number, { engaged }: GazeInput): boolean {
    const { start } = this.fixation;
    if (this.cursorActiveSince === undefined || engaged || this.isFollowingCursor) return false;
    return this.cursorActiveSince > start && now - start >= this.settings.cursorReactMs;
  }

  private pickTarget(now: number, input: GazeInput, toCursor: boolean): void {
    const { x, y } = this.nextPoint(input, toCursor);
    const outside = Math.max(1, Math.hypot(x / REACH.x, y / REACH.y));
    this.target.x = x / outside;
    this.target.y = y / outside;

    const { eyes, settings } = this;
    const isBig = distance(this.target.x, this.target.y, eyes.x.x, eyes.y.x) >= BIG_SACCADE;
    this.headShare = isBig ? settings.headShareBig : settings.headShareSmall;
    if (isBig) this.gaze.bigSaccadeAt = now;
    const fixationMs = this.fixationMs(input.engaged) * (this.isFollowingCursor ? 2.2 : 1);
    this.fixation = { start: now, end: now + 4700 / settings.gazeOmega + fixationMs };
  }

  private nextPoint({ engaged, interests = [] }: GazeInput, toCursor: boolean): Point {
    const { settings, cursor } = this;
    const isActive = this.cursorActiveSince !== undefined;
    const homeChance = engaged ? 0.6 : settings.homeChance * (isActive ? 0.3 : 1);
    const cursorChance = isActive ? settings.activeCursorChance : settings.cursorChance;
    const home = toCursor ? 0 : homeChance;
    const followed = home + (toCursor ? 1 : cursor ? cursorChance : 0);
    const interesting = followed + (engaged ? 0 : settings.interestChance);

    const dice = this.rng();
    this.isFollowingCursor = false;
    if (dice < home) return { x: this.between(-0.06, 0.06), y: this.between(-0.05, 0.05) };
    if (cursor && dice < followed) {
      this.isFollowingCursor = true;
      return { x: cursor.x.x, y: cursor.y.x };
    }
    const interest = interests[Math.floor(this.rng() * interests.length)];
    if (interest && dice < interesting) {
      return {
        x: interest.x + this.between(-0.04, 0.04),
        y: interest.y + this.between(-0.04, 0.04),
      };
    }
    return this.stepAside(engaged);
  }

  private stepAside(engaged = false): Point {
    const { glanceChance, glanceMin, glanceMax, stepMin, stepMax, yScale } = this.settings;
    const isGlance = !engaged && this.rng() < glanceChance;
    const spread = (stepMax - stepMin) * (engaged ? 0.6 : 1);
    const size = isGlance
      ? this.between(glanceMin, glanceMax)
      : this.between(stepMin, stepMin + spread);
    const angle = this.between(0, 2 * Math.PI);
    return {
      x: this.target.x * 0.65 + Math.cos(angle) * size,
      y: this.target.y * 0.65 + Math.sin(angle) * size * yScale,
    };
  }

  private fixationMs(engaged = false): number {
    const { fixMedianMs, fixMinMs, fixMaxMs } = this.settings;
    const spread = Math.sqrt(-2 * Math.log(Math.max(this.rng(), 1e-9)));
    const normal = spread * Math.cos(2 * Math.PI * this.rng());
    const length = fixMedianMs * Math.exp(0.55 * normal) * (engaged ? 1.35 : 1);
    return clamp(length, fixMinMs, fixMaxMs);
  }

  private between(min: number, max: number): number {
    return min + this.rng() * (max - min);
  }

  private followTarget(): void {
    this.isFollowingCursor &&= this.cursor !== undefined;
    if (!this.isFollowingCursor || !this.cursor) return;
    const x = clamp(this.cursor.x.x, -REACH.x, REACH.x) - this.target.x;
    const y = clamp(this.cursor.y.x, -REACH.y, REACH.y) - this.target.y;
    const offset = Math.hypot(x, y);
    if (offset <= this.settings.deadZone) return;
    const share = 1 - this.settings.deadZone / offset;
    this.target.x += x * share;
    this.target.y += y * share;
  }

  private moveEyes(dt: number): void {
    const { x, y } = this.eyes;
    const { gazeOmega, maxSpeed } = this.settings;
    const [fromX, fromY] = [x.x, y.x];
    springStep(x, this.target.x, gazeOmega, dt);
    springStep(y, this.target.y, gazeOmega, dt);
    const step = distance(x.x, y.x, fromX, fromY);
    const maxStep = (maxSpeed * dt) / 1000;
    if (step <= maxStep) return;
    const share = maxStep / step;
    x.x = fromX + (x.x - fromX) * share;
    y.x = fromY + (y.x - fromY) * share;
    x.v *= share;
    y.v *= share;
  }

  private updateGaze(now: number, dt: number): void {
    const { gaze, eyes, head, sway, settings, headShare } = this;
    springStep(head.x, this.target.x * headShare, settings.headOmega, dt);
    springStep(head.y, this.target.y * headShare * 0.8, settings.headOmega, dt);
    gaze.gazeX = eyes.x.x + settings.drift * sway.eyeX.at(now);
    gaze.gazeY = eyes.y.x + settings.drift * 0.8 * sway.eyeY.at(now);
    gaze.headX = head.x.x + settings.headSway * sway.headX.at(now);
    gaze.headY = head.y.x + settings.headSway * 0.7 * sway.headY.at(now);
    gaze.headRoll = clamp(settings.rollSway * sway.roll.at(now) - 0.35 * gaze.headX, -1, 1);
    gaze.eyeX = clamp(gaze.gazeX - gaze.headX, -1, 1);
    gaze.eyeY = clamp(gaze.gazeY - gaze.headY, -1, 1);
  }
}
