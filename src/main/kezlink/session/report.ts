/*
 * Gathers what happens to one room from its opening to its end, and turns it into analytics
 * events. Calls about the host update counters, the last failure and the reason for a replacement,
 * while `ShownWatch` follows visibility and `HealthSampler` follows heartbeats. Some events go out
 * at once, others at the deadline, at regular intervals or at the end. Repeated failures, faults
 * and reattachments are limited as events. `end` has to be called to stop the timers and send the
 * totals.
 */
import type { HostFailure } from '#shared/entrance/hostStatus';
import { capture } from '../../telemetry/analytics';
import type { FromHost } from '../pipe';
import {
  attachMode,
  gpuState,
  gpuStatusBucket,
  reattachCause,
  refreshBucket,
  resolutionBucket,
  scaleBucket,
  shapeLayout,
  verifyReasonList,
  verifyTrigger,
} from './buckets';
import { reportHappening } from './happenings';
import { HealthSampler, type Heartbeat } from './health';
import { type ShownEvent, ShownWatch } from './shown';

const SHOWN_DEADLINE_MS = 20_000;
const HEALTH_INTERVAL_MS = 30 * 60_000;
const REATTACH_EVENTS_PER_CAUSE = 3;

type Message<T extends FromHost['type']> = Extract<FromHost, { type: T }>;
type Props = Record<string, string | number | boolean | null>;

/** Why a host was replaced. */
type Replaced = 'host_crash' | 'host_hung' | 'host_recycled';

/** Measures a room's session, and reports to analytics whether it was visible and how it ran. */
export class RoomReport {
  /**
   * This must stay the first field, because the next two initializers use it as their starting
   * time.
   */
  private readonly openedAt = performance.now();
  private readonly shown = new ShownWatch(this.openedAt);
  private readonly health = new HealthSampler(this.openedAt);
  private readonly counters = new Map<string, number>();
  /**
   * The counters as they were at the last health report, from which the next one works out the
   * increase.
   */
  private countersBefore = new Map<string, number>();
  private readonly reported = new Set<string>();
  private firstAttachAt: number | null = null;
  private restarts = 0;
  /**
   * Set when a host fails, hangs or is replaced, and cleared by the next attach, which reports it
   * as the detail.
   */
  private replaced: Replaced | null = null;
  private lastFailure: HostFailure | null = null;
  private facts: Props = {};
  private readonly timers: NodeJS.Timeout[];

  constructor(
    private readonly characterId: string,
    private readonly isRestored: boolean,
  ) {
    const giveUp = () => this.trackShown(this.shown.giveUp(performance.now()));
    this.timers = [
      setTimeout(giveUp, SHOWN_DEADLINE_MS).unref(),
      setInterval(() => this.trackHealth(), HEALTH_INTERVAL_MS).unref(),
    ];
  }

  /** Returns why the room failed, for its status. */
  get failure(): HostFailure {
    // Without a failure since the last attach, the room can only say that its hosts kept ending.
    return this.lastFailure ?? 'crash_loop';
  }

  track(event: string, props: Props = {}): void {
    const all = { character_id: this.characterId, ...props };
    reportHappening({ from: 'analytics', event, props: all });
    capture(event, all);
  }

  count(key: string, amount = 1): void {
    // The keys become property names of events, so others are dropped silently: `clicks` counts,
    // `Not-a-key` doesn't.
    if (/^[a-z][a-z0-9_]*$/.test(key)) {
      this.counters.set(key, (this.counters.get(key) ?? 0) + amount);
    }
  }

  noteHello(): void {
    this.shown.noteHello();
  }

  attach({ reattach, reason, layout, attachMs }: Message<'attached'>): void {
    this.lastFailure = null;
    this.shown.attach(attachMode(layout), attachMs);
    // Only the first attach of the session is a start. A later one is either the same host putting
    // its window back, with a reason to parse, or a new host, whose cause is `host_restart`.
    if (this.firstAttachAt === null) {
      this.firstAttachAt = performance.now();
      this.track('kezlink_started', {
        layout: shapeLayout(layout),
        attach_ms: Math.round(attachMs),
        restored: this.isRestored,
      });
    } else {
      const again = { cause: 'host_restart', detail: this.replaced ?? 'other' };
      this.noteReattach(reattach ? reattachCause(reason) : again, attachMs);
    }
    this.replaced = null;
  }

  private noteReattach(
    { cause, detail }: ReturnType<typeof reattachCause>,
    attachMs: number,
  ): void {
    // Counting comes before the limit, so the totals stay complete while only the first three
    // events of a cause are sent. The fourth `display_change` raises the counters but sends
    // nothing.
    const key = `reattach_${cause}`;
    this.count('reattaches');
    this.count(key);
    if ((this.counters.get(key) ?? 0) > REATTACH_EVENTS_PER_CAUSE) return;
    this.track('kezlink_reattached', {
      cause,
      detail,
      attach_ms: Math.round(attachMs),
      ...this.sessionState(),
    });
  }

  fail(failure: HostFailure, isFromHost: boolean): void {
    if (isFromHost) {
      this.shown.fail(failure);
      this.replaced = 'host_recycled';
    }
    // This is kept even for a repeated failure, because the room's status and later events use it.
    // Only the event is sent once per kind of failure.
    this.lastFailure = failure;
    if (!this.isFirstTime(`failure ${failure}`)) return;
    this.track('kezlink_attach_failed', {
      failure_class: failure,
      reattach: this.firstAttachAt !== null,
      from_host: isFromHost,
    });
  }

  hang(): void {
    this.replaced = 'host_hung';
    this.count('host_hangs');
    // `false` keeps `fail` from replacing `host_hung` with `host_recycled`.
    this.fail('host_hung', false);
  }

  restart(): void {
    this.restarts++;
    // A hang or a reported failure has already set the reason. Only a host that ended without
    // either counts as crashed.
    this.replaced ??= 'host_crash';
    // Without this, the time until the new host's first heartbeat would count towards the old
    // host's last state.
    this.health.pause();
    this.shown.detach();
  }

  draw({ verified, hidden, covered, paused, reasons }: Message<'first-frame'>): void {
    if (!verified) this.count('unverified_frames');
    const frame = {
      isVerified: verified,
      isHidden: hidden,
      isCovered: covered,
      isPaused: paused,
      reasons: verifyReasonList(reasons),
    };
    this.trackShown(this.shown.draw(frame, performance.now()));
  }

  beat(beat: Heartbeat): void {
    this.health.take(beat, performance.now());
  }

  cover(isCovered: boolean, isPaused: boolean): void {
    this.trackShown(this.shown.cover(isCovered, isPaused, performance.now()));
  }

  sleep(isAsleep: boolean): void {
    this.health.sleep(isAsleep);
    this.count(isAsleep ? 'sleeps' : 'resumes');
  }

  noteFaults({ reasons, trigger }: Message<'verify-failed'>): void {
    const list = verifyReasonList(reasons);
    // Every report raises the counters, but the event is sent only once for each set of faults.
    // The list is sorted, so the same faults in another order give the same key.
    for (const reason of list) this.count(`verify_fail_${reason}`);
    const all = list.join('+');
    if (!all || !this.isFirstTime(`faults ${all}`)) return;
    const isShown = this.shown.shownAt !== null;
    this.track('kezlink_verify_failed', {
      reasons: all,
      trigger: verifyTrigger(trigger),
      shown: isShown,
    });
  }

  noteFacts({
    displays,
    scale,
    widthPx,
    heightPx,
    gpu,
    hwAccel,
    refreshHz,
    when,
  }: Message<'facts'>) {
    // Replaces all facts at once. They go along with the shown, health and end events tracked from
    // now on.
    this.facts = {
      display_count: Math.max(Math.round(displays), 0),
      scale_factor: scaleBucket(scale),
      resolution: resolutionBucket(widthPx, heightPx),
      gpu: gpuState(gpu),
      hw_accel: hwAccel,
      gpu_status: gpuStatusBucket(gpu),
      refresh_hz: refreshBucket(refreshHz),
      facts_when: when,
    };
  }

  end(reason: string, failure?: HostFailure): void {
    for (const timer of this.timers) clearTimeout(timer);
    const now = performance.now();
    const { notShownReason, firstFrameMs } = this.shown;
    this.track('kezlink_ended', {
      reason,
      duration_ms: Math.round(now - (this.firstAttachAt ?? now)),
      attached: this.firstAttachAt !== null,
      restarts: this.restarts,
      ...(failure && { failure_class: failure }),
      ...this.sessionState(),
      first_frame_ms: firstFrameMs,
      ...(notShownReason && { not_shown_reason: notShownReason }),
      ...this.health.sessionProps(now),
      ...Object.fromEntries(this.counters),
      ...this.facts,
    });
  }

  private sessionState() {
    const session_ms = Math.round(performance.now() - this.openedAt);
    return { shown: this.shown.shownAt !== null, session_ms };
  }

  private trackShown(news: ShownEvent | null): void {
    if (!news) return;
    const { event, props } = news;
    // If the event doesn't name a failure itself, the last one is added as a hint, such as a hang
    // before the first attach.
    const isMissing = event === 'kezlink_not_shown' && !props.failure_class;
    this.track(event, {
      restored: this.isRestored,
      restarts: this.restarts,
      ...(isMissing && this.lastFailure && { last_failure: this.lastFailure }),
      ...props,
      ...this.facts,
    });
  }

  private trackHealth(): void {
    // Sends only what has changed since the last health report: `clicks` at 5 then and 8 now gives
    // 3, and an unchanged counter is left out. The end event has the totals instead.
    const since = [...this.counters].map(
      ([key, count]) => [key, count - (this.countersBefore.get(key) ?? 0)] as const,
    );
    this.countersBefore = new Map(this.counters);
    this.track('kezlink_health', {
      ...this.sessionState(),
      ...this.health.takeWindow(performance.now()),
      ...Object.fromEntries(since.filter(([, count]) => count !== 0)),
      ...this.facts,
    });
  }

  /**
   * Asking also marks it as reported, so ask only when the event will be sent. Callers put a word
   * in front, which keeps failures and faults apart in the shared set.
   */
  private isFirstTime(what: string): boolean {
    const isNew = !this.reported.has(what);
    this.reported.add(what);
    return isNew;
  }
}
