import { progressBetween } from './curves';
import { type IntroFrame, type IntroView, introFrame } from './introFrame';
import { type IntroBeat, type IntroTimes, introTimes } from './introTimes';
import { type LinkEvent, type LinkLog, recordLink } from './linkLog';
import { planLink } from './linkPlan';
import { type LinkReport, linkReport } from './linkReport';

type IntroAction = 'completed' | 'skipped' | 'aborted';

export interface IntroResult {
  action: IntroAction;
  /** The part of the film at which it ended. */
  beat: IntroBeat;
  elapsedMs: number;
}

/** The film at one moment, and the opacity of the whole and of its words. */
export interface IntroMoment {
  frame: IntroFrame;
  opacity: number;
  wordsOpacity: number;
  result: IntroResult | null;
}

const FADE_MS = 380;
/** After a skip, the part after the companion's entrance runs this much faster. */
const SKIP_SPEED = 6;

type Mode =
  | { kind: 'play' }
  /** Jumps to the companion's entrance. */
  | { kind: 'skip'; at: number }
  /** Stops, and fades out. */
  | { kind: 'close'; at: number; since: number; action: 'skipped' | 'aborted' };

/** One showing of the film. All times are in milliseconds since its start. */
export class IntroRun {
  private mode: Mode = { kind: 'play' };
  /** The position in the film, which can be ahead of the clock. */
  private t = 0;
  private hasReported = false;

  constructor(
    private log: LinkLog,
    private readonly isReduced: boolean,
  ) {}

  /** The companion's figure is really there, and not only assumed. */
  get hasLook(): boolean {
    return this.log.at.installed !== undefined;
  }

  record(event: LinkEvent, now: number): void {
    this.log = recordLink(this.log, event, now);
  }

  /** Skips the rest. If `isHeld`, the last picture is needed, so the film jumps to it. */
  skip(now: number, isHeld: boolean): void {
    if (this.mode.kind !== 'play') return;
    const { fail } = planLink(this.log);
    if (fail && now >= fail.at) this.close(now, now, 'aborted');
    else if (isHeld) this.mode = { kind: 'skip', at: now };
    else this.close(now, now, 'skipped');
  }

  private close(at: number, since: number, action: 'skipped' | 'aborted'): void {
    this.mode = { kind: 'close', at, since, action };
  }

  at(now: number, view: IntroView, isHeld: boolean): IntroMoment {
    const plan = planLink(this.log);
    const { mode } = this;
    const moment = (times: IntroTimes, t: number) => {
      this.t = t;
      return introFrame(times, t, view);
    };

    if (mode.kind === 'skip') {
      const times = introTimes(plan, this.isReduced, mode.at);
      const { after } = times;
      if (!after) {
        this.close(mode.at, now, 'skipped');
        return this.at(now, view, isHeld);
      }
      const pivot = Math.max(after.clear, mode.at);
      const t = Math.min(now <= pivot ? now : pivot + (now - pivot) * SKIP_SPEED, after.fadeAt);
      const isOver = t >= after.fadeAt;
      return {
        frame: moment(times, t),
        opacity: 1,
        wordsOpacity: 1 - progressBetween(now, mode.at, mode.at + FADE_MS),
        result: isOver ? this.result('skipped', introFrame(times, mode.at, view).beat, now) : null,
      };
    }

    const times = introTimes(plan, this.isReduced);
    if (mode.kind === 'close') {
      const frame = moment(times, mode.at);
      const opacity = 1 - progressBetween(now, mode.since, mode.since + FADE_MS);
      const result = opacity === 0 ? this.result(mode.action, frame.beat, now) : null;
      return { frame, opacity, wordsOpacity: 1, result };
    }

    const { after } = times;
    const left = after ? 1 - progressBetween(now, after.fadeAt, after.end) : 1;
    return {
      frame: moment(times, now),
      opacity: isHeld ? 1 : left,
      wordsOpacity: isHeld ? left : 1,
      result: after && now >= after.end ? this.result('completed', 'linked', now) : null,
    };
  }

  private result = (action: IntroAction, beat: IntroBeat, elapsedMs: number): IntroResult => ({
    action,
    beat,
    elapsedMs,
  });

  /**
   * Returns the report on the link, once. Without an action, the film was removed before its end.
   */
  report(now: number, action: IntroAction | null): LinkReport | null {
    if (this.hasReported) return null;
    this.hasReported = true;
    const plan = planLink(this.log);
    const isLinked =
      action === 'completed' || (action && plan.success !== null && this.t >= plan.success);
    const outcome = action === 'aborted' ? 'failed' : isLinked ? 'success' : 'abandoned';
    return linkReport(this.log, plan, now, outcome);
  }
}
