import type { HostFailure } from '#shared/entrance/hostStatus';

interface Frame {
  isVerified: boolean;
  isHidden: boolean;
  isCovered: boolean;
  isPaused: boolean;
  reasons: string[];
}

export type ShownEvent = {
  event: 'kezlink_shown' | 'kezlink_not_shown';
  props: Record<string, string | number | boolean>;
};

/** Finds out whether and when the room was really visible. */
export class ShownWatch {
  shownAt: number | null = null;
  /** Why the room wasn't visible in time, once that was reported. */
  notShownReason: string | null = null;
  private hasSaidHello = false;
  private attached: { mode: string; ms: number } | null = null;
  private failure: HostFailure | null = null;
  private frame: Frame | null = null;
  private wasCovered = false;
  private wasPaused = false;

  constructor(private readonly openedAt: number) {}

  get firstFrameMs(): number | null {
    return this.shownAt === null ? null : Math.round(this.shownAt - this.openedAt);
  }

  noteHello(): void {
    this.hasSaidHello = true;
  }

  attach(mode: string, ms: number): void {
    this.attached = { mode, ms: Math.round(ms) };
    this.failure = null;
  }

  fail(failure: HostFailure): void {
    if (!this.attached) this.failure = failure;
  }

  /** Another host takes over, which has to attach and draw first. */
  detach(): void {
    this.attached = null;
    this.frame = null;
  }

  draw(frame: Frame, now: number): ShownEvent | null {
    this.frame = frame;
    if (this.shownAt === null && frame.isVerified && !frame.isHidden) {
      this.wasCovered ||= frame.isCovered;
      this.wasPaused ||= frame.isPaused;
    }
    return this.check(now);
  }

  cover(isCovered: boolean, isPaused: boolean, now: number): ShownEvent | null {
    if (this.frame) this.frame = { ...this.frame, isCovered, isPaused };
    return this.check(now);
  }

  private check(now: number): ShownEvent | null {
    const { frame, attached } = this;
    if (this.shownAt !== null || !frame || !attached) return null;
    if (!frame.isVerified || frame.isHidden || frame.isCovered || frame.isPaused) return null;
    this.shownAt = now;
    return {
      event: 'kezlink_shown',
      props: {
        first_frame_ms: Math.round(now - this.openedAt),
        attach_ms: attached.ms,
        attach_mode: attached.mode,
        late: this.notShownReason !== null,
        covered_at_start: this.wasCovered,
        paused_at_start: this.wasPaused,
      },
    };
  }

  /** Called when the room should have been visible by now. */
  giveUp(now: number): ShownEvent | null {
    if (this.shownAt !== null) return null;
    this.notShownReason = this.reason();
    return {
      event: 'kezlink_not_shown',
      props: {
        reason: this.notShownReason,
        waited_ms: Math.round(now - this.openedAt),
        ...(this.failure && { failure_class: this.failure }),
        ...(this.attached && { attach_mode: this.attached.mode }),
        ...(this.frame?.reasons.length && { verify_reasons: this.frame.reasons.join('+') }),
      },
    };
  }

  private reason(): string {
    const { frame } = this;
    if (!this.attached) {
      if (this.failure) return 'attach_failed';
      return this.hasSaidHello ? 'no_attach' : 'no_hello';
    }
    if (!frame) return 'no_frame';
    if (frame.isHidden) return 'window_hidden';
    if (!frame.isVerified) return 'not_verified';
    return frame.isCovered ? 'wallpaper_occluded_at_start' : 'paused_at_start';
  }
}
